using System.Diagnostics.CodeAnalysis;
using Engine;
using Scope = System.Collections.Generic.Dictionary<string, object?>;

namespace VTPublic.YhSdk;

/// <summary>Where the flows reach the implementation that is loaded.</summary>
public static class YH
{
    public delegate void OnDLLLoaded();

    static IYunheImplementation? _implementation;
    static bool isInitCalled;
    static OnDLLLoaded? OnDLLLoadedDelegate;

    /// <summary>The name by which the account platform knows this game.</summary>
    public static string ProjectGate { get; set; } = "";

    /// <summary>Signs the next web request, and no other.</summary>
    public static byte[]? SignKey { get; set; }

    [SuppressMessage("Usage", "CA2201", Justification = "Hosts catch this type")]
    public static IYunheImplementation YunheImpl => _implementation ?? throw new NullReferenceException("Yunhe object is not yet loaded.  Did you call YH.Init()?");

    public static bool IsInitialized => _implementation?.Initialized ?? false;

    /// <summary>Only the first call loads; later ones change the gate.</summary>
    public static void Init<TLoader>(string gate, InitDelegate? onInitComplete) where TLoader : CompiledYunheLoader
    {
        ProjectGate = gate;
        if (isInitCalled) return;

        isInitCalled = true;
        OnDLLLoadedDelegate = () => YunheImpl.Init(onInitComplete);
        ComponentFactory.GetComponent<TLoader>();
    }

    /// <summary>Adding one loads a fresh implementation, with the transports of that moment. It leaves at once, so that another can follow.</summary>
    public abstract class CompiledYunheLoader : Component
    {
        protected abstract YunheGameObject YHGameObject { get; }

        protected override void OnCreated()
        {
            _implementation = YHGameObject.Yunhe;
            OnDLLLoadedDelegate?.Invoke();
            DestroyNow(this);
        }
    }

    public static void API(string query, HttpMethod method, Dictionary<string, string> scope, YunheDelegate<IYHResult>? callback) =>
        YunheImpl.API(query, method, scope, callback);

    public static void RequestSMSCode(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.RequestSMSCode(Filled(scope), callback);
    public static void RequestVoiceCode(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.RequestVoiceCode(Filled(scope), callback);
    public static void RequestImgCode(YunheDelegate<IYHResult>? callback) => YunheImpl.RequestImgCode(callback);
    public static void ResendActivateMail(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.ResendActivateMail(scope, callback);
    public static void RequestResettingMethod(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.RequestResettingMethod(Filled(scope), callback);
    public static void RequestModifyPasswordByMobile(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.RequestModifyPasswordByMobile(Filled(scope), callback);
    public static void BindEmailAccountToMobile(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.MailAccountBindPhone(Filled(scope), callback);
    public static void CheckAccountState(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.CheckAccountState(Filled(scope), callback);
    public static void ResetYunHePasswordWithMail(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.ResetYunHePasswordWithMail(Filled(scope), callback);
    public static void CheckSms(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.CheckSms(Filled(scope), callback);

    public static void ConvertYunheToMobile(Scope scope, YunheDelegate<IConversionResult>? callback) => YunheImpl.ConvertYunheToMobile(scope, callback);
    public static void BindYunHeToCurMoible(Scope scope, YunheDelegate<IBindResult>? callback) => YunheImpl.BindYunHeToCurMoible(scope, callback);
    public static void RecheckYunhePassword(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.RecheckYunhePassword(scope, callback);
    public static void SignUpAndBindMail(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.SignUpAndBindMail(scope, callback);
    public static void RequestMailInfo(Scope scope, YunheDelegate<IGetMailInfoResult>? callback) => YunheImpl.RequestMailInfo(scope, callback);
    public static void CheckAccountBindState(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.CheckAccountBindState(scope, callback);
    public static void SignUpAndBindMailWithPhone(Scope scope, YunheDelegate<IYHResult>? callback) => YunheImpl.SignUpAndBindMailWithPhone(scope, callback);
    public static void QueryRoleInfo(Scope scope, YunheDelegate<IQueryRoleInfoResult>? callback) => YunheImpl.QueryRoleInfo(scope, callback);
    public static void RequestChannelAccount(Scope scope, YunheDelegate<IChannelAccountResult>? callback) => YunheImpl.RequestChannelAccount(scope, callback);
    public static void RequestClauseVersion(Action<bool, int> callback) => YunheImpl.RequestClauseVersion(callback);

    static Scope Filled(Scope scope)
    {
        Utilities.RemoveIfNullOrEmpty(scope);
        return scope;
    }
}
