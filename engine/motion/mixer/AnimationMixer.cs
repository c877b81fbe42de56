namespace Engine;

/// <summary>
/// Plays any clips on the bones below it and fades between them, without a controller. Where their weights add up to less
/// than 1, the rest is the pose of the animator beside it.
/// </summary>
public class AnimationMixer : Component, IMoving
{
    readonly List<MixerState> _states = [];

    public Animator? Animator => Owner.GetComponent<Animator>();

    /// <summary>One for each clip that it has been given.</summary>
    public IReadOnlyList<MixerState> States => _states;

    /// <summary>The one that was played last. Only its events are called.</summary>
    public MixerState? Current { get; private set; }

    public MixerState StateOf(AnimationClip clip)
    {
        foreach (MixerState state in _states)
            if (state.Clip == clip) return state;

        _states.Add(new MixerState(this, clip));
        return _states[^1];
    }

    /// <summary>From its beginning, unless it is a loop that still plays. All others fade out in the same seconds.</summary>
    public MixerState Play(AnimationClip clip, float fade = 0)
    {
        MixerState state = StateOf(clip);
        if (!state.IsPlaying || !clip.Loop) state.Time = 0;
        Stop(fade);
        state.IsPlaying = true;
        state.Fade(1, fade);
        return Current = state;
    }

    public MixerState Play(ClipTransition transition)
    {
        if (transition.Clip == null) throw new ArgumentException("The transition has no clip", nameof(transition));

        MixerState state = Play(transition.Clip, transition.FadeDuration);
        state.Speed = transition.Speed;
        state.Events.CopyFrom(transition.Events);
        return state;
    }

    public void Stop(float fade = 0)
    {
        Current = null;
        foreach (MixerState state in _states)
            if (state.IsPlaying) state.Fade(0, fade);
    }

    protected internal override void OnEnabled() => MotionFrame.Mixers.Add(this);

    protected internal override void OnDisabled() => MotionFrame.Mixers.Remove(this);

    void IMoving.Move()
    {
        float total = 0;
        foreach (MixerState state in _states)
        {
            if (state.IsPlaying) state.Advance(Clock.Delta);
            total += state.Weight;
        }

        // Each takes its share of all that is shown so far
        Animator? animator = Animator;
        float shown = animator != null && animator.Controller != null ? Math.Max(0, 1 - total) : 0;
        bool movesRoot = animator != null && animator.ApplyRootMotion;
        Vector3 travel = movesRoot ? animator!.TravelToMix : Vector3.zero;
        foreach (MixerState state in _states)
        {
            if (state.Weight <= 0) continue;

            float share = state.Weight / (shown += state.Weight);
            state.Show(share);
            if (movesRoot) travel = Vector3.Lerp(travel, state.TakeTravel(animator!.RootBone), share);
        }
        if (movesRoot) animator!.MoveRoot(travel);
        Current?.CallEvents();
    }
}

/// <summary>A mixer with a list of clips to play by name.</summary>
public class NamedMixer : AnimationMixer
{
    public List<AnimationClip?> Animations = [];

    /// <summary>The first clip, whenever it is switched on.</summary>
    public bool PlayAutomatically = true;

    /// <summary>Null if it has no such clip.</summary>
    public MixerState? TryPlay(string name, float fade = 0)
    {
        foreach (AnimationClip? clip in Animations)
            if (clip != null && clip.Name == name) return Play(clip, fade);
        return null;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlayAutomatically && Animations.Count > 0 && Animations[0] != null) Play(Animations[0]!);
    }
}

/// <summary>A mixer that plays single clips over the states of a controller.</summary>
public class HybridMixer : NamedMixer
{
    public ControllerTransition Transition = new();

    /// <summary>The animator beside it gets it at once.</summary>
    public AnimatorController? Controller
    {
        get => Transition.Controller;
        set
        {
            Transition.Controller = value;
            Animator? animator = Animator;
            if (animator != null && animator.Controller != value) animator.Controller = value;
        }
    }

    /// <summary>Fades its clips out, so that the controller's state shows again.</summary>
    public void PlayController()
    {
        Controller = Transition.Controller;
        Stop(Transition.FadeDuration);
    }

    protected internal override void OnCreated()
    {
        if (Controller != null) PlayController();
    }
}
