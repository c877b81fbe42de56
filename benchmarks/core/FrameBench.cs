/*
 * Times App.Step with 5,000 components that override nothing, then with 5,000 more that have an
 * empty OnFrame, and last a bare start and stop. The first objects stay for the second
 * measurement, so only the difference between the two belongs to the added ones. The app is
 * stopped before the last measurement because StartAndStop starts its own.
 */
using Engine;

namespace Benchmarks.Core;

/// <summary>What a frame costs by itself.</summary>
static class FrameBench
{
    sealed class Idle : Component { }

    sealed class Busy : Component
    {
        protected internal override void OnFrame() { }
    }

    public static void Run()
    {
        App.Start(new AppOptions { Video = Video.None });
        AddObjects<Idle>(5000);
        Print("Frame of 5,000 components without frame hooks", Frame(), "us");
        AddObjects<Busy>(5000);
        Print("The same with 5,000 empty OnFrame more", Frame(), "us");
        App.Stop();

        Print("Start and stop without a window", Timing.Milliseconds(StartAndStop), "ms");
    }

    static void AddObjects<T>(int count) where T : Component
    {
        for (int i = 0; i < count; i++) new SceneObject("Object").AddComponent<T>();
    }

    /// <summary>In microseconds.</summary>
    static double Frame() => Timing.Milliseconds(() =>
    {
        // A thousand steps make the total in milliseconds equal to the microseconds of one step,
        // so no division is needed.
        for (int i = 0; i < 1000; i++) App.Step(0.01f);
    });

    static void StartAndStop()
    {
        App.Start(new AppOptions { Video = Video.None });
        App.Stop();
    }

    static void Print(string what, double time, string unit) => Console.WriteLine($"{what,-60}{time,8:F1} {unit}");
}
