namespace Q7B3;

public class LoginScreen : GameScreen
{
    public static void Open() => Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated()
    {
        RequiredField account = new(Parts, "Account"), password = new(Parts, "Password");
        OnClick("BtnLogin", () =>
        {
            if (account.IsFilled() & password.IsFilled()) GameLogin.LogIn(account.Text, password.Text);
        });
    }
}
