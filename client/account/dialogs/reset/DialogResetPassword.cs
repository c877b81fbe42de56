using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Gets a player a new password, through the phone or the mailbox of his account.</summary>
public class DialogResetPassword : DialogBase
{
    public enum Mode { InputAccount, SelectMode, InputPhone, InputNewPassword }

    /// <summary>The page that is shown. The back button follows it.</summary>
    public static Mode mode { get; set; }

    protected override void OnCreated()
    {
        Transform.OnClick("PanelResetPassword/ButtonBack", GoBack);
        Transform.OnClick("PanelResetPassword/ButtonClose", Close);
    }

    /// <summary>Always begins anew.</summary>
    public override void Open()
    {
        base.Open();
        OpenPanel<ResetPasswordPanelInputAccount>();
    }

    public override void Close()
    {
        base.Close();
        GetPanel<ResetPasswordPanelInputAccount>().Close();
    }

    void GoBack()
    {
        if (mode == Mode.InputAccount) Close();
        else if (mode == Mode.InputNewPassword) Owner.FindBelow<ResetPasswordPhoneNumber>()!.BackToInputMobileFromInputNewPassword();
        else OpenPanel<ResetPasswordPanelInputAccount>();
    }

    /// <param name="mobile">Empty if the player is to type it.</param>
    internal static void ResetByPhone(string account, string? areaCode, string mobile) =>
        AccountPages.Turn<DialogResetPassword, ResetPasswordPhoneNumber>().Open(account, areaCode, mobile);

    /// <param name="maskedMail">As the service has told it.</param>
    internal static void ResetByMail(string account, string maskedMail) => YHImplGS.ResetYunHePasswordWithMail(account, YHConfig.Language, YHUIManager.GetDialog<DialogResetPassword>().Transform.WhileOpen<IYHResult>(reply =>
    {
        if (!reply.Accepted()) return;

        AccountPages.Remind<RemindPanelFindPassword>().Open(maskedMail);
        YHUIManager.CloseDialog<DialogResetPassword>();
    }));
}

/// <summary>For an account that has both a phone and a mailbox.</summary>
public class ResetPasswordSelectMode : PanelBase
{
    string plainAccount = "", encodedEmail = "";

    protected override void OnCreated()
    {
        Transform.OnClick("ImageInputBg3/ButtonMode1", () => DialogResetPassword.ResetByPhone(plainAccount, YHConfig.DefaultAreaCode, ""));
        Transform.OnClick("ImageInputBg4/ButtonMode2", () => DialogResetPassword.ResetByMail(plainAccount, encodedEmail));
    }

    public override void Open()
    {
        base.Open();
        DialogResetPassword.mode = DialogResetPassword.Mode.SelectMode;
    }

    /// <summary>The service has masked the last two.</summary>
    public void Open(string acct, string mobile, string email)
    {
        Open();
        (plainAccount, encodedEmail) = (acct, email);
        Transform.Say("TextTips1", "你正在为帐号 <color=#D93C2FFF>{0}</color> 找回密码", Utilities.EncodeYunheAccount(acct));
        Transform.Say("ImageInputBg3/ButtonMode1/TextPhone", mobile);
        Transform.Say("ImageInputBg4/ButtonMode2/TextMail", email);
    }
}
