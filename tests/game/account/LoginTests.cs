/*
 * Checks the ways into a platform account from the welcome: the exact packets of a login, refusals
 * and their messages, the stack of dialogs with its mask, the consent to the terms, the login
 * through the platform's app and the panel above the phone's keyboard. Where a run needs an answer
 * of its own, it first calls LeaveUnanswered, lets the player act, and then sends the bytes with
 * Push. Without that first call the server would answer too, and the pushed packet would come
 * second or too late.
 */
using Peers;
using Q7B3;
using StandIns;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;

namespace GameTests;

/// <summary>The welcome and login dialogs on the mainland.</summary>
public sealed class LoginTests : AccountTest
{
    /// <summary>
    /// Phone as it stands in a packet: 0b is its length, 11, and the digits follow in ASCII, so 31
    /// 33 38 is 138.
    /// </summary>
    const string PhoneBytes = "0b3133383030313338303030";

    static int Accepted(Player player, string account) => player.Ask(() => Preferences.GetInt(App.Options.Identifier + "_READ_PERMISSION" + account, -1));

    [Theory]
    [InlineData("abc123", "9ea9814c82bc835d2f0658638729e230", "057531303031 0470773031", "u1001 pw01")]
    [InlineData("abc12345", "6d88b119d084d565bd22a8fe577509b5", "053730303031 0770773730303031", "70001 pw70001")]
    public void Platform_login_is_exact_to_the_byte(string password, string digest, string answer, string handedOver)
    {
        Player player = AtLogin().Do(() =>
        {
            Action<string> hear = Heard.Listener();
            Q7B3PubInterface.Instance.GetDeviceUniqueIDFunc = () => "dev-1";
            YHDelegate.LoginWithMobileAccountHandler += (account, secret) => hear($"{account} {secret}");
        });
        LeaveUnanswered("d107");
        player.LogIn($" {Phone} ", password);
        // The spaces typed around the number are gone. 10 is the length of the digest, 16 bytes,
        // and 05 6465762d31 is the text dev-1 with its length, which is why the identifier is set
        // by hand above.
        Await($"d1070e01 {PhoneBytes} 10{digest} 02 056465762d31 01 00 00");

        // The answer has the same form of length and text: 05 7531303031 is u1001 and 04 70773031
        // is pw01, the pair that the handler has to receive.
        Push($"d1070a01 0000 {answer} {PhoneBytes}");
        player.Hears(handedOver);
        // The first three bytes of a packet tell its kind: the account login comes first, then the
        // version of the terms, then the login to the game.
        Assert.Equal(["d1070e", "d15f03", "d1e002"], Packets.Select(packet => packet[..6]).SkipWhile(kind => kind != "d1070e").Take(3));
        Assert.False(player.Sees("DialogLogin"));
    }

    [Fact]
    public void Platform_account_finds_its_role_on_a_second_device()
    {
        Accounts.Add(Phone, Password);
        Player first = AtLogin().Picture("account-login").LogIn(Phone, Password).MakeRole("晨风").EnterRole();
        Assert.True(first.Ask(YHAccountSystem.IsBindingYunheAccount));

        AtLogin().Type("InputFieldAccount", Phone).Hit(Key.Tab).Type(Password).Hit(Key.Return).EnterRole().WaitFor("晨风");
        // The login on the second device must not have spoiled what the first one saved, so this
        // start types nothing.
        first.Start().EnterRole().WaitFor("晨风");
        Assert.DoesNotContain(Password, File.ReadAllText(Path.Combine(Servers.Folder, "memory.json")), StringComparison.Ordinal);
    }

