using System.Runtime.CompilerServices;
using Engine;
using VTPublic;
using VTPublic.YhAuthSdk;

namespace VTHFPublic.YhSdk;

public class MonoHotfix : Component;

/// <summary>The module's own copy of the account facade, for the host's code.</summary>
public static class YHAccountSystemInvoke
{
    public enum ProfileFlag { ChineseDefault, ChineseReview, ChineseAppStoreReview, English, Taiwan }

    public enum DomainFlag { InternalDevelop_CN, InternalDevelop_TW, ExternalDevelop_CN, ExternalDevelop_TW, Product_CN_Mainland, Product_CN_Oversea, Product_TW }

    static readonly ModuleClass HotFixClass = new("VTHFPublic.YhSdk.YHAccountSystem");
    static readonly PubLog m_Logger = new("YHAccountSystemInvoke");

    public static void Init(string gate, string key, ProfileFlag profileFlag, DomainFlag domainFlag) => Call([gate, key, (int)profileFlag, (int)domainFlag]);

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, YHAPP_CHANNEL channel) =>
        Call([gameServerId, gameGate, deviceUid, channel], logged: "InitYHAuthSdk regular");

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, string iosUrlSchemes, YHAPP_CHANNEL channel) =>
        Call([gameServerId, gameGate, deviceUid, iosUrlSchemes, channel], logged: "InitYHAuthSdk ios");

    public static void LoginWithMobileAccount(string mobileAcct, string mobilePwd) => Call([mobileAcct, mobilePwd]);
    public static void ReInitProtocol() => Call();
    public static void EnableAdjustWithScreenKeyboard(bool enable) => Call([enable]);
    public static void RegisterMobileLogin(Action<string, string, int> mobileLogin) => Call([mobileLogin]);
    public static void SetSavedLocalMobileAccountHandler(Func<bool> handler) => Call([handler]);
    public static void SetOnBindYunheAccountDelegate(Action onBindYunheAccount) => Call([onBindYunheAccount]);
    public static void CloseAllDialogs() => Call();
    public static void OpenWelcomeDialog() => Call(logged: "OpenWelcomDialog");
    public static void OpenManageDialog() => Call();
    public static void OpenSwitchDialog() => Call();
    public static void RegisterSwitchMobileAccountHandler(Action<Dictionary<string, object>> handler) => Call([handler]);
    public static void RegisterAppleLogin(Action<Action<string, string, string>> appleLoginHandler) => Call([appleLoginHandler]);
    public static void RegisterGoogleLogin(Action<Action<string>> googleLoginHandler) => Call([googleLoginHandler]);
    public static void SetLoginChoiceBtnGroupPos(float x, float y) => Call([x, y]);
    public static void SetLoginChoiceTermsOfServicePos(float x, float y) => Call([x, y]);

    public static bool IsBindingYunheAccount()
    {
        Announce("IsBindingYunheAccount");
        return HotFixClass.Ask<bool>([]);
    }

    public static int GetIOSMajorVersion() => VTPublic.YhSdk.Utilities.GetIOSMajorVersion();

    static void Call(object?[]? args = null, [CallerMemberName] string method = "", string? logged = null)
    {
        Announce(logged ?? method);
        if (args == null) HotFixClass.Tell(method);
        else HotFixClass.Tell(args, method);
    }

    static void Announce(string call) => m_Logger.Info(Color.green, "主工程 {0}", call);
}
