/*
 * Forwards the real-name calls to a class of the hot-update module and keeps no settings or
 * callbacks itself. Everything goes out through Tell, except that IsBind returns the module's
 * answer through Ask; both are given the arguments but no method name.
 */
using Engine;

namespace VTPublic.Verification;

/// <summary>The module's side of the real-name feature.</summary>
public static class VerificationInvoke
{
    /// <summary>
    /// The class is named by text, which the compiler can't check, so a rename in the module has to
    /// be repeated here.
    /// </summary>
    static readonly ModuleClass HotFixClass = new("VTHFPublic.Verification.VerificationInvoke");

    public static void Init() => HotFixClass.Tell([]);

    public static void InitProtocol(bool isOld)
    {
        EngineLog.Log("主工程：VerificationInvoke InitProtocol");
        HotFixClass.Tell([isOld]);
    }

    public static void ShowVerificationGuidePanel(int iBindForceFlag) => HotFixClass.Tell([iBindForceFlag]);
    public static void SetVerificationSuccessCB(Action<bool> action) => HotFixClass.Tell([action]);
    public static void SetOnOpenVerification(Action action) => HotFixClass.Tell([action]);
    public static void SetOnCloseVerification(Action action) => HotFixClass.Tell([action]);
    public static void SetOnCurfewTime(Action<string> action) => HotFixClass.Tell([action]);
    public static void SetOnTimeLimite(Action<int, string> action) => HotFixClass.Tell([action]);
    public static void SetOnShowGuidePanel(Action<int> action) => HotFixClass.Tell([action]);
    public static void SetOnCloseGuidePanel(Action action) => HotFixClass.Tell([action]);
    public static void RequestVerificationInfo() => HotFixClass.Tell([]);
    /// <summary>
    /// Only passes the limit on; the one in VerificationCheck changes through SetAccessFlag.
    /// </summary>
    public static void SetUnderAgeAccessFlag(bool bFlag, int iAge) => HotFixClass.Tell([bFlag, iAge]);
    public static void SetGuideToBindPathUIPath(string sAssetName, string sPackageName) => HotFixClass.Tell([sAssetName, sPackageName]);
    public static bool IsBind() => HotFixClass.Ask<bool>([]);
}
