using Q7B3.UI;

namespace Q7B3;

public class HallScreen : GameScreen
{
    public static void Open() => Show<HallScreen>("UI/Prefabs/Hall/GUI_Hall");

    protected override void OnCreated() => Parts.Get<B3Button>("BtnBack")!.Clicked.Add(LoginScreen.Open);
}
