using System.Globalization;
using Client;
using Engine;

namespace VTPublic.PushService;

/// <summary>Notifications: those that the game server pushes, those that the game schedules itself, and the player's leave for both.</summary>
public class PushService : Component
{
    internal const string ObjectName = "PushService", Language = "zh_cn";

    const string FirstTime = "PushFirstTime";

    public static PushService Instance => Receiver<PushService>.On(ObjectName);

    static PushServiceAndroid Plugin => PushServiceAndroid.Instance;

    public PushToken PushToken { get; } = new();

    protected override void OnCreated() => PushToken.Init();

    protected override void OnDestroyed() => PushToken.UnInit();

    // Pushed notifications

    bool bBindService;
    string deviceToken = "";

    /// <summary>Empty until the service has been bound with its own callback.</summary>
    public string GetToken() => deviceToken;

    public string GetVersion() => IsPushEnable() ? Plugin.GetVersion() : "";

    /// <summary>Binds, and sends the token to the game server.</summary>
    public void OnAppStart(OnReceiveCustomMessage? onReceiveCustom, OnReceiveCommonMessage? onReceiveCommon, OnClickCommonMessage? onClickCommon, PushParam pushParam) =>
        OnAppStart(SendToken, onReceiveCustom, onReceiveCommon, onClickCommon, pushParam);

    /// <summary>At the very first start, a player whose notifications are off is taken to the settings.</summary>
    public void OnAppStart(OnBindSuccess? onBindSuccess, OnReceiveCustomMessage? onReceiveCustom, OnReceiveCommonMessage? onReceiveCommon,
        OnClickCommonMessage? onClickCommon, PushParam pushParam)
    {
        if (!Preferences.Has(FirstTime))
        {
            SetPushState(true, null);
            Preferences.Set(FirstTime, 1);
        }
        BindPushService(onBindSuccess, onReceiveCustom, onReceiveCommon, onClickCommon, pushParam);
    }

    public void BindPushService(OnReceiveCustomMessage? onReceiveCustom, OnReceiveCommonMessage? onReceiveCommon, OnClickCommonMessage? onClickCommon, PushParam pushParam) =>
        BindPushService(SendToken, onReceiveCustom, onReceiveCommon, onClickCommon, pushParam);

    /// <summary>Once in a run, and only while notifications are on.</summary>
    public void BindPushService(OnBindSuccess? onBindSuccess, OnReceiveCustomMessage? onReceiveCustom, OnReceiveCommonMessage? onReceiveCommon,
        OnClickCommonMessage? onClickCommon, PushParam pushParam)
    {
        if (bBindService || !IsPushEnable()) return;

        Plugin.BindPushService(onBindSuccess, onReceiveCustom, onReceiveCommon, onClickCommon, pushParam);
        bBindService = true;
    }

    void SendToken(string token)
    {
        deviceToken = token;
        PushToken.SendToken(token, Language);
    }

    // The plugin's messages

    public void OnBindSuccessEvent(string deviceId) => Plugin.OnBindSuccessHandler?.Invoke(deviceId);

    /// <summary>As a text it has no form that anybody could read.</summary>
    public void OnReceiveCustomMessageEvent(string message) { }

    public void OnReceiveCommonMessageEvent(string message)
    {
        if (Read(message) is var (title, text, date, silent)) Plugin.OnReceiveCommonMessageHandler?.Invoke(title, text, date, silent);
    }

    public void OnClickCommonMessage(string message)
    {
        if (Read(message) is var (title, text, date, silent)) Plugin.OnClickCommonMessageHandler?.Invoke(title, text, date, silent);
    }

    static (string, string, long, bool)? Read(string message) =>
        PushServiceHelper.AnalysisMessage(message) is [var title, var text, var time, var flag]
        && long.TryParse(time, CultureInfo.InvariantCulture, out long date) && bool.TryParse(flag, out bool silent) ? (title, text, date, silent) : null;

    // The player's leave. Only the phone's settings can change it.

    bool bOnTemp;
    Action<bool>? onResumeEventHandle;

    public bool IsPushEnable() => Plugin.IsNotificationEnable();

    /// <summary>Opens the settings, unless it is so already.</summary>
    /// <param name="onResume">Gets what holds when the player is back.</param>
    public void SetPushState(bool bOn, Action<bool>? onResume)
    {
        if (Await(bOn, onResume)) Plugin.SetNotification();
    }

    /// <summary>The same after a question with these texts.</summary>
    public void SetPushState(bool bOn, string title, string message, string cancel, string go, Action<bool>? onResume)
    {
        if (Await(bOn, onResume)) Plugin.SetNotificationByDialog(title, message, cancel, go);
    }

    bool Await(bool wanted, Action<bool>? onResume)
    {
        if (wanted == IsPushEnable()) return false;

        (bOnTemp, onResumeEventHandle) = (true, onResume);
        return true;
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) return;

        if (bOnTemp)
        {
            if (!IsPushEnable()) Plugin.CloseLocalPush();
            Action<bool>? waiting = onResumeEventHandle;
            (bOnTemp, onResumeEventHandle) = (false, null);
            waiting?.Invoke(IsPushEnable());
        }
        Plugin.onResume();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) Plugin.onPause();
    }

    protected override void OnQuit() => Plugin.onDestroy();

    // Local notifications. Each answers its tag, or an ErrorType.

    public int RegisterLocalNotification(string title, string message, int second, bool bUseSound) => Plugin.AddLocalNotification(title, message, second, bUseSound);

    public int RegisterLocalNotification(string title, string message, DateTime dateTime, bool bUseSound) =>
        RegisterLocalNotification(title, message, PushServiceHelper.GetOffsetSecond(dateTime), bUseSound);

    public int RegisterLocalNotification(LocalMessage localMessage) =>
        RegisterLocalNotification(localMessage.title, localMessage.message, localMessage.dateTime, localMessage.bUseSound);

    /// <summary>For the other platform; here it schedules nothing.</summary>
    public int RegisterLocalNotification(string title, string message, DateTime dateTime, bool bUseSound, LocalRepeatType interval) => 0;

    /// <summary>For the other platform, where the game takes shown notifications away itself.</summary>
    public void ClearLocalNotification() { }

    public void CancelLocalNotification(int id) => Plugin.RemoveLocalNotification(id);

    public void CancelAllLocalNotification() => Plugin.RemoveAllLocalNotifications();

    /// <summary>None while notifications are off.</summary>
    public int[]? GetAllScheduledTags() => IsPushEnable() ? Plugin.LoadAllSavedTags() : null;

    public void SetMainEngineActivityName(string activity) => Plugin.SetMainEngineActivityName(activity);
}
