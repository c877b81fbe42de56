using Q7B3;
using VTPublic.YhSdk;

namespace GameTests;

// The one way into the hall that all runs take.
public sealed partial class Player
{
    /// <summary>From the end of the launch screen, as a newcomer who makes a role of this name.</summary>
    public Player EnterHall(string name = "晨风") => SignIn(name).MakeRole(name).EnterRole();

    /// <summary>The same for somebody who has been here before.</summary>
    public Player ReturnToHall(string name = "晨风") => SignIn(name).EnterRole();

    /// <summary>With a developer's device account of this name, which is the same on every device. The dialogs have runs of their own.</summary>
    public Player SignIn(string account)
    {
        _run.Secret(DevicePassword);
        Until(() => IsAsked || Eyes.Sees("GUI_NewRole") || Eyes.Sees("GUI_Role"));
        if (!Ask(() => IsAsked) && Ask(() => Q7B3PubInterface.Instance.GetDeviceAccount()) == account) return this;    // he was recognised

        Do(() => YHAccountSystem.CloseAllDialog()).Do(() => YHAccountSystem.LoginWithMobileAccount(account, DevicePassword));
        Until(() => IsAsked || !Eyes.Sees("DialogLoading"));
        return Sees("DialogProtocolPopup") ? Press("同意") : this;
    }

    const string DevicePassword = "feather42";

    static bool IsAsked => (Eyes.Sees("PanelLoginChoice") || Eyes.Sees("DialogProtocolPopup")) && !Eyes.Sees("DialogLoading");

    /// <summary>From the welcome dialog of a new device on the mainland, as people do it.</summary>
    public Player SignInAsGuest() => Press("同意").Press("游客登录");

    /// <summary>In the login dialog. <see cref="Peers.AccountService.Add"/> makes such an account.</summary>
    public Player LogIn(string account, string password) => Type("PanelLogin/InputFieldAccount", account).Type("PanelLogin/InputFieldPassword", password).Press("ButtonLogin");

    /// <param name="name">Of 2 to 7 characters.</param>
    public Player MakeRole(string name) => Type("PanelCharacterNaming/InputFieldName", name).Press("PanelCharacterNaming/ButtonConfirm");

    public Player EnterRole() => Press("BtnEnter").WaitFor("GUI_Hall");
}
