namespace Engine;

/// <summary>A stretch of a track. Times are seconds.</summary>
public class TimelineClip
{
    [Stored] double start;
    [Stored] double duration;

    public double Start { get => start; set => start = value; }
    public double Duration { get => duration; set => duration = value; }
    public double End => start + duration;

    public PlayableAsset Asset { get; init; } = null!;
}

/// <summary>What a clip does. All who play its timeline share it.</summary>
public abstract class PlayableAsset : DataAsset
{
    /// <summary>Runs each time a director begins the timeline.</summary>
    public abstract PlayableBehaviour CreatePlayable();
}

/// <summary>A clip as one director plays it. By itself it only marks a stretch of time.</summary>
[Stored]
public class PlayableBehaviour
{
    /// <summary>Runs in each frame of the clip, and once for a clip that a long frame has passed over.</summary>
    /// <param name="time">Seconds from the clip's start.</param>
    /// <param name="playerData">What its track is bound to.</param>
    public virtual void ProcessFrame(double time, object? playerData) { }

    /// <summary>With the same values in its fields.</summary>
    public PlayableBehaviour Copy() => (PlayableBehaviour)MemberwiseClone();
}
