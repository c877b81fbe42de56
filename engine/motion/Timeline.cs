namespace Engine;

/// <summary>A stretch of a timeline. Times are seconds.</summary>
public class TimelineClip
{
    public double Start { get; set; }
    public double Duration { get; set; }
}

/// <summary>Has several objects of a scene act together.</summary>
public class Timeline : DataAsset;

/// <summary>Plays a timeline on the objects of its scene.</summary>
public sealed class TimelineDirector : Component;
