namespace Engine;

/// <summary>Clips that act on one object or component.</summary>
public class TimelineTrack : DataAsset
{
    /// <summary>The path from the director to the object; the director's own if empty.</summary>
    public string target = "";

    [NotStored] public List<TimelineClip> Clips = [];

    /// <summary>The component of the target that the clips get; null gives them the object.</summary>
    protected internal virtual Type? Binds => null;

    /// <summary>Runs in each frame, before the clips.</summary>
    protected internal virtual void ProcessFrame(bool inClip, object? playerData) { }
}

/// <summary>Its object is active during its clips, and only then.</summary>
public class ActivationTrack : TimelineTrack
{
    protected internal override void ProcessFrame(bool inClip, object? playerData)
    {
        if (playerData is SceneObject shown) shown.Active = inClip;
    }
}

/// <summary>Like an activation track; its clips also play the timeline of the object's own director.</summary>
public class ControlTrack : ActivationTrack;
