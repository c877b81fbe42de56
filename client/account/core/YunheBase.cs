using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

public abstract class YunheBase : IYunheImplementation, IYunheResultHandler
{
    protected InitDelegate? onInitCompleteDelegate;

    /// <summary>Completes inside the call. The delegate is only kept.</summary>
    public virtual void Init(InitDelegate? onInitComplete)
    {
        onInitCompleteDelegate = onInitComplete;
        OnInitComplete(null);
    }

    public virtual void OnInitComplete(ResultContainer? resultContainer) => Initialized = true;

    public virtual bool Initialized { get; protected set; }

    public virtual bool LoggedIn => !string.IsNullOrEmpty(AccessAuthentication.CurrentAccessAuthentication?.YunheAccount);

    public virtual void LogOut() => AccessAuthentication.CurrentAccessAuthentication = null;

    public abstract string SDKName { get; }
    public abstract string SDKVersion { get; }

    public abstract void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestSMSCode(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestVoiceCode(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestImgCode(YunheDelegate<IYHResult>? callback);
    public abstract void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestModifyPasswordByMobile(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void MailAccountBindPhone(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback);

    public abstract void ConvertYunheToMobile(Scope scope, YunheDelegate<IConversionResult>? callback);
    public abstract void BindYunHeToCurMoible(Scope scope, YunheDelegate<IBindResult>? callback);
    public abstract void RecheckYunhePassword(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void SignUpAndBindMail(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void RequestMailInfo(Scope scope, YunheDelegate<IGetMailInfoResult>? callback);
    public abstract void CheckAccountBindState(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void SignUpAndBindMailWithPhone(Scope scope, YunheDelegate<IYHResult>? callback);
    public abstract void QueryRoleInfo(Scope scope, YunheDelegate<IQueryRoleInfoResult>? callback);
    public abstract void RequestChannelAccount(Scope scope, YunheDelegate<IChannelAccountResult>? callback);
    public abstract void RequestClauseVersion(Action<bool, int> callback);
}
