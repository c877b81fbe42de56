using Engine;
using VTPublic.Verification;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes the password for a phone that has been proven, and makes the account.</summary>
public class RegisterPanelPhoneRegister2() : RegisterPanel(DialogRegister.Mode.Level2)
{
    InputField _password = null!;
    string regAccount = "", smsToken = "";

    protected override void OnCreated() => _password = Transform.PasswordField();

    public void Open(string regAccount, string smsToken, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        OpenFor(regAndBind, isOpenedByDialogLogin);
        (this.regAccount, this.smsToken) = (regAccount, smsToken);
        Transform.Say("TextTips", "你正在注册帐号  <color=#D93C2FFF>{0}</color> 请为你的帐号设置密码", regAccount);
        OfferToSend("ButtonReg", "ButtonRegAndBind", Register, agreementAbroad: YHImplGS.InitType is InitHelperTW);
    }

    void Register()
    {
        string account = regAccount, password = _password.Text.Trim();
        Utilities.FindAccountType(account);    // the rules compare the password with it
        if (!HasAgreed() || !Registration.IsGoodPassword(password)) return;

        YHImplGS.SignUp(true, account, password, null, null, null, smsToken, null, DeviceId, YHConfig.Language, reply =>
        {
            if (!reply.Accepted()) return;

            if (Registration.TellHost(Registration.ByPhone, account, reply) && YHDelegate.OnSignUpYunhe != null) VerificationMgr.Instance.OnYunheCallBack();
            VerificationMgr.Instance.isFirstLogin = !Dialog.RegAndBind;
            if (Dialog.RegAndBind) Registration.Bind(account, password);
            else Finish(account, password);
        });
    }

    void Finish(string account, string password)
    {
        PrepareFirstLogin(account, password);
        if (YHConfig.IsOverseaVersion) AccountPages.Remind<RemindPanelRegisterSuccessfullyMobile>().Open(account, password, Dialog.IsOpenedByDialogLogin);
        else Registration.AskForIdentity();
        Dialog.Close();
    }

    /// <summary>What follows once his identity has been accepted. One who is playing already chooses when to switch.</summary>
    static void PrepareFirstLogin(string account, string password)
    {
        VerificationMgr identity = VerificationMgr.Instance;
        identity.SetYHAccount(account);
        if (YHConfig.IsChangeAccountLogin)
        {
            identity.OnYHLogin = null;
            identity.OnRegisterSuccess = () => AccountPages.Remind<RemindPanelRegisterSuccessfullyMobile>().Open(account, password, canLogin: true);
            return;
        }
        identity.OnYHLogin = () =>
        {
            identity.OnRegisterSuccess = null;
            YHImplGS.LogInWithYunhe(account, password, DeviceId);
        };
    }
}
