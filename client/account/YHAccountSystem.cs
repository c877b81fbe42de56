/*
 * Gives the host one static entry to the account SDK and passes calls on to the classes that do
 * the work: YHImplGS for accounts and the server, YHAuthSDK for authorization, YHUIManager for
 * dialogs, YHConfig for switches and YHDelegate for handlers. The only state kept here is whether
 * the domain has been set, which Init checks. Everything behind it is reached through static
 * members, so there is one account system for the whole process. Handlers come in two kinds: most
 * are added to those already registered, while the last two replace what was there.
 */
using Engine;
using VTPublic.DataCenter.Domain;
using VTPublic.YhAuthSdk;
using VTPublic.YhSdk.UI;

namespace VTPublic.YhSdk;

/// <summary>
/// The account SDK as its host sees it. Set it up in this order: <see cref="SetDomain"/>, <see cref="Init"/>,
/// <see cref="SetGameServer"/>, then switches and handlers.
/// </summary>
public static class YHAccountSystem
{
    /// <summary>
    /// Each read of these properties makes a new helper. To change one before Init, keep it in a
    /// variable, since a second read would give an unchanged one.
    /// </summary>
    public static InitHelper MainlandDefault => new InitHelperCN();
    public static InitHelper MainlandReview => new InitHelperCNReview();
    public static InitHelper AppstoreReview => new InitHelperCNAppstoreReview();
    public static InitHelper Taiwan => new InitHelperTW();
    public static InitHelper USA => new InitHelperEN();

    /// <summary>
    /// Set only after the domain has been passed on, so it stays false if that throws. Nothing here
    /// sets it back.
    /// </summary>
    static bool hasSetEnv;

    public static void SetDomain(Domain domain)
    {
        YHImplGS.SetDomain(domain);
        hasSetEnv = true;
    }

    /// <param name="loginWithMobileAccountHandler">Gets a device account and its password, and logs in to the game with them.</param>
    public static void Init(string gate, byte[]? signKey, Action<string, string> loginWithMobileAccountHandler, InitHelper initHelper)
    {
        // This is the only step of the order that is checked here. A forgotten SetGameServer is
        // not noticed at this point.
        if (!hasSetEnv) throw new InvalidOperationException("Did you call YHAccountSystem.SetDomain() first?");

        YHImplGS.Init(gate, signKey, loginWithMobileAccountHandler, initHelper);
    }

    public static void SetGameServer(IGameServerAPI gameServerApi) => YHImplGS.SetGameServer(gameServerApi);

    /// <summary>
    /// Replaces the key that was given to Init, so it has to come after Init to last. Null is
    /// allowed in both places.
    /// </summary>
    public static void SetSignKey(byte[]? signKey) => YHImplGS.SignKey = signKey;

