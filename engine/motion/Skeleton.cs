namespace Engine;

/// <summary>An animation on a track of a skeleton.</summary>
public sealed class TrackEntry
{
    readonly ClipRun _run;
    readonly float _length;
    readonly bool _loop;
    float _time;

    internal TrackEntry(Skeleton skeleton, SkeletonAnimation animation, bool loop) =>
        (Name, _run, _length, _loop) = (animation.Name, new ClipRun(skeleton, animation.Clip), animation.Clip.Length, loop);

    public string Name { get; }

    /// <summary>It has been played through once. One that another has replaced before that never is.</summary>
    public bool IsComplete { get; private set; }

    internal void Advance(float seconds)
    {
        if (IsComplete && !_loop) return;

        _time += seconds;
        IsComplete |= _time >= _length;
        if (_loop && _length > 0) _time %= _length;
        _run.ShowAt(_time);
    }
}

[Stored]
public sealed class SkeletonAnimation
{
    public string Name = "";
    public AnimationClip Clip = null!;
}

/// <summary>A flat figure on a canvas. The objects below it are its bones, their images its parts; clips move them, one on each track.</summary>
public sealed class Skeleton : Component
{
    public List<SkeletonAnimation> Animations = [];

    readonly List<TrackEntry?> _tracks = [];

    public TrackEntry? GetCurrent(int track) => _tracks.ElementAtOrDefault(track);

    /// <summary>Shows its beginning at once, in place of what the track played. Higher tracks win.</summary>
    public TrackEntry SetAnimation(int track, string name, bool loop)
    {
        SkeletonAnimation animation = Animations.Find(known => known.Name == name) ?? throw new ArgumentException($"{this} has no animation \"{name}\"", nameof(name));
        while (_tracks.Count <= track) _tracks.Add(null);

        var entry = new TrackEntry(this, animation, loop);
        entry.Advance(0);
        return _tracks[track] = entry;
    }

    protected internal override void OnFrame()
    {
        foreach (TrackEntry? entry in _tracks) entry?.Advance(Clock.Delta);
    }
}
