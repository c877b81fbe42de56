namespace VTPublic;

/// <summary>The module's feedback panel.</summary>
public static class AdviseInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.AdviseHFInvoke");

    public static void OpenAdvisePanel() => HotFixClass.Tell("OpenHFAdvisePanel");
    public static void CloseAdvisePanel() => HotFixClass.Tell("CloseHFAdvisePanel");
}
