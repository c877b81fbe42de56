using Engine;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>A mail account in one step, abroad and for reviewers: no phone, no activation, and a captcha when the service asks for one.</summary>
public class RegisterPanelMailRegisterTW() : RegisterPanel(DialogRegister.Mode.Level2)
{
    InputField _mail = null!, _password = null!;

    PanelCaptcha Captcha => Transform.Child<PanelCaptcha>("PanelVerificationCode");

    public bool NeedImgCode => Captcha.Opening;

    protected override void OnCreated()
    {
        _mail = Transform.Child<InputField>("InputFieldMailBox");
        _password = Transform.PasswordField("InputFieldPassword1", "ButtonViewPassword1");
        var resend = Transform.Child<ButtonResendEmail>("ButtonResendMail");
        resend.Close();
        resend.Reg(_mail);
    }

    public void Open(string? regAcct, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        OpenFor(regAndBind, isOpenedByDialogLogin);
        if (!string.IsNullOrEmpty(regAcct)) _mail.Text = regAcct;
        OfferToSend("ButtonRegister", "ButtonRegisterAndBind", Register, agreementAbroad: Region.IsAbroad);
    }

    public override void Close() => Close(clearInput: true);

    public override void Close(bool clearInput)
    {
        base.Close(clearInput);
        Captcha.Close();
    }

    void Register()
    {
        string regAccount = _mail.Text.Trim(), regPassword = _password.Text.Trim();
        if (!HasAgreed() || !Registration.IsGoodMailAccount(regAccount, regPassword, Captcha.IsAnswered)) return;

        if (Dialog.RegAndBind) Registration.SignUpAndBindMail(regAccount, regPassword, _ =>
        {
            AskForIdentity(regAccount);
            AccountPages.AnnounceBound(regAccount);
        });
        else YHImplGS.SignUp(false, regAccount, regPassword, Captcha.InputImgCode, Captcha.ImgCodeKey, null, null, null, DeviceId, YHConfig.Language, Transform.WhileOpen<IYHResult>(reply =>
        {
            if (!Captcha.Accepts(reply)) return;

            AskForIdentity(regAccount);
            AccountPages.Remind<RemindPanelRegisterSuccessfullyEmailWithoutActive>().Open(regAccount, regPassword, Dialog.IsOpenedByDialogLogin);
            Dialog.Close();
        }));
    }

    static void AskForIdentity(string mail)
    {
        if (Region.AsksForIdentity) Registration.AskForIdentity(mail);
    }
}
