namespace VTPublic.Login;

/// <summary>The module's texts for refused logins.</summary>
public static class LoginInvoke
{
    const string HotFixClass = "VTHFPublic.Login.LoginHFInvoke";

    public static void SetOnAntiIndulgenceDelegate(ErrorTipMgr.OnAntiIndulgenceDelegate? onAntiIndulgence) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetOnAntiIndulgenceDelegate", [onAntiIndulgence]);

    public static void ShowErrorTipPanel(int errorCode) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "ShowErrorTipPanel", [errorCode]);

    public static string? GetErrorMsg(int iErrorCode) => PubScriptHostManager.InvokeStaticMethod<string>(HotFixClass, "GetErrorMsg", [iErrorCode]);
}
