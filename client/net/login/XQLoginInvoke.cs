using VTPublic;
using VTPublic.XQ.Login;

namespace VTHFPublic.XQ.Login;

/// <summary>The module's login.</summary>
public static class XQLoginInvoke
{
    const string HotFixClass = "VTHFPublic.XQ.Login.XQLoginHFInvoke";

    public static void Init() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "Init");
    public static void SetQuickLogin(bool enable) => Call("SetQuickLogin", enable);
    public static void Connect(string directIp, int directPort, string goalIp, int goalPort) => Call("Connect", directIp, directPort, goalIp, goalPort);
    public static void C2SQuitGame() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "C2SQuitGame");
    public static void C2SLoginQuick(int playerID) => Call("C2SLoginQuick", playerID);
    public static void C2SAnswerHello(int iSeed) => Call("C2SAnswerHello", iSeed);
    public static void C2SLoginAccount(string acc, string pass, int ver, string result) => Call("C2SLoginAccount", acc, pass, ver, result);
    public static void C2SAccountAdd(string Name, Dictionary<string, object>? extTable) => Call("C2SAccountAdd", Name, extTable);
    public static void C2SRequestPlayerInfo(int playerID) => Call("C2SRequestPlayerInfo", playerID);
    public static void C2SAccountLogin(int PlayerID) => Call("C2SAccountLogin", PlayerID);
    public static void C2SSkipLogin(int loginIndex, string loginkey) => Call("C2SSkipLogin", loginIndex, loginkey);
    public static void C2SLoginQuit() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "C2SLoginQuit");
    public static void C2GSChaosTransPlatform(int roleId, int platform) => Call("C2GSChaosTransPlatform", roleId, platform);
    public static void C2SChannelAccountLogin(string sAccountId, string sTicket, string sFirm) => Call("C2SChannelAccountLogin", sAccountId, sTicket, sFirm);
    public static void C2GSPCLoginCreateInfo() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "C2GSPCLoginCreateInfo");

    public static void SetOnGetBriefListCallback(Action<List<int>>? callback) => Call("SetOnGetBriefListCallback", callback);
    public static void SetOnBriefInfoCallback(Action<int, string>? callback) => Call("SetOnBriefInfoCallback", callback);
    public static void SetOnLoginSucceedCallback(Action<int>? callback) => Call("SetOnLoginSucceedCallback", callback);
    public static void SetOnLoginFailCallback(Action<int>? callback) => Call("SetOnLoginFailCallback", callback);
    public static void SetOnQuickLoginLogOutCallback(Action<int>? callback) => Call("SetOnQuickLoginLogOutCallback", callback);
    public static void SetOnQuickLoginSucceedCallback(Action<int>? callback) => Call("SetOnQuickLoginSucceedCallback", callback);
    public static void SetOnQuickLoginFailCallback(Action? callback) => Call("SetOnQuickLoginFailCallback", callback);
    public static void SetOnWithoutQuickLoginCallback(Action? callback) => Call("SetOnWithoutQuickLoginCallback", callback);
    public static void SetOnConnectedGameServerHandler(Action? callback) => Call("SetOnConnectedGameServerHandler", callback);
    public static void SetOnLoginSkipCallback(OnLoginSkipCallbackDelegate? callback) => Call("SetOnLoginSkipCallback", callback);
    public static void SetOnPCLoginSendKey(Action<int, int, string>? callback) => Call("SetOnPCLoginSendKey", callback);
    public static void SetOnGetMobileAccountCB(Action<int, string, string>? callback) => Call("SetOnGetMobileAccountCB", callback);
    public static void SetOnChaosLoginMobilePlatform(Action<int>? callback) => Call("SetOnChaosLoginMobilePlatform", callback);
    public static void SetOnGetChaosTransPlatformResult(Action<int, int>? callback) => Call("SetOnGetChaosTransPlatformResult", callback);
    public static void SetOnGetRolePlatform(Action<int>? callback) => Call("SetOnGetRolePlatform", callback);
    public static void SetOnGetMultiPlatformRule(Action<int>? callback) => Call("SetOnGetMultiPlatformRule", callback);

    static void Call(string method, params object?[] arguments) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, method, arguments);

    public static string GetAndroidID() => NativeHelp.GetAndroidID();
}
