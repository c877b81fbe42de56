/*
 * Carries account requests to two services and brings the game server's replies back to their
 * callers. Codes, mails and password resets are passed straight to the web wrapper together with
 * their callback. Requests about the device account mostly go through Send, which completes the
 * scope, registers the callback and passes on JSON with the callback's number. The reply comes in
 * later through one of the response methods, which wraps the JSON in a result and gives it to
 * CallbackManager.
 */
using System.Globalization;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk.GameServer;

public interface IGameServerYunheImplementation
{
    /// <summary>
    /// Sends nothing in GSYunhe: it only completes the scope, and Send does the rest.
    /// </summary>
    void GameServerAPI<TResult>(Scope scope, YunheDelegate<TResult>? callback);
}

/// <summary>
/// The way back for replies of the game server. Each method takes the raw JSON of one kind of
/// reply, so the receiver has to pick the method whose result type suits the waiting callback.
/// </summary>
public interface IGameServerYunheResultHandler
{
    void OnYunheToMobileResponse(string json);
    void OnYunheBoundToMobileResponse(string json);
    void OnSwitchYunheAccountResponse(string json);
    void OnVerifyYunhePasswordResponse(string json);
    void OnReAndBindResponse(string json);
    void OnRequestMailInfoResponse(string json);
    void OnSignUpAndBindEmaiWithPhoneResponse(string json);
    void OnQueryRoleInfoResponse(string json);
    void OnChannelAccountResponse(string json);
}

/// <summary>Sends what concerns the device account to the game server, and codes, mails and passwords to the web service.</summary>
public class GSYunhe(IGameServerAPI? gameServerWrapper, IYunheAPI yhapiWrapper) : YunheBase, IGameServerYunheImplementation, IGameServerYunheResultHandler
{
    const int BySms = 1, ByVoice = 3;

    /// <summary>
    /// Takes both wrappers as they are at this moment. An instance built before the game server is
    /// set keeps its null, and later changes to the factories do not reach it.
    /// </summary>
    public GSYunhe() : this(GameServerFactory.GameServer, WebServerFactory.WebServer) { }

    public override string SDKName => "Yunhe SDK[worked with GameServer]";

    public override string SDKVersion => "0.0.1beta";

