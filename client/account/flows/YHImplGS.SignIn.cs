/*
 * Signs players in as guests, or with platform, Facebook, Google, Huawei or Apple accounts, and
 * switches between accounts. As a rule, platform and Facebook accounts go through Convert and
 * channel accounts through RequestChannelAccount; both get a device account from the game server.
 * A login or switch then reaches LogInWithPermission, which settles the terms, and HandOver, which
 * makes the account current and calls the host. A new guest goes to HandOver directly. _agreed
 * links the steps: a registration sets it, a conversion translates it and the next check of the
 * terms clears it.
 */
using Engine;
using VTPublic.UniqueIdentifier.Core;
using VTPublic.Verification;
using VTPublic.YhSdk.UI;
using static VTPublic.YhSdk.Constants;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

// Every way in ends with a device account, which the host's login or switch handler gets.
public static partial class YHImplGS
{
    const int FacebookBind = 4;
    const int HuaweiFirm = 1, AppleFirm = 2, GoogleFirm = 15;

    /// <summary>The platform account that was tried last.</summary>
    public static string? CachedYunheAccount { get; set; }

    /// <summary>Takes the place of the check of the terms. It gets whether a login waits, the device account and its password.</summary>
    public static Action<bool, string, string>? YhsdkCheckClauseVersion { get; set; }

    /// <summary>Logs in as a new guest.</summary>
    public static void ApplyNewIdentifier()
    {
        if (YHConfig.EnableOfflineLogin) YHDelegate.LoginOfflineHandler?.Invoke();
        else YH.API(IdentifierReply.Path, HttpMethod.GET, [], OnIdentifier);
    }

    /// <summary>
    /// An empty reply falls back on the host's offline login, if there is a handler. Without a uid
    /// no login follows, and the fault is reported here only if Accepted lets the reply through.
    /// </summary>
    static void OnIdentifier(IYHResult reply)
    {
        LogResult("ApplyNewIdentifier", reply);
        if (string.IsNullOrEmpty(reply.RawResult) && YHDelegate.LoginOfflineHandler is { } offline)
        {
            offline();
            return;
        }
        string uid = new ApplyNewUniqueIdentifierResult(reply.RawResult ?? "").Uid;
        if (uid == "")
        {
            if (reply.Accepted()) ErrorOccur(Fault.NoWebAnswer);
            return;
        }
        YunheLogger.Log("New identifier {0}", uid);
        // The server gives just the uid, so 123 becomes the account 123@mobile. The password is
        // drawn here, and a second draw would give another, so this very pair must be handed over.
        string account = uid + "@mobile", password = Utilities.GetRandomStringByInput("abcdef1234567890", 16);

        // No popup: a guest comes from the welcome dialog, where he has agreed.
        if (!YHConfig.EnableYHServicePermission) HandOver(account, password);
        else YH.RequestClauseVersion((answered, version) =>
        {
            HandOver(account, password);
            KeepAccepted(account, answered, version);
        });
    }

    public static void LogInWithMobile(string mobileUser, string mobilePwd) => LogInWithPermission((user, password) =>
    {
        HandOver(user, password);
        YHDelegate.SetBindFacebookAccount?.Invoke(null);
    }, mobileUser, mobilePwd);

    static void HandOver(string user, string password) => HandOver(user, password, YHDelegate.LoginWithMobileAccountHandler);

    /// <summary>False if the host has refused the account. Who plays on stays the current one, with what is bound to him.</summary>
    static bool HandOver(string user, string password, Action<string, string>? host)
    {
        // Read before MakeCurrent, which overwrites name and password and may drop the platform
        // account and the bindings. The dictionary can be kept by reference, since MakeCurrent
        // assigns a new one instead of emptying it.
        AccessAuthentication? before = AccessAuthentication.CurrentAccessAuthentication;
        (string? platform, string? device, string? secret, var binds) = (before?.YunheAccount, before?.MobileUsername, before?.MobilePassword, AccountBindInfo);
        MakeCurrent(user, password);
        host?.Invoke(user, password);

        // The host returns no verdict, so the game is asked as soon as the handler is done. With A
        // in play and B handed over, a game that still reports A has refused B, and A is restored.
        // If there was no earlier device account, or A is no longer in play, there is nobody to go
        // back to.
        if (device == null || !Plays(device)) return true;

        // Must come before the platform account and bindings are put back: going from B to A is a
        // change of account too, so MakeCurrent would drop them again.
        MakeCurrent(device, secret!);
        (before!.YunheAccount, AccountBindInfo) = (platform, binds);
        return false;
    }

