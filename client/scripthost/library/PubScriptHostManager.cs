using Engine;
using Interpreter;

namespace VTPublic;

/// <summary>
/// The library's way into its half of the hot-update module: drives its timers and interface each frame, and calls its
/// classes by name.
/// </summary>
public class PubScriptHostManager : Component
{
    const string CanvasName = "PubILCanvas";

    static readonly PubLog m_logger = new("ilinterface");
    static readonly object[] emptyParams = [];
    static readonly Dictionary<string, Action> m_DestroyHandlers = [];

    static SceneObject? PubILCanvasGO;
    static ScriptDomain? m_appdomain;
    static bool isLoadFinished;

    public static Action? OnFinishILInit;

    ScriptMethod? m_TimerUpdateMethod;
    ScriptMethod? m_UIUpdateMethod;
    ScriptMethod? m_UIFixedUpdateMethod;

    /// <summary>The game's loader hands over each new domain. Before it loads the module anew it takes the old one back.</summary>
    public static ScriptDomain? appdomain
    {
        get => m_appdomain;
        set
        {
            m_appdomain = value;
            isLoadFinished = false;
            if (value == null) m_DestroyHandlers.Clear();
            InitCanvas();
        }
    }

    static void InitCanvas()
    {
        PubILCanvasGO = Scene.Find(CanvasName);
        if (PubILCanvasGO != null)
        {
            PubILCanvasGO.GetComponent<PubScriptHostManager>()?.LoadHotFixAssemblyCoroutine();
            return;
        }

        PubILCanvasGO = new SceneObject(CanvasName) { KeepOverLoads = true };
        PubILCanvasGO.AddComponent<PubScriptHostManager>();
    }

    protected override void OnCreated()
    {
        m_logger.Info(Color.green, "Pub ILMgr Create");
        LoadHotFixAssemblyCoroutine();
    }

    void LoadHotFixAssemblyCoroutine()
    {
        if (m_appdomain != null) PubILAdaptor.InitializeScriptHost(m_appdomain);
        InitScriptHostUpdateMethods();
        isLoadFinished = m_appdomain != null;
        if (isLoadFinished) OnFinishILInit?.Invoke();
    }

    void InitScriptHostUpdateMethods()
    {
        m_TimerUpdateMethod = m_appdomain?.GetType("VTHFPublic.TimerManager")?.GetMethod("Update", 0);
        ScriptType? ui = m_appdomain?.GetType("VTHFPublic.UI.UpdateInvoke");
        m_UIUpdateMethod = ui?.GetMethod("PushUpdate", 0);
        m_UIFixedUpdateMethod = ui?.GetMethod("PushFixedUpdate", 0);
    }

    protected override void OnFrame()
    {
        m_appdomain?.Invoke(m_TimerUpdateMethod, null, emptyParams);
        m_appdomain?.Invoke(m_UIUpdateMethod, null, emptyParams);
    }

    protected override void OnFixedStep() => m_appdomain?.Invoke(m_UIFixedUpdateMethod, null, emptyParams);

    protected override void OnFocus(bool focused)
    {
        if (isLoadFinished) InvokeStaticMethod("VTHFPublic.MonoManager", "OnApplicationFocus", [focused]);
    }

    protected override void OnPause(bool paused)
    {
        if (isLoadFinished) InvokeStaticMethod("VTHFPublic.MonoManager", "OnApplicationPause", [paused]);
    }

    /// <summary>Has a handler run when the game ends. The first one of a name stays.</summary>
    public static void RegisterDestroyHandler(string FuncName, Action UpdateFunc) => m_DestroyHandlers.TryAdd(FuncName, UpdateFunc);

    public static void RemoveDestroyHandler(string FuncName) => m_DestroyHandlers.Remove(FuncName);

    /// <summary>Handlers store what must not be lost, so one that fails doesn't stop the others.</summary>
    protected override void OnDestroyed()
    {
        if (!isLoadFinished) return;

        foreach (Action handler in m_DestroyHandlers.Values)
        {
            try { handler(); }
            catch (Exception error) { m_logger.Exception(error); }
        }
    }

    // A class or method that the module lacks answers null; a call that expects a value then fails.

    public static void InvokeStaticMethod(string clsName, string methodName)
    {
        if (IsReady(1)) m_appdomain!.Invoke(clsName, methodName, null, emptyParams);
    }

    public static void InvokeStaticMethod(string clsName, string methodName, object?[] args)
    {
        if (IsReady(2)) m_appdomain!.Invoke(clsName, methodName, null, args);
    }

    public static T InvokeStaticMethod<T>(string clsName, string methodName, object?[] args) =>
        IsReady(3) ? (T)m_appdomain!.Invoke(clsName, methodName, null, args)! : default!;

    public static object? GetModuleInstance(string clsName, object?[] args) => IsReady(4) ? m_appdomain!.Instantiate(clsName, args) : null;

    public static T InvokeModuleInstanceMethod<T>(string clsName, string methodName, object? instance, object?[] args) =>
        IsReady(5) ? (T)m_appdomain!.Invoke(clsName, methodName, instance, args)! : default!;

    public static void InvokeModuleInstanceMethod(string clsName, string methodName, object? instance, object?[] args)
    {
        if (IsReady(6)) m_appdomain!.Invoke(clsName, methodName, instance, args);
    }

    static bool IsReady(int operation)
    {
        if (!isLoadFinished) m_logger.Error("ScriptHost 尚未加载 或 尚未加载完成" + operation);
        return isLoadFinished;
    }
}
