/*
 * Checks what the simulated phone around the game does: permission prompts, the maker's sign-in,
 * text messages, mails and leaving for another app. Lambdas given to Do and Ask run inside the
 * player's game, so results come back through Heard.Listener, a static field or the return value
 * of Ask. Changes on the server's side go through Servers instead. Where a test compares devices,
 * two players run side by side, and a player started again keeps what its device had stored.
 */
using Peers;
using StandIns;
using VTPublic.HMS;
using VTPublic.Permission;
using VTPublic.Permission.Android;

namespace GameTests;

public sealed class PhoneTests : GameTest
{
    static void AskForMicrophone()
    {
        Action<string> told = Heard.Listener();
        Permission.Instance.RequestPermission(PermissionType.Get<MicrophonePermission>(), granted => told($"{granted}"));
    }

    [Fact]
    public void A_final_refusal_leads_to_the_settings_and_outlives_the_game()
    {
        Player ann = Start(PlatformKind.Android).EnterHall();
        ann.Do(AskForMicrophone).WaitFor("允许“羽毛球”使用麦克风吗？").Pad(PadButton.South).WaitFor("请先按十字键选择，再按 A").Picture("phone").Press("拒绝").Hears("False");
        // The refusal is remembered under the permission's number, the same 6 that the console
        // command takes below.
        Assert.Equal(1, ann.Ask(() => Preferences.GetInt("permission_type_has_ask_6")));
        ann.Command("#permission 6").Press("拒绝且不再询问").WaitFor("权限 6: False").Command("#device").WaitFor(" MB, 存储 ");

        // After a final refusal the system's question does not return; the restarted game shows
        // its own notice and reports False.
        ann.Start().Do(AskForMicrophone).WaitFor("麦克风权限未开启").Hears("False").Picture("phone-refused");
        ann.Pad(PadButton.DPadDown).WaitFor("GUI_Role").Pad(PadButton.DPadDown, PadButton.South).Press("麦克风").Picture("phone-settings").Hit(Key.Escape).WaitUntilGone("的权限");
        Assert.True(ann.Ask(() => Permission.Instance.CheckPermission(new MicrophonePermission())));
    }

    [Fact]
    public void Two_answers_of_one_frame_arrive_in_two()
    {
        Player ann = Start().Do(() =>
        {
            Action<string> told = Heard.Listener();
            int frame = Clock.Frame;
            // Answers queue up and one leaves per frame: called in frame 100, a is heard in 101
            // and b in 102.
            var listener = new AndroidPermission.RequestCallBack(name => told($"{name} {Clock.Frame - frame}"), null, null);
            listener.PermissionGranted("a");
            listener.PermissionGranted("b");
        });
        ann.Hears("a 1", "b 2");
    }

    [Fact]
    public void The_makers_sign_in_answers_the_last_who_asked_with_values_that_it_vouches_for()
    {
        // This request is cancelled and its callback throws when called; the next one must still
        // get its own answer.
        Player ann = Start(PlatformKind.Android).Do(() => GameService.SignIn((_, _, _, _) => throw new InvalidOperationException())).Press("取消");
        ann.Do(() => GameService.SignIn((id, level, sign, time) => _signed = [id!, level!, sign!, time!])).Press("授权并登录").Until(() => _signed != null);
        string[] values = ann.Ask(() => _signed!);

        MakerService maker = Servers.Get<MakerService>();
        Assert.True(maker.Vouches(values[0], values[1], values[2], values[3]));
        // Another id with the same level, sign and time must fail, which shows that the sign
        // covers the id.
        Assert.False(maker.Vouches("900002", values[1], values[2], values[3]));

        maker.NewestVersion = "2.0.0";
        ann.Command("#maker").WaitFor("2.0.0").Press("以后再说");
    }

    static string[]? _signed;

    [Fact]
    public void Messages_show_on_each_device_and_a_mails_link_opens()
    {
        Servers.Web.On("/confirm", _ => Pages.Page("邮箱已确认", ""));
        Player ann = Start(), bob = Start(PlatformKind.Android);
        string id = ann.Ask(() => Device.Facts.UniqueId);
        Assert.NotEqual(id, bob.Ask(() => Device.Facts.UniqueId));
        bob.Until(() => PhoneState.Current.LastMessage == 0);
        // Quits before the text is sent, so it has to be shown after the next launch.
        ann.Until(() => PhoneState.Current.LastMessage == 0).Quit();

        Servers.Memory.Change(() => Servers.Get<CarrierService>().SendText("13800000000", "【羽毛球】验证码 482913，五分钟内有效。"));
        bob.WaitFor("482913").Picture("phone-banner");
        Assert.Equal(id, ann.Launch().WaitFor("482913").PassLaunchScreen().Ask(() => Device.Facts.UniqueId));

        Servers.Memory.Change(() => Servers.Get<CarrierService>().SendMail("ann@mail.test", "请确认你的邮箱", "http://account.badminton.test/confirm"));
        ann.Press("请确认你的邮箱").WaitForPage("邮箱已确认").Press("CloseBoard");
        Pass(16);
        Assert.False(bob.Sees("请确认你的邮箱"));

        bob.Do(() => VTPublic.SystemUtil.Native.JumpToApp("com.tencent.mm", "")).WaitFor("微信").Picture("phone-app").Press("返回游戏").WaitUntilGone("微信");
    }
}
