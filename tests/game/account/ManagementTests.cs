/*
 * Walks through the account dialogs behind the settings: binding a guest to a phone or a mail
 * address, switching accounts, finding a guest again, resetting a password and typing it again
 * when the server asks. The runs mostly start from GuestAtManagement or Manage, and Prove fetches
 * the codes that the phone gets. What the player sees is only half of the check; Selectors and
 * Logins tell which account packets and game logins really reached the server, and Sent shows the
 * values of a web request. Several players may share one run, as devices on the same server.
 */
using Peers;
using VTPublic.YhSdk.UI;

namespace GameTests;

/// <summary>Binding, switching and finding guests again, from the door in the settings.</summary>
public sealed class ManagementTests : AccountTest
{
    const string Typed = "PanelUnBound/InputFieldAccount";

    /// <summary>Of the account packets that the game server has got: 1 converts, 2 binds, 4 checks a password, 5 registers and binds.</summary>
    string Selectors => string.Concat(Packets.Where(packet => packet.StartsWith("d1070e", StringComparison.Ordinal)).Select(packet => packet[7]));

    int Logins => Packets.Count(packet => packet.StartsWith("d1e002", StringComparison.Ordinal));

    static Player SwitchTo(Player player, string account) =>
        player.Type("PanelChangeAccount/InputFieldAccount", account).Type("PanelChangeAccount/InputFieldPassword", Password).Press("PanelChangeAccount/ButtonConfirm");

    /// <summary>The agreement of the registration has switched the second factor on.</summary>
    Player AdmitDevice(Player player)
    {
        CarrierService carrier = Servers.Get<CarrierService>();
        // The count is taken before the press, so that the wait ends with the new message and not
        // with an older one.
        int sent = carrier.Sent.Length;
        player.WaitFor("你正在一台新设备上登录").Press("获取验证码");
        Until(() => carrier.Sent.Length > sent);
        // The code is read from the message as its first six digits, so no other digit may stand
        // before it in the text.
        return player.Type("ModuleVerifyNum/InputField", string.Concat(carrier.Sent[^1].Text.Where(char.IsAsciiDigit).Take(6))).Press("UICanvas/确定");
    }

