namespace Engine;

/// <summary>Plays the clip of the state that it is in. Switched on, it begins with its controller's first state, unless told otherwise by then.</summary>
public sealed class Animator : Component
{
    AnimatorController.State? _state;
    ClipRun? _run;

    [Stored] AnimatorController? controller;
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value;
            if (ActiveAndEnabled) Begin();
        }
    }

    protected internal override void OnEnabled()
    {
        if (_state == null) Begin();
    }

    protected internal override void OnDisabled() => Enter(null);

    void Begin() => Enter(controller != null && controller.States.Count > 0 ? controller.States[0] : null);

    /// <summary>From the beginning, also when it is in that state already.</summary>
    public void Play(string state)
    {
        AnimatorController.State? found = controller != null ? controller.Find(state) : null;
        if (found != null) Enter(found);
        else EngineLog.LogWarning($"{this} has no state \"{state}\" to play", this);
    }

    /// <summary>The state that it is in, from the beginning.</summary>
    public void Replay() => Enter(_state);

    /// <summary>Moves it on by hand, besides what the frames do.</summary>
    public void Advance(float seconds) => _run?.Advance(seconds);

    void Enter(AnimatorController.State? state)
    {
        _run?.Stop();
        _state = state;
        _run = state != null && state.clip != null ? new ClipRun(this, state.clip) : null;
    }

    /// <summary>Also after the state's clip has ended.</summary>
    public bool IsIn(string state) => _state?.name == state;
}
