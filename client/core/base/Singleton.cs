namespace VTPublic;

/// <summary>One object for the process, made on first use. Main thread only; other threads may use it once it is there.</summary>
public class Singleton<T> where T : Singleton<T>, new()
{
    static T? s_instance;

    public static T Instance => GetInstance();

    public static T GetInstance()
    {
        if (s_instance == null) CreateInstance();
        return s_instance!;
    }

    public static void CreateInstance()
    {
        if (s_instance != null) return;

        s_instance = new T();
        s_instance.Init();    // may ask for the instance itself
    }

    public static bool HasInstance() => s_instance != null;

    public static void DestroyInstance()
    {
        if (s_instance == null) return;

        s_instance.UnInit();
        s_instance = null;
    }

    public virtual void Init() { }
    public virtual void UnInit() { }
}
