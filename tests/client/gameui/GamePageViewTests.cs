/*
 * Tests a horizontal view of three pages with a dot for each, turned by dragging, by key, by dot
 * or by auto play. The constructor builds pages 300 wide and activates the view last, after its
 * items are filled in. The tests then read Position, where pages 0, 1 and 2 rest at 0, 0.5 and 1,
 * and compare it with the dot that is on.
 */
using Engine;
using Q7B3.UI;
using VTPublic.UI;

namespace ClientTests;

public sealed class GamePageViewTests : GamepadTest
{
    readonly ScrollRect _area;
    readonly B3ScrollViewPage _view;

    public GamePageViewTests()
    {
        _area = Make<ScrollRect>("Pages");
        Transform content = new SceneObject("Content", _area.Transform).Transform;
        (content.AnchorMin, content.AnchorMax) = (Vector2.zero, Vector2.one);
        (_area.Transform.SizeDelta, _area.Content, _area.Horizontal, _area.Vertical) = (new(300, 200), content, true, false);
        _view = _area.Owner.AddComponent<B3ScrollViewPage>();
        _view.bindDownBtn = BindBtn.RightBumper;
        ToggleGroup group = Canvas.Owner.AddComponent<ToggleGroup>();
        for (int i = 0; i < 3; i++)
        {
            Toggle dot = Make<Toggle>("Dot", new(100 * i, -200));
            (dot.Group, dot.Owner.Active) = (group, true);
            _view.pageItems.Add(new() { toggle = dot, page = new SceneObject("Page", content).Transform });
            _view.pageItems[i].page.SizeDelta = new(300, 200);
        }
        _area.Owner.Active = true;
        Step(2);
    }

    float Position => MathF.Round(_area.NormalizedPosition.x, 3);

    [Fact]
    public void Hard_drag_eases_to_the_next_page_only()
    {
        // The content is stretched to its parent, so this is the width beyond the 300 of the view:
        // 3 * 300 for the pages and 2 * 20 for the gaps, less 300, gives 640. It is also the
        // distance the view can scroll.
        Assert.Equal(640, _area.Content!.SizeDelta.x);
        Touch(Phase.Began, 140);
        Touch(Phase.Moved, 120);
        Touch(Phase.Moved, -140);
        Touch(Phase.Ended, -140);
        // The drag from 120 to -140 covers 260 of 640, about 0.406.
        Assert.InRange(Position, 0.4f, 0.42f);

        Pass(2);
        Assert.Equal((0.5f, true), (Position, _view.pageItems[1].toggle!.On));
    }

    [Theory]
    [InlineData(false, 0.5f)]
    [InlineData(true, 0.06f)]
    public void Keys_and_dots_turn_pages(bool scrolls, float afterFrame)
    {
        _view.openScrollMode = scrolls;
        _view.InputCallback(EventDef.RightBumper, PressEvent.WasPressed);
        Step();
        // Without scroll mode the page is there at once; with it, one frame covers only the
        // beginning of the way.
        Assert.Equal(afterFrame, Position);

        Pass(1);
        Click(_view.pageItems[2].toggle!.Owner);
        Pass(1);
        // On the last page the key asks for index 3, which is logged and leaves the view where it
        // is. Auto play wraps round to page 0 instead.
        _view.InputCallback(EventDef.RightBumper, PressEvent.WasPressed);
        Assert.Equal(1, Position);
        Assert.Contains(Logged, line => line.Contains("invalid index 3"));

        _view.PageAutoPlay();
        Pass(1);
        Assert.Equal((0, true), (Position, _view.pageItems[0].toggle!.On));
    }

    [Fact]
    public void Second_finger_ends_no_drag()
    {
        Touch(Phase.Began, 140);
        Touch(Phase.Moved, 120);
        Touch(Phase.Moved, 0);
        Touch(Phase.Began, 0, finger: 2);
        Touch(Phase.Moved, 20, finger: 2);
        Touch(Phase.Ended, 20, finger: 2);
        float held = Position;
        Pass(1);
        Assert.Equal(held, Position);

        Touch(Phase.Began, 0, finger: 2);
        Touch(Phase.Moved, 20, finger: 2);
        Touch(Phase.Ended, 0);
        Pass(0.3f);
        Touch(Phase.Ended, 20, finger: 2);      // while the page slides into its place
        Pass(2);
        // The first finger moved 120 of 640, about 0.19, which is nearer to page 0 than to page 1
        // at 0.5. The drag itself therefore turns the page, and the second finger's release during
        // the slide must not start another turn.
        Assert.Equal(0.5f, Position);
    }

    [Fact]
    public void Pages_do_not_turn_by_themselves_under_a_finger()
    {
        _view.openScrollMode = true;
        Touch(Phase.Began, 140);
        Touch(Phase.Moved, 120);
        Touch(Phase.Moved, 0);
        float held = Position;
        _view.PageAutoPlay();
        Pass(1);
        Assert.Equal(held, Position);

        Touch(Phase.Ended, 0);
        Pass(2);
        // Ending at 0.5 and not at 1 shows that the auto play call was dropped, not put off until
        // the release.
        Assert.Equal(0.5f, Position);
    }

    [Fact]
    public void Toggles_know_their_pages_after_one_was_taken_out()
    {
        Toggle last = _view.pageItems[2].toggle!;
        _view.pageItems[1].page.Owner.Active = false;
        _view.pageItems.RemoveAt(1);
        _view.RefreshCells();
        Step(2);
        Click(last.Owner);
        // The last dot was built for index 2, which no longer exists in a list of two.
        // RefreshCells has to bind it to index 1 for the click to land.
        Assert.Equal((1, 1f, 0), (_view.currentPageIndex, Position, Logged.Count(line => line.Contains("invalid index"))));
    }
}