    /// <summary>
    /// For hosts whose URL scheme is the app's own identifier. It is read from App.Options at the
    /// time of the call, so the app's options must be there by then.
    /// </summary>
    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, YHAPP_CHANNEL channel) =>
        InitYHAuthSdk(gameServerId, gameGate, deviceUid, App.Options.Identifier, channel);

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, string iosUrlSchemes, YHAPP_CHANNEL channel) =>
        YHAuthSDK.Init(gameServerId, gameGate, deviceUid, iosUrlSchemes, channel);

    public static void LoginWithMobileAccount(string mobileAcct, string mobilePwd) => YHImplGS.LogInWithMobile(mobileAcct, mobilePwd);

    /// <summary>
    /// The answer comes through the callback and not as a return value, so the login that depends
    /// on it belongs inside the callback.
    /// </summary>
    public static void CheckMobileUserPermissionBeforeLogin(string mobileUser, Action<bool> callback) => YHImplGS.CheckBeforeLoginWithMobileUser(mobileUser, callback);

    /// <summary>Throws before <see cref="Init"/>.</summary>
    public static bool IsBindingYunheAccount() => YH.YunheImpl.LoggedIn;

    /// <summary>The platform account that was tried last, also if that failed.</summary>
    public static string GetYunheAccount() => YHImplGS.CachedYunheAccount ?? "";

    /// <summary>
    /// Hands out the dictionary of YHImplGS without copying it here, so treat it as read-only.
    /// </summary>
    public static Dictionary<string, AccountBindInfo> GetBindingData() => YHImplGS.AccountBindInfo;

    public static void OpenWelcomDialog() => YHUIManager.OpenWelcomDialog();
    public static void OpenManageDialog() => YHUIManager.OpenManageDialog();
    public static void OpenSwitchDialog() => YHUIManager.OpenSwitchDialog();
    /// <summary>
    /// Unlike the dialogs above, this one is fetched by its type and opened directly, because it
    /// needs the mail address. The first argument is always false from here.
    /// </summary>
    public static void OpenBindPhoneDialog(string bindMail) => YHUIManager.GetDialog<DialogBindPhone>().Open(false, bindMail);
    public static void CloseAllDialog() => YHUIManager.CloseAll();
    public static void SetChangeAccountTipButtonActive(bool active) => YHUIManager.SetChangeAccountTipActive(active);
    public static void SetChangeAccountTipMessage(string customMessage) => YHUIManager.SetChangeAccountTipContent(customMessage);

    /// <summary>
    /// This and the following switches only store a value in YHConfig. Nothing here refreshes a
    /// dialog that is already open, so set them before opening one.
    /// </summary>
    public static void EnableAreaCodeDropdown(bool enable) => YHConfig.EnableAreaCodeDropdown = enable;
    public static void EnableCloseDialogVerification(bool enable) => YHConfig.EnableCloseDialogVerification = enable;
    public static void EnableFindGuestAccount(bool enable) => YHConfig.EnableFindGuestAccount = enable;
    public static void EnableOfflineLogin(bool enable) => YHConfig.EnableOfflineLogin = enable;
    public static void EnableFacebookLogin(bool enable) => YHConfig.EnableFacebookLogin = enable;
    public static void EnableAppleLogin(bool enable) => YHConfig.EnableAppleLogin = enable;
    public static void EnableGoogleLogin(bool enable) => YHConfig.EnableGoogleLogin = enable;
    public static void EnableAdjustWithScreenKeyboard(bool enable) => YHConfig.EnableAdjustWithScreenKeyboard = enable;
    public static void EnableGuestLogin(bool enable) => YHConfig.EnableGuestLogin = enable;

    // These add to the handlers that are there.
    public static void SetSwitchMobileAccountHandler(Action<string, string> handler) => YHDelegate.SwitchMobileAccountHandler += handler;
    /// <summary>
    /// A handler registered twice runs twice, and this class offers no way to remove one, so
    /// register once and not each time a screen opens. Adding null changes nothing.
    /// </summary>
    public static void SetOnBindYunheAccountDelegate(Action handler) => YHDelegate.OnBindYunheAccount += handler;
    public static void SetOnRegisteredDelegate(Action handler) => YHDelegate.OnRegistered += handler;
    public static void SetOnOpenDialogBindDelegate(Action handler) => YHDelegate.OnOpenDialogBind += handler;
    public static void SetOnCloseDialogBindDelegate(Action handler) => YHDelegate.OnCloseDialogBind += handler;
    public static void SetOnOpenDialogVerificationDelegate(Action handler) => YHDelegate.OnOpenDialogVerification += handler;
    public static void SetOnCloseDialogVerificationDelegate(Action handler) => YHDelegate.OnCloseDialogVerification += handler;
    public static void SetFindGuestAccountAsyncDelegate(FindGuestAccountAsyncDelegate handler) => YHDelegate.FindGuestAccountHandler += handler;
    public static void SetOnSelectGuestAccountDelegate(Action<GuestAccountData> handler) => YHDelegate.OnSelectGuestAccountDataHandler += handler;
    public static void SetOfflineLoginDelegate(Action handler) => YHDelegate.LoginOfflineHandler += handler;

    // These replace them.
    public static void SetSavedLocalMobileAccountHandler(Func<bool> handler) => YHDelegate.SavedLocalMobileAccountHandler = handler;
    /// <summary>
    /// Only one handler can answer a question: if several were combined, all would run but just the
    /// last result would come back. Passing null takes the present handler away.
    /// </summary>
    public static void SetGotExternalWritePermissionAndroid(Func<bool> handler) => YHDelegate.GotExternalWritePermissionAndroid = handler;
}