    [Fact]
    public void Refusals_are_explained_and_leave_the_dialog_as_it_is()
    {
        Identity identity = Accounts.Add(Phone, Password);
        Player player = AtLogin().Press("ButtonLogin").WaitFor("请输入帐号").LogIn("138", Password).WaitFor("请输入正确的手机号").LogIn(Phone, "abc").WaitFor("密码为6~16个字符");
        // The empty field, the short number and the password of three characters are refused by
        // the client itself, before a packet is sent.
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d107", StringComparison.Ordinal));

        player.LogIn(Phone, "wrong-one").WaitFor("帐号或密码错误").PictureNow("account-login-refused");
        Assert.Equal((false, true), (player.Sees("InputFieldAccount/Wrong"), player.Sees("InputFieldPassword/Wrong")));
        player.Press("ButtonViewPassword").WaitFor("wrong-one");
        // Waits for the ticker so that the steps count from a known moment of the new message: it
        // is full after 90, fading after 140 and gone after 155.
        player.Press("ButtonLogin").Until(() => YHUITips.msgFadeTicker > 2.9f).Step(90);
        Assert.Equal(1, player.Ask(() => Eyes.Get<Image>("tips_item").Alpha));
        Assert.True(player.Step(50).Sees("帐号或密码错误"));
        Assert.InRange(player.Ask(() => Eyes.Get<Image>("tips_item").Alpha), 0.01f, 0.9f);
        Assert.False(player.Step(15).Sees("帐号或密码错误"));
        Assert.True(player.Sees(Phone));

        identity.Barred = 216;
        player.LogIn(Phone, Password).WaitFor("该帐号正在注销中").Picture("account-cancelling");
        Assert.True(player.Reach("前往撤销").x > player.Reach("返回").x);
        player.Do(() => Device.OpenAddress = Heard.Listener()).Press("前往撤销").Hears("http://id.vantor.test/vtt/cancel-cancellation.html");
        player.Do(() => Q7B3.Q7B3PubInterface.Instance.IsOutTest = () => true).Press("ButtonLogin").Press("前往撤销").Hears("http://id-test.vantor.test/vtt/cancel-cancellation.html");

        LeaveUnanswered("d107");
        player.Press("ButtonLogin").WaitFor("DialogLoading");
        // The code is 0000, as in a good answer, but the three texts have length zero; a login
        // without an account has to count as a refusal.
        Push("d1070a01 0000 00 00 00");
        player.WaitFor("该帐号不存在，请检查登录的帐号是否正确");

        player.Press("PanelLogin/ButtonClose").Press("帐号登录").WaitFor("请输入手机号/邮箱/云禾帐号");
        Assert.False(player.Sees(Phone));
    }

    [Fact]
    public void Mask_lies_beneath_the_top_dialog_and_keeps_presses_and_keys_from_the_others()
    {
        static string Stack() => string.Join(' ', Enumerable.Range(0, YHUIManager.DialogsParent.Count).Select(i => YHUIManager.DialogsParent[i].Owner).Where(each => each.Active).Select(each => each.Name));

        Player player = AtWelcome();
        Assert.Equal("DialogLoginChoiceCN", player.Ask(Stack));
        Assert.Equal("DialogLoginChoiceCN Mask DialogLogin", player.Press("帐号登录").Ask(Stack));

        LeaveUnanswered("d107");
        player.Type("InputFieldAccount", Phone).Type("InputFieldPassword", Password).Hit(Key.Return).Picture("account-waiting");
        Assert.Equal("DialogLoginChoiceCN DialogLogin Mask DialogLoading", player.Ask(Stack));
        // The tap lands beside the button, outside the loading dialog, and the keys would change a
        // field or log in again. The single d107 packet below shows that none got through.
        player.Tap(player.PlaceOf("ButtonLogin") + new Vector2(200, 0)).Hit(Key.Tab).Type("9").Hit(Key.Return);
        Push("d1070a01 0100 00 00 00");
        player.WaitFor("帐号或密码错误").Step(10);
        Assert.Single(Packets, packet => packet.StartsWith("d107", StringComparison.Ordinal));
        Assert.Equal("DialogLoginChoiceCN Mask DialogLogin", player.Ask(Stack));
        Assert.Contains(Phone, player.Texts);

        // A root that is thrown away takes nothing of the next one with it.
        player.Do(() =>
        {
            YHUIManager.DestoryPanel();
            YHUIManager.OpenDialog<DialogLogin>();
        }).Press("ButtonLogin").WaitFor("请输入帐号");
        // The welcome went with the old root, so the login dialog now stands alone above a new
        // mask.
        Assert.Equal("Mask DialogLogin", player.Ask(Stack));
    }

