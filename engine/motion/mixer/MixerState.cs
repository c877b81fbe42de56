namespace Engine;

/// <summary>Calls on the way through a clip. Times are parts of its length.</summary>
public sealed class MixerEvents
{
    readonly List<(float Time, Action Call)> _calls = [];

    /// <summary>At the end of the clip, or of each round of a loop.</summary>
    public Action? OnEnd;

    public void Add(float normalizedTime, Action callback) => _calls.Add((normalizedTime, callback));

    public void Clear()
    {
        _calls.Clear();
        OnEnd = null;
    }

    internal void CopyFrom(MixerEvents other)
    {
        Clear();
        _calls.AddRange(other._calls);
        OnEnd = other.OnEnd;
    }

    internal void Call(float before, float now, bool loops)
    {
        for (int i = 0; i < _calls.Count; i++)
            if (Passed(_calls[i].Time)) _calls[i].Call();
        if (Passed(1)) OnEnd?.Invoke();

        bool Passed(float time) => before == 0 && time == 0 ? now > 0
            : loops ? MathF.Floor(now - time) > MathF.Floor(before - time)
            : before < time && time <= now;
    }
}

/// <summary>A clip as one mixer plays it. It keeps its speed and its events from one play to the next.</summary>
public sealed class MixerState
{
    readonly ClipRun _run;
    float _wantedWeight, _fadeSpeed;
    double _before;

    internal MixerState(Component player, AnimationClip clip) => _run = new ClipRun(player, clip);

    public AnimationClip Clip => _run.Clip;
    public float Length => _run.Length;
    public MixerEvents Events { get; } = new();
    public float Speed { get; set; } = 1;

    /// <summary>Seconds from the beginning. Setting it passes over the events between.</summary>
    public float Time { get => (float)_run.Time; set => _before = _run.Time = value; }

    /// <summary>Its share in the pose. Setting it ends a fade.</summary>
    public float Weight { get; set => (field, _fadeSpeed) = (value, 0); }

    /// <summary>Until it has faded out; a clip that has ended holds its last pose.</summary>
    public bool IsPlaying { get; set; }

    internal void Fade(float weight, float seconds)
    {
        if (seconds <= 0) (Weight, IsPlaying) = (weight, weight > 0);
        else (_wantedWeight, _fadeSpeed) = (weight, Math.Max(Math.Abs(weight - Weight), Maths.Tiny) / seconds);
    }

    internal void Advance(float seconds)
    {
        _before = _run.Time;
        _run.Time += seconds * Math.Max(0, Speed);
        if (_fadeSpeed == 0) return;

        float speed = _fadeSpeed, left = _wantedWeight - Weight;
        if (Math.Abs(left) <= speed * seconds) Fade(_wantedWeight, 0);
        else (Weight, _fadeSpeed) = (Weight + Math.Sign(left) * speed * seconds, speed);
    }

    internal void Show(float share) => _run.Show(share);

    internal Vector3 TakeTravel(string rootBone) => _run.TakeTravel(rootBone, IsPlaying ? _before : _run.Time);

    internal void CallEvents()
    {
        _run.CallEventsSince(_before);
        if (Length > 0) Events.Call((float)(_before / Length), _run.Progress, Clip.Loop);
    }
}

/// <summary>How a mixer is to begin a clip.</summary>
[Stored]
public sealed class ClipTransition
{
    public AnimationClip? Clip;
    public float FadeDuration = 0.25f, Speed = 1;

    /// <summary>They take the place of the state's own.</summary>
    public MixerEvents Events { get; } = new();
}

/// <summary>How a mixer is to give the pose back to an animator's states.</summary>
[Stored]
public sealed class ControllerTransition
{
    public AnimatorController? Controller;
    public float FadeDuration = 0.25f;
}
