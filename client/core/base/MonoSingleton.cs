using Engine;

namespace VTPublic;

/// <summary>One component for the process, on an object of its own that outlives the scenes. Found or made on first use.</summary>
public class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    static T? _instance;

    public static T Instance => CreateInstance();

    public static T GetInstance() => Instance;

    public static T CreateInstance()
    {
        if (_instance != null) return _instance;

        return _instance = Scene.FindComponent<T>() ?? new SceneObject(typeof(T).Name).AddComponent<T>();
    }

    public static bool HasInstance() => _instance != null;

    public static void DestroyInstance()
    {
        if (_instance != null)
        {
            _instance.UnInit();
            Destroy(_instance.Owner);
        }
        _instance = null;
    }

    protected override void OnCreated()
    {
        if (_instance == null) _instance = (T)this;
        else if (_instance.Owner != Owner) Destroy(Owner);    // a second one, say in a loaded scene, goes after its Init

        Owner.KeepOverLoads = true;
        Init();
    }

    protected override void OnDestroyed()
    {
        if (_instance != null && _instance.Owner == Owner) _instance = null;
    }

    public virtual void Init() { }
    public virtual void UnInit() { }
}
