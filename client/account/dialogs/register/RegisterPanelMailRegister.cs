using Engine;
using VTPublic.Verification;
using VTPublic.YhSdk.UI.Common;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI;

/// <summary>The mainland's first page for a mail account: address and password.</summary>
public class RegisterPanelMailRegister() : RegisterPanel(DialogRegister.Mode.Level2)
{
    InputField _mail = null!, _password = null!;

    protected override void OnCreated()
    {
        _mail = Transform.Child<InputField>("InputFieldMailBox");
        _password = Transform.PasswordField("InputFieldPassword1", "ButtonViewPassword1");
        Transform.OnClick("ButtonNoGetMail", () => YHUIManager.GetDialog<DialogResendMail>().Open(_mail.Text.Trim()));
        Transform.OnClick("ButtonNext", GoOn);
    }

    public override void Open()
    {
        base.Open();
        Transform.Show("ButtonNoGetMail", Region.ActivatesMails);
    }

    public void Open(string acct, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        OpenFor(regAndBind, isOpenedByDialogLogin);
        (_mail.Text, _password.Text) = (acct, "");
    }

    void GoOn()
    {
        string regAccount = _mail.Text.Trim(), regPassword = _password.Text.Trim();
        if (!Registration.IsGoodMailAccount(regAccount, regPassword)) return;

        YHImplGS.CheckAccountState(regAccount, Transform.WhileOpen<IYHResult>(state =>
        {
            if (state.Code() == Constants.SUCCESS && !state.IsActive()) AccountPages.OfferActivation(regAccount);
            else if (state.SaysFree())
                AccountPages.Turn<DialogRegister, RegisterPanelMailRegister2>().Open(YHConfig.DefaultAreaCode, regAccount, regPassword, Dialog.RegAndBind, false, false);
        }));
    }
}

/// <summary>The second: a phone, with which the password can be reset later.</summary>
public class RegisterPanelMailRegister2() : RegisterPanel(DialogRegister.Mode.Level3)
{
    IInputAccount inputAccount = null!;
    string regAccount = "", regPassword = "";

    /// <param name="canLogin">Not used: the account has to be activated first.</param>
    public void Open(string? areaCode, string regAccount, string regPassword, bool regAndBind, bool normalBack, bool canLogin)
    {
        Open();
        Dialog.RegAndBind = regAndBind;
        (this.regAccount, this.regPassword) = (regAccount, regPassword);
        Transform.Say("TextTips3", "你正在注册帐号  <color=#D93C2FFF>{0}</color> \n请为你的帐号添加绑定手机，该手机可用于修改密码", Utilities.EncodeYunheAccount(regAccount));
        OfferToSend("ButtonReg", "ButtonRegAndBind", Register, agreementAbroad: Region.HasAreaCodes);

        inputAccount = AccountRows.ForPhone(Transform, "InputFieldPhoneNumberTw", areaCode: areaCode);
        Transform.Child<ButtonRequestSMSCode>("ButtonGetVerificationCode").Offer(Transform.Child<ButtonNoGetSMS>("ButtonNoGetSMS"), inputAccount, "", SMSCode_UseScene.REG_ACCT, null);
    }

    void Register()
    {
        if (!HasAgreed() || Refuses(inputAccount.GetMobile() == "", Fault.NoPhone)) return;
        if (inputAccount.ReadPhone() is not { } phone || Transform.Child<InputField>("InputFieldVerificationCode2").ReadCode() is not { } smsCode) return;

        string country = TaiwanAreaCodeFacade.GetCountryNameByAreaCode(phone.AreaCode);
        if (Dialog.RegAndBind) YHImplGS.SignUpAndBindMailWithPhone(regAccount, regPassword, phone.Full, smsCode, phone.Prefix, country, _ => Finish());
        else YHImplGS.SignUpByMail(regAccount, regPassword, null, smsCode, phone.Full, phone.Prefix, country, DeviceId, YHConfig.Language, reply =>
        {
            if (!reply.Accepted()) return;

            Finish();
            if (Registration.TellHost(Registration.ByMail, regAccount, reply)) VerificationMgr.Instance.OnYunheCallBack();
        });
    }

    void Finish()
    {
        if (!Opening) return;    // all dialogs have been closed since

        if (Region.AsksForIdentity) Registration.AskForIdentity(regAccount);
        AccountPages.Remind<RemindPanelRegisterSuccessfullyEmail>().Open(regAccount);
        Dialog.Close();
    }
}
