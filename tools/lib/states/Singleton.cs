namespace GameTool;

/// <summary>Made at its first use. For the main thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static T? m_instance;

    public static T Instance
    {
        get
        {
            if (m_instance != null) return m_instance;

            T made = m_instance = new T();      // stored first, since Init may ask for it
            if (!made.Init()) EngineLog.LogErrorFormat("[ResourceSingleton] getInstance().Init() failed, type={0}", typeof(T).FullName);
            return made;
        }
    }

    /// <returns>False is logged; the instance is kept all the same.</returns>
    public virtual bool Init() => true;

    public virtual bool UnInit()
    {
        m_instance = null;
        return true;
    }
}
