using Engine;
using Q7B3.UI;

namespace Q7B3;

public class LoginScreen : GameScreen
{
    B3InputField _account = null!;
    B3InputField _password = null!;

    public static void Open() => Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated()
    {
        _account = Field("Account");
        _password = Field("Password");
        OnClick("BtnLogin", LogIn);
    }

    B3InputField Field(string name)
    {
        B3InputField field = Parts.Get<B3InputField>(name)!;
        field.Changed.Add(_ => Mark(name, false));
        return field;
    }

    void LogIn()
    {
        Mark("Account", _account.Text == "");
        Mark("Password", _password.Text == "");
        if (_account.Text == "" || _password.Text == "") return;

        Player.Name = _account.Text;
        HallScreen.Open();
    }

    void Mark(string field, bool wrong) => Parts.Get<Image>(field + "Wrong")!.Owner.Active = wrong;
}
