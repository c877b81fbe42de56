/*
 * Measures how long a match takes from its creation to its first command to the client, and what a
 * frame costs that passes 1,000 commands on. Begin starts a match and updates until the L2C
 * handler sets the shared flag; Frame queues commands and updates once. The console is silent in
 * between, so the results are printed only at the end.
 */
using System.Diagnostics;
using LogicGame;

namespace Benchmarks.Client;

/// <summary>What a match costs the main thread, and how soon it begins.</summary>
static class MatchBench
{
    public static void Run()
    {
        TextWriter console = Console.Out;
        Console.SetOut(TextWriter.Null);
        var client = new MeasuredClient();

        bool heard = false;
        PyRecvL2CCmdJob.SetL2CCmdFunc(_ => heard = true);
        PyRecvL2SCmdJob.SetL2SCmdFunc(_ => { });
        double Begin()
        {
            LogicGameMgr.ExitGame();
            Thread.Sleep(300);      // players need longer for their next match
            // Cleared after the pause, so a command that still arrived from the last match isn't
            // taken for the new one's.
            heard = false;
            long start = Stopwatch.GetTimestamp();
            LogicGameMgr.CreateGame(1, 0, [], null);
            while (!heard)
            {
                Frame(0);
                Thread.Sleep(1);
            }
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // The first start is kept apart, since only it bears the one-time costs; the median is
        // taken of five later ones.
        double first = Begin(), next = Timing.Median(Begin);

        for (int i = 0; i < 10; i++) Frame(1000);       // fills the pools
        // At least a second of empty updates, so that the backlog of the frames above can drain
        // before memory is counted.
        for (int i = 0; i < 200; i++)
        {
            Thread.Sleep(5);
            Frame(0);
        }
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        Frame(1000);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        double frame = Timing.Milliseconds(() => Frame(1000));
        LogicGameMgr.ExitGame();
        // Stopped by hand rather than at the end of the method, so that it happens while the
        // console is still silent.
        client.Dispose();
        Console.SetOut(console);

        Console.WriteLine($"{"first match, until its scripts speak",-60}{first,8:F0} ms");
        Console.WriteLine($"{"next match",-60}{next,8:F0} ms");
        Console.WriteLine($"{"frame that hands 1,000 commands to the worker",-60}{frame,8:F2} ms {bytes,5} bytes");
    }

    static readonly byte[] Content = new byte[20];

    static void Frame(int commands)
    {
        for (int i = 0; i < commands; i++) LogicGameMgr.AddC2LFrameCmd(1, 0, Content, Content.Length);
        LogicGameMgr.Update();
    }
}
