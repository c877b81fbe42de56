namespace Q7B3;

public class LoginScreen : GameScreen
{
    RequiredField _account = null!, _password = null!;

    public static void Open() => Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated()
    {
        _account = new RequiredField(Parts, "Account", () => _password.TakeKeys());
        _password = new RequiredField(Parts, "Password", LogIn);
        OnClick("BtnLogin", LogIn);
    }

    void LogIn()
    {
        if (_account.IsFilled() & _password.IsFilled()) GameLogin.LogIn(_account.Text, _password.Text);
    }

    public void MarkPassword() => _password.Mark(true);
}
