/*
 * Passes login calls on to NetLogin and adds no logic, checks or state of its own. Requests go
 * through the current NetLogin instance, which Init has NetLogin create, so Init belongs before
 * them. Callbacks are stored on the NetLogin type instead, without touching the instance. The
 * requests return nothing, so a caller can't read an outcome from the call itself.
 */
using VTPublic.XQ.Login;

namespace VTHFPublic.XQ.Login;

/// <summary>The client's login, for library code that reaches it through the module.</summary>
public static class XQLoginHFInvoke
{
    /// <summary>
    /// Looked up at each call and not kept, so a request reaches whichever instance NetLogin holds
    /// at that moment.
    /// </summary>
    static NetLogin Login => NetLogin.Instance;

    public static void Init() => NetLogin.CreateInstance();
    public static void SetQuickLogin(bool enable) => Login.SetQuickLogin(enable);
    /// <summary>
    /// Both address pairs have the same types, so the compiler won't notice if they are swapped:
    /// the direct one comes first, then the goal.
    /// </summary>
    public static void Connect(string directIp, int directPort, string goalIp, int goalPort) => Login.Connect(directIp, directPort, goalIp, goalPort);
    public static void C2SQuitGame() => Login.C2SQuitGame();
    public static void C2SLoginQuick(int playerID) => Login.C2SLoginQuick(playerID);
    public static void C2SAnswerHello(int iSeed) => Login.C2SAnswerHello(iSeed);
    public static void C2SLoginAccount(string acc, string pass, int ver, string result) => Login.C2SLoginAccount(acc, pass, ver, result);
    /// <summary>
    /// A null table is handed on as it is, not replaced by an empty one.
    /// </summary>
    public static void C2SAccountAdd(string Name, Dictionary<string, object>? extTable) => Login.C2SAccountAdd(Name, extTable);
    public static void C2SRequestPlayerInfo(int playerID) => Login.C2SRequestPlayerInfo(playerID);
    public static void C2SAccountLogin(int PlayerID) => Login.C2SAccountLogin(PlayerID);
    public static void C2SSkipLogin(int loginIndex, string loginkey) => Login.C2SSkipLogin(loginIndex, loginkey);
    public static void C2SLoginQuit() => Login.C2SLoginQuit();
    /// <summary>
    /// Two plain numbers again: the role comes before the platform.
    /// </summary>
    public static void C2GSChaosTransPlatform(int roleId, int platform) => Login.C2GSChaosTransPlatform(roleId, platform);
    public static void C2SChannelAccountLogin(string sAccountId, string sTicket, string sFirm) => Login.C2SChannelAccountLogin(sAccountId, sTicket, sFirm);
    public static void C2GSPCLoginCreateInfo() => Login.C2GSPCLoginCreateInfo();

    /// <summary>
    /// This setter and those below assign rather than add, so there is one listener for each
    /// callback: a second caller replaces the first, and null removes it.
    /// </summary>
    public static void SetOnGetBriefListCallback(Action<List<int>>? callback) => NetLogin.OnGetBriefListCallback = callback;
    public static void SetOnBriefInfoCallback(Action<int, string>? callback) => NetLogin.OnBriefInfoCallback = callback;
    public static void SetOnLoginSucceedCallback(Action<int>? callback) => NetLogin.OnLoginSucceedCallback = callback;
    public static void SetOnLoginFailCallback(Action<int>? callback) => NetLogin.OnLoginFailCallback = callback;
    public static void SetOnQuickLoginLogOutCallback(Action<int>? callback) => NetLogin.OnQuickLoginLogOutCallback = callback;
    public static void SetOnQuickLoginSucceedCallback(Action<int>? callback) => NetLogin.OnQuickLoginSucceedCallback = callback;
    /// <summary>
    /// Takes no argument, unlike the failure callback of the ordinary login, so the listener gets
    /// no number with it.
    /// </summary>
    public static void SetOnQuickLoginFailCallback(Action? callback) => NetLogin.OnQuickLoginFailCallback = callback;
    public static void SetOnWithoutQuickLoginCallback(Action? callback) => NetLogin.OnWithoutQuickLoginCallback = callback;
    public static void SetOnConnectedGameServerHandler(Action? callback) => NetLogin.OnConnectedGameServerHandler = callback;
    /// <summary>
    /// Has a delegate type of its own. A lambda or method that fits can be passed directly, but a
    /// variable of an Action type can't.
    /// </summary>
    public static void SetOnLoginSkipCallback(OnLoginSkipCallbackDelegate? callback) => NetLogin.OnLoginSkipCallback = callback;
    public static void SetOnPCLoginSendKey(Action<int, int, string>? callback) => NetLogin.OnPCLoginSendKey = callback;
    public static void SetOnGetMobileAccountCB(Action<int, string, string>? callback) => NetLogin.OnGetMobileAccountCB = callback;
    public static void SetOnChaosLoginMobilePlatform(Action<int>? callback) => NetLogin.OnChaosLoginMobilePlatform = callback;
    public static void SetOnGetChaosTransPlatformResult(Action<int, int>? callback) => NetLogin.OnGetChaosTransPlatformResult = callback;
    public static void SetOnGetRolePlatform(Action<int>? callback) => NetLogin.OnGetRolePlatform = callback;
    public static void SetOnGetMultiPlatformRule(Action<int>? callback) => NetLogin.OnGetMultiPlatformRule = callback;
}
