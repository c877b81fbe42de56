namespace VTPublic;

/// <summary>The module's feedback panel.</summary>
public static class AdviseInvoke
{
    const string HotFixClass = "VTHFPublic.AdviseHFInvoke";

    public static void OpenAdvisePanel() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "OpenHFAdvisePanel");

    public static void CloseAdvisePanel() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "CloseHFAdvisePanel");
}