    /// <summary>A player who has left the game is still the current one.</summary>
    static bool Plays(string? device) => PubInterfaceMgr.Instance.GetPubInterface() is { } game && game.IsLoginSuccess() && game.GetDeviceAccount() == device;

    public static void SwitchAccountWithMobile(string mobileUser, string mobilePwd) => LogInWithPermission((user, password) =>
    {
        // Looked up before anything changes, so a missing handler throws with the windows still
        // open and the old account still current.
        var handler = YHDelegate.SwitchMobileAccountHandler ?? throw new InvalidOperationException("Did you call YHAccountSystem.SetSwitchMobileAccountHandler() first?");
        YHUIManager.CloseAll();
        // Verification hears only of a switch that has held, not of one the host has refused.
        if (HandOver(user, password, handler)) VerificationMgr.Instance.OnYunheCallBack();
    }, mobileUser, mobilePwd);

    /// <summary>What was bound to another device account is forgotten; the server tells anew after the login.</summary>
    static void MakeCurrent(string user, string password)
    {
        // Has to run before SetMobileUser, while the old name can still be compared. From 1@mobile
        // to 2@mobile the bindings go; a repeated login of 1@mobile keeps them, and so does a
        // first login, where MobileUsername is null.
        if (AccessAuthentication.CurrentAccessAuthentication is { MobileUsername: not null } current && current.MobileUsername != user)
        {
            current.YunheAccount = null;
            AccountBindInfo = [];
        }
        AccessAuthentication.SetMobileUser(user);
        AccessAuthentication.SetMobilePass(password);
    }

    /// <summary>Who registers here agrees to the terms on the way, and is not asked again at his first login. His platform account; after its conversion, the device account.</summary>
    static string? _agreed;

    /// <summary>Runs the action once the account has accepted the current terms; never, if the player refuses them.</summary>
    public static void LogInWithPermission(Action<string, string> loginAction, string mobileUser, string mobilePwd)
    {
        // Checked at once, as a null would otherwise show only after the server's reply or the
        // dialog.
        ArgumentNullException.ThrowIfNull(loginAction);
        // With a hook set, the action is not run here: the hook gets the account and password, and
        // what follows is up to it.
        if (!YHConfig.EnableYHServicePermission) loginAction(mobileUser, mobilePwd);
        else if (YhsdkCheckClauseVersion is { } hook) hook(true, mobileUser, mobilePwd);
        else YH.RequestClauseVersion((answered, version) =>
        {
            bool justAgreed = mobileUser == _agreed;
            // Good for one check, whichever account logs in. Left set, it would spare this account
            // the question at later logins, when the terms may be newer.
            _agreed = null;
            if (!justAgreed && HasSavedAccount())
            {
                AskIfNewer(mobileUser, answered, version, agreed => { if (agreed) loginAction(mobileUser, mobilePwd); });
                return;
            }
            loginAction(mobileUser, mobilePwd);    // the welcome dialog has asked, or the registration
            KeepAccepted(mobileUser, answered, version);
        });
    }

    /// <summary>
    /// Asks about the terms without logging anyone in. The callback gets true if the check is off
    /// or the terms are accepted, and false if the player refuses. With a hook set, only the hook
    /// is called.
    /// </summary>
    public static void CheckBeforeLoginWithMobileUser(string mobileUser, Action<bool> callback)
    {
        if (!YHConfig.EnableYHServicePermission) callback(true);
        else if (YhsdkCheckClauseVersion is { } hook) hook(false, mobileUser, "");
        else YH.RequestClauseVersion((answered, version) => AskIfNewer(mobileUser, answered, version, callback));
    }

    internal static bool HasSavedAccount() =>
        YHDelegate.SavedLocalMobileAccountHandler?.Invoke() ?? throw new InvalidOperationException("Did you call YHAccountSystem.SetSavedLocalMobileAccountHandler() first?");

