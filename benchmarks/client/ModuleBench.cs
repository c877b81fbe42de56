/*
 * Times the first Init of the logic module in a running client, then the three update calls of a
 * frame, taken together as one call.
 */
using System.Diagnostics;
using Q7B3;

namespace Benchmarks.Client;

/// <summary>What the game's logic costs before it does anything of its own.</summary>
static class ModuleBench
{
    public static void Run()
    {
        TextWriter console = Console.Out;
        Console.SetOut(TextWriter.Null);
        using var client = new MeasuredClient();
        var logic = new ILLogic();
        // Starts after the client is up and the object made, so only Init is counted.
        long start = Stopwatch.GetTimestamp();
        logic.Init();
        double loaded = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // Given back before the results, which would otherwise vanish too.
        Console.SetOut(console);

        Console.WriteLine($"{"module loaded and ready, the first time in the process",-60}{loaded,8:F1} ms");
        Timing.Call("a frame's three calls into the module", () =>
        {
            logic.EngineUpdate();
            logic.LogicUpdate();
            logic.FixedUpdate();
        });
    }
}
