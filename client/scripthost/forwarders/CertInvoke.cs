namespace VTPublic;

/// <summary>The module's device certificates, the second factor of a login.</summary>
public static class CertInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.CertInvoke");

    public static void Init() => HotFixClass.Tell();

    public static void SetInformProjectAction(Action InstallCertResultNotLogin, Action NeedInstallNotLogin) =>
        HotFixClass.Tell([InstallCertResultNotLogin, NeedInstallNotLogin]);

    public static void SetGameServerAPI(object gameServer) => HotFixClass.Tell([gameServer]);
    public static object? GetGameServerAPI() => HotFixClass.Ask<object?>([]);
    public static void OpenStart() => HotFixClass.Tell();
    public static void CheckIsCert(int iEnable, Dictionary<string, object> dArg) => HotFixClass.Tell([iEnable, dArg]);
    public static Dictionary<string, string>? GetLoginCertKeys() => HotFixClass.Ask<Dictionary<string, string>?>([]);
    public static bool IsCert() => HotFixClass.Ask<bool>([]);
    public static void CloseAllDialog() => HotFixClass.Tell();
}
