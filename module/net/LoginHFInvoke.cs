using VTPublic.Login;

namespace VTHFPublic.Login;

/// <summary>The client's texts for refused logins, for library code that reaches them through the module.</summary>
public static class LoginHFInvoke
{
    public static void SetOnAntiIndulgenceDelegate(ErrorTipMgr.OnAntiIndulgenceDelegate? onAntiIndulgence) => ErrorTipMgr.Instance.SetOnAntiIndulgenceDelegate(onAntiIndulgence);
    public static void ShowErrorTipPanel(int errorCode) => ErrorTipMgr.Instance.ShowErrorTipPanel(errorCode);
    public static string GetErrorMsg(int iErrorCode) => ErrorTipMgr.Instance.GetErrorMsg(iErrorCode);
}
