/*
 * Hands account and password to GameLogin once both are filled.
 */
namespace Q7B3;

public class LoginScreen : GameScreen
{
    RequiredField _password = null!;

    public static void Open() => Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated()
    {
        var account = new RequiredField(Parts, "Account");
        _password = new RequiredField(Parts, "Password");
        OnClick("BtnLogin", () =>
        {
            // A single &, so that the password is checked even when the account is empty.
            if (account.IsFilled() & _password.IsFilled()) GameLogin.LogIn(account.Text, _password.Text);
        });
    }

    public void MarkPassword() => _password.Mark(true);
}
