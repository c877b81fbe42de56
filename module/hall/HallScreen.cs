using Engine;

namespace Q7B3;

/// <summary>Where the player chooses what to do.</summary>
public class HallScreen : GameScreen
{
    public static void Open() => Show<HallScreen>("UI/Prefabs/Hall/GUI_Hall");

    protected override void OnCreated()
    {
        Stage.Open("Model/HallStage");
        Parts.Get<Label>("PlayerName")!.Text = Player.Role.Name;
        OnClick("BtnMatch", MatchScreen.Open);
    }
}