    [Fact]
    public void Terms_are_asked_for_once_for_each_version()
    {
        Player player = Start().Do(() => Device.OpenAddress = Heard.Listener()).Press("ButtonPrivacy").Press("拒绝").Press("ButtonOpenPermission");
        player.Hears("http://id.vantor.test/html/privacy.html", "http://id.vantor.test/html/service-agreement.html");
        int sent = Packets.Count;
        // Without the tick neither button may do its work: no packet is sent and no login dialog
        // opens.
        player.Press("游客登录").WaitFor("请先详细阅读并勾选同意").Press("帐号登录").Step(5);
        Assert.Equal((sent, false), (Packets.Count, player.Sees("DialogLogin")));

        player.Press("ToggleService/Off").Press("游客登录").WaitFor("GUI_NewRole");
        string guest = Line.Account!.Name;
        Assert.Equal(3, Accepted(player, guest));

        Accounts.ClauseVersion = 4;
        player.Start().Press("拒绝").Step(10);
        Assert.Equal((null, 3), (Line.Account, Accepted(player, guest)));
        player.Press("BtnResume").Press("同意").WaitFor("GUI_NewRole");
        Assert.Equal(4, Accepted(player, guest));

        // A notice that nobody has asked for repeats no login.
        player.Start().MakeRole("晨风").EnterRole();
        // The version is four bytes with the lowest first, so this is 9. It differs from the
        // accepted 4, yet must neither move the stored number nor take him out of the hall.
        Push("d15f04 09000000");
        Pass(1);
        Assert.True(player.CanPress("BtnMatch"));
        Assert.Equal(4, Accepted(player, guest));
    }

    [Fact]
    public void Platforms_app_logs_in_where_the_player_allows_it()
    {
        Player phone = AtWelcome(PlatformKind.Android).Press("帐号登录").WaitFor("想要打开“云禾”").Press("取消");
        phone.Press("PanelLogin/ButtonClose").Press("帐号登录").Press("打开").WaitFor("授权登录").Picture("account-app");
        phone.Do(() => VTPublic.YhAuthSdk.core.YHAuthGameObjectBridge.Instance.LoginResult("""{"resultType":0}"""));    // names no account, so it is none
        phone.Press("拒绝").WaitFor("你取消了云禾授权登录");
        phone.Press("PanelLogin/ButtonClose").Press("帐号登录").Press("打开");
        // Holds back the version of the terms, so that the success message is seen before the
        // login goes on; the push then gives version 3.
        LeaveUnanswered("d15f");
        phone.Press("允许").WaitFor("云禾授权成功");
        Push("d15f04 03000000");
        phone.WaitFor("GUI_NewRole");
        Assert.True(phone.Ask(YHAccountSystem.IsBindingYunheAccount));

        Assert.False(AtLogin().Step(10).Sees("想要打开"));
    }

    [Fact]
    public void Panel_rises_above_the_phones_keyboard()
    {
        static float Height() => Scene.Find("PanelLogin")!.Transform.AnchoredPosition.y;

        Player phone = AtWelcome(PlatformKind.Android).Do(() =>
        {
            // With the app removed, no question about opening it stands before the panel.
            PhoneState.Change(state => state.RemovedApps.Add(AuthApp.Package));
            InputField.Keyboard = new ScreenKeyboard();
        });
        phone.Press("帐号登录").Do(() => Scene.Find("InputFieldPassword")!.Transform.Position = new Vector3(667, 150 + 36, 0));
        Assert.Equal(255, phone.Press("InputFieldPassword").Step(3).Ask(Height), 0.01f);
        Assert.Equal(0, phone.Tap(new Vector2(50, 400)).Step(2).Ask(Height));
        // The link is pressed while the panel is raised, so presses have to follow it to its new
        // place.
        phone.Press("InputFieldPassword").Step(3).Press("忘记密码").WaitFor("重置密码");
    }
}
