/*
 * Teaches a domain to turn script methods into the named delegate types that the host's interfaces
 * ask for. Each entry gets the call as a general delegate, casts it to the Action or Func of the
 * same shape and wraps that in the named type. InitializeScriptHost runs this for each new domain,
 * after the assemblies are loaded and before PreWarmMethod. The cast is made when a conversion
 * happens, not at registration, so a wrong shape shows up only once a script hands over such a
 * callback.
 */
using Engine;
using Google.Protobuf;
using Interpreter;
using Q7B3.UI;
using VTPublic;
using VTPublic.AccountStorage.Core;
using VTPublic.Login;
using VTPublic.Notice;
using VTPublic.Report;
using VTPublic.UniqueIdentifier;
using VTPublic.Verification;
using VTPublic.VTCall;
using VTPublic.VTNet;
using VTPublic.Vuzoz;
using VTPublic.WordsCheck;
using VTPublic.XQ;
using VTPublic.XQ.Login;

namespace ScriptHost;

public static partial class ScriptHostManager
{
    /// <summary>
    /// The callback types of the host that script methods may become. Action and Func need no entry, and the engine has no
    /// others.
    /// </summary>
    static void RegistConvertor(ScriptDomain domain)
    {
        // An object of a script class reaches the host as IScriptObject, so this entry can serve
        // lists of different script classes. Comparison<T> has the shape Func<T, T, int>: a
        // negative result puts the first before the second.
        domain.RegisterConverter<Comparison<IScriptObject>>(call => new Comparison<IScriptObject>((Func<IScriptObject, IScriptObject, int>)call));
        // Comparison<AccountInfo> is a type of its own, which the entry for IScriptObject does not
        // cover. A host class whose lists scripts sort by a Comparison needs its own line.
        domain.RegisterConverter<Comparison<AccountInfo>>(call => new Comparison<AccountInfo>((Func<AccountInfo, AccountInfo, int>)call));
        // A callback without parameters or result has the shape Action. The named types of that
        // shape still need separate entries, because C# has no conversion from one delegate type
        // to another, even with equal signatures.
        domain.RegisterConverter<VTNetZone.NetZoneCallBack>(call => new VTNetZone.NetZoneCallBack((Action)call));
        // The type arguments of the Action repeat the handler's parameters in order, here a single
        // int.
        domain.RegisterConverter<NetClient.ServerCommandHandler>(call => new NetClient.ServerCommandHandler((Action<int>)call));
        domain.RegisterConverter<NetClient.ConnectFailHandler>(call => new NetClient.ConnectFailHandler((Action)call));
        domain.RegisterConverter<NetClient.DisconnectHandler>(call => new NetClient.DisconnectHandler((Action)call));
        domain.RegisterConverter<CServerPbzTaskMgr.InitCallBack>(call => new CServerPbzTaskMgr.InitCallBack((Action)call));
        domain.RegisterConverter<CServerPbzTaskMgr.UnInitCallBack>(call => new CServerPbzTaskMgr.UnInitCallBack((Action)call));
        domain.RegisterConverter<TimerEventHandler>(call => new TimerEventHandler((Action)call));
        domain.RegisterConverter<AnimatorEvent.AnimatorEventDeleget>(call => new AnimatorEvent.AnimatorEventDeleget((Action<string>)call));
        domain.RegisterConverter<DragHandle.DragEvent>(call => new DragHandle.DragEvent((Action<PointerEvent, DragType>)call));
        domain.RegisterConverter<PhysicsEventLink.TriggerDelegate>(call => new PhysicsEventLink.TriggerDelegate((Action<Collider>)call));
        domain.RegisterConverter<UIEventDelegate.Callback>(call => new UIEventDelegate.Callback((Action<UiEvent?>)call));
        domain.RegisterConverter<IdentifierReceivedHandler>(call => new IdentifierReceivedHandler((Action<bool, string>)call));
        domain.RegisterConverter<PointerClickEvent.PointerClickEventDelegate>(call => new PointerClickEvent.PointerClickEventDelegate((Action<PointerEvent>)call));
        // Generic variance does not reach value types, so nothing registered for a class could
        // stand in for int.
        domain.RegisterConverter<Comparison<int>>(call => new Comparison<int>((Func<int, int, int>)call));
        // Predicate<T> has the shape Func<T, bool>, where true means that the element matches.
        domain.RegisterConverter<Predicate<int>>(call => new Predicate<int>((Func<int, bool>)call));
        domain.RegisterConverter<Comparison<TimelineClip>>(call => new Comparison<TimelineClip>((Func<TimelineClip, TimelineClip, int>)call));
        domain.RegisterConverter<Predicate<IScriptObject>>(call => new Predicate<IScriptObject>((Func<IScriptObject, bool>)call));
        // Takes protobuf messages by their common interface, so the comparing method must accept
        // IMessage and not one message class.
        domain.RegisterConverter<Comparison<IMessage>>(call => new Comparison<IMessage>((Func<IMessage, IMessage, int>)call));
        domain.RegisterConverter<UIElementEventTrigger.UIElementEventHandler>(call => new UIElementEventTrigger.UIElementEventHandler((Action<SceneObject>)call));
        domain.RegisterConverter<Predicate<Transform>>(call => new Predicate<Transform>((Func<Transform, bool>)call));
        // Five parameters: string, int, int, string, int. The types alone are checked, so two ints
        // in the wrong order would still compile and run; the script method must follow the
        // delegate's order.
        domain.RegisterConverter<OnLoginSkipCallbackDelegate>(call => new OnLoginSkipCallbackDelegate((Action<string, int, int, string, int>)call));
        domain.RegisterConverter<ErrorTipMgr.OnAntiIndulgenceDelegate>(call => new ErrorTipMgr.OnAntiIndulgenceDelegate((Action<int, string>)call));
        domain.RegisterConverter<VerificationMgr.VerificationSuccessDelegate>(call => new VerificationMgr.VerificationSuccessDelegate((Action<bool>)call));
        domain.RegisterConverter<VerificationMgr.QueryVerifyInfoDelegate>(call => new VerificationMgr.QueryVerifyInfoDelegate((Action)call));
        domain.RegisterConverter<VerificationMgr.OnCurfewTimeDelegate>(call => new VerificationMgr.OnCurfewTimeDelegate((Action<string>)call));
        // Has the same shape as OnAntiIndulgenceDelegate above, an int and a string, yet neither
        // entry can serve for the other.
        domain.RegisterConverter<VerificationMgr.OnTimeLimiteDelegate>(call => new VerificationMgr.OnTimeLimiteDelegate((Action<int, string>)call));
        domain.RegisterConverter<Comparison<ReportModule.Evidence>>(call => new Comparison<ReportModule.Evidence>((Func<ReportModule.Evidence, ReportModule.Evidence, int>)call));
        domain.RegisterConverter<VTCallHelper.RecordEndEventHandler>(call => new VTCallHelper.RecordEndEventHandler((Action<string>)call));
        // List<T> is invariant: the script method must take List<object> itself, not a list of a
        // narrower type.
        domain.RegisterConverter<Notice.NoticeCallBack>(call => new Notice.NoticeCallBack((Action<bool, List<object>>)call));
        domain.RegisterConverter<VTCallHelper.MuteGameSoundEventHandler>(call => new VTCallHelper.MuteGameSoundEventHandler((Action<bool>)call));
        domain.RegisterConverter<VTCallHelper.PostUrl2ServerEventHandler>(call => new VTCallHelper.PostUrl2ServerEventHandler((Action<string>)call));
        domain.RegisterConverter<VTCallHelper.ReadEventHandler>(call => new VTCallHelper.ReadEventHandler((Action<string>)call));
        domain.RegisterConverter<VTCallHelper.DeleteRecordEventHandler>(call => new VTCallHelper.DeleteRecordEventHandler((Action<string>)call));
        domain.RegisterConverter<VTCallHelper.ReportEventHandler>(call => new VTCallHelper.ReportEventHandler((Action<int, string>)call));
        // Unlike the other VTCallHelper callbacks here, this one returns a value, so it is a Func:
        // it takes a SceneObject and must give one back. DeallocEventHandler below takes one and
        // returns nothing.
        domain.RegisterConverter<VTCallHelper.AllocEventHandler>(call => new VTCallHelper.AllocEventHandler((Func<SceneObject, SceneObject>)call));
        domain.RegisterConverter<VTCallHelper.DeallocEventHandler>(call => new VTCallHelper.DeallocEventHandler((Action<SceneObject>)call));
        domain.RegisterConverter<VTCallHelper.ShowTipsEventHandler>(call => new VTCallHelper.ShowTipsEventHandler((Action<string>)call));
        domain.RegisterConverter<XQPublicProtocol.NetMsgDelegate>(call => new XQPublicProtocol.NetMsgDelegate((Action<NetInterface>)call));
        domain.RegisterConverter<EventMgr.GetFriendsListHandle>(call => new EventMgr.GetFriendsListHandle((Action<int, int[]>)call));
        // The type arguments must be repeated exactly, since Dictionary is invariant too: int keys
        // and YHFriendReturn values.
        domain.RegisterConverter<EventMgr.GetFriendsDetailHandle>(call => new EventMgr.GetFriendsDetailHandle((Action<Dictionary<int, YHFriendReturn>>)call));
        domain.RegisterConverter<VNetDll.FnLog>(call => new VNetDll.FnLog((Action<string, string>)call));
    }
}
