using VTPublic.XQ;

namespace VTHFPublic;

/// <summary>The feedback panel, as the client calls it by name.</summary>
public static class AdviseHFInvoke
{
    public static void OpenHFAdvisePanel() => AdviseMgr.Instance.OpenAdvisePanel();
    public static void CloseHFAdvisePanel() => AdviseMgr.Instance.CloseAdvisePanel();
}
