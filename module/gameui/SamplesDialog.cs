/*
 * Adds the console command #samples, which opens a dialog where each control is fed with made-up
 * data. OnCreated wires the controls by their part names. Grid, carousel and joystick all write to
 * the one ImageNum in _number, so it shows whichever acted last. Badges enter and leave the static
 * _badges through the two callbacks set in Open, and Fold switches them along with the tree.
 */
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

    // A badge reports as soon as it is made, which is before its dialog
    static readonly List<RedPointDependCom> _badges = [];

    public static void Open()
    {
        // Assigned rather than added, so opening the dialog again replaces the handlers instead of
        // listing each badge twice.
        RedPointDependCom.dicAddCall = badge => _badges.Add(badge);
        RedPointDependCom.dicRemoveCall = badge => _badges.Remove(badge);
        Show<SamplesDialog>("UI/Prefabs/Samples/GUI_Samples");
    }

    protected override void OnCreated()
    {
        _number = Parts.Get<ImageNum>("Number")!;
        _stick = Parts.Get<Joystick>("Stick")!;
        Parts.Get<B3ScrollGridView>("Grid")!.InitScrollView(1000, NumberToPress, Highlight, 0, null, true);
        Parts.Get<B3ScrollRect>("Column")!.InitScrollView(1000, Number, null);
        Parts.Get<B3ScrollViewDeepControll>("Carousel")!.InitScrollView(12, Number, (index, _) => _number.num = index, null, null, null, null);
        Parts.Get<B3Emote>("Faces")!.SetEmote(true, 0, 3);
        Parts.Get<PointerClickEvent>("Map")!.OnPointerClickEvent = SetMarker;
        Parts.Get<UI_ScreenPositionColor>("Band")!.pCanvas = Owner.FindAbove<Canvas>()!.Top;
        Parts.Get<TreeViewNode>("Tree")!.Owner.GetComponent<B3Button>()!.Clicked.Add(Fold);
        // Needs at least one entry in the list; an empty one throws here.
        GuideToLink(Owner.GetComponent<GuideLink>()!.guideConfigList[0]);
    }

    /// <summary>A tutorial of one step: a frame stands around the link until that is pressed.</summary>
    void GuideToLink(GuideConfig step)
    {
        // The position is copied without converting it, so the frame fits only if both are placed
        // against the same parent and anchors.
        step.maskTrans!.AnchoredPosition = step.highLightTransList[0].AnchoredPosition;
        LinkButton.CreateLink(Parts.Get<Label>("Link"), () =>
        {
            step.maskTrans.Owner.Active = false;
            Parts.Get<B3ScrollViewPage>("Pages")!.PageAutoPlay();
        });
    }

    void SetMarker(PointerEvent e)
    {
        Transform map = Parts.GetTS("Map")!, marker = map.Find("Marker")!;
        // The marker is a child of the map, so a point in the map's own space can be used as its
        // local position. It is hidden when the screen point cannot be converted.
        marker.Owner.Active = map.ScreenToLocal(e.Position, e.PressCamera, out Vector2 at);
        marker.LocalPosition = at;
    }

    bool _folded;

    /// <summary>
    /// Tree and badges are switched in opposition: the first press hides the children and shows
    /// each badge's first transform, the second does the reverse.
    /// </summary>
    void Fold()
    {
        _folded = !_folded;
        Parts.Get<TreeViewNode>("Tree")!.ShowChild(!_folded);
        foreach (RedPointDependCom badge in _badges) badge.transforms[0].Owner.Active = _folded;
    }

    static void Number(int index, Transform cell, bool first) => cell.Child<Label>("Text").Text = $"{index}";

    static void Highlight(int index, Transform cell, bool selected) => cell.Owner.GetComponent<B3Button>()!.SetSelect(selected);

    void NumberToPress(int index, Transform cell, bool first)
    {
        Number(index, cell, first);
        B3Button button = cell.Owner.GetComponent<B3Button>()!;
        // The cell may still carry the handler of an index it showed before. Without this, a cell
        // that went from 3 to 40 would run both handlers on a press.
        button.RemoveAllListeners();
        button.Clicked.Add(() => _number.num = index);
    }

    protected override void OnFrame()
    {
        // Sideways tilt becomes a number with one decimal: 0.33 gives 4.1 and a full 1 gives 12.5.
        // A stick at rest is skipped, so the last number stays.
        if (_stick.Direction != Vector2.zero) _number.num = MathF.Round(_stick.Direction.x * 12.5f, 1);
    }
}
