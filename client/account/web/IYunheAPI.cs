using VTPublic.DataCenter.Domain;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

/// <summary>The account web service. A scope that lacks a required key throws, and nothing is sent.</summary>
public interface IYunheAPI
{
    /// <summary>The first action runs when a request leaves, the second when it has ended, before its caller learns how.</summary>
    void Init(DomainManager domainManager, Action? onRequestAction, Action? onResponseAction);

    /// <summary>Adds the gate and the signature to the parameters, and sends them.</summary>
    void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect);

    void RequestVerifyCode(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestImgCode(YunheDelegate<IYHResult>? callback);
    void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback);
    void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback);
    void ResetYunhePasswordWithMobile(Scope scope, YunheDelegate<IYHResult>? callback);
    void MailAccountBindPhone(Scope scope, YunheDelegate<IYHResult>? callback);
    void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback);
    void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback);
    void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback);
}

public static class WebServerFactory
{
    public static IYunheAPI WebServer { get; } = new IF2017RevisionAPI();
}
