/*
 * Forwards calls to the class that HotFixClass names, with the arguments listed in parameter
 * order; only GetErrorMsg asks for an answer, which may be null.
 */
namespace VTPublic.Login;

/// <summary>The module's texts for refused logins.</summary>
public static class LoginInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.Login.LoginHFInvoke");

    public static void SetOnAntiIndulgenceDelegate(ErrorTipMgr.OnAntiIndulgenceDelegate? onAntiIndulgence) => HotFixClass.Tell([onAntiIndulgence]);
    public static void ShowErrorTipPanel(int errorCode) => HotFixClass.Tell([errorCode]);
    public static string? GetErrorMsg(int iErrorCode) => HotFixClass.Ask<string>([iErrorCode]);
}
