using Engine;
using Q7B3;
using ScriptHost;

/// <summary>For developers: takes another build of the module into the running game.</summary>
public static class HotFixReloader
{
    public static bool CheckNeedReload() => false;

    public static void Reload()
    {
        EngineObject.Destroy(Scene.FindComponent<AppMain>()?.Owner);
        ScriptHostManager.ReloadScriptHost();
    }
}
