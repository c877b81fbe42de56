namespace Engine;

public static class Clock
{
    public static float Time { get; } = default!;
    public static float Delta { get; } = default!;
    public static float RealDelta { get; } = default!;
    public static double RealTime { get; } = default!;
    public static int Frame { get; } = default!;
    // 1 and 0.02 s
    public static float Scale { get; set; } = default!;
    public static float FixedStep { get; set; } = default!;
    // date and time zone
    public static TimeProvider Wall { get; set; } = default!;
}
