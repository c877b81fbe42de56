using Engine;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes a phone number, and the code that proves it to be the player's.</summary>
public class RegisterPanelPhoneRegister() : RegisterPanel(DialogRegister.Mode.Level1)
{
    PhoneRegisterBase phoneRegisterBase = null!;

    public string InputMobile => phoneRegisterBase.GetPhoneNumber();

    public string InputSMSCode => Transform.Child<InputField>("InputFieldVerificationCode2").Text;

    public string AreaCode => Transform.Child<Dropdown>("DropdownAreaCodeTw").Caption!.Text;

    protected override void OnCreated()
    {
        foreach (string part in (string[])["InputFieldAreaCode", "DropdownAreaCodeTw", "InputFieldPhoneNumber", "InputFieldPhoneNumberTw", "ButtonNoGetSMS"]) Transform.Show(part, false);
        phoneRegisterBase = Region.Choose<PhoneRegisterBase>(() => new PhoneRegisterCn(Transform), () => new PhoneRegisterTw(Transform));
    }

    public override void Open()
    {
        base.Open();
        phoneRegisterBase.Open();
    }

    public void Open(string mobile, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin) => Open("", mobile, regAndBind, normalBack, isOpenedByDialogLogin);

    public void Open(string? areaCode, string mobile, bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        OpenFor(regAndBind, isOpenedByDialogLogin);
        phoneRegisterBase.Open(areaCode, mobile);
    }
}

public abstract class PhoneRegisterBase
{
    protected readonly InputField ifPhoneNumber;
    protected readonly ButtonRequestSMSCode btnRequestSMSCode;
    readonly InputField ifSMSCode;
    string smsKey = "";

    readonly Transform _page;

    protected PhoneRegisterBase(Transform page, string phoneField)
    {
        _page = page;
        ifPhoneNumber = page.Child<InputField>(phoneField);
        ifPhoneNumber.Owner.Active = true;
        ifSMSCode = page.Child<InputField>("InputFieldVerificationCode2");
        btnRequestSMSCode = page.Child<ButtonRequestSMSCode>("ButtonGetVerificationCode");
        page.OnClick("ButtonMailRegister", OnClickButtonRegMailAccount);
        page.OnClick("ButtonNext", OnClickButtonNext);
    }

    protected static DialogRegister Dialog => YHUIManager.GetDialog<DialogRegister>();

    public string GetPhoneNumber() => ifPhoneNumber.Text;

    public virtual void Open() => btnRequestSMSCode.Open();

    public virtual void Open(string? areaCode, string mobile) => ifPhoneNumber.Text = mobile;

    protected void KeepKey(string key) => smsKey = key;

    protected abstract PhoneNumber? ReadPhone();

    public abstract void OnClickButtonRegMailAccount();

    public virtual void OnClickButtonNext()
    {
        if (ReadPhone() is not { } phone || ifSMSCode.ReadCode() is not { } smsCode) return;

        YHImplGS.CheckSms(smsKey != "" ? smsKey : phone.Full, smsCode, _page.WhileOpen<IYHResult>(reply =>
        {
            if (!reply.Accepted()) return;

            if (reply.Text("token") is [_, ..] smsToken) GoOnIfFree(phone.Full, smsToken);
            else EngineLog.LogError("token is null or empty");
        }));
    }

    void GoOnIfFree(string regAccount, string smsToken) => YHImplGS.CheckAccountState(regAccount, _page.WhileOpen<IYHResult>(state =>
    {
        if (state.SaysFree()) AccountPages.Turn<DialogRegister, RegisterPanelPhoneRegister2>().Open(regAccount, smsToken, Dialog.RegAndBind, true, Dialog.IsOpenedByDialogLogin);
    }));
}

public class PhoneRegisterCn : PhoneRegisterBase
{
    public PhoneRegisterCn(Transform page) : base(page, "InputFieldPhoneNumber")
    {
        var help = page.Child<ButtonNoGetSMS>("ButtonNoGetSMS");
        btnRequestSMSCode.Reg(ifPhoneNumber, "", SMSCode_UseScene.REG_ACCT, KeepKey, help.Open);
        help.Reg(ifPhoneNumber, "", SMSCode_UseScene.REG_ACCT, KeepKey, btnRequestSMSCode);
    }

    protected override PhoneNumber? ReadPhone() => ifPhoneNumber.ReadPhone();

    public override void OnClickButtonRegMailAccount() => Dialog.GetPanel<RegisterPanelMailRegister>().Open("", Dialog.RegAndBind, true, Dialog.IsOpenedByDialogLogin);
}

public class PhoneRegisterTw : PhoneRegisterBase
{
    readonly IInputAccount inputAccount;

    public PhoneRegisterTw(Transform page) : base(page, "InputFieldPhoneNumberTw")
    {
        inputAccount = AccountRows.ForPhone(page, "InputFieldPhoneNumberTw", "DropdownAreaCodeTw");
        btnRequestSMSCode.Reg(inputAccount, "", SMSCode_UseScene.REG_ACCT, KeepKey, null);
    }

    public override void Open(string? areaCode, string mobile)
    {
        inputAccount.SetAreaCodeActive(true);
        inputAccount.SetAreaCodeContent(areaCode ?? "");
        base.Open(areaCode, mobile);
    }

    protected override PhoneNumber? ReadPhone() => inputAccount.ReadPhone();

    public override void OnClickButtonRegMailAccount() => Dialog.GetPanel<RegisterPanelMailRegisterTW>().Open("", Dialog.RegAndBind, true, Dialog.IsOpenedByDialogLogin);
}
