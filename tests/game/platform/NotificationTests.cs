/*
 * Checks push messages and local reminders on a simulated phone, from permission and token to the
 * banner that is shown. The phone's state and the push service are set up from the test, while
 * reminders are registered by console commands or directly in the game. Calling Start on the same
 * player again is a restart, with the phone's state and the packets counted so far kept. Time is
 * moved by Pass, or by skipping the wall clock for longer waits.
 */
using Peers;
using StandIns;
using PushService = VTPublic.PushService.PushService;

namespace GameTests;

public sealed class NotificationTests : GameTest
{
    /// <summary>
    /// Compared as a whole, so a packet with any other content isn't counted.
    /// </summary>
    const string TokenPacket = "d1190103746f6b057a685f636e";

    int TokensTold => Packets.Count(packet => packet == TokenPacket);

    [Fact]
    public void Push_begins_in_the_settings_and_ends_in_a_banner_that_opens()
    {
        Servers.Get<Peers.PushService>().NewToken = () => "tok";
        Player ann = Start(PlatformKind.Android).Do(() => PhoneState.Change(state => state.Notifications = false));
        ann.EnterHall().Press("允许通知").Picture("phone-notifications").Press("返回").WaitUntilGone("允许通知");
        Pass(2);
        // Allowing notifications on the settings page doesn't send the token by itself; the next
        // start does.
        Assert.Equal(0, TokensTold);

        ann.Start().ReturnToHall();
        Until(() => TokensTold == 1);
        ann.Command("$push 约球 今晚七点见").Press("今晚七点见").WaitFor($"推送: 约球 | 今晚七点见 | {Servers.Get<CarrierService>().Sent[0].Date} | False");

        // The module's own way to bind, with a second component on the plugin's object
        ann.Command("#rebind");
        // One from the start and two more from the rebinding.
        Until(() => TokensTold == 3);
    }

    [Fact]
    public void A_local_notification_shows_when_it_is_due_also_after_a_restart()
    {
        Player ann = Start(PlatformKind.Android).EnterHall();
        // A time that has passed, here by ten seconds, is refused with -1 and uses up no tag, as
        // the next reminder gets tag 1.
        Assert.Equal(-1, ann.Ask(() => PushService.Instance.RegisterLocalNotification("", "", Clock.Wall.GetLocalNow().DateTime.AddSeconds(-10), false)));
        ann.Command("#remind 600 该练球了").WaitFor("tag 1").Command("#hourly 起来活动").WaitFor("tag 2").Command("#remind 610 已取消").Command("#unremind 3").WaitFor("tags 1 2");

        ann.Start().ReturnToHall();
        Assert.False(ann.Sees("该练球了"));
        // Jumps to the moment the first reminder is due without waiting ten minutes.
        Wall.Skipped += 600;
        Pass(1);
        ann.WaitFor("该练球了");
        for (int hour = 0; hour < 2; hour++)
        {
            // Gives the last banner time to go, so that the one seen after the next hour has to be
            // new. The second round proves that the reminder repeats.
            Pass(16);
            Assert.False(ann.Sees("Banner"));
            Wall.Skipped += 3600;
            Pass(1);
            ann.WaitFor("起来活动");
        }
    }

    [Fact]
    public void The_switch_leads_to_the_phones_settings_and_shows_what_holds()
    {
        static bool Shown() => Eyes.Get<Toggle>("Settings_Notifications").On;

        Player ann = Start(PlatformKind.Android).EnterHall();
        Assert.Equal(1, ann.Ask(() => PushService.Instance.RegisterLocalNotification("", "", 1000, false)));
        ann.Press("BtnSettings").Press("Settings_Notifications/Control").Press("取消").Step(5);
        // Cancelling the question leaves the switch on.
        Assert.True(ann.Ask(Shown));

        ann.Picture("settings-notifications").Press("Settings_Notifications/Control").Press("去设置").WaitFor("允许通知")
            .Do(() => App.SetFocus(true)).Step(2)    // he has been to another window of the desktop
            .Press("允许通知").Press("返回").Until(() => !Shown());
        // With notifications off a registration returns -2, and the reminder registered at the
        // beginning is no longer scheduled either.
        Assert.Equal(-2, ann.Ask(() => PushService.Instance.RegisterLocalNotification("", "", 10, false)));
        Assert.Equal(0, ann.Ask(() => PhoneState.Current.Scheduled.Length));

        ann.Hit(Key.Escape).Command("#autostart").Press("Rows/Row").Until(() => PhoneState.Current.StartsByItself);
    }

    [Fact]
    public void Binding_waits_for_the_network_and_the_trial_component_tells_a_token_once()
    {
        static void BindByTrial() => new SceneObject("Trial").AddComponent<MyTestPushServer>();
        static bool IsSaved() => Preferences.GetText("NotificationTokenKey") == "tok";
        Servers.Get<Peers.PushService>().NewToken = () => "tok";
        Servers.Web.Spoil = call => call.Path == "/push/register" ? "status503" : null;
        Player ann = Start(PlatformKind.Android).Do(BindByTrial).EnterHall();
        // The trouble ends only after a request has met it; otherwise the binding might succeed at
        // the first try and prove nothing about repeating.
        Until(() => Requests.Any(call => call.Path == "/push/register"));

        Servers.Web.Spoil = null;
        Until(() => TokensTold == 1);
        ann.Start().Do(BindByTrial).ReturnToHall();
        Pass(3);
        // The saved token is the same after the restart, so the count stays at 1.
        Assert.Equal((true, 1), (ann.Ask(IsSaved), TokensTold));
    }
}