    public override void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback) =>
        yhapiWrapper.API(query, method, scope, callback, IF2017RevisionAPI.UsualTimeOut, true);

    public override void RequestSMSCode(Scope scope, YunheDelegate<IYHResult>? callback) => RequestCode(BySms, scope, callback);
    public override void RequestVoiceCode(Scope scope, YunheDelegate<IYHResult>? callback) => RequestCode(ByVoice, scope, callback);

    /// <summary>
    /// Text and voice codes share one web request and differ only in the type, 1 or 3. Add throws
    /// if the scope already has a type, so a scope cannot be sent twice.
    /// </summary>
    void RequestCode(int type, Scope scope, YunheDelegate<IYHResult>? callback)
    {
        scope.Add("type", type);
        yhapiWrapper.RequestVerifyCode(scope, callback);
    }

    public override void RequestImgCode(YunheDelegate<IYHResult>? callback) => yhapiWrapper.RequestImgCode(callback);
    public override void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.ResendActivateMail(scope, callback);
    public override void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.RequestResettingMethod(scope, callback);
    /// <summary>
    /// The wrapper's method has another name, but scope and callback are handed on unchanged.
    /// </summary>
    public override void RequestModifyPasswordByMobile(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.ResetYunhePasswordWithMobile(scope, callback);
    public override void MailAccountBindPhone(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.MailAccountBindPhone(scope, callback);
    public override void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.CheckAccountState(scope, callback);
    public override void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.ResetYunHePasswordWithMail(scope, callback);
    public override void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback) => yhapiWrapper.CheckSms(scope, callback);

    /// <summary>
    /// Read while the arguments of Send are evaluated, so without a game server the exception comes
    /// before the scope is changed or a callback is registered.
    /// </summary>
    IGameServerAPI Server => gameServerWrapper ?? throw new InvalidOperationException("Did you call YHAccountSystem.SetGameServer() first?");

    /// <summary>
    /// The selector is added to the scope under ServerApiKey. Requests that give none go out
    /// without that key, so a new request needs one only if its server method expects it.
    /// </summary>
    public override void ConvertYunheToMobile(Scope scope, YunheDelegate<IConversionResult>? callback) => Send(Server.ConvertYunheToMobile, scope, callback, "1");
    public override void BindYunHeToCurMoible(Scope scope, YunheDelegate<IBindResult>? callback) => Send(Server.BindYunheToCurMobile, scope, callback, "2");
    public override void CheckAccountBindState(Scope scope, YunheDelegate<IYHResult>? callback) => Send(Server.CheckAccountBindState, scope, callback, "3");
    public override void RecheckYunhePassword(Scope scope, YunheDelegate<IYHResult>? callback) => Send(Server.RecheckYunhePassword, scope, callback, "4");
    public override void SignUpAndBindMail(Scope scope, YunheDelegate<IYHResult>? callback) => Send(Server.SignUpAndBindMailToCurMobile, scope, callback, "5");
    public override void RequestMailInfo(Scope scope, YunheDelegate<IGetMailInfoResult>? callback) => Send(Server.RequestMailInfo, scope, callback);
    public override void SignUpAndBindMailWithPhone(Scope scope, YunheDelegate<IYHResult>? callback) => Send(Server.SignUpAndBindMailWithPhoneToCurMobile, scope, callback);
    public override void QueryRoleInfo(Scope scope, YunheDelegate<IQueryRoleInfoResult>? callback) => Send(Server.QueryRoleInfo, scope, callback);
    public override void RequestChannelAccount(Scope scope, YunheDelegate<IChannelAccountResult>? callback) => Send(Server.RequestChannelAccount, scope, callback);
    /// <summary>
    /// Does not use Send: there is no scope, platform number or registered callback, and the server
    /// wrapper calls back directly with whether it was answered and the version.
    /// </summary>
    public override void RequestClauseVersion(Action<bool, int> callback) => Server.RequestClauseVersion(callback);

    /// <summary>
    /// The one path for requests with a scope. It writes into the caller's dictionary with Add, so
    /// a scope that has been sent once throws when it is used again.
    /// </summary>
    void Send<T>(Action<string, int> request, Scope scope, YunheDelegate<T>? callback, string? selector = null)
    {
        // Goes through the virtual method, so a subclass can add entries of its own before the
        // scope is turned into JSON.
        GameServerAPI(scope, callback);
        if (selector != null) scope.Add(Constants.ServerApiKey, selector);
        // The scope must be complete by now, as later entries would miss the JSON. The JSON is
        // made before the callback is registered, so a failure there leaves no callback waiting.
        request(Utilities.ToJson(scope), AddCallback(callback));
    }

    /// <summary>Adds what every request to the game server carries.</summary>
    public virtual void GameServerAPI<TResult>(Scope scope, YunheDelegate<TResult>? callback) => scope.Add(Constants.PlatformKey, GetPlatformNumber());

    /// <summary>
    /// IOS gives 1 and every other platform gives 2, not just Android.
    /// </summary>
    public static int GetPlatformNumber() => Constants.CurrentPlatform == YunheEnginePlatform.IOS ? 1 : 2;

    /// <summary>
    /// Registers the callback and returns its number, which travels with the request. The number
    /// must fit an int; a larger one raises an OverflowException instead of being cut off.
    /// </summary>
    public static int AddCallback<T>(YunheDelegate<T>? callback) => Convert.ToInt32(CallbackManager.AddYunheDelegate(callback), CultureInfo.InvariantCulture);

    /// <summary>
    /// The result type has to match the callback's: ConvertYunheToMobile registers one for
    /// IConversionResult, so a ConversionResult is built here.
    /// </summary>
    public virtual void OnYunheToMobileResponse(string json) => CallbackManager.OnYunheResponse(new ConversionResult(new ResultContainer(json)));
    public virtual void OnYunheBoundToMobileResponse(string json) => CallbackManager.OnYunheResponse(new BindResult(new ResultContainer(json)));
    /// <summary>
    /// Replies without fields of their own become a plain YHResult, which takes the JSON directly;
    /// the special results are built from a ResultContainer.
    /// </summary>
    public virtual void OnSwitchYunheAccountResponse(string json) => CallbackManager.OnYunheResponse(new YHResult(json));
    public virtual void OnVerifyYunhePasswordResponse(string json) => CallbackManager.OnYunheResponse(new YHResult(json));
    public virtual void OnReAndBindResponse(string json) => CallbackManager.OnYunheResponse(new YHResult(json));
    public virtual void OnRequestMailInfoResponse(string json) => CallbackManager.OnYunheResponse(new GetMailInfoResult(new ResultContainer(json)));
    public virtual void OnSignUpAndBindEmaiWithPhoneResponse(string json) => CallbackManager.OnYunheResponse(new YHResult(json));
    public virtual void OnQueryRoleInfoResponse(string json) => CallbackManager.OnYunheResponse(new QueryRoleInfoResult(new ResultContainer(json)));
    /// <summary>
    /// Ends the path of the Google, Huawei and Apple logins: the result reaches the callback from
    /// RequestChannelAccount, which reads the device account from it.
    /// </summary>
    public virtual void OnChannelAccountResponse(string json) => CallbackManager.OnYunheResponse(new ChannelAccountResult(new ResultContainer(json)));
}
