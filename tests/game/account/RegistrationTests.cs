/*
 * Drives the registration dialogs as a player would and checks the screen together with what
 * reached the servers. The usual path is phone, code, password and consent, then the identity
 * form, then login or activation; SetPassword and TellIdentity bundle the steps that recur, and
 * the inherited Prove deals with the code. Web requests are read back through Asked and Sent, game
 * traffic through Packets. Requests for a code share one waiting time that outlives the dialog, so
 * a test that proves two numbers lets a minute pass between them.
 */
using Peers;
using VTPublic.Verification;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI.Common;

namespace GameTests;

/// <summary>The ways to a new platform account.</summary>
public sealed class RegistrationTests : AccountTest
{
    /// <summary>
    /// The three paths are keys into the log of web calls, and Codes also picks the call to spoil.
    /// OtherPhone is a second person, so that a test can tell whose account an answer went to.
    /// </summary>
    const string OtherPhone = "13900139000", Codes = "/common/send_smscode", States = "/urs/isexist_acct", SignUps = "/urs/reg_acct";

    /// <summary>
    /// Returns only once the name field is gone, so a caller may wait for the next page, or answer
    /// a second form, without typing into the old one.
    /// </summary>
    static Player TellIdentity(Player player) =>
        player.Type("InputFeildName", "张三").Type("InputFeildNumber", "11010519491231002X").Press("确 定").Press("确认提交").WaitUntilGone("InputFeildName");

