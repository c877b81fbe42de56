using Engine;
using EngineTests;
using Q7B3;
using Q7B3.UI;
using ScriptHost;

namespace ClientTests;

/// <summary>The game's own module, as the client loads it.</summary>
public sealed class ModuleTests : RunningClient
{
    public ModuleTests() : base(options => options.PackagedFolder = PackagedContent.Folder) { }

    [Fact]
    public void Game_begins_with_the_login_screen_and_goes_on_to_the_hall()
    {
        var logic = new ILLogic();
        logic.Init();
        logic.OnInitGameFinished();
        Step();

        Assert.True(Scene.Find("GUI_Login") != null);
        Scene.Find("GUI_Login")!.GetComponent<UILink>()!.Get<B3Button>("BtnLogin")!.Clicked.Raise();
        Step();
        Assert.True(Scene.Find("GUI_Login") == null);
        Assert.True(Scene.Find("GUI_Hall") != null);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Exception", StringComparison.Ordinal));
    }

    public override void Dispose()
    {
        ScriptHostManager.ReleaseAssembly();
        base.Dispose();
    }
}
