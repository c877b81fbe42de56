/*
 * Calls three Java classes: one for the state of the notification setting, one for pushed messages
 * and one for local notifications. Binding stores the game's delegates here, and PushService
 * invokes them when the plugin's messages arrive. Most local calls pass through IsReady, which
 * drops them while notifications are off and starts the local plugin at the first call after they
 * are on. The last tag is kept in Preferences, so numbering goes on after a restart.
 */
using Engine;

namespace VTPublic.PushService;

/// <summary>The phone's plugins for pushed and for local notifications. The local one rests while notifications are off.</summary>
public class PushServiceAndroid : Singleton<PushServiceAndroid>
{
    /// <summary>com.vantor.pushserviceforengine.IEventHandler, for who wants the answers on the plugin's thread and not as messages.</summary>
    public class PushEventHandler(OnBindSuccess? bound, OnReceiveCustomMessage? custom, OnReceiveCommonMessage? received, OnClickCommonMessage? clicked) : JavaProxy
    {
        public void OnBindSuccessEvent(string deviceId) => bound?.Invoke(deviceId);

        public void OnReceiveCustomMessageEvent(Java pushMessage) => custom?.Invoke(pushMessage);

        public void OnReceiveCommonMessageEvent(string title, string message, long date, bool silent) => received?.Invoke(title, message, date, silent);

        public void OnClickCommonMessageEvent(string title, string message, long date, bool silent) => clicked?.Invoke(title, message, date, silent);
    }

    static Java State => Java.Class("com.vantor.pushserviceforengine.PushState");
    /// <summary>
    /// Internal because PushServiceAndroidWrap binds through it as well.
    /// </summary>
    internal static Java Manager => Java.Class("com.vantor.pushserviceforengine.PushServiceManager");
    static Java Local => Java.Class("com.vantor.localnotification.VTNotificationManager");

    public bool IsNotificationEnable() => State.Call<bool>("isNotificationEnable");

    public void SetNotification() => State.Call("SetNotification");

    public void SetNotificationByDialog(string title, string message, string cancel, string go) => State.Call("SetNotificationByDialog", title, message, cancel, go);

    public void JumpStartManager() => State.Call("JumpStartManager");

    public string GetVersion() => Manager.Call<string>("GetVersion");

    /// <summary>
    /// Replaced together at each binding; any of them may be null, and PushService then drops that
    /// message.
    /// </summary>
    public OnBindSuccess? OnBindSuccessHandler;
    public OnReceiveCustomMessage? OnReceiveCustomMessageHandler;
    public OnReceiveCommonMessage? OnReceiveCommonMessageHandler;
    public OnClickCommonMessage? OnClickCommonMessageHandler;

    /// <summary>Without a handler object the plugin answers by messages to "PushService".</summary>
    public void BindPushService(OnBindSuccess? onBindSuccess, OnReceiveCustomMessage? onReceiveCustom, OnReceiveCommonMessage? onReceiveCommon,
        OnClickCommonMessage? onClickCommon, PushParam pushParam)
    {
        (OnBindSuccessHandler, OnReceiveCustomMessageHandler) = (onBindSuccess, onReceiveCustom);
        (OnReceiveCommonMessageHandler, OnClickCommonMessageHandler) = (onReceiveCommon, onClickCommon);
        // The arguments go by position: the empty handler place, then twelve settings.
        // PushServiceAndroidWrap.CallStatic sends the same list, so both have to change together.
        Manager.Call("Init", null, pushParam.bEnableFcm, pushParam.bEnableVivo, pushParam.bEnableHuawei, pushParam.xiaomiAppId, pushParam.xiaomiAppKey,
            pushParam.meizuAppId, pushParam.meizuAppKey, pushParam.oppoAppKey, pushParam.oppoAppSecret, pushParam.bEnablePushMix, pushParam.bEnableDebug, pushParam.bEnableHMS);
    }

    public const string LastTagName = "LocalNotificationLastTag";

    int lastTag;
    /// <summary>
    /// True once Init has got through with notifications on; CloseLocalPush clears it so that the
    /// next call starts the plugin again.
    /// </summary>
    bool bLocalInited;

    /// <summary>The last one that was handed out.</summary>
    public int LastTag
    {
        get => lastTag;
        set
        {
            // Each change is stored at once, so a tag is not handed out again after a restart.
            lastTag = value;
            SetTag();
        }
    }

    /// <summary>Takes the stored one, if there is one.</summary>
    public int GetTag() => lastTag = Preferences.GetInt(LastTagName, lastTag);

    public void SetTag() => Preferences.Set(LastTagName, lastTag);

    public override void Init()
    {
        // Leaves bLocalInited false, which lets IsReady try again once the player has turned
        // notifications on.
        if (!IsNotificationEnable()) return;

        GetTag();
        Local.Call("Init");
        SetMainEngineActivityName("");
        bLocalInited = true;
    }

    bool IsReady()
    {
        // Asked anew at each call, because the player can change the setting while the game runs.
        if (!IsNotificationEnable()) return false;

        if (!bLocalInited) Init();
        return true;
    }

    public void SetMainEngineActivityName(string name) => Local.Call("SetMainEngineActivityName", name);

    /// <returns>Its tag, or an <see cref="ErrorType"/>.</returns>
    public int AddLocalNotification(string title, string message, int second, bool bUseSound) => AddLocalNotification(title, message, second, bUseSound, LocalRepeatType.Once, "");

    public int AddLocalNotification(string title, string message, int second, bool bUseSound, LocalRepeatType bRepeatType, string? soundPath)
    {
        // Tested before the time, so -5 seconds with notifications off gives ServiceOff, -2, and
        // not TimeError, -1. Zero seconds is accepted.
        if (!IsReady()) return (int)ErrorType.ServiceOff;
        if (second < 0) return (int)ErrorType.TimeError;

        // The increment goes through the property: with 4 as the last tag, 5 is stored, passed to
        // the plugin and returned. The storing happens before the Java call.
        Local.Call("addLocalNotification", second, (int)bRepeatType, title, message, bUseSound, soundPath, ++LastTag);
        return lastTag;
    }

    public void RemoveLocalNotification(int tag) => Tell("removeLocalNotification", tag);

    public void RemoveAllLocalNotifications() => Tell("removeAllLocalNotifications");

    /// <summary>
    /// The plugin joins the tags with underscores: "3_5_" gives 3 and 5, and an empty text gives an
    /// empty array. A piece that is no number throws. There is no IsReady here; PushService checks
    /// the setting first.
    /// </summary>
    public int[] LoadAllSavedTags() => Array.ConvertAll(Local.Call<string>("loadAllSavedTags").Split('_', StringSplitOptions.RemoveEmptyEntries), int.Parse);

    /// <summary>Tags begin at 1 again, so none of the old notifications may stay, whether they are on or off.</summary>
    public void CloseLocalPush()
    {
        // Calls the plugin directly, since Tell would drop the call while notifications are off,
        // and that is when PushService.OnFocus needs it.
        Local.Call("removeAllLocalNotifications");
        (LastTag, bLocalInited) = (0, false);
    }

    public void onResume() => Tell("onResume");

    public void onPause() => Tell("onPause");

    public void onDestroy() => Tell("onDestroy");

    /// <summary>
    /// Drops the call without a word while notifications are off; otherwise it may start the local
    /// plugin first.
    /// </summary>
    void Tell(string method, params object?[] args)
    {
        if (IsReady()) Local.Call(method, args);
    }
}
