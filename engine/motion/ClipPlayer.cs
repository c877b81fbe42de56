namespace Engine;

/// <summary>Plays clips on its object, several side by side. Switched off, it holds them.</summary>
public sealed class ClipPlayer : Component
{
    readonly Dictionary<string, AnimationClip> _clips = [];
    readonly Dictionary<string, ClipRun> _runs = [];

    [Stored] AnimationClip? clip;

    /// <summary>The one that it plays, under the clip's name, whenever it is switched on.</summary>
    public AnimationClip? Clip { get => clip; set => clip = value; }

    protected internal override void OnEnabled()
    {
        if (clip == null) return;

        Add(clip, clip.Name);
        Play(clip.Name);
    }

    /// <summary>Shows one moment of <see cref="Clip"/>, and stays there.</summary>
    public void Hold(float time)
    {
        if (clip == null) return;

        Stop(clip.Name);
        new ClipRun(this, clip).ShowAt(time);
    }

    /// <summary>Takes the place of the clip that had the name; one that is playing plays on.</summary>
    public void Add(AnimationClip clip, string name) => _clips[name] = clip;

    /// <summary>From its beginning.</summary>
    public void Play(string name)
    {
        if (!_clips.TryGetValue(name, out AnimationClip? clip)) throw new ArgumentException($"{this} has no clip \"{name}\"", nameof(name));

        Stop(name);
        _runs[name] = ClipRun.Start(this, clip);
    }

    /// <summary>What the clip has moved stays where it is.</summary>
    public void Stop(string name)
    {
        if (_runs.Remove(name, out ClipRun? run)) run.Stop();
    }

    public bool IsPlaying(string name) => _runs.TryGetValue(name, out ClipRun? run) && run.Playing;
}
