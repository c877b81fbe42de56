/*
 * Takes a phone number and the code sent to it, and asks the service to bind the phone to the
 * given account. Each opening with an account makes a new BindPhoneTW on the panel, and closing
 * ends it through UnInit. The base class handles the code button and the answer.
 */
using Engine;
using VTPublic.YhSdk.UI;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk;

/// <summary>Adds a phone to a mail account.</summary>
public class DialogBindPhone : DialogBase
{
    BindPhoneBase? bindPhoneBase;

    protected override void OnCreated()
    {
        Transform.OnClick("PanelBindPhone/ButtonBack", Close);
        Transform.OnClick("PanelBindPhone/ButtonClose", Close);
    }

    /// <param name="isOversea">Not used: the profile says so.</param>
    public void Open(bool isOversea, string account)
    {
        Open();
        bindPhoneBase = new BindPhoneTW(account, Transform.Child<Transform>("PanelBindPhone"));
        bindPhoneBase.Init();
    }

    public override void Close()
    {
        base.Close();
        // There is none before the first opening with an account.
        bindPhoneBase?.UnInit();
    }
}

/// <summary>Serves the mainland too.</summary>
public class BindPhoneTW : BindPhoneBase
{
    readonly IInputAccount inputAccount;

    public BindPhoneTW(string account, Transform panel) : base(account, panel)
    {
        inputAccount = AccountRows.ForPhone(panel.Child<Transform>("ImageInputBg"));
        // KeepKey is handed over to receive the key of a code request, which the confirm step
        // sends along with the code.
        requestSMSCodeButton.Offer(panel.Child<ButtonNoGetSMS>("ButtonNoSMS"), inputAccount, "", Region.Choose<SMSCode_UseScene?>(SMSCode_UseScene.EMAIL_BIND_MOBILE_CN, null), KeepKey);
    }

    public override void UnInit()
    {
        base.UnInit();
        inputAccount.ClearInput();
    }

    public override void OnClickConfirmButton()
    {
        // The code is read only when the phone could be read, and without both nothing is sent.
        if (inputAccount.ReadPhone() is not { } phone || smsCodeInputField.ReadCode() is not { } smsCode) return;

        // Kept before sending, because the answer's handler shows it. The request itself takes
        // number and area code apart.
        bindMobile = phone.Full;
        YHImplGS.BindEmailAccountToMobile(bindAccount, phone.Number, smsKey, smsCode, phone.AreaCode, smsCodeInputField.Transform.WhileOpen<IYHResult>(OnBindMobileResponse));
    }
}
