/*
 * Passes login calls on to the class that HotFixClass names, under the method names NetLogin uses
 * for sending and connecting. The arguments travel as a list in parameter order, so both ends must
 * agree on order and types without the compiler's help. The setters hand over the listeners for
 * the server's messages and belong before Connect, since a message that comes earlier finds no
 * listener. No state is kept here but the handle to the class, and GetAndroidID goes to the native
 * helper directly.
 */
using VTPublic;
using VTPublic.XQ.Login;

namespace VTHFPublic.XQ.Login;

/// <summary>The module's login.</summary>
public static class XQLoginInvoke
{
    /// <summary>
    /// The class is found by this text, so a wrong or changed name shows only at run time.
    /// </summary>
    static readonly ModuleClass HotFixClass = new("VTHFPublic.XQ.Login.XQLoginHFInvoke");

    /// <summary>
    /// In NetLogin the step of this name registers the message handlers, so it goes before Connect.
    /// </summary>
    public static void Init() => HotFixClass.Tell();
    public static void SetQuickLogin(bool enable) => HotFixClass.Tell([enable]);
    /// <summary>
    /// Two texts and two numbers alternate here: swapping the direct pair with the proxy pair would
    /// still compile.
    /// </summary>
    public static void Connect(string directIp, int directPort, string goalIp, int goalPort) => HotFixClass.Tell([directIp, directPort, goalIp, goalPort]);
    public static void C2SQuitGame() => HotFixClass.Tell();
    public static void C2SLoginQuick(int playerID) => HotFixClass.Tell([playerID]);
    public static void C2SAnswerHello(int iSeed) => HotFixClass.Tell([iSeed]);
    public static void C2SLoginAccount(string acc, string pass, int ver, string result) => HotFixClass.Tell([acc, pass, ver, result]);
    /// <summary>
    /// A null table still takes its place in the list, so the number of arguments stays two.
    /// </summary>
    public static void C2SAccountAdd(string Name, Dictionary<string, object>? extTable) => HotFixClass.Tell([Name, extTable]);
    public static void C2SRequestPlayerInfo(int playerID) => HotFixClass.Tell([playerID]);
    public static void C2SAccountLogin(int PlayerID) => HotFixClass.Tell([PlayerID]);
    public static void C2SSkipLogin(int loginIndex, string loginkey) => HotFixClass.Tell([loginIndex, loginkey]);
    public static void C2SLoginQuit() => HotFixClass.Tell();
    public static void C2GSChaosTransPlatform(int roleId, int platform) => HotFixClass.Tell([roleId, platform]);
    public static void C2SChannelAccountLogin(string sAccountId, string sTicket, string sFirm) => HotFixClass.Tell([sAccountId, sTicket, sFirm]);
    public static void C2GSPCLoginCreateInfo() => HotFixClass.Tell();

    /// <summary>
    /// Null is passed on as one null argument, not as an empty list; the same goes for the setters
    /// below.
    /// </summary>
    public static void SetOnGetBriefListCallback(Action<List<int>>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnBriefInfoCallback(Action<int, string>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnLoginSucceedCallback(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnLoginFailCallback(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnQuickLoginLogOutCallback(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnQuickLoginSucceedCallback(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnQuickLoginFailCallback(Action? callback) => HotFixClass.Tell([callback]);
    public static void SetOnWithoutQuickLoginCallback(Action? callback) => HotFixClass.Tell([callback]);
    public static void SetOnConnectedGameServerHandler(Action? callback) => HotFixClass.Tell([callback]);
    /// <summary>
    /// The listener gets address, port, index, key and server, in the order
    /// OnLoginSkipCallbackDelegate lays down.
    /// </summary>
    public static void SetOnLoginSkipCallback(OnLoginSkipCallbackDelegate? callback) => HotFixClass.Tell([callback]);
    public static void SetOnPCLoginSendKey(Action<int, int, string>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnGetMobileAccountCB(Action<int, string, string>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnChaosLoginMobilePlatform(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnGetChaosTransPlatformResult(Action<int, int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnGetRolePlatform(Action<int>? callback) => HotFixClass.Tell([callback]);
    public static void SetOnGetMultiPlatformRule(Action<int>? callback) => HotFixClass.Tell([callback]);

    public static string GetAndroidID() => NativeHelp.GetAndroidID();
}
