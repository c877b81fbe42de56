using State = Engine.AnimatorController.State;

namespace Engine;

/// <summary>
/// Plays the clip of the state that it is in, on one layer. Switched on, it begins with its controller's first state, unless told
/// otherwise by then.
/// </summary>
public sealed class Animator : Component, IMoving
{
    State? _state;
    ClipRun? _run;

    [Stored] AnimatorController? controller;
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            Enter(null);
            controller = value;
            _behaviours.Clear();
            if (ActiveAndEnabled) Begin();
        }
    }

    protected internal override void OnEnabled()
    {
        MotionFrame.Animators.Add(this);
        if (_state == null) Begin();
    }

    protected internal override void OnDisabled()
    {
        MotionFrame.Animators.Remove(this);
        Enter(null);
    }

    void Begin() => Enter(controller != null && controller.States.Count > 0 ? controller.States[0] : null);

    /// <summary>From the beginning, also when it is in that state already.</summary>
    public void Play(string state) => CrossFade(state, 0);

    /// <summary>The same, while the clip before it plays on and gives way within so many seconds.</summary>
    public void CrossFade(string state, float seconds)
    {
        State? found = controller.Living()?.Find(state);
        if (found != null) Enter(found, seconds);
        else EngineLog.LogWarning($"{this} has no state \"{state}\" to play", this);
    }

    /// <summary>The state that it is in, from the beginning.</summary>
    public void Replay() => Enter(_state);

    /// <summary>Also after the state's clip has ended.</summary>
    public bool IsIn(string state) => _state?.name == state;

    public AnimatorState Current => new(_state?.name ?? "", _run?.Progress ?? 0, Speed);

    // Parameters

    readonly Dictionary<string, float> _numbers = [];

    public void SetFloat(string parameter, float value) => _numbers[parameter] = value;

    float Speed => _state == null ? 0 : _state.speed * _numbers.GetValueOrDefault(_state.speedParameter, 1);

    // Behaviours

    readonly Dictionary<State, StateBehaviour[]> _behaviours = [];

    public List<T> GetBehaviours<T>() where T : StateBehaviour => controller == null ? [] : [.. controller.States.SelectMany(BehavioursOf).OfType<T>()];

    StateBehaviour[] BehavioursOf(State state)
    {
        if (!_behaviours.TryGetValue(state, out StateBehaviour[]? own))
            _behaviours[state] = own = [.. state.behaviours.OfType<StateBehaviour>().Select(static b => b.CopyForAnimator())];
        return own;
    }

    // From state to state

    ClipRun? _fading;
    float _fade, _fadeLeft;
    int _enteredIn;
    bool _isEntryTold, _isAtRest;

    // States that follow each other by themselves use these again. Any other entry looks at the objects afresh.
    readonly Dictionary<AnimationClip, ClipRun> _runs = [];

    void Enter(State? state, float fade = 0)
    {
        _runs.Clear();
        PassTo(state, fade);
    }

    void PassTo(State? state, float fade)
    {
        if (_state != null && _isEntryTold)
        {
            _isEntryTold = false;
            foreach (StateBehaviour behaviour in BehavioursOf(_state)) behaviour.OnStateExit(this, Current, 0);
        }

        (_fading, _fade, _fadeLeft) = (fade > 0 ? _run : null, fade, fade);
        (_state, _run, _enteredIn, _isAtRest) = (state, null, Clock.Frame, false);
        FindClip();
        Show();
    }

    void FindClip()
    {
        AnimationClip? clip = _state == null ? null : controller.Living()?.ClipOf(_state);
        if (clip == _run?.Clip) return;

        if (clip == null) _run = null;
        else if (_runs.TryGetValue(clip, out _run)) _run.Time = 0;
        else _runs[clip] = _run = new ClipRun(this, clip);
    }

    void Show()
    {
        if (_fadeLeft <= 0) _fading = null;
        _fading?.Show();
        _run?.Show(_fading == null ? 1 : 1 - _fadeLeft / _fade);
    }

    // The time of this frame passed before a new state began.
    void IMoving.Move() => Advance(_enteredIn == Clock.Frame ? 0 : Clock.Delta);

    /// <summary>Moves it on by hand, besides what the frames do.</summary>
    public void Advance(float seconds)
    {
        if (_state is not { } state) return;

        TellBehaviours(state);
        FindClip();
        if (_state != state || _run is not { } run || _isAtRest) return;

        double before = run.Time;
        run.Time += seconds * Math.Max(0, Speed);
        _fading?.Time += seconds;
        _fadeLeft -= seconds;
        Show();
        _isAtRest = run.HasEnded && _fading == null && state.next == "";
        if (applyRootMotion) Travel(run.TakeTravel(rootBone, before));
        run.CallEventsSince(before);
        if (_run == run && run.Progress >= 1 && state.next != "" && controller!.Find(state.next) is { } next) PassTo(next, state.fade);
    }

    void TellBehaviours(State state)
    {
        bool isNew = !_isEntryTold;
        _isEntryTold = true;
        foreach (StateBehaviour behaviour in BehavioursOf(state))
            if (isNew) behaviour.OnStateEnter(this, Current, 0);
            else behaviour.OnStateUpdate(this, Current, 0);
    }

    // Root motion

    [Stored] bool applyRootMotion;
    [Stored] string rootBone = "root";

    /// <summary>The way that a clip gives the root bone moves the object instead, or is told to an <see cref="IRootMotion"/> beside it.</summary>
    public bool ApplyRootMotion { get => applyRootMotion; set => applyRootMotion = value; }

    /// <summary>That way in the last frame, in the world.</summary>
    public Vector3 DeltaPosition { get; private set; }

    internal string RootBone => rootBone;

    /// <summary>What its state has gone in this frame, for the mixer beside it to blend with the ways of its own clips.</summary>
    internal Vector3 TravelToMix { get; private set; }

    void Travel(Vector3 travel)
    {
        AnimationMixer? mixer = Owner.GetComponent<AnimationMixer>();
        if (mixer != null && mixer.Enabled) TravelToMix += travel;
        else MoveRoot(travel);
    }

    internal void MoveRoot(Vector3 travel)
    {
        TravelToMix = Vector3.zero;
        DeltaPosition = Transform.ToWorld.Direction(travel);
        if (travel.sqrMagnitude == 0) return;

        if (Owner.GetComponent<IRootMotion>() is { } handler) handler.OnAnimatorMove();
        else Transform.Position += DeltaPosition;
    }
}
