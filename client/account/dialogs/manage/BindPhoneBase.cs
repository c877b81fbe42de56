/*
 * Holds what adding a phone to an account needs between the request for a code and the answer to
 * the binding. Init comes first and UnInit last. A subclass sends the request in
 * OnClickConfirmButton and sets bindMobile before that, since OnBindMobileResponse shows it on
 * success.
 */
using Engine;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

public abstract class BindPhoneBase(string account, Transform panel)
{
    protected readonly InputField smsCodeInputField = panel.Child<InputField>("InputFieldVerificationCode");
    protected readonly ButtonRequestSMSCode requestSMSCodeButton = panel.Child<ButtonRequestSMSCode>("ButtonGetCode");
    protected readonly string bindAccount = account;
    protected string bindMobile = "";

    /// <summary>The request must have one, also where the service has given none.</summary>
    protected string smsKey = "000000";

    protected void KeepKey(string key)
    {
        // An empty key changes nothing, so the last one received, or else the starting value, is
        // sent.
        if (key != "") smsKey = key;
    }

    public virtual void Init()
    {
        panel.OnClick("ButtonConfirm", OnClickConfirmButton);
        requestSMSCodeButton.Open();
    }

    public virtual void UnInit() => requestSMSCodeButton.Close();

    public abstract void OnClickConfirmButton();

    public virtual void OnBindMobileResponse(IYHResult result)
    {
        if (!result.Accepted()) return;

        AccountPages.Remind<RemindPanelSuccessfulBind>().Open(bindMobile);
        YHUIManager.CloseDialog<DialogBindPhone>();
    }
}
