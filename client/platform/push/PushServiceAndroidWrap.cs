/*
 * Gives a script module the same push plugin that PushService uses. CallStatic binds without a
 * handler object, so the token comes back as a message to the object named "PushService", where
 * OnBindSuccessEvent passes it to the module. Questions about the setting, and the ways to open
 * it, go on to PushServiceAndroid.
 */
using Client;
using Engine;
using VTPublic;
using VTPublic.PushService;

namespace VTHFPublic.PushServiceHF;

/// <summary>The push plugin for the module's own push logic. It shares its object with the library's service.</summary>
public class PushServiceAndroidWrap : Component
{
    public class PushEventHandler(OnBindSuccess? bound, OnReceiveCustomMessage? custom, OnReceiveCommonMessage? received, OnClickCommonMessage? clicked)
        : PushServiceAndroid.PushEventHandler(bound, custom, received, clicked);

    /// <summary>
    /// This constant hides the class of the same name in here, which is why Instance writes that
    /// class with its full namespace.
    /// </summary>
    const string PushService = "VTPublic.PushServiceHF.PushService";
    const string SaveAndroidToken = "InvokeAndroidPushToken";

    public static PushServiceAndroidWrap Instance => Receiver<PushServiceAndroidWrap>.On(VTPublic.PushService.PushService.ObjectName);

    /// <summary>Binds the device.</summary>
    public void CallStatic(bool fcm, bool vivo, bool huawei, string? xiaomiAppId, string? xiaomiAppKey, string? meizuAppId, string? meizuAppKey,
        string? oppoAppKey, string? oppoSecret, bool pushMix, bool debug, bool hms) =>
        PushServiceAndroid.Manager.Call("Init", null, fcm, vivo, huawei, xiaomiAppId, xiaomiAppKey, meizuAppId, meizuAppKey, oppoAppKey, oppoSecret, pushMix, debug, hms);

    public bool IsNotificationEnable() => PushServiceAndroid.Instance.IsNotificationEnable();

    public void SetNotification() => PushServiceAndroid.Instance.SetNotification();

    public void SetNotificationByDialog(string title, string message, string cancel, string go) => PushServiceAndroid.Instance.SetNotificationByDialog(title, message, cancel, go);

    public void OnBindSuccessEvent(string deviceId)
    {
        EngineLog.Log($"token is {deviceId.Length} characters long");
        // Class and method are found by their names at run time, so renaming them in the module
        // breaks this without a compile error.
        PubScriptHostManager.InvokeStaticMethod(PushService, SaveAndroidToken, [deviceId]);
    }
}
