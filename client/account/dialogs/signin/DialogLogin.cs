using Engine;
using VTPublic.YhSdk.UI.Common;
using VTPublic.YhSdk.UI.PlaceHolder;

namespace VTPublic.YhSdk.UI;

/// <summary>Takes a platform account and its password.</summary>
public class DialogLogin : DialogBase
{
    LoginBase? loginBase;

    protected override void OnCreated()
    {
        Transform panel = Transform.Child<Transform>("PanelLogin");
        panel.ShowLogo();
        panel.Show("ImageBg/Image", !YHConfig.DisableSignUp && !YHConfig.DisableResetPassword);
        loginBase = Region.Choose<LoginBase>(() => new LoginCn(panel), () => new LoginTw(panel));
    }

    public override void Open()
    {
        base.Open();
        if (loginBase != null) loginBase.Open();
    }

    public override void Close()
    {
        base.Close();
        loginBase?.Close();
    }
}

public abstract class LoginBase
{
    protected readonly InputField inputAcct, inputPwd;

    protected LoginBase(Transform panel)
    {
        inputAcct = panel.Child<InputField>("ImageInputBg/InputFieldAccount");
        inputPwd = panel.PasswordField();

        panel.OnClick("ButtonLogin", OnBtnLoginClick);
        panel.OnClick("ButtonClose", () => YHUIManager.CloseDialog<DialogLogin>());
        Button btnFindPwd = panel.OnClick("ButtonResetPassword", OnBtnResetPwdClick), btnRegister = panel.OnClick("ButtonRegister", OnBtnRegistClick);
        btnFindPwd.Owner.Active = !YHConfig.DisableResetPassword;
        btnRegister.Owner.Active = !YHConfig.DisableSignUp;
        if (YHConfig.DisableResetPassword) btnRegister.Transform.LocalPosition = btnRegister.Transform.LocalPosition with { x = 0 };
    }

    public virtual void Open()
    {
        YHConfig.IsChangeAccountLogin = false;
        UiUtils.GetPlaceHolderComponent(inputAcct).SetKey(AccountPlaceHolderFactory.ForProfile().GetAccountContent());
    }

    public virtual void Close() => inputAcct.Text = inputPwd.Text = "";

    protected abstract void OnBtnLoginClick();

    protected void LogIn(IInputAccount account, string deviceID)
    {
        if (account.HoldsAccount() && inputPwd.ReadPassword() is { } password) YHImplGS.LogInWithYunhe(account.GetAccount(), password, deviceID);
    }

    protected abstract void OnBtnResetPwdClick();

    protected virtual void OnBtnRegistClick() => AccountPages.Register(regAndBind: false, isOpenedByDialogLogin: true);
}

public class LoginCn(Transform panel) : LoginBase(panel)
{
    readonly IInputAccount inputAccount = AccountRows.ForAccount(panel.Child<Transform>("ImageInputBg"));

    protected override void OnBtnLoginClick() => LogIn(inputAccount, YHDialogBehavior.DeviceId);

    protected override void OnBtnResetPwdClick() => AccountPages.ResetPassword();
}

public class LoginTw : LoginBase
{
    readonly IInputAccount inputAccount;

    public LoginTw(Transform panel) : base(panel)
    {
        Dropdown? ddAreaCode = Hidden<Dropdown>(panel.Find("ImageInputBg/DropdownAreaCode"));
        InputField? ifAreaCode = Hidden<InputField>(panel.Find("ImageInputBg/InputFieldAreaCode"));
        if (ddAreaCode == null && ifAreaCode == null) throw new InvalidOperationException("ifAreaCode和ddAreaCode不可以同时为null，必须设置一个区号输入组件");

        if (ddAreaCode != null && (ifAreaCode == null || YHConfig.EnableAreaCodeDropdown)) inputAccount = new InputAccount(inputAcct, ddAreaCode, "", "", InputAccountMode.AccountMode);
        else if (Region.HasAreaCodes) inputAccount = new InputAccountWithInputAreaCode(inputAcct, ifAreaCode!, "", "", InputAccountMode.AccountMode);
        else inputAccount = new InputAccount(inputAcct, "");
    }

    static T? Hidden<T>(Transform? control) where T : Control
    {
        if (control == null) return null;

        control.Owner.Active = false;
        return control.Owner.GetComponent<T>();
    }

    protected override void OnBtnLoginClick() => LogIn(inputAccount, "");

    protected override void OnBtnResetPwdClick() => AccountPages.ResetPassword(inputAccount);
}
