/*
 * Goes through the forgotten-password pages as a player would, for an account with a phone and a
 * mailbox, with a mailbox alone, and with a number abroad. Each test adds its account on the
 * server, enters the reset from the login, and ends with a login under the new password or a look
 * at the request that set it.
 */
using Peers;

namespace GameTests;

/// <summary>A forgotten password, of accounts that have more than a mainland phone.</summary>
public sealed class RecoveryTests : AccountTest
{
    const string Typed = "PanelInputAccount/InputFieldAccount", NewPassword = "shuttle99";

    /// <summary>
    /// Runs before each test, since xunit makes a new instance for every one.
    /// </summary>
    public RecoveryTests() => Secret(NewPassword);

    [Fact]
    public void Account_with_a_phone_and_a_mailbox_has_the_choice()
    {
        Accounts.Add(Mail, Password).Phone = Phone;
        Player player = AtLogin().Press("忘记密码").Type(Typed, Phone).Press("下一步").WaitFor("请输入Postora邮箱帐号p***@bluepost.test或绑定手机138****8000找回").Picture("reset-other-name");
        player.Type(Typed, Mail).Press("下一步").WaitFor("你正在为帐号 p*yer@bluepost.test 找回密码").Picture("reset-choice").Press("PanelResetPassword/ButtonBack");
        Assert.False(player.Sees(Mail));

        player.Type(Typed, Mail).Press("下一步").Press("p***@bluepost.test").WaitFor("邮件已发送").Press("PanelRemind/ButtonClose");
        player.Press("忘记密码").Type(Typed, Mail).Press("下一步").Press("138****8000").Type("InputFieldPhoneNumber", Phone);
        int lost = 1;
        // Loses one request only: the first call finds 1 and leaves 0, the repeated one finds 0
        // and passes. The path is compared first, so other calls do not use up the loss.
        Servers.Web.Spoil = call => call.Path == "/urs/modify_password_by_mobile" && lost-- > 0 ? "lost" : null;    // the request is repeated
        Prove(player, Phone).Press("下一步").Type("PanelInputNewPassword/InputFieldPassword", NewPassword).Hit(Key.Return).WaitFor("密码修改成功！");
        player.Press("PanelRemind/ButtonClose").LogIn(Mail, NewPassword).WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Account_with_a_mailbox_alone_gets_its_mail_after_the_captcha()
    {
        Accounts.Add(Mail, Password);
        AccountApi service = Servers.Get<AccountApi>();
        service.CaptchaBeforeReset = true;
        Player player = AtLogin().Press("忘记密码").Type(Typed, Mail).Press("下一步").WaitFor("PanelVerificationCode").Picture("reset-captcha").Press("下一步");
        // Going on with an empty captcha sends nothing, so the request made before it is still the
        // only one.
        Assert.Single(Asked("/urs/get_pass_method"));

        player.Type("InputFieldVerificationCode", service.LastCaptcha).Press("下一步").WaitFor("p***@bluepost.test").Picture("remind-find-password");
        Assert.Equal("DialogLoginChoiceCN DialogLogin DialogRemind", Dialogs(player));
        player.Press("查看邮件").WaitForPage("收件箱").PressOnPage("【云禾】请点按此邮件，设置新密码。").WaitForPage("密码长度");
        player.TypeOnPage("新密码", NewPassword).PressOnPage("确定").WaitForPage("密码已重置");
        player.Start().Press("同意").Press("帐号登录").LogIn(Mail, NewPassword).WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Number_abroad_comes_along_from_the_login()
    {
        Accounts.Add("085291234567", Password);
        // Without the dropdown the area code is a plain field that can be typed into.
        Player player = StartIn("Taiwan").Do(() => VTPublic.YhSdk.YHAccountSystem.EnableAreaCodeDropdown(false)).Press("帐号登录");
        player.Type("InputFieldAccount", "91234567").Type("InputFieldAreaCode", "852").Press("忘记密码").Press("下一步").WaitFor("PanelInputPhone/******4567");
        Prove(player, "085291234567").Press("下一步").Type("PanelInputNewPassword/InputFieldPassword", NewPassword).Press("确定").WaitFor("密码修改成功！");
        // The account goes out in full, as 0, 852 and the number, while the phone goes without its
        // area code.
        Assert.Equal("acct=085291234567 phone=91234567", Sent("/urs/modify_password_by_mobile", "acct", "phone"));
    }
}
