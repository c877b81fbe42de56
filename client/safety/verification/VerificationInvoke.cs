using Engine;

namespace VTPublic.Verification;

/// <summary>The module's side of the real-name feature.</summary>
public static class VerificationInvoke
{
    const string HotFixClass = "VTHFPublic.Verification.VerificationInvoke";

    static void Call(string method, params object?[] args) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, method, args);

    public static void Init() => Call("Init");

    public static void InitProtocol(bool isOld)
    {
        EngineLog.Log("主工程：VerificationInvoke InitProtocol");
        Call("InitProtocol", isOld);
    }

    public static void ShowVerificationGuidePanel(int iBindForceFlag) => Call("ShowVerificationGuidePanel", iBindForceFlag);
    public static void SetVerificationSuccessCB(Action<bool> action) => Call("SetVerificationSuccessCB", action);
    public static void SetOnOpenVerification(Action action) => Call("SetOnOpenVerification", action);
    public static void SetOnCloseVerification(Action action) => Call("SetOnCloseVerification", action);
    public static void SetOnCurfewTime(Action<string> action) => Call("SetOnCurfewTime", action);
    public static void SetOnTimeLimite(Action<int, string> action) => Call("SetOnTimeLimite", action);
    public static void SetOnShowGuidePanel(Action<int> action) => Call("SetOnShowGuidePanel", action);
    public static void SetOnCloseGuidePanel(Action action) => Call("SetOnCloseGuidePanel", action);
    public static void RequestVerificationInfo() => Call("RequestVerificationInfo");
    public static void SetUnderAgeAccessFlag(bool bFlag, int iAge) => Call("SetUnderAgeAccessFlag", bFlag, iAge);
    public static void SetGuideToBindPathUIPath(string sAssetName, string sPackageName) => Call("SetGuideToBindPathUIPath", sAssetName, sPackageName);
    public static bool IsBind() => PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsBind", []);
}
