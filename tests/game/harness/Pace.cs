using System.Globalization;

namespace GameTests;

/// <summary>How the game runs by itself, at a window's pace.</summary>
/// <param name="Main">Processor time of the main thread for a frame, in milliseconds.</param>
/// <param name="Others">That of all other threads, those that draw without a graphics card among them.</param>
public sealed record Pace(double FramesASecond, double Main, double Others)
{
    internal static Pace Of(double seconds)
    {
        (double main, double all, int frame, double start) = (OfThisThread, OfAll, Clock.Frame, Clock.RealTime);
        App.RunFor(seconds);
        int frames = Clock.Frame - frame;
        (main, all) = (OfThisThread - main, OfAll - all);
        return new Pace(frames / (Clock.RealTime - start), main / frames, (all - main) / frames);
    }

    static double OfAll => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    static double OfThisThread => long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1e6;
}
