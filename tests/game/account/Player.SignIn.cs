namespace GameTests;

// The one way into the hall that all runs take.
public sealed partial class Player
{
    /// <summary>From the end of the launch screen, as a newcomer who makes a role of this name.</summary>
    public Player EnterHall(string name = "晨风") => SignIn(name).MakeRole(name).EnterRole();

    /// <summary>The same for somebody who has been here before.</summary>
    public Player ReturnToHall(string name = "晨风") => SignIn(name).EnterRole();

    public Player SignIn(string account) => Type("GUI_Login/Account", account).Type("GUI_Login/Password", "feather42").Press("BtnLogin");

    public Player MakeRole(string name) => Type("GUI_NewRole/Name", name).Press("BtnMake");

    public Player EnterRole() => Press("BtnEnter").WaitFor("GUI_Hall");
}
