using System.Diagnostics;

namespace Benchmarks;

/// <summary>Measures and prints. Unless said otherwise, times are medians of five runs after a warm-up.</summary>
static class Timing
{
    public static void Title(string text) => Console.WriteLine($"\n== {text}");

    /// <summary>What a run takes, in milliseconds.</summary>
    public static double Milliseconds(Action run)
    {
        run();
        run();
        return Median(() => Once(run));
    }

    /// <summary>The best times of two runs that take turns, in milliseconds. Their ratio also holds on a busy machine.</summary>
    public static (double First, double Second) BestOfBoth(Action first, Action second)
    {
        (double First, double Second) best = (double.MaxValue, double.MaxValue);
        for (int round = 0; round < 15; round++) best = (Math.Min(best.First, Once(first)), Math.Min(best.Second, Once(second)));
        return best;
    }

    static double Once(Action run)
    {
        long start = Stopwatch.GetTimestamp();
        run();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Prints what one call takes in time and memory.</summary>
    public static void Call(string what, Action call)
    {
        int times = 0;
        for (int round = 0; round < 8; round++)
        {
            times = CountIn(milliseconds: 50, call);
            Thread.Sleep(150);      // the runtime optimises what has run often, but only in a quiet moment
        }

        long bytes = 0;
        double nanoseconds = Median(() =>
        {
            bytes = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < times; i++) call();
            double elapsed = Stopwatch.GetElapsedTime(start).TotalNanoseconds / times;
            bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / times;
            return elapsed;
        });
        Console.WriteLine($"{what,-60}{nanoseconds,8:F1} ns {bytes,5} bytes");
    }

    static int CountIn(int milliseconds, Action call)
    {
        const int Most = 200_000;
        int times = 0;
        for (long start = Stopwatch.GetTimestamp(); times < Most && Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds;)
            for (int i = 0; i < 100; i++, times++) call();
        return times;
    }

    public static double Median(Func<double> measure)
    {
        double[] runs = [measure(), measure(), measure(), measure(), measure()];
        Array.Sort(runs);
        return runs[2];
    }
}
