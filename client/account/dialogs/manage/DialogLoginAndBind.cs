using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes the password of a platform account that exists, and binds it to the device account that plays.</summary>
public class DialogLoginAndBind : DialogBase
{
    LoginAndBindBase? loginAndBindBase;

    public void Open(string acct) => Open("", acct);

    public void Open(string? areaCode, string phone)
    {
        Open();
        loginAndBindBase = new LoginAndBindTW(Transform.Child<Transform>("PanelLoginAndBind"));
        loginAndBindBase.Open(areaCode, phone);
    }

    public override void Close()
    {
        base.Close();
        loginAndBindBase?.Close();
    }
}

public abstract class LoginAndBindBase
{
    protected readonly PubText areaCode, mobile;
    protected readonly InputField ifPassword;

    /// <summary>As it is sent.</summary>
    protected string account = "";

    protected LoginAndBindBase(Transform panel)
    {
        mobile = panel.Child<PubText>("TextYunheAccountTW");
        areaCode = panel.Child<PubText>("TextYunheAccountTW/TextAreaCodeTW");
        ifPassword = panel.PasswordField();
        panel.OnClick("ButtonBack", CloseDialog);
        panel.OnClick("ButtonClose", CloseDialog);
        panel.OnClick("ButtonLoginAndBind", OnBtnLoginAndBindClick);
        panel.OnClick("ButtonResetPassword", OnBtnFindPasswordClick).Owner.Active = !YHConfig.DisableResetPassword;
    }

    static void CloseDialog() => YHUIManager.CloseDialog<DialogLoginAndBind>();

    public void Open(string mobile) => Open("", mobile);

    public virtual void Open(string? areaCode, string mobile)
    {
        bool hasCode = !string.IsNullOrEmpty(areaCode);
        this.areaCode.SetKey(areaCode ?? "");
        this.mobile.SetKey(account = mobile);
        (this.areaCode.Owner.Active, this.mobile.Owner.Active) = (hasCode, mobile != "");
        this.mobile.Transform.SizeDelta = new Vector2(hasCode ? 357 : 437, 49.5f);
    }

    public virtual void Close()
    {
        ifPassword.Text = "";
        areaCode.Owner.Active = mobile.Owner.Active = false;
    }

    public abstract void OnBtnLoginAndBindClick();

    public abstract void OnBtnFindPasswordClick();

    public void OnBindYunHeToCurMobileResponse(IBindResult result) => AccountPages.AnnounceBound(account);
}

/// <summary>Serves the mainland too.</summary>
public class LoginAndBindTW(Transform panel) : LoginAndBindBase(panel)
{
    string rawAreaCode = "";

    public override void Open(string? areaCode, string mobile)
    {
        bool hasCode = TaiwanAreaCodeFacade.TryGetAreaCode(areaCode, out rawAreaCode);
        base.Open(hasCode ? "+" + rawAreaCode : "", mobile);
        if (hasCode && rawAreaCode != "86") account = rawAreaCode.PadLeft(4, '0') + mobile;
    }

    public override void OnBtnLoginAndBindClick()
    {
        if (ifPassword.ReadPassword() is not { } password) return;

        YunheLogger.Log("loginAndBind: {0}", account);
        YHImplGS.BindYunHeToCurMoible(account, password, YHDialogBehavior.DeviceId, OnBindYunHeToCurMobileResponse);
    }

    public override void OnBtnFindPasswordClick() => AccountPages.ResetPassword(account, rawAreaCode, mobile.Text);
}
