using Engine;
using EngineTests;
using Q7B3;
using Q7B3.UI;

namespace ClientTests;

/// <summary>The game's own module, as the client loads it.</summary>
public sealed class ModuleTests : RunningClient
{
    public ModuleTests() : base(options => options.PackagedFolder = PackagedContent.Folder) { }

    static T Part<T>(string screen, string name) where T : class => Scene.Find(screen)!.GetComponent<UILink>()!.Get<T>(name)!;

    [Fact]
    public void Player_logs_in_and_starts_a_match_from_the_hall()
    {
        var logic = new ILLogic();
        logic.Init();
        logic.OnInitGameFinished();
        Step();

        Part<B3InputField>("GUI_Login", "Account").Text = "晨风";
        Part<B3Button>("GUI_Login", "BtnLogin").Clicked.Raise();
        Assert.False(Part<Image>("GUI_Login", "AccountWrong").Owner.Active);
        Assert.True(Part<Image>("GUI_Login", "PasswordWrong").Owner.Active);

        Part<B3InputField>("GUI_Login", "Password").Text = "123456";
        Assert.False(Part<Image>("GUI_Login", "PasswordWrong").Owner.Active);
        Part<B3Button>("GUI_Login", "BtnLogin").Clicked.Raise();
        Step();
        Assert.True(Scene.Find("GUI_Login") == null);
        Assert.Equal("晨风", Part<Label>("GUI_Hall", "PlayerName").Text);

        Part<B3Button>("GUI_Hall", "BtnMatch").Clicked.Raise();
        Step();
        Vector3 before = Part<Transform>("GUI_Match", "Shuttle").Position;
        Step();
        Assert.True(Part<Transform>("GUI_Match", "Shuttle").Position != before);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Exception", StringComparison.Ordinal));
    }
}
