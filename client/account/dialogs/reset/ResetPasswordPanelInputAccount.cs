using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI.Common;
using VTPublic.YhSdk.UI.PlaceHolder;
using static VTPublic.YhSdk.YHImplGS;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes the account, and asks the service in which ways its owner can be reached.</summary>
public class ResetPasswordPanelInputAccount : PanelBase
{
    InputAccountBase? inputAccountBase;

    public override void Open() => Open("", "", "");

    /// <param name="acct">An account that is known; it is shown masked.</param>
    /// <param name="mobile">What was typed in the dialog before, abroad.</param>
    public void Open(string? acct, string? areaCode, string? mobile)
    {
        base.Open();
        DialogResetPassword.mode = DialogResetPassword.Mode.InputAccount;
        inputAccountBase = Region.Choose<InputAccountBase>(() => new InputAccountCN(Transform, acct), () => new InputAccountTW(Transform, acct));
        inputAccountBase.Open(areaCode, mobile);
    }

    public override void Close()
    {
        base.Close();
        inputAccountBase?.Close();
    }
}

public abstract class InputAccountBase
{
    const long AskWithOtherName = 10360;

    protected readonly Transform _row;
    protected IInputAccount inputAccount = null!;
    protected string account = "";

    readonly string? defalutAccount;
    readonly InputField ifAccount;
    readonly PanelCaptcha panelCaptcha;
    readonly PubText tipText;

    protected InputAccountBase(Transform page, string? defalutAccount)
    {
        this.defalutAccount = defalutAccount;
        _row = page.Child<Transform>("ImageInputBg");
        ifAccount = page.Child<InputField>("ImageInputBg/InputFieldAccount");
        panelCaptcha = page.Child<PanelCaptcha>("PanelVerificationCode");
        tipText = page.Child<PubText>("TextData");
        tipText.Owner.Active = true;
        page.OnClick("ButtonNext", OnBtnNextClick);
    }

    public void Open() => Open("", "");

    public virtual void Open(string? areaCode, string? acct)
    {
        UiUtils.GetPlaceHolderComponent(ifAccount).SetKey(AccountPlaceHolderFactory.ForProfile().GetAccountContent());
        ifAccount.Text = Utilities.EncodeYunheAccount(defalutAccount);
        inputAccount = AccountRows.ForAccount(_row, acct, areaCode);
    }

    public virtual void Close()
    {
        panelCaptcha.Close();
        ifAccount.Text = "";
        tipText.SetKey("");
    }

    public virtual void OnBtnNextClick()
    {
        string typed = ifAccount.Text.Trim();
        bool isNumber = inputAccount.AreaCodeActive();
        if (isNumber && !inputAccount.HoldsAreaCode()) return;
        if (Refuses(typed == "", Fault.NoAccount) || !panelCaptcha.IsAnswered()) return;

        account = AccountRows.Unmasked(typed, defalutAccount);
        if (account == typed)
        {
            if (Refuses(Utilities.FindAccountType(typed) == YunheAccountType.Invalid, Fault.BadAccount)) return;
            if (Refuses(isNumber && !inputAccount.ValidateMobile(""), Fault.BadPhone)) return;

            account = inputAccount.GetAccount();
        }
        YHImplGS.RequestResettingMethod(account, panelCaptcha.ImgCodeKey, panelCaptcha.InputImgCode, _row.WhileOpen<IYHResult>(OnRequestResettingMethodReceived));
    }

    public virtual void OnRequestResettingMethodReceived(IYHResult reply)
    {
        string phone = reply.Text("phone"), email = reply.Text("email");
        if (reply.Code() == AskWithOtherName)
        {
            if (phone != "" && email != "") tipText.Say("请输入Postora邮箱帐号{0}或绑定手机{1}找回", email, phone);
            else reply.Report();
            return;
        }
        if (!panelCaptcha.Accepts(reply)) return;

        if (phone != "" && email != "") AccountPages.Turn<DialogResetPassword, ResetPasswordSelectMode>().Open(account, phone, email);
        else if (email != "") DialogResetPassword.ResetByMail(account, email);
        else if (phone != "") ResetByPhone();
    }

    /// <summary>With as much of the number as this step knows.</summary>
    protected abstract void ResetByPhone();
}

public class InputAccountCN(Transform page, string? defalutAccount) : InputAccountBase(page, defalutAccount)
{
    public override void Open(string? areaCode, string? acct) => base.Open("", "");

    protected override void ResetByPhone() => DialogResetPassword.ResetByPhone(account, "86", Utilities.IsDigit(account) ? account : "");
}

public class InputAccountTW(Transform page, string? defalutAccount) : InputAccountBase(page, defalutAccount)
{
    protected override void ResetByPhone()
    {
        if (inputAccount.AreaCodeActive()) DialogResetPassword.ResetByPhone(account, inputAccount.GetAreaCode(true, false), inputAccount.GetMobile());
        else DialogResetPassword.ResetByPhone(account, YHConfig.DefaultAreaCode, "");
    }
}