    /// <summary>From the phone's page to the button that registers.</summary>
    Player SetPassword(Player player, string phone) =>
        Prove(player.Type("InputFieldPhoneNumber", phone), phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle");

    [Fact]
    public void Phone_on_the_mainland_is_proven_and_its_owner_is_logged_in_once_he_has_told_who_he_is()
    {
        Secret(Password);
        // An empty field and a number of ten digits, one short, are both turned down by the form
        // itself: the log of code requests is still empty afterwards.
        Player player = AtLogin().Press("注册新帐号").Press("获取验证码").WaitFor("请输入手机号").Type("InputFieldPhoneNumber", "1380013800").Press("下一步").WaitFor("请输入正确的手机号");
        Assert.Empty(Asked(Codes));

        player.Type("InputFieldPhoneNumber", Phone).Press("获取验证码").WaitFor("59秒后重试").WaitFor("短信已发送成功").WaitFor(CodeFor(Phone)).Picture("register-phone");
        Assert.Equal("type=1 scene=4 tpl_id=0 sign=a9f412ac9f18345040dd159c81710e67", Sent(Codes, "type", "scene", "tpl_id", "sign"));
        // The wrong code leaves the field open for another try, and the Return key then does the
        // work of the button.
        player.Type("InputFieldVerificationCode2", "x").Press("下一步").WaitFor("验证码不正确").Picture("register-wrong-code").Type("InputFieldVerificationCode2", CodeFor(Phone)).Hit(Key.Return);
        player.WaitFor($"你正在注册帐号  {Phone} 请为你的帐号设置密码");
        Assert.Equal("sign=5c36df9a347ec1ed9121f741da74423e", Sent(States, "sign"));

        // Two things are wrong here, no consent and a password equal to the phone. Consent is
        // checked first, so the password is complained about only after the toggle is pressed.
        // Making the password visible first is what lets the later wait find it as plain text.
        player.Press("PanelPhoneRegister2/ButtonViewPassword").Type("PanelPhoneRegister2/InputFieldPassword", Phone).Press("ButtonReg").WaitFor("请先阅读并同意服务条款、隐私政策及开启帐号双重认证");
        player.Press("TermsOfServiceCN/Toggle").Press("ButtonReg").WaitFor("密码不能与帐号一致");
        player.Type("PanelPhoneRegister2/InputFieldPassword", Password).WaitFor(Password).Picture("register-password");
        player.Press("ButtonReg").WaitFor("InputFeildName").Picture("register-identity");
        // The account is registered by now, but nothing of the game login may leave before the
        // identity form is answered. After the answer exactly one such packet is expected.
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d1070e", StringComparison.Ordinal));

        TellIdentity(player).WaitFor("GUI_NewRole");
        Assert.Equal("pass=d6b0ab7f1c8ab8f514db9a6d85de160a", Sent(SignUps, "pass"));
        Assert.Single(Packets, packet => packet.StartsWith("d1070e01", StringComparison.Ordinal));
    }

    /// <summary>
    /// Between the sign-up of Phone and its identity form, a login as OtherPhone is tried and
    /// fails. The form has to remember its own account and not take the one that was typed last.
    /// </summary>
    [Fact]
    public void Identity_belongs_to_the_new_account_whatever_was_tried_since_and_only_that_one_has_agreed_to_the_terms()
    {
        Accounts.Add(OtherPhone, Password);
        Player player = SetPassword(AtLogin().Press("注册新帐号"), Phone).Press("ButtonReg").Press("ButtonZhangHao");
        player.Type("PanelChangeAccount/InputFieldAccount", OtherPhone).Type("PanelChangeAccount/InputFieldPassword", "wrong-one").Press("PanelChangeAccount/ButtonConfirm");
        TellIdentity(player.WaitFor("帐号或密码错误").Press("PanelChangeAccount/ButtonClose")).WaitFor("GUI_NewRole");
        RealNameService people = Servers.Get<RealNameService>();
        // Checks both sides at once: the name is stored for Phone, and null shows that nobody is
        // stored for OtherPhone.
        Assert.Equal(("张三", null), (people.PersonOf(Phone)?.Name, people.PersonOf(OtherPhone)));

        // The popup with the terms has to come up for OtherPhone, since the consent given while
        // registering Phone does not count for another account.
        player.Press("PanelCharacterNaming/ButtonClose").Press("ToggleService/Off").Press("帐号登录").LogIn(OtherPhone, Password).Press("DialogProtocolPopup/同意").WaitFor("GUI_NewRole");
    }

    /// <summary>
    /// Two identity questions are pending at once: one for the person who is playing, opened by the
    /// console command, and one for the account he registers meanwhile. Answering the second must
    /// leave the first open and IsBind false. The flag decides whether the account dialog is opened
    /// and closed once more before the answer.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Identity_of_a_new_account_says_nothing_about_who_plays_and_who_is_still_asked(bool looksFurther)
    {
        Player player = Start().EnterHall().Command("$realname").CloseConsole().Press("ButtonZhangHao").Press("PanelChangeAccount/注册新帐号");
        SetPassword(player, Phone).Press("ButtonReg");
        if (looksFurther) player.Press("ButtonZhangHao").Press("PanelChangeAccount/ButtonClose");
        TellIdentity(player).WaitFor("该手机号可登录游戏和Postora邮箱");
        Assert.False(player.Ask(() => VerificationInvoke.IsBind()));

        player.Press("PanelRemind/ButtonClose");
        // The account dialog is still open here unless it was closed above. With it gone the
        // player's own question is back, and this time the answer does set IsBind.
        if (!looksFurther) player.Press("PanelChangeAccount/ButtonClose");
        TellIdentity(player).Until(() => VerificationInvoke.IsBind());
    }

    /// <summary>
    /// Registers twice in a row without answering the first identity form. One answer has to settle
    /// it, and the form of the abandoned registration must not come back when the dialogs close.
    /// </summary>
    [Fact]
    public void Answered_form_stays_closed()
    {
        Player player = SetPassword(AtLogin().Press("注册新帐号"), Phone).Press("ButtonReg").Press("ButtonZhangHao").Press("PanelChangeAccount/注册新帐号");
        Pass(60);
        // SetPassword can't be used again, because it would press the consent toggle a second time
        // and so take the consent back.
        Prove(player.Type("InputFieldPhoneNumber", OtherPhone), OtherPhone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("ButtonReg");
        // The ten extra steps give a leftover form the chance to appear; without them the check
        // could pass too early.
        TellIdentity(player).Press("PanelRemind/ButtonClose").Press("PanelChangeAccount/ButtonClose").WaitUntilGone("DialogChangeAccount").Step(10);
        Assert.False(player.Sees("InputFeildName"));
    }

    /// <summary>
    /// The sign-up succeeds but the game server keeps silent about the bind. The second press must
    /// finish the bind instead of stopping because the number is already registered.
    /// </summary>
    [Fact]
    public void Account_whose_bind_was_not_answered_is_bound_by_the_next_press()
    {
        Player player = SetPassword(GuestAtManagement().Press("注册新帐号"), Phone);
        LeaveUnanswered("d1070e02");
        player.Press("注册并绑定").WaitFor("DialogLoading");
        // The clock may run only after the request has arrived, or the time would pass before the
        // client has begun to wait for its answer.
        Until(() => Packets.Any(packet => packet.StartsWith("d1070e02", StringComparison.Ordinal)));
        Pass(10.5);
        Servers.Game.Ignore = null;
        player.Press("注册并绑定").WaitFor(Phone + "绑定成功！");
    }

    /// <summary>
    /// The first registration, by phone, would log in once its identity is told; the second, by
    /// mail, has to be activated first. A login packet after the answer would therefore mean that
    /// the form had continued the registration that was left.
    /// </summary>
    [Fact]
    public void Identity_of_a_second_registration_does_not_log_into_the_one_that_was_left()
    {
        Player player = AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone);
        Prove(player, Phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("ButtonReg");
        player.Press("ButtonZhangHao").Press("PanelChangeAccount/注册新帐号");
        player.Press("ButtonMailRegister").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("下一步").Type("InputFieldPhoneNumberTw", OtherPhone);
        Pass(60);
        Prove(player, OtherPhone).Press("TermsOfServiceCN/Toggle").Press("ButtonReg");
        TellIdentity(player);
        // Gives a wrong login time to show up, since the absence of a packet proves nothing right
        // after the answer.
        Pass(2);
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d1070e", StringComparison.Ordinal));
        player.WaitFor("请点按激活邮件");
    }

    [Fact]
    public void Reviewer_registers_by_mail_tells_who_he_is_and_is_never_asked_for_his_password_again()
    {
        Player player = StartIn("MainlandReview").Press("帐号登录").Press("注册新帐号").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("注册");
        // The player sees the captcha as a picture, so the test takes its text from the server.
        // The argument is evaluated after the wait for the panel, and so belongs to the picture on
        // show.
        player.WaitFor("PanelVerificationCode").Type("InputFieldVerificationCode", Servers.Get<AccountApi>().LastCaptcha).Press("注册");
        TellIdentity(player).WaitFor(Mail + "注册成功！").Press("PanelRemind/登录").WaitFor("GUI_NewRole");

        // The role's packets come behind the server's question.
        Assert.True(Accounts.AskForPassword(Line));
        // Dialogs lists the names of the open dialogs, so an empty string means that the question
        // was dealt with without troubling the player.
        Assert.Equal("", Dialogs(player.MakeRole("晨风").EnterRole()));
    }

    [Fact]
    public void Form_takes_no_key_while_it_waits_and_an_answer_may_come_after_all_dialogs_are_gone()
    {
        // Request, closing and reopening share one Do, so that the dialogs are gone before the
        // answer can come in. The message about the sent code must still appear, and the code must
        // still be good in the form that is opened later.
        Player player = AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone).Do(() =>
        {
            EventSystem.Submit(Scene.Find("ButtonGetVerificationCode")!);
            YHAccountSystem.CloseAllDialog();
            YHAccountSystem.OpenWelcomDialog();
        });
        player.WaitFor("短信已发送成功").Press("同意").Press("帐号登录").Press("注册新帐号").Type("InputFieldPhoneNumber", Phone);

        // With the check of the code left silent, the form stays in its waiting state for as long
        // as the keys are tried.
        Servers.Web.Spoil = call => call.Path == "/common/checksms" ? "silent" : null;
        player.Type("InputFieldVerificationCode2", CodeFor(Phone)).Hit(Key.Return).WaitFor("DialogLoading").Hit(Key.Return).Hit(Key.Escape).Pad(PadButton.South, PadButton.East);
        Until(() => Asked("/common/checksms").Length > 0);
        // Return could have sent a second check, and Escape or the pad's East button could have
        // closed a dialog. One request and an unchanged stack of dialogs rule out both.
        Assert.Equal(("DialogLoginChoiceCN DialogLogin DialogRegister DialogLoading", 1), (Dialogs(player), Asked("/common/checksms").Length));
    }

    /// <summary>
    /// Registering must not pull a player out of his game: the hall is still there after the
    /// identity form, and the new account is entered by the button of the reminder.
    /// </summary>
    [Fact]
    public void Who_registers_while_he_plays_chooses_when_to_switch()
    {
        Player player = GuestAtManagement().Press("切换帐号").Press("确 定").Press("PanelChangeAccount/注册新帐号").Type("InputFieldPhoneNumber", Phone);
        Prove(player, Phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("ButtonReg");
        TellIdentity(player).WaitFor("该手机号可登录游戏和Postora邮箱");
        Assert.True(player.Sees("GUI_Hall"));
        player.Press("PanelRemind/登录").WaitFor("GUI_NewRole");
    }

    /// <summary>
    /// The mail account is bound to the guest although its mail is not activated yet. The server's
    /// own record is asked for the phone, because the screen shows just the masked mail address.
    /// </summary>
    [Fact]
    public void Guest_on_the_mainland_binds_a_new_mail_account_with_its_phone()
    {
        Player player = GuestAtManagement().Press("注册新帐号").Press("ButtonMailRegister").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("下一步");
        Prove(player.Type("InputFieldPhoneNumberTw", Phone), Phone).Press("TermsOfServiceCN/Toggle").Press("注册并绑定");
        TellIdentity(player).WaitFor("请点按激活邮件").WaitFor("PanelBound/p*yer@bluepost.test");
        Assert.Equal(Phone, Accounts.PlatformAccountOf(Line)!.Phone);

        player.Press("PanelRemind/ButtonClose").Press("找回游客帐号").Press("查找").WaitFor("没有找到游客角色").Press("PanelFindGuest/ButtonClose");
        // Here the identity does count for the player, as the new account has become his own.
        player.Press("PanelBindAccount/ButtonClose").WaitFor("已开启").WaitFor("Settings_RealName/已认证");
    }

    [Fact]
    public void Call_is_offered_after_a_minute_and_shares_the_wait_of_the_messages()
    {
        Player player = AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone);
        // Neither a web page nor an empty body in place of the answer may start the countdown, so
        // the button can be pressed again at once. Waiting until the message is gone keeps the
        // second round from finding the message of the first.
        foreach (string trouble in (string[])["html", "empty"])
        {
            Servers.Web.Spoil = call => call.Path == Codes ? trouble : null;
            player.Press("获取验证码").WaitFor("请检查网络连接（n1001）").WaitUntilGone("n1001");
        }
        Servers.Web.Spoil = null;
        player.Press("获取验证码").WaitFor("秒后重试").Press("PanelRegister/ButtonClose");
        Pass(50);
        player.Press("注册新帐号").WaitFor("秒后重试");
        // Fifty seconds in, the reopened form has forgotten the number but not the wait: neither a
        // message nor a call can be asked for. Ten more seconds complete the minute.
        Assert.False(player.Sees("收不到短信？") || player.CanPress("ButtonGetVerificationCode") || player.Sees(Phone));

        Pass(10);
        player.WaitFor("获取验证码").Type("InputFieldPhoneNumber", Phone).Picture("register-no-message").Press("收不到短信？").Press("取 消");
        Prove(player.Press("收不到短信？").Picture("question-call"), Phone, "确 定").WaitFor("秒后重试");
        // The three messages are the two spoiled requests and the good one; the last entry is the
        // call. The cancelled question has left no entry.
        Assert.Equal(["1", "1", "1", "3"], Asked(Codes).Select(call => call["type"]));
        player.Press("收不到短信？").WaitFor("验证码已发送, 5").Press("下一步").WaitFor("请为你的帐号设置密码");
    }

    /// <summary>
    /// The mainland number is chosen through the area list and found to be taken, which shows that
    /// it is looked up bare, just as it was added. The number abroad goes out as 0, area code and
    /// number: 0, 886 and 912345678 give 0886912345678.
    /// </summary>
    [Fact]
    public void Number_abroad_is_registered_behind_its_area_code_and_a_mainland_one_bare()
    {
        Accounts.Add(Phone, Password);
        Player player = StartIn("Taiwan").Press("帐号登录").Press("注册新帐号").Press("+886").Press("中國大陸 +86").Type("InputFieldPhoneNumberTw", Phone);
        Prove(player, Phone).Press("下一步").WaitFor("该帐号已被注册，请直接登录").Press("PanelRegister/ButtonBack");
        Pass(60);

        player.Press("注册新帐号").Type("InputFieldPhoneNumberTw", "912345678");
        Prove(player, "0886912345678").Picture("register-phone-abroad").Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password);
        Assert.Equal("phone=0886912345678 sign=76802a07f0a58ecac6c0120c390da8c3", Sent(Codes, "phone", "sign"));
        player.Press("ButtonReg").WaitFor("请先阅读并同意服务条款和隐私政策").Press("TermsOfServiceTW/Toggle").Press("ButtonReg");
        player.WaitFor("0886912345678注册成功！").Picture("remind-phone").Press("PanelRemind/登录").WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Captcha_comes_with_the_first_refusal_and_the_account_can_be_used_at_once()
    {
        // Counts the dark pixels along one row of the captcha, and gives 0 if no readable picture
        // is shown. The range expected below excludes a blank row as well as one that is dark
        // across a wide picture.
        static int Ink() => Eyes.Get<Image>("ButtonChangeVerificationCode").Sprite!.Texture is Picture shown ? Enumerable.Range(0, shown.Width).Count(x => shown.GetPixel(x, 64).r < 0.5f) : 0;

        AccountApi service = Servers.Get<AccountApi>();
        Player player = StartIn("USA").Press("帐号登录").Press("注册新帐号").Press("TermsOfServiceTW/Toggle").Type("InputFieldPassword1", Password);
        player.Type("InputFieldMailBox", "ann@postora.test").Press("注册").WaitFor("请到Postora邮箱网页上注册").Type("InputFieldMailBox", Mail).Press("注册");
        player.WaitFor("PanelVerificationCode").WaitFor("请输入验证码").Picture("register-captcha");
        // The first sign-up goes out with both captcha fields empty; it is the refusal that brings
        // the picture.
        Assert.Equal("vkey= vcode=", Sent(SignUps, "vkey", "vcode"));
        Assert.InRange(player.Ask(Ink), 8, 200);

        player.Type("InputFieldVerificationCode", "x").Press("注册").WaitFor("验证码不正确").Press("ButtonChangeVerificationCode").WaitUntilGone("DialogLoading");
        // One request for a picture belongs to the one press of the change button, so the earlier
        // pictures came with the refusals.
        Assert.Single(Asked("/urs/get_imgcode"));

        // What is no picture leaves the one before, with its key.
        player.Do(() => Eyes.Get<PanelCaptcha>("PanelVerificationCode").SetImgCode(new() { ["vkey"] = "other", ["img"] = "no picture!" }));
        // The code on the server still fits, because the unusable picture did not replace the key
        // either. With "other" as key this sign-up would be refused.
        player.Type("InputFieldVerificationCode", service.LastCaptcha).Press("注册").WaitFor(Mail + "注册成功！").Picture("remind-mail-ready");
        player.Press("PanelRemind/登录").WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Mail_on_the_mainland_needs_a_phone_and_the_link_in_its_mail()
    {
        Player player = AtLogin().Press("注册新帐号").Press("ButtonMailRegister").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Picture("register-mail");
        // Escape leads back to the mail page with the address kept. The phone is then typed
        // without naming a field, so the page has to put the focus there itself.
        player.Press("下一步").WaitFor("p*yer@bluepost.test").Hit(Key.Escape).WaitFor(Mail).Press("下一步").WaitFor("验证手机").Step(2).Type(Phone);
        Prove(player, Phone).Press("TermsOfServiceCN/Toggle").Picture("register-mail-phone").Press("ButtonReg");
        TellIdentity(player).WaitFor("请点按激活邮件").Picture("remind-mail");
        Assert.Equal($"phone={Phone} areacode= country=CN", Sent(SignUps, "phone", "areacode", "country"));

        player.Press("重新发送").WaitFor("邮件发送成功").Press("重新发送").WaitFor("验证邮件已经发送").Press("PanelRemind/ButtonClose");
        player.LogIn(Mail, Password).WaitFor("该帐号未激活");
        player.Press("注册新帐号").Press("ButtonMailRegister").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("下一步").WaitFor("该邮箱帐号未激活");
        player.Picture("resend-mail").Press("发送激活邮件").WaitFor("59秒后可重试").Picture("resend-mail-waiting");
        // Three presses asked for a mail, but the second came too soon and was answered without a
        // request.
        Assert.Equal(2, Asked("/urs/resend_active_mail").Length);

        // Opening the link activates the account, so the login that was refused above now succeeds
        // with the same password.
        player.Press("点按打开").WaitForPage("激活成功").Hit(Key.Escape).Press("Panel_ResendMail/ButtonClose").Press("PanelRegister/ButtonClose");
        player.LogIn(Mail, Password).WaitFor("GUI_NewRole");
    }

    /// <summary>
    /// The language changes while the form is open, so its buttons have to follow at once. The last
    /// text holds a mail address within a translated sentence, which a lookup of the finished text
    /// would miss.
    /// </summary>
    [Fact]
    public void Gamepad_reaches_the_code_and_texts_with_values_are_translated()
    {
        Player player = AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone).Do(() => Q7B3.UI.LanguageManager.Instance.SetGameAllLanguage("TraditionalChinese"));
        player.PadPress("獲取驗證碼").WaitFor("秒後重試").Pad(PadButton.East).WaitUntilGone("DialogRegister");
        player.Press("註冊新帳號").Press("ButtonMailRegister").Type("InputFieldMailBox", Mail).Type("InputFieldPassword1", Password).Press("下一步");
        player.WaitFor("p*yer@bluepost.test \n請為你的帳號添加綁定手機").WaitFor("\n並開啟帳號雙重認證").Picture("register-traditional");
    }

    [Fact]
    public void Agreement_line_leads_to_its_pages_and_explains_the_second_factor()
    {
        Player player = AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone);
        Vector2 line = Prove(player, Phone).Press("下一步").Reach("TermsOfServiceCN/RichText");
        Assert.False(player.Sees("DoubleCheckView"));

        // The links lie inside one text, so they are hit by their distance from the point that
        // Reach returned. A change to the wording, size or line breaks of the agreement moves them
        // and calls for new offsets.
        player.Tap(line + new Vector2(-110, -13)).WaitFor("开启后，在新设备上登录时").Picture("register-second-factor").Tap(line - new Vector2(0, 80)).WaitUntilGone("DoubleCheckView");
        player.Tap(line + new Vector2(-50, 13)).WaitForPage("维拓游戏使用许可及服务协议");
    }
}
