namespace GameTool;

public class StateMachineManager
{
    readonly Dictionary<Type, StateBase> m_StateStore = [];
    StateBase? m_CurrentState;

    /// <returns>Null if it is the current state already, or if it has led on to another while it was entered.</returns>
    public T? ChagneState<T>() where T : StateBase, new()
    {
        StateBase? last = m_CurrentState, next = GetState<T>();
        if (next == last) return null;

        if (last != null)
        {
            last.ExitState(next);
            EngineLog.Log("exit state " + m_CurrentState);
        }
        m_CurrentState = next;
        next.EnterState(last);
        EngineLog.Log("enter state " + m_CurrentState);
        return m_CurrentState as T;
    }

    public StateBase GetState<T>() where T : StateBase, new() => m_StateStore.GetValueOrDefault(typeof(T)) ?? (m_StateStore[typeof(T)] = new T());

    public StateBase? GetCurrentState() => m_CurrentState;

    public void Tick() => m_CurrentState?.TickState();
}
