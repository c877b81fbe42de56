using System.Diagnostics;
using Benchmarks.Render;
using Engine;
using Q7B3;
using StandIns;

namespace Benchmarks.Client;

/// <summary>What the game's logic costs before it does anything of its own.</summary>
static class ModuleBench
{
    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("bench-").FullName;
        TextWriter console = Console.Out;
        Console.SetOut(TextWriter.Null);
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = DrawingBench.Packaged.Value, PersistentFolder = folder });
        var logic = new ILLogic();
        long start = Stopwatch.GetTimestamp();
        logic.Init();
        double loaded = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Console.SetOut(console);

        Console.WriteLine($"{"module loaded and ready, the first time in the process",-60}{loaded,8:F1} ms");
        Timing.Call("a frame's three calls into the module", () =>
        {
            logic.EngineUpdate();
            logic.LogicUpdate();
            logic.FixedUpdate();
        });
        App.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
