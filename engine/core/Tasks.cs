namespace Engine;

/// <summary>What a task can wait for with "yield return", until it is done.</summary>
public interface IWait
{
    bool Done { get; }
}

/// <summary>Keeps no state, so one may serve many tasks. Costs a frame at least.</summary>
public sealed class WaitSeconds(float seconds, bool realTime = false)
{
    internal double End => Now + seconds;

    internal double Now => realTime ? Clock.RealTime : Clock.Now;
}

public sealed class WaitUntil(Func<bool> condition)
{
    internal bool Done => condition();
}

public static class Wait
{
    /// <summary>Until the cameras and canvases of the frame have been drawn.</summary>
    public static object Drawn { get; } = new();
}
