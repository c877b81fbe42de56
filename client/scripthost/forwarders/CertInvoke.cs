namespace VTPublic;

/// <summary>The module's device certificates, the second factor of a login.</summary>
public static class CertInvoke
{
    const string HotFixClass = "VTHFPublic.CertInvoke";

    public static void Init() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "Init");

    public static void SetInformProjectAction(Action InstallCertResultNotLogin, Action NeedInstallNotLogin) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetInformProjectAction", [InstallCertResultNotLogin, NeedInstallNotLogin]);

    public static void SetGameServerAPI(object gameServer) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetGameServerAPI", [gameServer]);

    public static object? GetGameServerAPI() => PubScriptHostManager.InvokeStaticMethod<object?>(HotFixClass, "GetGameServerAPI", []);

    public static void OpenStart() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "OpenStart");

    public static void CheckIsCert(int iEnable, Dictionary<string, object> dArg) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "CheckIsCert", [iEnable, dArg]);

    public static Dictionary<string, string>? GetLoginCertKeys() => PubScriptHostManager.InvokeStaticMethod<Dictionary<string, string>?>(HotFixClass, "GetLoginCertKeys", []);

    public static bool IsCert() => PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsCert", []);

    public static void CloseAllDialog() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "CloseAllDialog");
}
