/*
 * Reads the server's login messages and hands their contents to static callbacks. Init registers
 * one handler for the login and one for the quick key; each reads a one-byte kind and picks the
 * method or branch that reads the rest, in the order and widths of the packet. A hello is answered
 * at once, a role list leads to one request per role, and the other messages mostly just inform
 * the logic. QuickKey, QuickLogin and the last account are shared with the methods that send. A
 * callback that is not set is skipped.
 */
using System.Globalization;
using Engine;
using VTPublic.Login;

namespace VTPublic.XQ.Login;

/// <summary>
/// The login on the game connection: from the server's hello over the account and its roles to the one that plays, and the
/// quick way back when the connection was lost.
/// </summary>
public partial class NetLogin : Singleton<NetLogin>
{
    public const int GS2C_GAME_PUBLIC = 209;
    public const int GS2C_PUBLOGIN = 224;
    /// <summary>
    /// Kinds are numbered separately for each direction: 2 is the account on its way out, but
    /// GS2C_PUBLOGIN_EXTRA on its way in.
    /// </summary>
    public const int GS2C_PUBLOGIN_HELLO = 1;
    public const int GS2C_PUBLOGIN_EXTRA = 2;
    public const int GS2C_PUBLOGIN_BRIEF_LIST = 3;
    public const int GS2C_PUBLOGIN_BRIEF_INFO = 4;
    public const int GS2C_PUBLOGIN_lOGIN_SUCCESS = 5;
    public const int GS2C_PUBLOGIN_SKIP = 6;
    public const int GS2C_PUBLOGIN_ERR = 7;
    public const int GS2C_PUBLOGIN_PCLogin = 8;
    public const int GS2C_PUBLOGIN_CHAOS_TRANS_PLATFORM = 9;
    /// <summary>
    /// This and the next are a second kind inside GS2C_PUBLOGIN_PCLogin, so they may repeat numbers
    /// from above.
    /// </summary>
    public const int GS2C_PCLogin_SendKey = 1;
    public const int GS2C_IM_QRLogin = 3;
    public const int GS2C_PUBLOGIN_QUICK_KEY = 72;

    // What the logic wants to hear of

    public static Action<List<int>>? OnGetBriefListCallback;
    public static Action<int, string>? OnBriefInfoCallback;
    public static Action<int>? OnLoginSucceedCallback;
    public static Action<int>? OnLoginFailCallback;
    public static Action<int>? OnQuickLoginLogOutCallback;
    public static Action<int>? OnQuickLoginSucceedCallback;
    public static Action? OnQuickLoginFailCallback;
    public static Action? OnWithoutQuickLoginCallback;
    /// <summary>The server has taken the answer to its hello: an account may log in.</summary>
    public static Action? OnConnectedGameServerHandler;
    public static OnLoginSkipCallbackDelegate? OnLoginSkipCallback;
    public static Action<int, int, string>? OnPCLoginSendKey;
    public static Action<int, string, string>? OnGetMobileAccountCB;
    public static Action<int>? OnChaosLoginMobilePlatform;
    public static Action<int, int>? OnGetChaosTransPlatformResult;
    public static Action<int>? OnGetRolePlatform;
    public static Action<int>? OnGetMultiPlatformRule;

    /// <summary>Enters the role again without a password. 0 is none.</summary>
    public static int QuickKey;

    /// <summary>Each hello logs the last account in again.</summary>
    public static bool QuickLogin;

