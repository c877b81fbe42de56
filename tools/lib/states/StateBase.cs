namespace GameTool;

/// <summary>One step of a tool. Its machine makes it once, so its fields keep their values from visit to visit.</summary>
public abstract class StateBase
{
    /// <summary>Runs only when the owner calls <see cref="Init"/>; the machine never does.</summary>
    protected abstract void OnInit();

    /// <summary>Runs when this state is the current one already.</summary>
    protected abstract void OnEnter(StateBase? lastState);

    /// <summary>Runs while this state is still the current one.</summary>
    protected abstract void OnExit(StateBase nextState);

    protected abstract void OnTick();

    public void Init() => OnInit();

    public void EnterState(StateBase? lastState) => OnEnter(lastState);

    public void ExitState(StateBase nextState) => OnExit(nextState);

    public void TickState() => OnTick();
}
