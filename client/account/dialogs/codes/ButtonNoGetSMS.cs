/*
 * Lets a player who got no message have the code read out by a call. Each Reg overload ends in the
 * private one, which stores a NoGetSmsCodeBase that knows how to read the phone number, along with
 * the message button. A press goes to that object, which checks the message button's wait, reads
 * the number and asks for a yes before it requests the call. Reg has to come before Open, which
 * shows nothing without the message button.
 */
using System.Globalization;
using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Offers a call that reads the code out. It shares the wait of the button that sends messages.</summary>
public class ButtonNoGetSMS : YHDialogBehavior
{
    NoGetSmsCodeBase? noGetSmsCodeBase;
    ButtonRequestSMSCode? btnReqSmsCode;

    public void Reg(InputField ifMobile, string? defaultMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode) =>
        Reg(new NoGetSmsCodeCN(ifMobile, defaultMobile, smsCodeUseScene, responseHandler, btnReqSmsCode), btnReqSmsCode);

    public void Reg(IInputAccount inputAccount, string? defaultMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode) =>
        Reg(new NoGetSmsCodeTW(inputAccount, defaultMobile, smsCodeUseScene, responseHandler, btnReqSmsCode), btnReqSmsCode);

    public void Reg(Dropdown ddAreaCode, InputField ifMobile, string? defaultMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode) =>
        Reg(new InputAccount(ifMobile, ddAreaCode, "", "", InputAccountMode.AccountMode), defaultMobile, smsCodeUseScene, responseHandler, btnReqSmsCode);

    public void Reg(InputField ifAreaCode, InputField ifMobile, string? defaultMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode) =>
        Reg(new InputAccountWithInputAreaCode(ifMobile, ifAreaCode, "", "", InputAccountMode.AccountMode), defaultMobile, smsCodeUseScene, responseHandler, btnReqSmsCode);

    void Reg(NoGetSmsCodeBase logic, ButtonRequestSMSCode sender)
    {
        (noGetSmsCodeBase, btnReqSmsCode) = (logic, sender);
        // The handler looks the logic up at each press, so a later Reg is served by its own
        // fields.
        Owner.GetComponent<Button>()!.OnClick(OnBtnNoGetSMSClick);
    }

    /// <summary>It is seen only once the player has waited for a message.</summary>
    public override void Open() => Owner.Active = btnReqSmsCode != null && btnReqSmsCode.CooldownEnded;

    public void OnBtnNoGetSMSClick() => noGetSmsCodeBase?.OnBtnNoGetSMSClick();
}

public abstract class NoGetSmsCodeBase(SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode)
{
    /// <summary>
    /// The number as it was at the press, so that a yes calls that one even if the field has
    /// changed since.
    /// </summary>
    PhoneNumber? _asked;

    protected abstract PhoneNumber? ReadPhone();

    public virtual void OnBtnNoGetSMSClick()
    {
        // The wait belongs to the message button, so a message sent 20 seconds ago blocks a call
        // for the remaining 40. In that case the field isn't even read.
        float left = btnReqSmsCode.GetTicker();
        if (left > 0) YHDialogBehavior.PopMsg("验证码已发送, {0}秒后可重试", new() { ["{0}"] = left.ToString("G7", CultureInfo.InvariantCulture) });
        else if ((_asked = ReadPhone()) != null)
            YHUIManager.GetDialog<DialogRemindConfirm>().Open(OnConfirm, OnCancle, false, "确 定", "取 消").OpenPanel<RemindConfirmPanelVocieVerification>();
    }

    public virtual void OnConfirm()
    {
        // An accepted reply hands on the key and then runs OnClick, which starts the message
        // button's wait without sending a message. A refused reply starts no wait, so the player
        // may try again at once.
        if (_asked != null) YHImplGS.RequestVoiceCode(_asked.Full, smsCodeUseScene, YHConfig.Language, RequestSmsCodeBase.OnSent(responseHandler, btnReqSmsCode.OnClick));
    }

    public void OnCancle() => YHUIManager.CloseDialog<DialogRemindConfirm>();
}

public class NoGetSmsCodeCN(InputField ifMobile, string? defalutMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode)
    : NoGetSmsCodeBase(smsCodeUseScene, responseHandler, btnReqSmsCode)
{
    protected override PhoneNumber? ReadPhone() => ifMobile.ReadPhone(defalutMobile);
}

public class NoGetSmsCodeTW(IInputAccount inputAccount, string? defalutMobile, SMSCode_UseScene? smsCodeUseScene, ResponseHandler? responseHandler, ButtonRequestSMSCode btnReqSmsCode)
    : NoGetSmsCodeBase(smsCodeUseScene, responseHandler, btnReqSmsCode)
{
    protected override PhoneNumber? ReadPhone() => inputAccount.ReadPhone(defalutMobile);
}