    static void AskIfNewer(string user, bool answered, int version, Action<bool> outcome)
    {
        int accepted = ServicePermission.GetClauseVersionWithMobileUser(user);
        YunheLogger.Log($"RequestClauseVersion result:{answered} version:{version}");
        YunheLogger.Log($"local Clause version:{accepted}");
        // A stored 3 passes a server version of 3, while 4 brings up the dialog. A silent server
        // counts as 0, so a stored version of 0 or more passes.
        if (accepted >= version) outcome(true);
        else YHUIManager.AskForAgreement(agreed =>
        {
            // Runs before the version is stored, so if it throws, the player is asked again next
            // time.
            outcome(agreed);
            if (agreed) KeepAccepted(user, answered, version);
        });
    }

    /// <summary>The 0 of a silent server must not replace a version that was accepted.</summary>
    static void KeepAccepted(string user, bool answered, int version)
    {
        if (answered) ServicePermission.SaveClauseVersionWithMobileUser(user, version);
    }

    public static void LogInWithYunhe(string account, string password, string deviceID)
    {
        // Set before the attempt, so an account whose login fails is remembered too.
        CachedYunheAccount = account;
        // In this mode nothing is converted: the host gets the platform account and password as
        // they came, and the terms are not checked here.
        if (YHConfig.IsDiravuzLogin) YHDelegate.OnDIRavuzMobileCB?.Invoke(account, password);
        else Convert(PlatformScope(account, password, deviceID), LogIn);
    }

    public static void RequestSwitchAccount(string account, string password, string deviceID, YunheDelegate<IConversionResult>? handler)
    {
        CachedYunheAccount = account;
        AccessAuthentication? current = YH.YunheImpl.LoggedIn ? AccessAuthentication.CurrentAccessAuthentication : null;
        // Both tests are needed: a player who has left the game may still be current under the
        // same platform account, and must be able to enter again.
        if (current?.YunheAccount == account && Plays(current.MobileUsername)) ErrorOccur(Fault.AccountPlays);
        else Convert(PlatformScope(account, password, deviceID), result => Switch(result, handler));
    }

    public static void LogInWithFacebook(string fbUser, string fbPwd, int bindType, string appUserId, string nickName) =>
        Convert(ProviderScope(fbUser, fbPwd, bindType, appUserId, nickName), LogIn);

    /// <summary>
    /// Only converts: the callback gets the device account and password, and no login or check of
    /// the terms follows.
    /// </summary>
    public static void ConvertFacebookToMobile(string fbAccount, string fbPassword, string userId, string nickName, Action<string, string>? convertSuccessCallback) =>
        Convert(ProviderScope(fbAccount, fbPassword, FacebookBind, userId, nickName),
            result => convertSuccessCallback?.Invoke(result.AccessAuthentication!.MobileUsername!, result.AccessAuthentication.MobilePassword!));

    public static void RequestSwitchFBAccount(string account, string password, string appUserId, string nickName, YunheDelegate<IConversionResult>? handler) =>
        Convert(ProviderScope(account, password, FacebookBind, appUserId, nickName), result => Switch(result, handler));

    /// <summary>
    /// A new dictionary for each request, because GSYunhe puts its own keys in with Add, which
    /// throws on a key that is already there.
    /// </summary>
    static Scope PlatformScope(string account, string password, string deviceID) => new() { [YunheUserKey] = account, [YunhePasswordKey] = password, [DeviceIdKey] = deviceID };

    static Scope ProviderScope(string account, string password, int bindType, string appUserId, string nickName) =>
        new() { [YunheUserKey] = account, [YunhePasswordKey] = password, [BindTypeKey] = bindType, [AppUserIdKey] = appUserId, [NickNameKey] = nickName };

    /// <param name="success">Its result has all three texts of the authentication.</param>
    static void Convert(Scope scope, Action<IConversionResult> success) => YH.ConvertYunheToMobile(scope, result =>
    {
        const string BeingCancelled = "216";

        LogResult("Conversion", result);
        // Tested before Succeeded, which would report it as the fault d216 instead of offering the
        // dialog.
        if (result.Error == BeingCancelled) ShowCheckDlg();
        else if (Succeeded(result) && !Refuses(result.AccessAuthentication == null, Fault.UnknownAccount))
        {
            // The player agreed under his platform account, but the login checks the terms by
            // device account, so the name is translated before success starts that login. The
            // conversion of another account leaves _agreed alone.
            if (_agreed != null && _agreed.Equals(scope[YunheUserKey])) _agreed = result.AccessAuthentication!.MobileUsername;
            success(result);
        }
    });

