using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>For a host that leads through the register dialog with buttons of its own. The dialog makes none: its pages do this themselves.</summary>
public abstract class RegisterBase
{
    public bool panelPhoneRegisterActive = true, regAndBind, backToPanelPhoneRegister, isOpenedByDialogLogin;
    public string regAccount = "", regPassword = "";
    public Button? btnTerms, btnReg, btnRegAndBind;

    protected readonly RegisterPanelPhoneRegister phoneReg;
    protected readonly RegisterPanelMailRegister mailReg;

    protected RegisterBase(RegisterPanelPhoneRegister phoneReg, RegisterPanelMailRegister mailReg, Button btnBack, Button btnClose)
    {
        (this.phoneReg, this.mailReg) = (phoneReg, mailReg);
        btnBack.Clicked.Add(GoBack);
        btnClose.Clicked.Add(CloseDialog);
    }

    void GoBack()
    {
        if (panelPhoneRegisterActive || !backToPanelPhoneRegister) CloseDialog();
        else GetPanel<RegisterPanelPhoneRegister>().Open();
    }

    static void CloseDialog() => YHUIManager.CloseDialog<DialogRegister>();

    public virtual void Open() { }

    public virtual void Close() { }

    public void Open(bool regAndBind, bool normalBack, bool isOpenedByDialogLogin)
    {
        (this.regAndBind, backToPanelPhoneRegister, this.isOpenedByDialogLogin) = (regAndBind, normalBack, isOpenedByDialogLogin);
        if (btnReg != null) btnReg.Owner.Active = !regAndBind;
        if (btnRegAndBind != null) btnRegAndBind.Owner.Active = regAndBind;
    }

    public T GetPanel<T>() where T : PanelBase
    {
        T page = YHUIManager.GetDialog<DialogRegister>().GetPanel<T>();
        if (page == phoneReg || page == mailReg) panelPhoneRegisterActive = page == phoneReg;
        return page;
    }

    public void OnBtnRegistClick()
    {
        if (panelPhoneRegisterActive) RegisterByMobile();
        else RegisterByMail();
    }

    public abstract void RegisterByMobile();

    /// <summary>Sends only what is to be bound; else it ends with its tests.</summary>
    public void RegisterByMail()
    {
        if (Registration.IsGoodMailAccount(regAccount, regPassword) && regAndBind) Registration.SignUpAndBindMail(regAccount, regPassword, OnSignUpAndBindMailResponse);
    }

    public void OnSignUpAndBindMailResponse(IYHResult result)
    {
        if (!Region.ActivatesMails) AccountPages.AnnounceBound(regAccount);
        else ShowMailAccount();
    }

    public void OnSignUpMobileResponse(IYHResult result)
    {
        if (!result.Accepted()) return;

        if (regAndBind) Registration.Bind(regAccount, regPassword);
        else
        {
            AccountPages.Remind<RemindPanelRegisterSuccessfullyMobile>().Open(regAccount, regPassword, isOpenedByDialogLogin);
            CloseDialog();
        }
    }

    public void OnSignUpEmailResponse(IYHResult result)
    {
        if (result.Accepted()) ShowMailAccount();
    }

    void ShowMailAccount()
    {
        if (Region.ActivatesMails) AccountPages.Remind<RemindPanelRegisterSuccessfullyEmail>().Open(regAccount);
        else AccountPages.Remind<RemindPanelRegisterSuccessfullyEmailWithoutActive>().Open(regAccount, regPassword, isOpenedByDialogLogin);
        CloseDialog();
    }
}

public class RegisterCn(RegisterPanelPhoneRegister phoneReg, RegisterPanelMailRegister mailReg, Button btnBack, Button btnClose) : RegisterBase(phoneReg, mailReg, btnBack, btnClose)
{
    public override void RegisterByMobile() { }
}

public class RegisterTw(RegisterPanelPhoneRegister phoneReg, RegisterPanelMailRegister mailReg, Button btnBack, Button btnClose) : RegisterBase(phoneReg, mailReg, btnBack, btnClose)
{
    public override void RegisterByMobile() { }
}
