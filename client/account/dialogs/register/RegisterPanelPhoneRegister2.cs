using Engine;
using VTPublic.Verification;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes the password for a phone that has been proven, and makes the account.</summary>
public class RegisterPanelPhoneRegister2() : RegisterPanel(DialogRegister.Mode.Level2)
{
    InputField _password = null!;
    string regAccount = "", smsToken = "";

    /// <summary>The account is there, but may not be bound yet.</summary>
    bool _registered;

    protected override void OnCreated() => _password = Transform.PasswordField();

    public void Open(string regAccount, string smsToken, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        OpenFor(regAndBind, isOpenedByDialogLogin);
        (this.regAccount, this.smsToken, _registered) = (regAccount, smsToken, false);
        Transform.Say("TextTips", "你正在注册帐号  <color=#D93C2FFF>{0}</color> 请为你的帐号设置密码", regAccount);
        OfferToSend("ButtonReg", "ButtonRegAndBind", Register, agreementAbroad: Region.HasAreaCodes);
    }

    void Register()
    {
        string account = regAccount, password = _password.Text.Trim();
        Utilities.FindAccountType(account);    // the rules compare the password with it
        if (!HasAgreed() || !Registration.IsGoodPassword(password)) return;

        if (_registered)
        {
            Registration.Bind(account, password);
            return;
        }
        YHImplGS.SignUp(true, account, password, null, null, null, smsToken, null, DeviceId, YHConfig.Language, reply =>
        {
            if (!reply.Accepted()) return;

            if (Registration.TellHost(Registration.ByPhone, account, reply) && YHDelegate.OnSignUpYunhe != null) VerificationMgr.Instance.OnYunheCallBack();
            _registered = true;
            if (!Opening) return;    // all dialogs have been closed since

            if (Dialog.RegAndBind) Registration.Bind(account, password);
            else Finish(account, password);
        });
    }

    void Finish(string account, string password)
    {
        void Remind(bool canLogin) => AccountPages.Remind<RemindPanelRegisterSuccessfullyMobile>().Open(account, password, canLogin);

        if (!Region.AsksForIdentity) Remind(Dialog.IsOpenedByDialogLogin);
        else if (YHConfig.IsChangeAccountLogin) Registration.AskForIdentity(account, () => Remind(canLogin: true));    // he may be playing, and chooses when to switch
        else Registration.AskForIdentity(account, () => YHImplGS.LogInWithYunhe(account, password, DeviceId));
        Dialog.Close();
    }
}
