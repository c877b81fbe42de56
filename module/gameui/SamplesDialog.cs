using Engine;
using Q7B3.UI;

namespace Q7B3;

public class Samples : Feature
{
    public override void Init() => GameConsole.Add("界面", "#samples", "游戏里还没有用到的控件", _ =>
    {
        GameConsole.Close();
        SamplesDialog.Open();
        return "";
    });
}

/// <summary>The controls that the game has no place for yet, each at work.</summary>
public class SamplesDialog : GameDialog
{
    ImageNum _number = null!;
    Joystick _stick = null!;

    public static void Open() => Show<SamplesDialog>("UI/Prefabs/Samples/GUI_Samples");

    protected override void OnCreated()
    {
        _number = Parts.Get<ImageNum>("Number")!;
        _stick = Parts.Get<Joystick>("Stick")!;

        Parts.Get<B3ScrollGridView>("Grid")!.InitScrollView(1000, Number, Highlight, 0, null, true);
        Parts.Get<B3ScrollRect>("Column")!.InitScrollView(1000, Number, null);
        Parts.Get<B3ScrollViewDeepControll>("Carousel")!.InitScrollView(12, Number, (index, _) => _number.num = index, null, null, null, null);
        LinkButton.CreateLink(Parts.Get<Label>("Link"), Parts.Get<B3ScrollViewPage>("Pages")!.PageAutoPlay);
        Parts.Get<B3Emote>("Faces")!.SetEmote(true, 0, 3);

        TreeViewNode root = Parts.Get<TreeViewNode>("Tree")!;
        bool open = true;
        root.Owner.GetComponent<B3Button>()!.Clicked.Add(() => root.ShowChild(open = !open));
    }

    static void Number(int index, Transform cell, bool first) => cell.Child<Label>("Text").Text = $"{index}";

    static void Highlight(int index, Transform cell, bool selected) => cell.Find("Focus")!.Owner.Active = selected;

    protected override void OnFrame()
    {
        if (_stick.Direction != Vector2.zero) _number.num = MathF.Round(_stick.Direction.x * 12.5f, 1);
    }
}