    /// <summary>
    /// Has to run before the server's first message, or the hello finds no handler here.
    /// </summary>
    public override void Init()
    {
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_PUBLOGIN, GS2CLogin);
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_PUBLOGIN_QUICK_KEY, GS2CQuickLogin);
    }

    /// <summary>
    /// Takes effect at the next hello; a connection already past it is not touched.
    /// </summary>
    public void SetQuickLogin(bool enable) => QuickLogin = enable;

    /// <param name="goalIp">A proxy, or empty.</param>
    public void Connect(string directIp, int directPort, string goalIp, int goalPort)
    {
        // The proxy has to be known before Connect opens the line.
        if (!string.IsNullOrEmpty(goalIp)) Net.SetProxy(goalIp, (ushort)goalPort);
        // The login itself goes on in OnHello, once the server has spoken.
        Net.Connect(directIp, directPort);
    }

    /// <summary>
    /// Fetched for each packet, because the connection may be replaced. It throws only when there
    /// is none; one that has ended still comes back.
    /// </summary>
    static NetInterface Net => NetClientMgr.Instance.GetNetInstance() ?? throw new InvalidOperationException("There is no game connection");

    void GS2CLogin(NetInterface net)
    {
        // An unknown kind is ignored, and its fields stay unread.
        switch (net.UnpackInt(1))
        {
            case GS2C_PUBLOGIN_HELLO: OnHello(net); break;
            case GS2C_PUBLOGIN_EXTRA: OnConnectedGameServerHandler?.Invoke(); break;      // its fields are not used
            case GS2C_PUBLOGIN_BRIEF_LIST: OnRoles(net); break;
            case GS2C_PUBLOGIN_BRIEF_INFO: OnRole(net); break;
            case GS2C_PUBLOGIN_lOGIN_SUCCESS: OnSuccess(net); break;
            case GS2C_PUBLOGIN_SKIP: OnSkip(net); break;
            case GS2C_PUBLOGIN_ERR: OnError(net); break;
            case GS2C_PUBLOGIN_PCLogin: OnPCLogin(net); break;
            case GS2C_PUBLOGIN_CHAOS_TRANS_PLATFORM: OnTransfer(net); break;
        }
    }

    void OnHello(NetInterface net)
    {
        int seed = net.UnpackInt(4);
        // The connection gets the seed before the replies below are sent on it.
        net.NakeSendSeed(seed);
        net.SetSeed(seed);
        C2SAnswerHello(seed);
        C2GSPCLoginCreateInfo();
        // Goes out straight after the answer, without waiting for OnConnectedGameServerHandler. An
        // empty account means there is none to repeat.
        if (QuickLogin && Account != "") C2SLoginAccount(Account, Password, EncryptVer, Result);
    }

    void OnRoles(NetInterface net)
    {
        EngineLog.Log("得到一份角色列表");
        int count = net.UnpackInt(1);
        var roles = new List<int>(count);
        for (int i = 0; i < count; i++) roles.Add(net.UnpackInt(4));
        // what follows is not used

        OnGetBriefListCallback?.Invoke(roles);
        // The callback already has the list when the details are requested. Three roles make three
        // requests, and each answer comes to OnRole by itself.
        foreach (int role in roles)
        {
            C2SRequestPlayerInfo(role);
            ColorLog("white", "player id: " + role.ToString(CultureInfo.InvariantCulture));
        }
    }

    void OnRole(NetInterface net)
    {
        int role = net.UnpackInt(4);
        string info = net.UnpackText(2);
        ColorLog("yellow", $"player id: {role}, info: {info}");
        OnBriefInfoCallback?.Invoke(role, info);
    }

    void OnSuccess(NetInterface net)
    {
        int value = net.UnpackInt(4);
        ColorLog("cyan", "登录成功");
        OnLoginSucceedCallback?.Invoke(value);
    }

    void OnSkip(NetInterface net)
    {
        int index = net.UnpackInt(4);
        // The field is always 20 wide, so a key of 12 characters has eight zeros behind it that
        // must go.
        string key = net.UnpackString(20).TrimEnd('\0');
        string address = net.UnpackText(1);
        int port = net.UnpackInt(4);
        int server = net.UnpackInt(4);
        ColorLog("cyan", "登录切服");
        // The callback takes these in another order than the packet has them. Nothing connects
        // here: the listener has to connect to the new server and call C2SSkipLogin with index and
        // key.
        OnLoginSkipCallback?.Invoke(address, port, index, key, server);
    }

    void OnError(NetInterface net)
    {
        int code = net.UnpackInt(2);
        ErrorTipMgr tips = ErrorTipMgr.Instance;
        ColorLog("cyan", $"登录错误：错误码--->>{code}错误信息--->>{tips.GetErrorMsg(code)}");
        tips.ShowErrorTipPanel(code);
        // Called for every code, also for those that ShowErrorTipPanel shows nothing for.
        OnLoginFailCallback?.Invoke(code);
    }

    void OnPCLogin(NetInterface net)
    {
        switch (net.UnpackInt(1))
        {
            case GS2C_PCLogin_SendKey:
            {
                // Declarations run from left to right, so first is the number that comes first in
                // the packet. Swapping them would swap the values.
                int first = net.UnpackInt(4), second = net.UnpackInt(4);
                string key = net.UnpackSL(1);
                OnPCLoginSendKey?.Invoke(first, second, key);
                break;
            }
            case GS2C_IM_QRLogin:
            {
                int result = net.UnpackInt(1);
                // They still have to be read, to move on to the account behind them.
                net.UnpackSL(1);                    // these three are not used
                net.UnpackInt(4);
                net.UnpackInt(4);
                string account = net.UnpackSL(1), second = net.UnpackSL(1);
                OnGetMobileAccountCB?.Invoke(result, account, second);
                break;
            }
        }
    }

    /// <summary>A role changes over from one platform to another.</summary>
    void OnTransfer(NetInterface net)
    {
        switch (net.UnpackInt(1))
        {
            case 1:
            {
                int value = net.UnpackInt(4);
                OnChaosLoginMobilePlatform?.Invoke(value);
                break;
            }
            case 2:
            {
                int value = net.UnpackInt(4), result = net.UnpackInt(1);
                OnGetChaosTransPlatformResult?.Invoke(value, result);
                break;
            }
            case 3:
            {
                int platform = net.UnpackInt(1), account = net.UnpackInt(4);
                // Saved before the callback runs, so the listener can already read both. The
                // account is only saved; the callback gets just the platform.
                Preferences.Set("LAST_LOGIN_ACCOUNT_PLATFORM", platform);
                Preferences.Set("LAST_LOGIN_ACCOUNTID_KEY", account);
                OnGetRolePlatform?.Invoke(platform);
                break;
            }
            case 4:
            {
                int rule = net.UnpackInt(1);
                // As above, the preference is set by the time the listener hears of it.
                Preferences.Set("LAST_LOGIN_MULTI_RULE", rule);
                OnGetMultiPlatformRule?.Invoke(rule);
                break;
            }
        }
    }

    void GS2CQuickLogin(NetInterface net)
    {
        switch (net.UnpackInt(1))
        {
            case 1:
            {
                // Replaces an earlier key, and is in place before the callback, which may use it.
                QuickKey = net.UnpackInt(4);        // as good as a password, so no log has it
                int type = net.UnpackInt(1);
                ColorLog("yellow", $"quick key, type: {type}");
                // Despite its name, this is called when a key is granted.
                OnQuickLoginSucceedCallback?.Invoke(type);
                break;
            }
            case 2:
            {
                int type = net.UnpackInt(1);
                ColorLog("yellow", $"logout type: {type}");
                // Cleared first, so a C2SLoginQuick from within the callback sends nothing.
                QuickKey = 0;
                OnQuickLoginLogOutCallback?.Invoke(type);
                break;
            }
            // This kind and the next have no further field that is read, and they leave QuickKey
            // as it is.
            case 3:
                ColorLog("yellow", "瞬连失败");
                OnQuickLoginFailCallback?.Invoke();
                break;
            case 4:
                ColorLog("yellow", "无需瞬连");
                OnWithoutQuickLoginCallback?.Invoke();
                break;
        }
    }

    public void ColorLog(string color, string message) => EngineLog.Log($"<color={color}>{message}</color>");
}
