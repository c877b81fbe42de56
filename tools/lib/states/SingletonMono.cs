namespace GameTool;

/// <summary>A component that can be found by its class, once it has called <see cref="OnAwake"/>.</summary>
public abstract class SingletonMono<T> : Component where T : Component
{
    static T? m_instance;

    public static T? Instance
    {
        get
        {
            if (IsAlive(m_instance)) return m_instance;

            EngineLog.LogError("instance of type not init " + typeof(T).FullName);
            return null;
        }
    }

    protected void OnAwake(T instance) => m_instance = instance;
}
