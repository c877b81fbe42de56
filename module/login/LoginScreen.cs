using Q7B3.UI;

namespace Q7B3;

public class LoginScreen : GameScreen
{
    public static void Open() => Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated() => Parts.Get<B3Button>("BtnLogin")!.Clicked.Add(HallScreen.Open);
}
