/*
 * Lets a player without a bound account type the one to bind, and leads him on by what the service
 * knows of it. Each opening of the panel makes a new helper for the region, whose Init wires the
 * buttons; closing empties the input through UnInit. The next button sends the typed name to the
 * service, and OnCheckAcctStateResponse picks the dialog that follows: registration, login with
 * binding, or activation. The work is done in UnBoundBase, and the regional classes add nothing to
 * it.
 */
using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI.Common;
using VTPublic.YhSdk.UI.PlaceHolder;

namespace VTPublic.YhSdk.UI;

/// <summary>A guest, or who has come through an outside provider, names the account that is to keep his game. If there is none of that name yet, he is led to make it.</summary>
public class BindPanelUnBound : PanelBase
{
    UnBoundBase? panelBase;

    public override void Open()
    {
        base.Open();
        // Only for a player who came through a provider. A page without "Tips", or without a text
        // on it, is passed over.
        if (YHImplGS.Provider is { } provider) Transform.Find("Tips")?.Owner.GetComponent<PubText>()?.Say("你已通过 {0} 登录。绑定云禾帐号后，也可以用它登录。", provider);
        // Handed over as functions, since making a helper already looks up controls on the page.
        // Its Init replaces the handlers of the helper before it.
        panelBase = Region.Choose<UnBoundBase>(() => new UnBoundCn(Transform), () => new UnBoundTw(Transform));
        panelBase.Init();
    }

    public override void Close()
    {
        base.Close();
        // There may be no helper yet: DialogBind closes this panel with itself, also when only the
        // bound page has been shown.
        panelBase?.UnInit();
    }
}

public abstract class UnBoundBase(Transform page)
{
    readonly InputField inputAcct = page.Child<InputField>("ImageInputBg/InputFieldAccount");
    readonly IInputAccount inputAccount = AccountRows.ForAccount(page.Child<Transform>("ImageInputBg"));

    public virtual void Init()
    {
        page.OnClick("ButtonNext", OnBtnNextClick);
        page.OnClick("ButtonRegister1", OnBtnRegisterClick);
        page.OnClick("ButtonChangeAccount", OnBtnChangeAccountClick);
        UiUtils.GetPlaceHolderComponent(inputAcct).SetKey(AccountPlaceHolderFactory.ForProfile().GetDialogUnBindContent());
    }

    public virtual void UnInit() => inputAccount.ClearInput();

    public virtual void OnBtnNextClick()
    {
        if (!AccountPages.MayChangeAccounts() || !inputAccount.HoldsAccount()) return;

        YunheLogger.Log("Bind account: {0}", inputAccount.GetAccount());
        YHImplGS.CheckAccountState(inputAccount.GetAccount(), page.WhileOpen<IYHResult>(OnCheckAcctStateResponse));
    }

    public virtual void OnCheckAcctStateResponse(IYHResult result)
    {
        string typed = inputAcct.Text.Trim();
        TaiwanAreaCodeFacade.TryGetAreaCode(inputAccount.GetAreaCode(true, true), out string areaCode);
        // Tested before Accepted, which ends the method for a result it refuses; here an unknown
        // account is a useful answer that leads to registration.
        if (result.Code() == Registration.NotRegistered) Register(areaCode, typed);
        else if (!result.Accepted()) return;
        else if (result.IsActive()) YHUIManager.GetDialog<DialogLoginAndBind>().Open(areaCode, typed);
        else AccountPages.OfferActivation(typed);
    }

    void Register(string areaCode, string typed)
    {
        // A phone goes to the phone page. A mail address goes to the region's mail page, except a
        // portal mail, for which the player is only told that it doesn't exist. For any other kind
        // of name the missing account is reported as an error.
        YunheAccountType kind = Utilities.FindAccountType(typed);
        if (kind == YunheAccountType.Phone) AccountPages.Turn<DialogRegister, RegisterPanelPhoneRegister>().Open(areaCode, typed, true, true, false);
        else if (kind != YunheAccountType.EMail) YHImplGS.ErrorOccur(Fault.NotRegistered);
        else if (Utilities.IsPortalMail(typed)) YHDialogBehavior.PopMsg("你输入的Postora邮箱帐号不存在");
        else if (Region.RegistersMailWithPhone) AccountPages.Turn<DialogRegister, RegisterPanelMailRegister>().Open(typed, true, false, false);
        else AccountPages.Turn<DialogRegister, RegisterPanelMailRegisterTW>().Open(typed, true, false, false);
    }

    public virtual void OnBtnRegisterClick() => AccountPages.Register(regAndBind: true, isOpenedByDialogLogin: false);

    public void OnBtnChangeAccountClick()
    {
        DialogRemindConfirm question = AccountPages.Ask(DialogBind.SwitchAccount, countdown: true);
        if (YHImplGS.Provider == null) question.OpenPanel<RemindConfirmPanelChangeAccount1>();
        else question.OpenPanel<RemindConfirmPanelChangeAccount2>();    // he can sign in again, and has no guest to lose
    }
}

/// <summary>
/// Takes everything from the base; override here what is to differ in this region.
/// </summary>
public class UnBoundCn(Transform page) : UnBoundBase(page);

public class UnBoundTw(Transform page) : UnBoundBase(page);
