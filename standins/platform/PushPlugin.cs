using Engine;

namespace StandIns;

/// <summary>com.vantor.pushserviceforengine.PushState and PushServiceManager: the owner's leave for notifications, and the maker's push channel.</summary>
public static class PushPlugin
{
    const string Receiver = "PushService";

    public static bool isNotificationEnable() => PhoneState.Current.Notifications;

    public static void SetNotification() => PhoneScreen.OpenSettings($"“{App.Options.Title}”的通知",
        new PhoneScreen.Switch("允许通知", isNotificationEnable(), on => PhoneState.Change(state => state.Notifications = on)));

    public static void SetNotificationByDialog(string title, string message, string cancel, string go) => PhoneScreen.Ask(title, message, [cancel, go], chosen =>
    {
        if (chosen == 1) SetNotification();
    }, "Notice");

    public static void JumpStartManager() => PhoneScreen.OpenSettings("自启动管理",
        new PhoneScreen.Switch(App.Options.Title, PhoneState.Current.StartsByItself, on => PhoneState.Change(state => state.StartsByItself = on)));

    public static string GetVersion() => "1.0.0";

    static bool _bound;
    static JavaProxy? _handler;

    /// <summary>This phone has one channel, whichever the game asks for. Without a network it answers when that is back.</summary>
    /// <param name="handler">Without one, answers are messages to the game's object.</param>
    public static void Init(JavaProxy? handler, bool fcm, bool vivo, bool huawei, string? xiaomiAppId, string? xiaomiAppKey, string? meizuAppId, string? meizuAppKey,
        string? oppoAppKey, string? oppoAppSecret, bool pushMix, bool debug, bool hms) => Phone.Insist("/push/register?device=" + PhoneState.Current.Id, token =>
    {
        (_bound, _handler) = (true, handler);
        if (handler != null) Phone.Answer(() => handler.Call("OnBindSuccessEvent", token));
        else App.Send(Receiver, "OnBindSuccessEvent", token);
    });

    /// <summary>The banner shows also before the game has bound itself in this run.</summary>
    internal static void Receive(string title, string text, long date, bool silent)
    {
        if (!isNotificationEnable()) return;

        void Tell(string message, string method)
        {
            if (_handler is { } handler) Phone.Answer(() => handler.Call(method, title, text, date, silent));
            else if (_bound) App.Send(Receiver, message, string.Join("_+_", title, text, date, silent));
        }

        Tell("OnReceiveCommonMessageEvent", "OnReceiveCommonMessageEvent");
        if (!silent) Banner.Show($"{App.Options.Title} · {title}", text, () => Tell("OnClickCommonMessage", "OnClickCommonMessageEvent"));
    }
}
