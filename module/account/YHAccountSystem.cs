/*
 * Passes account calls on to the client's own SDK and adapts the callbacks whose shapes differ.
 * Init starts the SDK with a login callback, which hands each account and password to the
 * registered handler or else to the game's own login. The handler is static and shared by all
 * callers. Apple and Google logins run the other way: the SDK asks, the registered function signs
 * in, and its answer goes back into the SDK.
 */
using Q7B3;
using VTPublic.DataCenter.Domain;
using VTPublic.YhAuthSdk;
using VTPublic.YhSdk;
using VTPublic.YhSdk.GameServer;
using VTPublic.YhSdk.UI;
using Sdk = VTPublic.YhSdk.YHAccountSystem;

namespace VTHFPublic.YhSdk;

/// <summary>The client's account SDK, for library code that reaches it through the module.</summary>
public static class YHAccountSystem
{
    /// <summary>
    /// Goes to a registered handler as its third argument, with every login; the game's own login
    /// takes no such argument.
    /// </summary>
    const int PasswordAsDigest = 1;

    /// <summary>
    /// Null until a handler is registered, and then logins go to GameLogin.
    /// </summary>
    static Action<string, string, int>? _logIn;

    /// <summary>Logins go to the game, unless a handler has been registered.</summary>
    public static void Init(string gate, string key, int profileFlag, int domainFlag)
    {
        // in the order of the flags
        InitHelper[] profiles = [Sdk.MainlandDefault, Sdk.MainlandReview, Sdk.AppstoreReview, Sdk.USA, Sdk.Taiwan];
        // The position is the flag's meaning, so reordering or inserting changes what callers get:
        // flag 0 picks InternalDevelop_CN, flag 4 Product_CN_Mainland. A flag outside either array
        // throws before the SDK is started.
        Domain[] domains = [new InternalDevelop_CN(), new InternalDevelop_TW(), new ExternalDevelop_CN(), new ExternalDevelop_TW(), new Product_CN_Mainland(), new Product_CN_Oversea(), new Product_TW()];
        Accounts.StartSdk(domains[domainFlag], gate, key, profiles[profileFlag], (account, password) =>
        {
            // Looked up at each login and not at Init, so a handler may be registered before or
            // after the SDK starts.
            if (_logIn != null) _logIn(account, password, PasswordAsDigest);
            else GameLogin.LogIn(account, password);
        });
    }

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, YHAPP_CHANNEL channel) => Sdk.InitYHAuthSdk(gameServerId, gameGate, deviceUid, channel);

    public static void InitYHAuthSdk(int gameServerId, string gameGate, string deviceUid, string iosUrlSchemes, YHAPP_CHANNEL channel) =>
        Sdk.InitYHAuthSdk(gameServerId, gameGate, deviceUid, iosUrlSchemes, channel);

    public static void LoginWithMobileAccount(string mobileAcct, string mobilePwd) => Sdk.LoginWithMobileAccount(mobileAcct, mobilePwd);
    /// <summary>
    /// Gives the SDK a newly created game server object in place of the one it had.
    /// </summary>
    public static void ReInitProtocol() => Sdk.SetGameServer(new XequonServerFactory().CreateGameServer());
    public static void EnableAdjustWithScreenKeyboard(bool enable) => Sdk.EnableAdjustWithScreenKeyboard(enable);
    /// <summary>
    /// Keeps one handler only: a later call replaces the earlier one, and null sends logins back to
    /// the game.
    /// </summary>
    public static void RegisterMobileLogin(Action<string, string, int> mobileLogin) => _logIn = mobileLogin;
    public static void SetSavedLocalMobileAccountHandler(Func<bool> handler) => Sdk.SetSavedLocalMobileAccountHandler(handler);
    public static void SetOnBindYunheAccountDelegate(Action onBindYunheAccount) => Sdk.SetOnBindYunheAccountDelegate(onBindYunheAccount);
    public static void CloseAllDialogs() => Sdk.CloseAllDialog();
    public static void OpenWelcomeDialog() => Sdk.OpenWelcomDialog();
    public static void OpenManageDialog() => Sdk.OpenManageDialog();
    public static void OpenSwitchDialog() => Sdk.OpenSwitchDialog();
    public static bool IsBindingYunheAccount() => Sdk.IsBindingYunheAccount();
    public static void SetLoginChoiceBtnGroupPos(float x, float y) => YHUIManager.SetLoginChoiceBtnGroupPos(x, y);
    public static void SetLoginChoiceTermsOfServicePos(float x, float y) => YHUIManager.SetLoginChoiceTermsOfServicePos(x, y);

    /// <summary>
    /// The SDK answers with two strings, but the handler expects a dictionary, so both are packed
    /// under the SDK's own key names.
    /// </summary>
    public static void RegisterSwitchMobileAccountHandler(Action<Dictionary<string, object>> handler) =>
        Sdk.SetSwitchMobileAccountHandler((account, password) => handler(new() { [Constants.MobileUserKey] = account, [Constants.MobilePasswordKey] = password }));

    /// <param name="signIn">Answers with the user's id, token and name.</param>
    public static void RegisterAppleLogin(Action<Action<string, string, string>> signIn)
    {
        Sdk.EnableAppleLogin(true);
        // changeAccount comes with the SDK's request and is held by the closure until the sign-in
        // answers, so that it goes back with the same login. Assigning replaces the function
        // registered before.
        YHDelegate.OnLoginGameServerWithAppleAccount = changeAccount => signIn((id, token, name) => YHImplGS.LogInWithAppleData(id, token, name, changeAccount));
    }

    /// <param name="signIn">Answers with the provider's JSON.</param>
    public static void RegisterGoogleLogin(Action<Action<string>> signIn)
    {
        Sdk.EnableGoogleLogin(true);
        // Nothing has to be carried over from the request here, so the SDK's method itself serves
        // as the answer.
        YHDelegate.OnLoginGameServerWithGoogleAccount = () => signIn(YHImplGS.LoginGameServerWithGoogleAccount);
    }
}
