/*
 * Connects the phone's push service with the settings, the server and the console, on Android
 * alone. Init adds the settings switch and the commands for local notifications. When a role
 * enters, OnEntered sends the known token or binds the phone to get one. Turning the switch also
 * binds again, once the service has reported back. An opened push goes to OnOpened, which notes it
 * and shows it in the console.
 */
using System.Globalization;
using Engine;
using VTHFPublic;
using VTHFPublic.PushServiceHF;
using VTPublic;
using VTPublic.XQ.PushService;
using PushParam = VTPublic.PushService.PushParam;
using PushService = VTPublic.PushService.PushService;

namespace Q7B3;

/// <summary>A phone's notifications: their switch in the settings, and the token by which the server reaches this phone.</summary>
public class Notifications : Feature
{
    static bool IsThere => PubCore.Instance.IsAndroid();

    static PushService Service => PushService.Instance;

    public override void Init()
    {
        if (!IsThere) return;

        NetXQPushToken.CreateInstance();
        // The switch asks the service for its state and keeps no copy, so it can't drift from the
        // phone's own setting.
        Settings.Add(SettingsPage.General, new SwitchSetting("Settings_Notifications", () => Service.IsPushEnable(), Switch));

        // The first word is the delay in seconds and the rest is the message; with "10" alone the
        // message is empty.
        GameConsole.Add("通知", "#remind 10 该练球了", "若干秒后显示本地通知", words => words.Length == 0 ? "需要秒数"
            : $"tag {Service.RegisterLocalNotification("提醒", string.Join(' ', words[1..]), int.Parse(words[0], CultureInfo.InvariantCulture), true)}");
        GameConsole.Add("通知", "#hourly 起来活动一下", "每小时显示本地通知", words =>
            $"tag {PushServiceInvoke.Instance.AddLocalPush("提醒", string.Join(' ', words), Clock.Wall.GetLocalNow().DateTime.AddHours(1), false, CalendarUnitWrap.Hour)}");
        GameConsole.Add("通知", "#unremind 1", "取消一条本地通知，或全部", words =>
        {
            // No number cancels all of them; otherwise the number is a tag that #remind or #hourly
            // answered with.
            if (words.Length == 0) Service.CancelAllLocalNotification();
            else Service.CancelLocalNotification(int.Parse(words[0], CultureInfo.InvariantCulture));
            return "tags " + string.Join(' ', Service.GetAllScheduledTags() ?? []);
        });
        GameConsole.Add("通知", "#autostart", "打开手机的自启动管理", _ =>
        {
            VTPublic.PushService.PushServiceAndroid.Instance.JumpStartManager();
            return "";
        });
        GameConsole.Add("通知", "#rebind", "重新绑定推送服务", _ =>
        {
            PushServiceInvoke.Instance.Push();
            return "";
        });
    }

    static void Switch(bool on) => Service.SetPushState(on, GameText.Of("Settings_Notifications"), GameText.Of(on ? "Push_TurnOn" : "Push_TurnOff"), GameText.Of("Push_Cancel"), GameText.Of("Push_Go"), _ =>
    {
        // Redrawn from the service's state, which may differ from what the player just touched.
        Settings.Refresh();
        Bind();
    });

    public override void OnEntered()
    {
        if (!IsThere) return;

        // The server keeps a token for each role, and the phone is bound once.
        if (Service.GetToken() != "") Service.PushToken.SendToken(Service.GetToken(), "zh_cn");
        else Bind();
    }

    static void Bind() => Service.OnAppStart(null, null, OnOpened, new PushParam());

    static void OnOpened(string title, string message, long date, bool silent)
    {
        Analytics.Note("push_opened", title);
        GameConsole.Say($"推送: {title} | {message} | {date} | {silent}");
    }
}