    static void LogIn(IConversionResult result)
    {
        CheckLoginHandler();
        LogInWithMobile(result.AccessAuthentication!.MobileUsername!, result.AccessAuthentication.MobilePassword!);
    }

    static void Switch(IConversionResult result, YunheDelegate<IConversionResult>? handler)
    {
        CheckLoginHandler();
        // Called while the earlier account is still current. It is no sign that the switch has
        // gone through, since the terms or the host may still stop it.
        handler?.Invoke(result);
        SwitchAccountWithMobile(result.AccessAuthentication!.MobileUsername!, result.AccessAuthentication.MobilePassword!);
    }

    /// <summary>
    /// HandOver skips a missing login handler silently and would make the account current with
    /// nobody logged in; this turns that case into an exception.
    /// </summary>
    static void CheckLoginHandler()
    {
        if (YHDelegate.LoginWithMobileAccountHandler == null) throw new InvalidOperationException("Login delegate can not be null！ Did you set login delegate?");
    }

    public static void LoginGameServerWithGoogleAccount(string jsonData) => RequestChannelAccount(GoogleFirm, jsonData, LogInWithMobile);

    public static void LoginGameServerWithHuaweiAccount()
    {
        if (App.Options.Platform != PlatformKind.Android) EngineLog.LogError("非安卓平台不应该调用华为登录功能");
        else HMS.GameService.SignIn((playerId, playerLevel, playerSign, timestamp) =>
        {
            YunheLogger.Log("Huawei player: {0}, level: {1}, time: {2}", playerId, playerLevel, timestamp);
            LogInWithHuaweiData(playerId, playerLevel, playerSign, timestamp);
        });
    }

    /// <summary>
    /// Does not test the platform, so it also serves a caller that already has the four values.
    /// </summary>
    public static void LogInWithHuaweiData(string? playerId, string? playerLevel, string? playerSign, string? timestamp) =>
        RequestChannelAccount(HuaweiFirm, Utilities.ToJson(new Scope { ["id"] = playerId, ["level"] = playerLevel, ["ssign"] = playerSign, ["ts"] = timestamp }), LogInWithMobile);

    public static void LogInWithAppleData(string userId, string idToken, string userName, bool changeAccount)
    {
        if (CurrentPlatform != YunheEnginePlatform.IOS) EngineLog.LogError("非iOS平台不应该调用苹果登录功能");
        else RequestChannelAccount(AppleFirm, Utilities.ToJson(new Scope { ["id"] = userId, ["token"] = idToken, ["nick"] = userName }), changeAccount ? SwitchAccountWithMobile : LogInWithMobile);
    }

    /// <summary>
    /// The server answers with a device account at once, so Convert is not involved. A success
    /// without an account is reported as UnknownAccount, and a missing password becomes an empty
    /// text.
    /// </summary>
    static void RequestChannelAccount(int firm, string data, Action<string, string> enter) =>
        YH.RequestChannelAccount(new() { [ChannelOptTypeKey] = 1, [ChannelFirmTypeKey] = firm, [ChannelDataKey] = data }, OnSuccess<IChannelAccountResult>("RequestChannelAccount", result =>
        {
            CheckLoginHandler();
            if (!Refuses(string.IsNullOrEmpty(result.MobileAccount), Fault.UnknownAccount)) enter(result.MobileAccount!, result.MobilePassword ?? "");
        }));

    /// <summary>
    /// The handler is called on success alone; an error from the server reaches the player as an
    /// error event.
    /// </summary>
    public static void RecheckYunhePassword(string account, string password, YunheDelegate<IYHResult>? handler) =>
        YH.RecheckYunhePassword(new() { [YunheUserKey] = account, [YunhePasswordKey] = password }, OnSuccess<IYHResult>("RecheckYunhePassword", result => handler?.Invoke(result)));
}