    [Fact]
    public void Guest_binds_a_new_phone_finds_his_role_on_a_second_device_and_resets_his_password()
    {
        const string NewPassword = "shuttle99";
        Secret(NewPassword);

        // The number is typed with a space behind it and sent with Return, which has to do the
        // same as the button. No account has this phone yet, so the way leads to the registration.
        Player first = GuestAtManagement().Type(Typed, Phone + " ").Picture("manage-unbound").Hit(Key.Return).WaitFor("手机注册");
        Prove(first, Phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("注册并绑定");
        first.WaitFor(Phone + "绑定成功！").Picture("remind-bound").Press("PanelRemind/ButtonClose").Picture("manage-phone").Press("PanelBindAccount/ButtonClose");
        first.WaitUntilGone("DialogBind").WaitFor("******8000").Picture("settings-account").Quit();

        // A device that the account hasn't met has to pass the second factor even with the right
        // password.
        Player second = AdmitDevice(AtLogin().LogIn(Phone, Password)).EnterRole().WaitFor("晨风").Quit();

        Player third = AtLogin().LogIn(Phone, "forgotten1").WaitFor("帐号或密码错误").Press("忘记密码").Type("PanelInputAccount/InputFieldAccount", Phone).Picture("reset-account").Press("下一步");
        Prove(third.WaitFor("你正在为帐号  ******8000  找回密码"), Phone).Picture("reset-phone").Press("下一步").WaitFor("设置新密码");
        // Going back and on again keeps the proven code, as no new one is asked for; then the old
        // password is refused as the new one.
        third.Press("PanelResetPassword/ButtonBack").Press("下一步").Type("PanelInputNewPassword/InputFieldPassword", Password).Press("确定").WaitFor("新密码不能与旧密码相同");
        third.Type("PanelInputNewPassword/InputFieldPassword", NewPassword).Picture("reset-password").Press("确定").WaitFor("密码修改成功！").Picture("remind-reset");
        Pass(60);
        AdmitDevice(third.Press("PanelRemind/ButtonClose").LogIn(Phone, NewPassword)).EnterRole().WaitFor("晨风").Quit();

        // The device that was let in with the old password has to ask again.
        second.Start().WaitFor("帐号登录");
    }

    [Fact]
    public void Guest_who_goes_back_from_the_mail_page_still_binds()
    {
        // An unknown address of this mail service is turned down at once, while the unknown
        // address in the next step leads to the registration.
        Player player = GuestAtManagement().Type(Typed, "ann@postora.test").Press("绑定帐号").WaitFor("你输入的Postora邮箱帐号不存在");
        player.Type(Typed, Mail).Press("绑定帐号").WaitFor("PanelMailRegister").Press("PanelRegister/ButtonBack").Type("InputFieldPhoneNumber", Phone);
        Prove(player, Phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("注册并绑定").WaitFor("绑定成功！");
        // The phone is registered over the web and then bound with a single packet, d1070e02,
        // whose eighth hex digit is the 2. The one login is the guest's own, so binding hasn't
        // made him sign in again.
        Assert.Equal(("2", 1), (Selectors, Logins));
    }

    [Fact]
    public void Account_that_exists_is_bound_with_its_password_and_then_takes_a_phone()
    {
        Accounts.Add(Mail, Password);
        Player player = GuestAtManagement().Type(Typed, Mail).Press("绑定帐号").Type("PanelLoginAndBind/InputFieldPassword", "wrong-one").Press("登录并绑定").WaitFor("帐号或密码错误");
        player.Type("PanelLoginAndBind/InputFieldPassword", Password).Picture("manage-login-and-bind").Press("登录并绑定").WaitFor(Mail + "绑定成功！").WaitFor("p*yer@bluepost.test");
        // The wrong password and the right one each went out as a bind, hence two 2s. The
        // management stays open under the message.
        Assert.Equal(("22", "DialogBind DialogRemind"), (Selectors, Dialogs(player)));

        player.Press("PanelRemind/ButtonBack").Picture("manage-mail").Press("绑定手机").Type("PanelBindPhone/InputFieldAreaCode", "886").Type("PanelBindPhone/InputFieldAccount", "912345678");
        // The area code gets a 0 in front, so 886 and 912345678 become 0886912345678. The request
        // to bind carries the two parts apart.
        Prove(player, "0886912345678").Picture("manage-bind-phone").Press("绑定").WaitFor("0886912345678绑定成功！");
        Assert.Equal("scene=6 phone=912345678 phonecode=0886", Sent("/common/send_smscode", "scene") + " " + Sent("/urs/set_bind_phone", "phone", "phonecode"));
        player.Press("PanelRemind/ButtonClose").Press("绑定手机").WaitFor("你的云禾帐号已经绑定手机0886912345678,").Picture("remind-has-phone");
    }

    [Fact]
    public void Inner_network_leaves_the_accounts_of_other_servers_alone()
    {
        Accounts.Add(Mail, Password);
        Player player = GuestAtManagement().Do(() => Utility.NetZoneUtility.Instance.curNetZone = Utility.NetZone.XQInner);
        // The client stands in the inner network but its server is an outer one; this pair is what
        // has to be refused.
        player.Do(() => VTPublic.XQ.CommonInteraction.CommonInteraction.Instance.SetCIPType("OUTER"));
        player.Type(Typed, Mail).Press("绑定帐号").WaitFor("内网无法注册当前服务器帐号").WaitUntilGone("内网无法注册").Press("注册新帐号").WaitFor("内网无法注册");
        // The refusal comes before the web is asked whether the account exists, and opens no
        // further dialog.
        Assert.Equal(("DialogBind", 0), (Dialogs(player), Asked("/urs/isexist_acct").Length));

        // Nothing can be bound here, so the panel of a bound account is opened by hand to reach
        // its button.
        player.Do(() => YHUIManager.GetDialog<DialogBind>().GetPanel<BindPanelBound>().Open(Mail)).Press("绑定手机").WaitFor("无法绑定手机，请使用真机绑定");
    }

    [Fact]
    public void Phone_is_bound_and_proven_with_codes_that_came_without_their_key()
    {
        Accounts.Add(Mail, Password);
        // From here on the answer to a request for a code leaves out its key, and the client has
        // to fill the gap itself.
        Servers.Get<AccountApi>().TellsCodeKeys = false;
        Player player = Manage(AtLogin().LogIn(Mail, Password).MakeRole("晨风").EnterRole()).Press("绑定手机").Type("PanelBindPhone/InputFieldAccount", Phone);
        Prove(player, Phone).Press("绑定").WaitFor(Phone + "绑定成功！").Press("PanelRemind/ButtonClose");

        player.Press("重置密码").WaitFor("PanelInputAccount/p*yer@bluepost.test").Press("下一步").Press("138****8000").Type("InputFieldPhoneNumber", Phone);
        Prove(player, Phone).Press("下一步").WaitFor("设置新密码");
        // The two requests fill it differently: binding sends 000000, while the check of a code
        // sends the phone number, 13800138000.
        Assert.Equal("smskey=000000 smskey=" + Phone, Sent("/urs/set_bind_phone", "smskey") + " " + Sent("/common/checksms", "smskey"));
    }

    [Fact]
    public void Guest_abroad_checks_the_address_before_it_is_bound()
    {
        Player player = GuestAtManagement("USA").Press("注册新帐号").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("TermsOfServiceTW/Toggle");
        player.Press("注册并绑定").WaitFor("请确认该邮箱地址是否正确").Picture("question-address").Press("输入有误");
        // Saying that the address is wrong has to lead back to the form before the server hears of
        // it.
        Assert.Equal("", Selectors);

        player.Press("注册并绑定").Press("确认正确").WaitFor(Mail + "绑定成功！");
        Assert.Equal(("5", "DialogBind DialogRemind"), (Selectors, Dialogs(player)));
    }

    [Fact]
    public void Number_abroad_is_bound_behind_its_area_code()
    {
        Accounts.Add("0886912345678", Password);
        // Just the local number is typed; the client adds the area code, and so finds the account
        // that is kept as 0886912345678.
        Player player = GuestAtManagement("Taiwan").Type(Typed, "912345678").Press("绑定帐号").WaitFor("PanelLoginAndBind/+886").Picture("manage-login-and-bind-abroad");
        player.Type("PanelLoginAndBind/InputFieldPassword", Password).Press("登录并绑定").WaitFor("0886912345678绑定成功！");
    }

    [Fact]
    public void Guest_is_warned_before_a_switch_and_finds_his_role_again_after_it()
    {
        Accounts.Add(Phone, Password);
        Player player = GuestAtManagement().Press("切换帐号").WaitFor("确 定(5)");
        // The tap comes while the button still counts down and must not go through, or the
        // question wouldn't be there for the next press. The switch is made once the number is
        // gone.
        player.Tap(player.PlaceOf("ButtonConfirm")).Press("如何找回游客角色？").WaitFor("中找回这台设备上的游客角色").Picture("question-switch").WaitFor("确 定(1)").Press("确 定");

        static void Listen()
        {
            Action<string> hear = Heard.Listener();
            YHUIManager.GetDialog<DialogChangeAccount>().BackButtonClickCB += () => hear("back");
        }
        // The listener hangs on the dialog that is open, so it has to be set again after the
        // dialog was closed and reopened. After the switch, Hears without a text checks that no
        // second "back" was raised.
        player.Do(Listen).Picture("manage-switch").Press("PanelChangeAccount/ButtonBack").Hears("back").Press("切换帐号").Press("确 定").Do(Listen);
        SwitchTo(player, Phone).Press("同意").MakeRole("晚霞").EnterRole().Hears();
        Assert.Equal("", Dialogs(player));

        SwitchTo(Manage(player).Press("切换帐号"), Phone).WaitFor("无法切换到当前已经登录账号").Hit(Key.Escape).WaitUntilGone("DialogChangeAccount");
        // The one packet belongs to the first switch; choosing the account that is already in use
        // was refused without asking the server.
        Assert.Equal("1", Selectors);

        player.Press("找回游客帐号").Picture("find-guest").Press("查找").WaitFor("PanelRoleInfo/晨风").Picture("find-guest-roles");
        player.Press("PanelFindGuest/ButtonClose").Press("找回游客帐号").Press("查找").Press("PanelRoleInfo/晨风").EnterRole().WaitFor("GUI_Hall/晨风");
        Manage(player).WaitFor("PanelUnBound");

        // The server tells of a bind that was made elsewhere.
        Push("d1071801 03767474 0b3133383030313338303030 00 0000");
        // The pushed packet holds Phone behind its length, 0b. The open panel has to turn from
        // unbound to bound on its own, with no press from the player.
        player.WaitFor("PanelBound/******8000");
    }

    [Fact]
    public void Platforms_app_is_opened_once_for_a_switch_and_no_guest_is_found_where_there_was_none()
    {
        Accounts.Add(Phone, Password);
        Player player = Manage(AtWelcome(PlatformKind.Android).Press("帐号登录").Press("取消").LogIn(Phone, Password).MakeRole("晨风").EnterRole());
        player.Press("找回游客帐号").Press("查找").WaitFor("ImageSearching").PictureNow("find-guest-searching").WaitFor("没有找到游客角色").Press("PanelFindGuest/ButtonBack");

        player.Press("切换帐号").Press("允许").Press("同意").WaitFor("GUI_NewRole");
        Assert.False(player.Sees("授权登录"));
        // The login at the start was made with a password after the app was declined, so the one
        // request comes from the switch, and the app must not open again after it.
        Assert.Single(Asked("/yunhe/authorise"));
    }

    [Fact]
    public void Server_has_the_password_typed_again()
    {
        Accounts.Add(Phone, Password);
        Player player = AtLogin().LogIn(Phone, Password).MakeRole("晨风").EnterRole();
        Push("d1070b 00 0b3133383030313338303030");
        player.WaitFor("PanelVerification/" + Phone).Picture("verification");
        Assert.False(player.Sees("PanelVerification/ButtonClose"));

        player.Press("注册新帐号").Press("PanelRegister/ButtonBack").Press("忘记密码").Press("PanelResetPassword/ButtonBack").Press("切换帐号").Press("PanelChangeAccount/ButtonBack");
        player.Type("InputFieldPassword", "wrong-one").Hit(Key.Return).WaitFor("帐号或密码错误").Type("InputFieldPassword", Password).Hit(Key.Return).EnterRole();
        // The first 1 is the login, the two 4s are the wrong and the right password, and the last
        // 1 is the login that follows once the password is proven. The visits to the other pages
        // sent nothing.
        Assert.Equal(("1441", ""), (Selectors, Dialogs(player)));

        // A login waits for the password as long as he does.
        int logins = 0;
        // The first login gets the demand for a password, packet d1070b with an empty text and the
        // phone, and is held back: logins is then 1, and 1 > 1 is false. When the gate is asked
        // again after the password, logins becomes 2 and the login passes.
        Servers.Game.AccountGates.Add((session, _) =>
        {
            if (logins++ == 0) session.Send(PacketWriter.Public(7, 11).LongText("", 1).LongText(Phone, 1));
            return logins > 1;
        });
        player.Start().WaitFor("DialogVerfication");
        Pass(15);
        player.Type("InputFieldPassword", Password).Picture("verification-login").Hit(Key.Return).EnterRole();
    }
}
