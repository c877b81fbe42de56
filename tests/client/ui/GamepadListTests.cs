/*
 * Checks how the focus of a gamepad moves through a scrolling list that has views just for the
 * items near its viewport. MakeList builds a group with a list of numbered rows and a button below
 * it; the tests then push the stick, jump or refresh. They compare the selected object with the
 * rows whose "Focus" child is lit, as Marked finds them. Views are reused, so the focus has to
 * belong to an item and not to a view.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

public class GamepadListTests : GamepadTest
{
    /// <summary>
    /// The list is 400 high, so three rows fit and a fourth shows in part: walking down soon has to
    /// move the view.
    /// </summary>
    const int RowHeight = 120;

    /// <summary>A list of buttons above a single one, in a group that has the focus.</summary>
    PubVerticalScrollView MakeList(int count, out PubButton below, Action<PubVerticalScrollView>? change = null)
    {
        var group = Make<UIGroup>("Group");
        var list = Make<PubVerticalScrollView>("List", new Vector2(0, 100), group.Transform);
        below = Make<PubButton>("Below", new Vector2(0, -300), group.Transform);
        list.Transform.SizeDelta = new Vector2(400, 400);
        list.horizontal = false;
        list.stickController.ResponeLeftStick = true;
        list.stickController.DownSelectable = below.Owner;
        // Runs before the list is active or filled, so a test can change settings that count from
        // the first selection on.
        change?.Invoke(list);

        var content = new SceneObject("Content", list.Transform);
        (content.Transform.AnchorMin, content.Transform.AnchorMax, content.Transform.Pivot) = (Vector2.up, Vector2.one, Vector2.up);
        content.Transform.SizeDelta = Vector2.zero;
        content.AddComponent<LinearLayout>().Vertical = true;
        content.AddComponent<SizeFitter>().FitHeight = true;
        list.content = content.Transform;

        var row = Make<PubButton>("Row");
        row.respondA = true;
        row.Transform.SizeDelta = new Vector2(400, RowHeight);
        row.selectActiveObject = new SceneObject("Focus", row.Transform) { Active = false };

        group.uiGameObjects = [list.Owner, below.Owner];
        group.defaultSelectedUI = list.Owner;
        group.Owner.Active = below.Owner.Active = list.Owner.Active = true;    // the group last
        // Names each row after its item, which is how the tests tell items apart whichever view
        // shows them.
        list.InitScrollView(row.Owner, count, static (index, view) => view.Name = $"{index}");
        Step();
        return list;
    }

    static IEnumerable<string> Marked(ScrollView list)
    {
        // Looks through the views that exist now; a focused item that has scrolled away has none
        // and isn't found.
        foreach (Transform view in Enumerable.Range(0, list.content!.Count).Select(i => list.content[i]))
            if (view.Find("Focus")!.Owner.Active) yield return view.Name;
    }

    [Fact]
    public void Held_stick_walks_down_with_the_view_and_leaves_at_the_end()
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(12, out PubButton below);
        Assert.Equal(("0", "0"), (Events.Selected!.Name, string.Join(",", Marked(list))));

        // Three seconds of holding. The check in each frame makes sure that the focus is neither
        // lost nor doubled while views change their items.
        for (int i = 0; i < 150; i++)
        {
            Push(Vector2.down);
            Assert.Single(Marked(list));
        }
        Push(Vector2.zero);
        Pass(1);
        Assert.Equal(("10", true), (Events.Selected!.Name, list.ItemInView(10)));

        Push(Vector2.down);
        Push(Vector2.zero, 1);
        Assert.Equal(("11", true), (Events.Selected!.Name, list.ItemInView(11)));
        // From the last item the next push goes to DownSelectable, and no row may stay lit.
        Push(Vector2.down);
        Assert.Equal((below.Owner, 0), (Events.Selected, Marked(list).Count()));
    }

    [Fact]
    public void Focus_keeps_to_its_item()
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(100, out _);
        Push(Vector2.down);
        Push(Vector2.zero);
        Assert.Equal(["1"], Marked(list));

        // Item 1 loses its view here but keeps the focus, and is lit again once the list is back
        // at the start.
        list.JumpToIndex(50);
        Step();
        Assert.Empty(Marked(list));
        list.JumpToIndex(0);
        Step();
        Assert.Equal(["1"], Marked(list));

        list.JumpToIndex(50);       // from afar a stick goes on with what is seen
        Push(Vector2.down);
        Assert.Equal(["50"], Marked(list));
    }

    [Fact]
    public void Starts_at_the_end_if_asked_to()
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(30, out _, list => list.isSelectEndObject = true);
        Assert.Equal(["29"], Marked(list));
        Assert.True(list.ItemInView(29));
    }

    [Theory]
    [InlineData(false, false, false, "0")]
    [InlineData(false, true, false, "0")]
    [InlineData(true, false, false, "29")]
    [InlineData(false, false, true, "Below")]
    public void First_item_of_a_list_that_was_empty_gets_the_focus(bool atEnd, bool slowly, bool hasGoneOn, string first)
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(0, out PubButton below, list => list.isSelectEndObject = atEnd);
        // The player has moved on to the other button, so the list must not draw the focus back
        // when its items arrive.
        if (hasGoneOn) below.SetSelect(true);
        (list.TotalCount, list.DelayCreateItemTime) = (30, 0.1f);
        if (slowly) list.DelayRefreshAll();
        else list.RefreshAll();
        Pass(0.2f);
        Assert.Equal((first, hasGoneOn ? 0 : 1), (Events.Selected!.Name, Marked(list).Count()));
    }

    [Fact]
    public void Button_of_the_focused_row_is_pressed()
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(30, out _);
        string pressed = "";
        // The name is read when the click comes, so it tells the item that the view shows by then.
        foreach (PubButton button in list.content!.Owner.FindAllBelow<PubButton>()) button.Clicked.Add(() => pressed += button.Name);
        Push(Vector2.down);
        Push(Vector2.zero);
        Press(PadButton.South);
        Assert.Equal("1", pressed);
    }

    [Fact]
    public void Release_moves_nothing()
    {
        PlugIn();
        // Listening to releases too must not make one flick count twice: a push and its release
        // end at 1, not at 2.
        MakeList(12, out _, list => list.EventType.Add(PressEvent.WasReleased));
        Pass(0.5f);
        Push(Vector2.down);
        Push(Vector2.zero, 0.1f);
        Assert.Equal("1", Events.Selected!.Name);
    }

    [Fact]
    public void Hidden_views_of_placed_content_get_no_focus()
    {
        PlugIn();
        PubVerticalScrollView list = MakeList(0, out _);
        // InitScrollView with no items leaves the content free for views placed by hand, two of
        // them hidden.
        foreach (string name in (string[])["hidden", "A", "hidden", "B"]) Make<PubButton>(name, default, list.content).Owner.Active = name != "hidden";
        list.SetSelect(true);
        Assert.Equal("A", list.SelectUI!.Name);
        // The tuple is evaluated from left to right, so the move to B comes before SelectUI is
        // read.
        Assert.Equal((1, "B"), (list.UpdateSelect(list.BindDownBtn), list.SelectUI!.Name));
    }

    [Theory]
    [InlineData(0.06f)]
    [InlineData(0.12f)]
    [InlineData(0.3f)]
    public void Quick_flicks_count_each(float pause)
    {
        PlugIn();
        for (int seed = 0; seed < 12; seed++)
        {
            // With nothing below, a flick down can't leave the list.
            PubVerticalScrollView list = MakeList(40, out _, list => list.stickController.DownSelectable = null);
            var luck = new Random(seed);
            int at = 0;
            string flicks = "";
            for (int i = 0; i < 30; i++)
            {
                // Four flicks in five go the current way, which turns after every 12: mostly down,
                // then up, then down again.
                bool down = luck.Next(5) > 0 == (i / 12 % 2 == 0);
                // An up flick at item 0 is lost and not saved up, so the count has to be clamped
                // at each flick, not at the end.
                at = Math.Clamp(at + (down ? 1 : -1), 0, 39);
                flicks += down ? 'd' : 'u';
                Push(down ? Vector2.down : Vector2.up);
                Push(Vector2.zero, pause);
            }
            Pass(6);
            // The flicks stand on both sides so that a failure prints the sequence that led to it.
            Assert.Equal((flicks, $"{at}", true), (flicks, string.Join(",", Marked(list)), list.ItemInView(at)));
            // The parent is the group, so the list and the button below go with it and the next
            // seed starts anew.
            EngineObject.DestroyNow(list.Transform.Parent!.Owner);
            Step();
        }
    }
}
