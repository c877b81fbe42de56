using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

public delegate void YunheDelegate<T>(T result);

public delegate void InitDelegate();

/// <summary>All that the account platform does: first what its web service answers, then what the game server does. A scope serves once.</summary>
public interface IYunhe
{
    /// <summary>The device account in use has a platform account.</summary>
    bool LoggedIn { get; }
    string SDKName { get; }
    string SDKVersion { get; }
    bool Initialized { get; }

    void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback);
    void RequestSMSCode(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestVoiceCode(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestImgCode(YunheDelegate<IYHResult>? callback);
    void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestModifyPasswordByMobile(Scope scope, YunheDelegate<IYHResult>? callback);
    void MailAccountBindPhone(Scope scope, YunheDelegate<IYHResult>? callback);
    void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback);
    void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback);
    void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback);

    void ConvertYunheToMobile(Scope scope, YunheDelegate<IConversionResult>? callback);
    void BindYunHeToCurMoible(Scope scope, YunheDelegate<IBindResult>? callback);
    void RecheckYunhePassword(Scope scope, YunheDelegate<IYHResult>? callback);
    void SignUpAndBindMail(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestMailInfo(Scope scope, YunheDelegate<IGetMailInfoResult>? callback);
    void CheckAccountBindState(Scope scope, YunheDelegate<IYHResult>? callback);
    void SignUpAndBindMailWithPhone(Scope scope, YunheDelegate<IYHResult>? callback);
    void QueryRoleInfo(Scope scope, YunheDelegate<IQueryRoleInfoResult>? callback);
    void RequestChannelAccount(Scope scope, YunheDelegate<IChannelAccountResult>? callback);
    void RequestClauseVersion(Action<bool, int> callback);

    void LogOut();
}

public interface IYunheImplementation : IYunhe
{
    void Init(InitDelegate? onInitComplete);
}

public interface IYunheResultHandler
{
    void OnInitComplete(ResultContainer? resultContainer);
}
