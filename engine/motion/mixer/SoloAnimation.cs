namespace Engine;

/// <summary>Plays one clip on its object, from when it is switched on.</summary>
public class SoloAnimation : Component
{
    [Stored] AnimationClip? clip;
    ClipRun? _run;

    public AnimationClip? Clip { get => clip; set => clip = value; }

    public bool IsPlaying => _run is { Playing: true };

    /// <summary>From its beginning, in the place of what plays. <see cref="Clip"/> stays.</summary>
    public void Play(AnimationClip other)
    {
        Stop();
        _run = ClipRun.Start(this, other);
    }

    /// <summary>What the clip has moved stays where it is.</summary>
    public void Stop() => _run?.Stop();

    protected internal override void OnEnabled()
    {
        if (clip != null) Play(clip);
    }

    protected internal override void OnDisabled() => Stop();
}
