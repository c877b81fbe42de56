namespace Engine;

/// <summary>Plays a timeline on the objects below it, in scaled time. Switched off, it holds.</summary>
public sealed class TimelineDirector : Component, IMoving
{
    internal static readonly List<TimelineDirector> All = [];

    [Stored] Timeline? timeline;
    [Stored] bool playsAtStart;
    [Stored] bool loop;

    /// <summary>Another one ends what plays, without telling.</summary>
    public Timeline? Timeline
    {
        get => timeline;
        set => (timeline, _tracks, Playing) = (value, null, false);
    }

    public bool Loop { get => loop; set => loop = value; }
    public bool Playing { get; private set; }

    /// <summary>Seconds from the beginning.</summary>
    public double Time { get; private set; }

    /// <summary>At the end, or by <see cref="Stop"/>.</summary>
    public event Action<TimelineDirector>? Stopped;

    protected internal override void OnEnabled() => All.Add(this);

    protected internal override void OnDisabled() => All.Remove(this);

    protected internal override void OnStarted()
    {
        if (playsAtStart) Play();
    }

    int _startedIn;

    /// <summary>From the beginning, which shows at once.</summary>
    public void Play()
    {
        if (timeline == null) return;

        (_tracks, Playing, _startedIn) = (null, true, Clock.Frame);
        Evaluate(0);
    }

    /// <summary>What the clips have changed stays so.</summary>
    public void Stop()
    {
        if (!Playing) return;

        Playing = false;
        Stopped?.Invoke(this);
    }

    void IMoving.Move()
    {
        if (!Playing || _startedIn == Clock.Frame) return;

        double time = Time + Clock.Delta;
        Evaluate(Math.Min(time, _duration));
        if (time < _duration) return;

        if (loop && _duration > 0) Evaluate(time % _duration);
        else Stop();
    }

    sealed record BoundTrack(TimelineTrack Track, EngineObject? Bound, PlayableBehaviour[] Playables);

    BoundTrack[]? _tracks;
    double _duration;

    /// <summary>Shows that moment, playing or not.</summary>
    public void Evaluate(double time)
    {
        if (timeline == null) return;
        if (_tracks == null) (_tracks, _duration, Time) = ([.. timeline.Tracks.Select(Bind)], timeline.Duration, 0);

        double before = time >= Time ? Time : 0;
        Time = time;
        foreach (BoundTrack track in _tracks) Process(track, before, time);
    }

    BoundTrack Bind(TimelineTrack track)
    {
        Transform? target = Transform.Find(track.target);
        EngineObject? bound = target == null ? null : track.Binds == null ? target.Owner : target.Owner.GetComponent(track.Binds);
        if (bound == null) EngineLog.LogWarning($"{this} has no \"{track.target}\" for its {track.GetType().Name}", this);
        return new BoundTrack(track, bound, [.. track.Clips.Select(clip => clip.Asset.CreatePlayable())]);
    }

    static void Process(BoundTrack bound, double before, double now)
    {
        EngineObject? playerData = bound.Bound.Living();
        List<TimelineClip> clips = bound.Track.Clips;
        bool inClip = false;
        foreach (TimelineClip clip in clips) inClip |= clip.Start <= now && now < clip.End;
        bound.Track.ProcessFrame(inClip, playerData);

        // A clip that has ended since the last frame still shows its end
        for (int i = 0; i < clips.Count; i++)
            if (clips[i].Start <= now && before < clips[i].End) bound.Playables[i].ProcessFrame(Math.Min(now, clips[i].End) - clips[i].Start, playerData);
    }
}
