using Engine;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>The game server wants the password of a platform account typed again. The login that follows closes it.</summary>
public class DialogVerfication : DialogBase
{
    Transform _panel = null!;
    InputField _password = null!;
    string account = "";

    protected override void OnCreated()
    {
        _panel = Transform.Child<Transform>("PanelVerification");
        _password = _panel.PasswordField();
        _panel.OnClick("ButtonNext", Check);
        _panel.OnClick("ButtonResetPassword", () => AccountPages.ResetPassword());
        _panel.OnClick("ButtonRegister", () => AccountPages.Turn<DialogRegister, RegisterPanelPhoneRegister>().Open(YHConfig.DefaultAreaCode, "", false, true, false));
        _panel.OnClick("ButtonChangeAccount", YHUIManager.OpenSwitchDialog);
        _panel.OnClick("ButtonClose", () =>
        {
            Close();
            YHDelegate.OnCloseDialogVerification?.Invoke();
        });
    }

    public void Open(string yhAcct)
    {
        Open();
        account = Utilities.ValidatePhonePostoraEmail(yhAcct) ? Utilities.GetAccountParsePostora(yhAcct) : yhAcct;
        _panel.Say("TextAccount", account);
        _panel.Show("ButtonClose", YHConfig.EnableCloseDialogVerification);
        YHDelegate.OnOpenDialogVerification?.Invoke();
    }

    void Check()
    {
        if (_password.ReadPassword() is { } password) YHImplGS.RecheckYunhePassword(account, password, _ => YHImplGS.LogInWithYunhe(account, password, DeviceId));
    }
}
