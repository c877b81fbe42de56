/*
 * Checks the panel manager against real packaged prefabs: one panel per type is created, kept,
 * hidden, shown and destroyed. The small panel classes record their life cycle calls in a string,
 * so both the calls and their order can be compared. Other tests cover the console's line limit, a
 * missing template and a canvas that already exists.
 */
using Engine;
using EngineTests;
using VTPublic.UI;

namespace ClientTests;

public sealed class PanelTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    const string Package = "com.vantor.baseui";

    abstract class Noting : PanelController
    {
        internal string Heard = "";
        public override void OnInitComponent() => Heard += "init ";
        public override void OnOpen() => Heard += "open ";
        public override void OnClose() => Heard += "close ";
    }

    sealed class First : Noting;
    sealed class Second : Noting;

    static PanelManger Panels => PanelManger.Instance;

    [Fact]
    public void Panel_is_made_once_and_then_shown_and_hidden()
    {
        First panel = Panels.OpenPanel<First>("prefab/tips_item", Package, false)!;
        Second second = Panels.OpenPanel<Second>("tips_item", Package, false)!;
        // Registering another prefab for a type whose panel exists must not replace that panel;
        // the next call still returns the same one.
        Panels.AddPanelPrefab(typeof(First), "another", Package, false);
        Assert.Same(panel, Panels.OpenPanel<First>());
        Panels.ClosePanel<First>();
        // Closing a closed panel must not call OnClose again, hence the single "close" in the
        // string below.
        Panels.ClosePanel<First>();
        Assert.False(panel.Owner.Active);
        Assert.Same(panel, Panels.OpenPanel<First>());
        Assert.Equal("init open close open ", panel.Heard);
        // Reopening the first panel leaves the sibling order alone: it stays at index 0, below the
        // second.
        Assert.Equal((0, 1), (panel.Transform.Index, second.Transform.Index));
    }

    sealed class Silent : PanelController;

    [Fact]
    public void Opening_again_takes_no_memory()
    {
        Silent panel = Panels.OpenPanel<Silent>("tips_item", Package, false)!;
        long before = 0;
        for (int i = 0; i < 3; i++)
        {
            // The count is taken afresh in each round, so only the last one is judged; the first
            // two may still allocate while caches and jitted code settle.
            before = GC.GetAllocatedBytesForCurrentThread();
            Panels.ClosePanel<Silent>();
            Step();
            Panels.OpenPanel<Silent>();
            Step();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(panel.Owner.ActiveInScene);
    }

    [Fact]
    public void Destroyed_panels_are_made_again()
    {
        First before = Panels.OpenPanel<First>("tips_item", Package, false)!;
        Panels.DestoryPanel();
        Assert.Null(Panels.GetPanel<First>());
        // No path is given here, so the prefab registered by the first call must outlive the
        // destroyed panel. The fresh "init open " shows a new instance.
        First after = Panels.OpenPanel<First>()!;
        Assert.NotSame(before, after);
        Assert.Equal("init open ", after.Heard);

        // After Initialize the earlier registration no longer serves, and opening by type alone
        // gives null.
        Panels.Initialize(null, -1);
        Assert.Null(Panels.OpenPanel<First>());
    }

    [Fact]
    public void Console_keeps_the_latest_lines()
    {
        var console = new SceneObject("Console").AddComponent<InfoList>();
        Transform lines = console.Transform;
        // Nests the three objects so that lines ends up as the innermost, Content, under which the
        // console puts its texts.
        foreach (string name in new[] { "ScrollViewInfo", "Viewport", "Content" }) lines = new SceneObject(name, lines).Transform;
        console.InitComponent();
        // One line more than the twenty that are kept: "1" drops out and "2" becomes the first.
        for (int i = 1; i <= 21; i++) console.AddInfo($"{i}");
        Step();
        Assert.Equal((20, "2", "21"), (lines.Count, lines[0].Owner.GetComponent<PubText>()!.Text, lines[^1].Owner.GetComponent<PubText>()!.Text));
        console.ClearInfo();
        console.AddInfo("22");
        Step();
        Assert.Equal((1, "22"), (lines.Count, lines[0].Owner.GetComponent<PubText>()!.Text));
    }

    [Fact]
    public void Panel_without_template_is_told()
    {
        Assert.Null(Panels.OpenPanel<First>("prefab/none", Package, false));
        Assert.Contains(Logged, line => line.Contains("NotFind Panel AssetName : prefab/none"));
        // Closing a panel that could not be made must pass without an exception.
        Panels.ClosePanel<First>();
    }

    [Fact]
    public void Canvas_of_the_game_is_used_as_it_is()
    {
        // The canvas is found by this name, so it has to exist before the first panel opens; its
        // own sort order must survive.
        var own = new SceneObject("PubCanvas");
        own.AddComponent<Canvas>().SortOrder = 7;
        Assert.Same(own, Panels.OpenPanel<First>("tips_item", Package, false)!.Transform.Parent!.Owner);
        Assert.Equal(7, own.GetComponent<Canvas>()!.SortOrder);
    }
}
