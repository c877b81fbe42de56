using VTPublic.XQ.International;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

// The pages of DialogRemind

public class RemindPanelRegisterSuccessfullyMobile : PanelBase
{
    string yhAcct = "", yhPwd = "";

    protected override void OnCreated() => Transform.OnClick("ButtonLogin", () =>
    {
        if (YHConfig.IsChangeAccountLogin) YHImplGS.RequestSwitchAccount(yhAcct, yhPwd, DeviceId, null);
        else YHImplGS.LogInWithYunhe(yhAcct, yhPwd, DeviceId);
    });

    public void Open(string account, string password, bool canLogin)
    {
        Open();
        (yhAcct, yhPwd) = (account, password);
        Transform.Say("TextDesc9", "{0}注册成功！", account);
        Transform.Say("TextDesc10", Region.Choose("该手机号可登录游戏和Postora邮箱", "该手机号可登录游戏"));
        Transform.Show("ButtonLogin", canLogin);
    }
}

/// <summary>The account waits for its activation.</summary>
public class RemindPanelRegisterSuccessfullyEmail : PanelBase
{
    string _mail = "";

    ButtonSend Resend => Transform.Child<ButtonSend>("ButtonResendMail");

    protected override void OnCreated()
    {
        Transform.OnClick("ButtonCheckMail", () => AccountPages.OpenMailbox(_mail));
        Resend.Reg(startCooldown =>
        {
            if (Resend.GetTicker() > 0) PopMsg("验证邮件已经发送, 请登录邮箱查看");
            else ButtonResendEmail.Resend(_mail, startCooldown);
        });
    }

    public void Open(string mail)
    {
        Open();
        Transform.Say("TextMail", _mail = mail);
    }
}

public class RemindPanelRegisterSuccessfullyEmailWithoutActive : PanelBase
{
    string account = "", password = "";

    protected override void OnCreated() => Transform.OnClick("ButtonLogin", () => YHImplGS.LogInWithYunhe(account, password, DeviceId));

    public void Open(string mail, string password, bool canLogin)
    {
        Open();
        (account, this.password) = (mail, password);
        Transform.Say("TextMailDesc", "{0}注册成功！", mail);
        Transform.Show("ButtonLogin", canLogin);
    }
}

/// <summary>The activation mail has been sent again.</summary>
public class RemindPanelResendMail : PanelBase
{
    string email = "";

    protected override void OnCreated() => Transform.OnClick("ButtonCheckMail1", () => AccountPages.OpenMailbox(email));

    public void Open(string email)
    {
        Open();
        Transform.Say("TextDesc3", "我们已向你的邮箱 {0}", this.email = email);
    }
}

/// <summary>A mail with a link for a new password is on its way.</summary>
public class RemindPanelFindPassword : PanelBase
{
    string email = "";

    protected override void OnCreated() => Transform.OnClick("ButtonCheckMail2", () => AccountPages.OpenMailbox(email));

    /// <param name="email">It may be masked: its domain is enough to find the mailbox.</param>
    public void Open(string email)
    {
        Open();
        Transform.Say("TextAccount", this.email = email);
    }
}

public class RemindPanelResetPassword : PanelBase;

/// <summary>The account has a phone already.</summary>
public class RemindPanelBindPhone : PanelBase
{
    public void Open(string mobile)
    {
        Open();
        Transform.Say("TextDesc5", "你的云禾帐号已经绑定手机{0},", mobile);
    }
}

public class RemindPanelSuccessfulBind : PanelBase
{
    public void Open(string account)
    {
        Open();
        Transform.Say("TextDesc1", "{0}{1}", account, Misc.GetPubLan("绑定成功！"));
    }
}
