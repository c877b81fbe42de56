/*
 * Checks the typed address, asks the service to send the activation mail again, and lets
 * CooldownButton lock the button only once the service has accepted.
 */
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Has the activation mail sent again, to the address in a field.</summary>
public class ButtonResendEmail : CooldownButton
{
    InputField inputMail = null!;

    public void Reg(InputField inputMail)
    {
        // Set before SetUp, which ignores repeated calls: a later Reg changes the field but keeps
        // a running wait.
        this.inputMail = inputMail;
        SetUp(OnBtnSendClick, Owner.FindBelow<PubText>(inactive: true)!.LanKey);
    }

    void OnBtnSendClick(Action startCooldown)
    {
        string mail = inputMail.Text.Trim();
        if (mail == "") PopMsg("请输入邮箱");
        else if (Utilities.FindAccountType(mail) != YunheAccountType.EMail) PopMsg("请输入正确帐号");
        else Resend(mail, startCooldown);
    }

    /// <summary>
    /// Static, with the wait passed in, so it needs no button or field of its own.
    /// </summary>
    internal static void Resend(string mail, Action startCooldown) => YHImplGS.ResendActiveMail(mail, YHConfig.Language, reply =>
    {
        if (!reply.Accepted()) return;

        startCooldown();
        PopMsg("邮件发送成功，请注意查收");
    });

    private protected override string CountingText => "{0}秒后可重试";

    private protected override void ShowUsable(Button button, bool usable)
    {
        if (usable) UiUtils.EnableButton(button);
        else UiUtils.DisableButton(button);
    }
}
