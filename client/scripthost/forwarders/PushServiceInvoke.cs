using VTHFPublic.PushServiceHF;
using VTPublic;
using VTPublic.XQ.PushService;

namespace VTHFPublic;

/// <summary>The module's push messages and local notifications.</summary>
public class PushServiceInvoke : Singleton<PushServiceInvoke>
{
    const string PushParam = "VTHFPublic.PushServiceHF.PushParam";
    const string PushService = "VTHFPublic.PushServiceHF.PushService";
    const string PushToken = "VTHFPublic.PushServiceHF.PushToken";
    const string PushInvoke = "PushInvoke";
    const string GetInstanceName = "GetInstance";
    const string LocalPush = "RegisterLocalNotification";
    const string SaveToken = "SaveToken";
    const string SetSendTokenAction = "SetNetSendToken";
    const string SendToken = "SendToken";

    static Action<string, string>? _tokenSender;

    /// <summary>Gets the device's id when a push service has taken it on.</summary>
    Action<string>? OnBindSuccess;

    public override void Init() => OnBindSuccess += OnBindSuccessAction;

    public void AddBindSuccessAction(Action<string> onBindSuccess) => OnBindSuccess += onBindSuccess;

    /// <summary>Binds the device to its push service.</summary>
    public void Push()
    {
        _tokenSender ??= (token, language) => NetXQPushToken.Instance.SendToken(token, language);
        PubScriptHostManager.InvokeStaticMethod(PushToken, SetSendTokenAction, [_tokenSender]);
        object? param = PubScriptHostManager.GetModuleInstance(PushParam, [false, true, true]);
        PubScriptHostManager.InvokeStaticMethod(PushService, PushInvoke, [OnBindSuccess, param]);
    }

    /// <returns>The notification's id.</returns>
    public int AddLocalPush(string title, string message, DateTime time, bool useSound, CalendarUnitWrap interval)
    {
        object? service = PubScriptHostManager.InvokeStaticMethod<object?>(PushService, GetInstanceName, []);
        return PubScriptHostManager.InvokeModuleInstanceMethod<int>(PushService, LocalPush, service, [title, message, time, useSound, (int)interval]);
    }

    public void OnBindSuccessAction(string deviceId)
    {
        PubScriptHostManager.InvokeStaticMethod(PushToken, SaveToken, [deviceId]);
        object? token = PubScriptHostManager.GetModuleInstance(PushToken, []);
        PubScriptHostManager.InvokeModuleInstanceMethod(PushToken, SendToken, token, [deviceId]);
    }
}
