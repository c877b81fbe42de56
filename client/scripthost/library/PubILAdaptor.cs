using Engine;
using Interpreter;
using ScriptHost;
using VTPublic.Permission;
using VTPublic.PushService;
using VTPublic.VTNet;
using VTPublic.WebUtil;
using VTPublic.XQ;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhAuthSdk;
using VTPublic.YhSdk;
using UserInfo = VTPublic.SignInWithApple.UserInfo;

namespace VTPublic;

/// <summary>What the library's half of the module needs beyond the game's own registrations. Some entries stand in both lists.</summary>
public static class PubILAdaptor
{
    public static void InitializeScriptHost(ScriptDomain domain)
    {
        EngineLog.Log("ScriptHost Init...");
        RegistAdaptor(domain);
        RegistDelegate(domain);
        RegistConvertor(domain);
        RegistAccountCallbacks(domain);
        foreach (string missing in domain.BindHostMembers()) EngineLog.LogWarningFormat("Not in this client: {0}", missing);
    }

    static void RegistAdaptor(ScriptDomain domain)
    {
        domain.RegisterAdaptor(new IPubInterfaceAdaptor());
        domain.RegisterAdaptor(new INetInterfaceAdaptor());
        domain.RegisterAdaptor(new CertificateHandlerAdaptor());
    }

    static void RegistDelegate(ScriptDomain domain)
    {
        domain.RegisterMethodSignature<WebRequest>();
        domain.RegisterMethodSignature<float>();
        domain.RegisterMethodSignature<IWait>();
        domain.RegisterMethodSignature<bool>();
        domain.RegisterMethodSignature<string>();
        domain.RegisterMethodSignature<NetInterface>();
        domain.RegisterMethodSignature<int, string, string>();
        domain.RegisterMethodSignature<string, string>();
        domain.RegisterFunctionSignature<KeyValuePair<string, Dictionary<string, string>>, string>();
        domain.RegisterFunctionSignature<KeyValuePair<string, Dictionary<string, string>>, Dictionary<string, string>>();
        domain.RegisterMethodSignature<object>();
        domain.RegisterFunctionSignature<FileInfo, FileInfo, int>();
        domain.RegisterFunctionSignature<KeyValuePair<string, string>, string>();
        domain.RegisterFunctionSignature<int>();
        domain.RegisterFunctionSignature<string>();
        domain.RegisterMethodSignature<Dictionary<string, object>>();
        domain.RegisterMethodSignature<string, string, string>();
        domain.RegisterMethodSignature<int, string, object>();
        domain.RegisterMethodSignature<bool, int>();
        domain.RegisterMethodSignature<int, string, string, string>();
        domain.RegisterMethodSignature<int, string, string, int>();
        domain.RegisterMethodSignature<int, string>();
        domain.RegisterMethodSignature<LoginResultType, string, string>();
        domain.RegisterFunctionSignature<IScriptObject, bool>();
        domain.RegisterMethodSignature<int, float, float, float, int>();
        domain.RegisterMethodSignature<bool, float, float>();
        domain.RegisterMethodSignature<string, string, long, bool>();
        domain.RegisterMethodSignature<Picture>();
        domain.RegisterMethodSignature<UserInfo>();
    }

    static void RegistConvertor(ScriptDomain domain)
    {
        domain.RegisterConverter<HttpClient.HttpCallBack>(call => new HttpClient.HttpCallBack((Action<WebRequest>)call));
        domain.RegisterConverter<NetClient.ServerCommandHandler>(call => new NetClient.ServerCommandHandler((Action<int>)call));
        domain.RegisterConverter<NetClient.ConnectFailHandler>(call => new NetClient.ConnectFailHandler((Action)call));
        domain.RegisterConverter<XQPublicProtocol.NetMsgDelegate>(call => new XQPublicProtocol.NetMsgDelegate((Action<NetInterface>)call));
        domain.RegisterConverter<TimerCallback>(call => new TimerCallback(OnMainThread((Action<object?>)call)));
        domain.RegisterConverter<RequestCallBack>(call => new RequestCallBack((Action<bool>)call));
        domain.RegisterConverter<OnReceiveCommonMessage>(call => new OnReceiveCommonMessage((Action<string, string, long, bool>)call));
        domain.RegisterConverter<OnClickCommonMessage>(call => new OnClickCommonMessage((Action<string, string, long, bool>)call));
        domain.RegisterConverter<TimerEventHandler>(call => new TimerEventHandler((Action)call));
        domain.RegisterConverter<NetCommonInteraction.RequestClauseVersionHandler>(call => new NetCommonInteraction.RequestClauseVersionHandler((Action<bool, int>)call));
        domain.RegisterConverter<AsyncLoginResultHandler>(call => new AsyncLoginResultHandler((Action<LoginResultType, string, string>)call));
        domain.RegisterConverter<Predicate<IScriptObject>>(call => new Predicate<IScriptObject>((Func<IScriptObject, bool>)call));
    }

    static void RegistAccountCallbacks(ScriptDomain domain)
    {
        RegistReply<IYHResult>(domain);
        RegistReply<IBindResult>(domain);
        RegistReply<IConversionResult>(domain);
        RegistReply<IGetMailInfoResult>(domain);
        RegistReply<IQueryRoleInfoResult>(domain);
        RegistReply<IChannelAccountResult>(domain);
        domain.RegisterMethodSignature<bool, string, string>();
        domain.RegisterMethodSignature<GuestAccountData>();
        domain.RegisterMethodSignature<Action<List<GuestAccountData>>>();
        domain.RegisterConverter<FindGuestAccountAsyncDelegate>(call => new FindGuestAccountAsyncDelegate((Action<Action<List<GuestAccountData>>>)call));
    }

    static void RegistReply<T>(ScriptDomain domain) where T : IResult
    {
        domain.RegisterMethodSignature<T>();
        domain.RegisterConverter<YunheDelegate<T>>(call => new YunheDelegate<T>((Action<T>)call));
    }

    /// <summary>The standard timer calls on a thread of its own.</summary>
    static Action<object?> OnMainThread(Action<object?> call) => state => App.Post(() => call(state));
}
