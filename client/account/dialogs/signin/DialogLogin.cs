using Engine;
using VTPublic.UI;
using VTPublic.XQ.CommonInteraction;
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
        panel.Show("ImageLogo", !YHConfig.IsOverseaVersion);
        panel.Show("ImageLogoTradi", YHConfig.IsOverseaVersion);
        panel.Show("ImageBg/Image", !YHConfig.DisableSignUp && !YHConfig.DisableResetPassword);
        loginBase = YHConfig.IsOverseaVersion ? new LoginTw(panel) : new LoginCn(panel);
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
        inputPwd = panel.Child<InputField>("InputFieldPassword");
        ButtonViewPassword? eye = panel.Owner.FindBelow<ButtonViewPassword>();
        if (eye != null) eye.Reg(inputPwd);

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

    /// <summary>For an account that has passed its own test.</summary>
    protected void LogIn(string account, string deviceID)
    {
        string password = inputPwd.Text.Trim();
        if (PasswordValidatorBuilder.Build<LoginPasswordValidator>().Validate(password)) YHImplGS.LogInWithYunhe(account, password, deviceID);
    }

    protected abstract void OnBtnResetPwdClick();

    protected virtual void OnBtnRegistClick()
    {
        if (CommonInteraction.Instance.IsNotAllowInner()) TipsManager.Instance.EasyShowPrompt("内网无法注册当前服务器帐号，请使用真机进行注册测试");
        else AccountPages.Register(byPhone: YHConfig.IsOverseaVersion ? YHImplGS.InitType is InitHelperTW : YHImplGS.InitType is not InitHelperCNReview);
    }
}

public class LoginCn : LoginBase
{
    readonly InputAccount inputAccount;

    public LoginCn(Transform panel) : base(panel)
    {
        panel.Show("ImageInputBg/DropdownAreaCode", false);
        panel.Show("ImageInputBg/InputFieldAreaCode", false);
        inputAccount = new InputAccount(inputAcct, "");
    }

    protected override void OnBtnLoginClick()
    {
        string account = inputAccount.GetAccount();
        if (AccountValidatorBuilder.ForProfile().Validate(account)) LogIn(account, YHDialogBehavior.DeviceId);
    }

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
        else if (YHImplGS.InitType is InitHelperTW) inputAccount = new InputAccountWithInputAreaCode(inputAcct, ifAreaCode!, "", "", InputAccountMode.AccountMode);
        else inputAccount = new InputAccount(inputAcct, "");
    }

    static T? Hidden<T>(Transform? control) where T : Control
    {
        if (control == null) return null;

        control.Owner.Active = false;
        return control.Owner.GetComponent<T>();
    }

    protected override void OnBtnLoginClick()
    {
        IAccountValidator validator = AccountValidatorBuilder.ForProfile();
        bool valid = YHImplGS.InitType is not InitHelperEN && inputAccount.AreaCodeActive()
            ? validator.Validate(inputAccount.GetAreaCode(true, true), inputAccount.GetMobile())
            : validator.Validate(inputAccount.GetAccount());
        if (valid) LogIn(inputAccount.GetAccount(), "");
    }

    protected override void OnBtnResetPwdClick()
    {
        if (inputAccount.GetMobile() == "") AccountPages.ResetPassword("", inputAccount.GetAccount());
        else AccountPages.ResetPassword(inputAccount.GetAreaCode(true, true), inputAccount.GetMobile());
    }
}
