using Engine;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Resets a password through the account's phone, in two halves: the code, then the new password.</summary>
public class ResetPasswordPhoneNumber : PanelBase
{
    ResetPasswordPhoneNumberBase? resetPasswordPhoneNumberBase;

    /// <param name="mobile">The number, if it is known; it is shown masked.</param>
    public void Open(string acct, string? areaCode, string? mobile)
    {
        Open();
        resetPasswordPhoneNumberBase = new ResetPasswordPhoneNumberTW(Transform.Child<ResetPasswordInputPhone>("PanelInputPhone"), Transform.Child<ResetPasswordInputNewPassword>("PanelInputNewPassword"));
        resetPasswordPhoneNumberBase.Open(acct, areaCode, mobile);
    }

    public override void Close()
    {
        base.Close();
        resetPasswordPhoneNumberBase?.Close();
    }

    public void BackToInputMobileFromInputNewPassword() => resetPasswordPhoneNumberBase?.BackToInputMobileFromInputNewPassword();
}

public class ResetPasswordInputPhone : PanelBase;

public class ResetPasswordInputNewPassword : PanelBase;

/// <summary>Templates may carry it; it does nothing.</summary>
public class ResetPasswordPhone : Component;

public abstract class ResetPasswordPhoneNumberBase(ResetPasswordInputPhone panelInputPhone, ResetPasswordInputNewPassword panelInputNewPassword)
{
    protected string account = "", smsKey = "";
    protected string? defalutMobile;

    protected Transform PhoneHalf { get; } = panelInputPhone.Transform;
    protected Transform PasswordHalf { get; } = panelInputNewPassword.Transform;

    protected InputField ifSmsCode => PhoneHalf.Child<InputField>("InputFieldVerificationCode");
    protected ButtonRequestSMSCode btnReqSmsCode => PhoneHalf.Child<ButtonRequestSMSCode>("ButtonGetVerificationCode");
    protected InputField NewPassword => PasswordHalf.Child<InputField>("InputFieldPassword");
    InputField Phone => PhoneHalf.Child<InputField>("InputFieldPhoneNumber");

    public virtual void Open(string acct, string? areaCode, string? mobile)
    {
        (account, defalutMobile) = (acct, mobile);
        Phone.Text = Utilities.EncodeYunheAccount(mobile);
        PhoneHalf.Say("TextTips3", "你正在为帐号  <color=#D93C2FFF>{0}</color>  找回密码", Utilities.EncodeYunheAccount(acct));
        PhoneHalf.OnClick("ButtonNext", OnPanelInputPhoneClickNextButton);
        PasswordHalf.OnClick("ButtonConfirm", OnPanelInputNewPasswordClickNextButton);
        ShowHalf(DialogResetPassword.Mode.InputPhone);
    }

    public virtual void Close()
    {
        btnReqSmsCode.Close();
        Phone.Text = NewPassword.Text = ifSmsCode.Text = "";
    }

    public void BackToInputMobileFromInputNewPassword() => ShowHalf(DialogResetPassword.Mode.InputPhone);

    protected void AskForPassword()
    {
        ShowHalf(DialogResetPassword.Mode.InputNewPassword);
        PasswordHalf.Say("TextTips3", "你正在为帐号  <color=#D93C2FFF>{0}</color>  设置新密码", Utilities.EncodeYunheAccount(account));
        PasswordHalf.PasswordField();
    }

    void ShowHalf(DialogResetPassword.Mode half)
    {
        DialogResetPassword.mode = half;
        PhoneHalf.Owner.Active = half == DialogResetPassword.Mode.InputPhone;
        PasswordHalf.Owner.Active = !PhoneHalf.Owner.Active;
    }

    public abstract void OnPanelInputPhoneClickNextButton();

    public abstract void OnPanelInputNewPasswordClickNextButton();

    public virtual void OnModifyPasswordResponse(IYHResult reply)
    {
        if (!reply.Accepted()) return;

        AccountPages.Remind<RemindPanelResetPassword>().Open();
        YHUIManager.CloseDialog<DialogResetPassword>();
    }
}

/// <summary>Serves the mainland too.</summary>
public class ResetPasswordPhoneNumberTW(ResetPasswordInputPhone panelInputPhone, ResetPasswordInputNewPassword panelInputNewPassword)
    : ResetPasswordPhoneNumberBase(panelInputPhone, panelInputNewPassword)
{
    IInputAccount _input = null!;

    // What has been checked
    PhoneNumber _phone = null!;
    string smsCode = "", smsToken = "";

    string Key => smsKey != "" ? smsKey : _phone.Full;

    public override void Open(string acct, string? areaCode, string? mobile)
    {
        _input = AccountRows.ForPhone(PhoneHalf, "InputFieldPhoneNumber", areaCode: areaCode);
        base.Open(acct, areaCode, mobile);
        btnReqSmsCode.Offer(PhoneHalf.Child<ButtonNoGetSMS>("ButtonNoGetSMS"), _input, mobile, SMSCode_UseScene.MODIFY_PASS_BY_MOBILE, key => smsKey = key);
    }

    public override void OnPanelInputPhoneClickNextButton()
    {
        if (_input.ReadPhone(defalutMobile) is not { } phone || ifSmsCode.ReadCode() is not { } code) return;

        (_phone, smsCode) = (phone, code);
        YHImplGS.CheckSms(Key, code, PhoneHalf.WhileOpen<IYHResult>(reply =>
        {
            if (!reply.Accepted()) return;

            if (reply.Text("token") is [_, ..] token) smsToken = token;
            if (smsToken == "") YunheLogger.Warn("帐号中心返回smsToken为空，找帐号中心的人看看");
            AskForPassword();
        }));
    }

    public override void OnPanelInputNewPasswordClickNextButton()
    {
        string password = NewPassword.Text.Trim();
        if (Refuses(password == "", Fault.NoNewPassword) || !Utilities.ValidateNewPassword(password)) return;

        // The service abroad takes the bare number here, and only here.
        YHImplGS.RequestModifyPasswordByMobile(account, Region.Choose(_phone.Full, _phone.Number), password, smsCode, Key, smsToken, PasswordHalf.WhileOpen<IYHResult>(OnModifyPasswordResponse));
    }
}
