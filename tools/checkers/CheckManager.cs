using GameTool;

namespace ResourceTool;

/// <summary>The component that leads a tool scene through its states, until the run has ended.</summary>
public abstract class CheckManager<T> : SingletonMono<T> where T : CheckManager<T>
{
    public const float CameraAspect = 1.7777778f;

    readonly StateMachineManager m_StateManager = new();
    bool _ended;

    public StateMachineManager GetStateManager() => m_StateManager;

    protected override void OnCreated() => OnAwake((T)this);

    protected override void OnFrame()
    {
        if (!_ended) m_StateManager.Tick();
    }

    /// <summary>The host may have no way to stop, so later frames do nothing.</summary>
    protected void Stop()
    {
        _ended = true;
        EngineAssetUtils.Stop();
    }
}
