using System.Diagnostics;

namespace Engine;

/// <summary>Times in seconds.</summary>
public static class Clock
{
    static double _realTime;
    static long _measuredFrom;

    /// <summary>Scaled, since the engine's start.</summary>
    public static float Time => (float)Now;

    /// <summary>The same in full precision: a float counts an hour in steps of a quarter millisecond.</summary>
    internal static double Now { get; private set; }

    /// <summary>What the frame took, scaled.</summary>
    public static float Delta { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Unscaled. In the window's loop it is measured and moves within a frame too; elsewhere it moves with the steps. For any thread.</summary>
    public static double RealTime => _measuredFrom == 0 ? _realTime : _realTime + Stopwatch.GetElapsedTime(_measuredFrom).TotalSeconds;

    public static int Frame { get; private set; }

    /// <summary>How fast scaled time runs; at 0 it stands still.</summary>
    public static float Scale { get; set; } = 1;

    public static float FixedStep { get; set; } = 0.02f;

    /// <summary>Date and time zone. For any thread.</summary>
    public static TimeProvider Wall { get; set; } = TimeProvider.System;

    internal static void Measure(bool on) => (_realTime, _measuredFrom) = (RealTime, on ? Stopwatch.GetTimestamp() : 0);

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = seconds * Scale;
        Now += Delta;
        if (_measuredFrom == 0) _realTime += seconds;
    }

    internal static void Reset()
    {
        (Now, Delta, RealDelta, Frame) = (0, 0, 0, 0);
        (_realTime, _measuredFrom) = (0, 0);
        (Scale, FixedStep, Wall) = (1, 0.02f, TimeProvider.System);
    }
}
