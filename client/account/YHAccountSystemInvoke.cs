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

    const string HotFixClass = "VTHFPublic.YhSdk.YHAccountSystem";

    static readonly PubLog m_Logger = new("YHAccountSystemInvoke");

    public static void Init(string gate, string key, ProfileFlag profileFlag, DomainFlag domainFlag) => Call("Init", [gate, key, (int)profileFlag, (int)domainFlag]);

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, YHAPP_CHANNEL channel) =>
        Call("InitYHAuthSdk", [gameServerId, gameGate, deviceUid, channel], "InitYHAuthSdk regular");

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, string iosUrlSchemes, YHAPP_CHANNEL channel) =>
        Call("InitYHAuthSdk", [gameServerId, gameGate, deviceUid, iosUrlSchemes, channel], "InitYHAuthSdk ios");

    public static void LoginWithMobileAccount(string mobileAcct, string mobilePwd) => Call("LoginWithMobileAccount", [mobileAcct, mobilePwd]);
    public static void ReInitProtocol() => Call("ReInitProtocol");
    public static void EnableAdjustWithScreenKeyboard(bool enable) => Call("EnableAdjustWithScreenKeyboard", [enable]);
    public static void RegisterMobileLogin(Action<string, string, int> mobileLogin) => Call("RegisterMobileLogin", [mobileLogin]);
    public static void SetSavedLocalMobileAccountHandler(Func<bool> handler) => Call("SetSavedLocalMobileAccountHandler", [handler]);
    public static void SetOnBindYunheAccountDelegate(Action onBindYunheAccount) => Call("SetOnBindYunheAccountDelegate", [onBindYunheAccount]);
    public static void CloseAllDialogs() => Call("CloseAllDialogs");
    public static void OpenWelcomeDialog() => Call("OpenWelcomeDialog", logged: "OpenWelcomDialog");
    public static void OpenManageDialog() => Call("OpenManageDialog");
    public static void OpenSwitchDialog() => Call("OpenSwitchDialog");
    public static void RegisterSwitchMobileAccountHandler(Action<Dictionary<string, object>> handler) => Call("RegisterSwitchMobileAccountHandler", [handler]);
    public static void RegisterAppleLogin(Action<Action<string, string, string>> appleLoginHandler) => Call("RegisterAppleLogin", [appleLoginHandler]);
    public static void RegisterGoogleLogin(Action<Action<string>> googleLoginHandler) => Call("RegisterGoogleLogin", [googleLoginHandler]);
    public static void SetLoginChoiceBtnGroupPos(float x, float y) => Call("SetLoginChoiceBtnGroupPos", [x, y]);
    public static void SetLoginChoiceTermsOfServicePos(float x, float y) => Call("SetLoginChoiceTermsOfServicePos", [x, y]);

    public static bool IsBindingYunheAccount()
    {
        Announce("IsBindingYunheAccount");
        return PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsBindingYunheAccount", []);
    }

    public static int GetIOSMajorVersion() => VTPublic.YhSdk.Utilities.GetIOSMajorVersion();

    static void Call(string method, object?[]? args = null, string? logged = null)
    {
        Announce(logged ?? method);
        if (args == null) PubScriptHostManager.InvokeStaticMethod(HotFixClass, method);
        else PubScriptHostManager.InvokeStaticMethod(HotFixClass, method, args);
    }

    static void Announce(string call) => m_Logger.Info(Color.green, "主工程 {0}", call);
}
