/*
 * Lets the player log in to another account by typing it or through the platform's app. Each
 * opening makes a new page object for the region, which wires the buttons and holds the callback
 * for leaving; closing empties its fields. The regional classes differ in the device id they send
 * and in how they start a password reset.
 */
using Engine;
using VTPublic.YhSdk.UI.Common;
using VTPublic.YhSdk.UI.PlaceHolder;

namespace VTPublic.YhSdk.UI;

/// <summary>Leaves the account that plays for another one, which is typed here or comes from the platform's app.</summary>
public class DialogChangeAccount : DialogBase
{
    ChangeAccountBase? changeAccountBase;

    /// <summary>Runs when the player leaves without a switch. Each opening forgets it, so set it after that.</summary>
    public Action? BackButtonClickCB
    {
        // Before the first opening there is no page to hold it: reading gives null, and setting
        // does nothing.
        get => changeAccountBase?.CloseCB;
        set => changeAccountBase?.CloseCB = value;
    }

    /// <summary>
    /// Opened this way, the app's account is used to log in; DialogBind.SwitchAccount passes a
    /// method of its own instead.
    /// </summary>
    public override void Open() => Open(YHImplGS.LogInWithMobile);

    /// <param name="enterFromApp">Gets the device account that the platform's app hands over, and its password.</param>
    internal void Open(Action<string, string> enterFromApp)
    {
        base.Open();
        Transform panel = Transform.Child<Transform>("PanelChangeAccount");
        changeAccountBase = Region.Choose<ChangeAccountBase>(() => new ChangeAccountCN(panel), () => new ChangeAccountTW(panel));
        changeAccountBase.Open();
        // By now the page is wired, so the player can type an account whether or not the app is
        // there.
        if (AuthApp.IsThere()) AuthApp.Open(enterFromApp);
    }

    public override void Close()
    {
        base.Close();
        changeAccountBase?.Close();
    }
}

public abstract class ChangeAccountBase(Transform panel)
{
    public Action? CloseCB;

    protected readonly IInputAccount inputAccount = AccountRows.ForAccount(panel.Child<Transform>("ImageInputBg"));
    readonly InputField ifPassword = panel.PasswordField();

    public virtual void Open()
    {
        CloseCB = null;
        YHConfig.IsChangeAccountLogin = true;
        panel.OnClick("ButtonBack", BackButtonCB);
        panel.OnClick("ButtonClose", BackButtonCB);
        panel.OnClick("ButtonConfirm", OnBtnConfirmClick);
        // Set at each opening, shown as well as hidden, so a changed setting counts from the next
        // opening.
        panel.OnClick("ButtonResetPassword", OnBtnFindPasswordClick).Owner.Active = !YHConfig.DisableResetPassword;
        panel.OnClick("ButtonRegister", OnBtnRegAccountClick).Owner.Active = !YHConfig.DisableSignUp;
        UiUtils.GetPlaceHolderComponent(panel.Child<InputField>("ImageInputBg/InputFieldAccount")).SetKey(AccountPlaceHolderFactory.ForProfile().GetAccountContent());
    }

    public virtual void Close()
    {
        inputAccount.ClearInput();
        // The dialog is kept after closing, so the password would still stand there when it opens
        // again.
        ifPassword.Text = "";
    }

    public virtual void BackButtonCB()
    {
        // Closed before the callback runs, so a callback that opens this dialog again doesn't have
        // it closed right after.
        YHUIManager.CloseDialog<DialogChangeAccount>();
        CloseCB?.Invoke();
    }

    public abstract void OnBtnConfirmClick();

    protected void Switch(string deviceID)
    {
        // The password is read only once the account has passed, and the request goes out only
        // with both.
        if (inputAccount.HoldsAccount() && ifPassword.ReadPassword() is { } password) YHImplGS.RequestSwitchAccount(inputAccount.GetAccount(), password, deviceID, null);
    }

    public abstract void OnBtnFindPasswordClick();

    public virtual void OnBtnRegAccountClick() => AccountPages.Register(regAndBind: false, isOpenedByDialogLogin: false);
}

public class ChangeAccountCN(Transform panel) : ChangeAccountBase(panel)
{
    public override void OnBtnConfirmClick() => Switch(YHDialogBehavior.DeviceId);

    public override void OnBtnFindPasswordClick() => AccountPages.ResetPassword();
}

public class ChangeAccountTW(Transform panel) : ChangeAccountBase(panel)
{
    public override void OnBtnConfirmClick() => Switch("");

    /// <summary>
    /// Hands over the input itself, so the reset can work with what has been typed here.
    /// </summary>
    public override void OnBtnFindPasswordClick() => AccountPages.ResetPassword(inputAccount);
}
