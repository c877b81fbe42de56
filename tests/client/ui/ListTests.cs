/*
 * Checks the scrolling lists themselves: which items get views, where the content stands after
 * wheel, drag, fling, jump or scroll, and what happens when data or templates change under way.
 * MakeList builds an empty list, Fill or InitScrollView gives it a row template and a binding, and
 * Bind names each view after its item and records the index in _bound. Most checks then compare
 * Seen, the first and last item in the viewport, with plain arithmetic: 300 / 50 makes six rows.
 * Input and timed work take effect in frames, so a Step or Pass comes before most checks.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

/// <summary>Rows 50 high in a view of 400 x 300, moved by mouse and wheel.</summary>
public class ListTests : GamepadTest
{
    static readonly Vector2 Middle = new(667, 375);

    /// <summary>
    /// The indexes in the order of binding, with repeats, so its length tells how much work a
    /// movement made.
    /// </summary>
    readonly List<int> _bound = [];

    T MakeList<T>(Action<SceneObject>? layout = null) where T : ScrollView
    {
        var list = Make<T>("List");
        list.Transform.SizeDelta = new Vector2(400, 300);
        list.Owner.AddComponent<RectMask>();
        var content = new SceneObject("Content", list.Transform);
        bool vertical = list is VerticalScrollView;
        // The content is stretched across the list and tied to its start, the top or the left.
        // With the pivot at the upper left, a vertical list stands at y = 0 at its start and goes
        // up from there as it scrolls on.
        content.Transform.AnchorMin = new Vector2(0, vertical ? 1 : 0);
        content.Transform.AnchorMax = new Vector2(vertical ? 1 : 0, 1);
        content.Transform.Pivot = new Vector2(0, 1);
        content.Transform.SizeDelta = Vector2.zero;
        if (layout != null) layout(content);
        else content.AddComponent<LinearLayout>().Vertical = vertical;
        var fitter = content.AddComponent<SizeFitter>();
        (fitter.FitWidth, fitter.FitHeight) = (!vertical, vertical);
        list.content = content.Transform;
        (list.horizontal, list.vertical, list.scrollSensitivity) = (!vertical, vertical, 50);
        // Activated last, when content, layout and directions are set.
        list.Owner.Active = true;
        return list;
    }

    SceneObject MakeRow(float width = 400, float height = 50)
    {
        var row = new SceneObject("Row", Canvas.Transform) { Active = false };
        row.AddComponent<Image>();
        row.Transform.SizeDelta = new Vector2(width, height);
        return row;
    }

    void Fill(ScrollView list, int count)
    {
        list.InitScrollView(MakeRow(), count, Bind);
        Step();
    }

    void Bind(int index, Transform view)
    {
        _bound.Add(index);
        view.Name = Names[index];
    }

    /// <summary>
    /// Made once, so that Bind allocates no strings; the fling test counts bytes and allows none.
    /// Bind takes indexes below 10000 for this reason.
    /// </summary>
    static readonly string[] Names = [.. Enumerable.Range(0, 10000).Select(index => $"{index}")];

    /// <summary>The items whose views cover the viewport, at least in part, from the first to the last.</summary>
    static string Seen(ScrollView list)
    {
        var corners = new Vector3[4];
        list.viewRect.GetCorners(corners);
        (Vector3 min, Vector3 max) = (corners[0], corners[2]);
        List<string> seen = [];
        for (int i = 0; i < list.content!.Count; i++)
        {
            list.content[i].GetCorners(corners);
            // The margin of 0.1 leaves out a row that merely touches the edge, such as row 6 when
            // rows 0 to 5 fill the view exactly.
            if (corners[0].x < max.x - 0.1f && corners[2].x > min.x + 0.1f && corners[0].y < max.y - 0.1f && corners[2].y > min.y + 0.1f) seen.Add(list.content[i].Name);
        }
        // First and last go by the order of the children, so an endless list can give "8-3", and a
        // single item gives "30-30".
        return seen.Count == 0 ? "" : $"{seen[0]}-{seen[^1]}";
    }

    /// <summary>
    /// MakeList sets the sensitivity to 50, so one notch moves a list by one row of the usual
    /// height; negative notches go towards the end.
    /// </summary>
    static void Wheel(float notches)
    {
        App.Push(RawInput.Mouse(Middle));
        App.Push(RawInput.Wheel(new Vector2(0, notches)));
        Step();
    }

    /// <summary>
    /// Presses at the middle and moves in equal parts, one a frame. Without the release the button
    /// stays down, and the caller has to let it go.
    /// </summary>
    static void Drag(Vector2 way, int frames, bool release = true)
    {
        App.Push(RawInput.Mouse(Middle));
        App.Push(RawInput.Button(PointerButton.Left, true));
        Step();
        for (int i = 1; i <= frames; i++)
        {
            App.Push(RawInput.Mouse(Middle + way * i / frames));
            Step();
        }
        if (!release) return;

        App.Push(RawInput.Button(PointerButton.Left, false));
        Step();
    }

    [Fact]
    public void Only_rows_in_view_are_made_and_touched()
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 10000);
        Assert.Equal([0, 1, 2, 3, 4, 5], _bound);

        for (int i = 0; i < 100; i++)
        {
            Wheel(-3);
            // Three rows a turn: after the first turn 3 to 8 are seen, after the hundredth 300 to
            // 305.
            Assert.Equal($"{3 * i + 3}-{3 * i + 8}", Seen(list));
            Assert.InRange(list.GetContentCount(), 6, 10);
        }
        // Six at the start and three for each of 100 turns: no row is bound twice on the way down.
        Assert.Equal(306, _bound.Count);
        // 360 notches back for a way of 300 run into the start, and the second that follows lets
        // the content settle at 0.
        for (int i = 0; i < 120; i++) Wheel(3);
        Pass(1);
        Assert.Equal(("0-5", 0), (Seen(list), MathF.Round(list.content!.AnchoredPosition.y, 3)));
    }

    [Fact]
    public void Fling_runs_on_without_holes_and_without_memory()
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 10000);
        for (int i = 0; i < 4; i++) Drag(new Vector2(0, 300), 5);

        // Room for what is bound during the fling, as a growing list would allocate and spoil the
        // count of bytes.
        _bound.Capacity = 20000;
        long before = GC.GetAllocatedBytesForCurrentThread();
        int rows = _bound.Count;
        list.velocity = new Vector2(0, 6000);
        for (int i = 0; i < 100; i++)
        {
            Step();
            Assert.True(list.GetContentCount() < 16);
        }
        Assert.True(_bound.Count > rows + 30);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        // The views held must follow each other without a gap or a swap, whatever was reused at
        // this speed.
        int[] held = [.. Enumerable.Range(0, list.GetContentCount()).Select(i => int.Parse(list.content![i].Name))];
        Assert.Equal(Enumerable.Range(held[0], held.Length), held);
        int[] seen = [.. Seen(list).Split('-').Select(int.Parse)];
        // A view of 300 shows six rows when they line up with it and seven when it cuts the first
        // and the last.
        Assert.InRange(seen[1] - seen[0] + 1, 6, 7);
    }

    [Theory]
    [InlineData(ScrollView.MovementType.Elastic, 49.55f)]     // the farther it is pulled, the less it gives
    [InlineData(ScrollView.MovementType.Clamped, 0)]
    [InlineData(ScrollView.MovementType.Unrestricted, 100)]
    public void Pulled_beyond_its_start(ScrollView.MovementType movement, float shown)
    {
        var list = MakeList<VerticalScrollView>();
        list.Transform.SizeDelta = new Vector2(400, 500);
        list.movementType = movement;
        Fill(list, 100);
        // Of the 110 pulled, 100 count. Downwards at the start means beyond the content, where
        // each movement type answers differently.
        Drag(new Vector2(0, -110), 11, release: false);    // the first 10 make it a drag
        Assert.Equal(-shown, list.content!.AnchoredPosition.y, 0.01f);
        App.Push(RawInput.Button(PointerButton.Left, false));
        list.StopMovement();
        Pass(2);
        // Elastic content has come back to its start by now, while unrestricted content stays
        // where it was left.
        Assert.Equal(movement == ScrollView.MovementType.Unrestricted ? -100 : 0, list.content.AnchoredPosition.y, 0.01f);
    }

    [Fact]
    public void Rows_of_any_height_stay_where_the_finger_puts_them()
    {
        var list = MakeList<VerticalScrollView>();
        SceneObject low = MakeRow(), high = MakeRow(height: 110);
        (low.Name, high.Name) = ("Low", "High");
        // The last function names the template for an index. Bind checks the height, so a view
        // reused for the wrong kind of row is caught.
        list.InitScrollView([low, high], 200, (index, view) =>
        {
            Bind(index, view);
            Assert.Equal(index % 3 == 1 ? 110 : 50, view.SizeDelta.y);
        }, index => index % 3 == 1 ? "High" : "Low");
        Step();
        for (int i = 0; i < 80; i++)
        {
            // The fourth view serves as a mark: after one notch it must show the same item exactly
            // 50 away, though rows of 50 and 110 come and go above it.
            Transform row = list.content![3];
            (string name, float before) = (row.Name, row.Position.y);
            int way = i < 40 ? 1 : -1;
            Wheel(-way);
            Assert.Equal((name, before + 50 * way), (row.Name, MathF.Round(row.Position.y, 2)));
        }
        // Forty notches on and forty back end at the start. Rows 0 to 3 take 50 + 110 + 50 + 50 =
        // 260, so row 4 shows in the last 40.
        Assert.Equal(("0-4", 0), (Seen(list), MathF.Round(list.content!.AnchoredPosition.y, 2)));
    }

    [Fact]
    public void Opens_at_its_start_in_a_dialog_that_grows_from_nothing()
    {
        var list = MakeList<VerticalScrollView>();
        ScrollRect area = Make<ScrollRect>("Area");
        area.Content = new SceneObject("Text", area.Transform).Transform;
        (area.Content.AnchorMin, area.Content.AnchorMax, area.Content.Pivot, area.Content.SizeDelta) = (Vector2.up, Vector2.one, Vector2.up, new(0, 5000));
        area.Owner.Active = true;
        // At scale zero the corners of a view fall on one point, so sizes and places measured on
        // the screen are of no use while the dialog opens.
        list.Transform.LocalScale = area.Transform.LocalScale = Vector3.zero;
        Fill(list, 1000);
        for (int i = 1; i <= 5; i++)
        {
            list.Transform.LocalScale = area.Transform.LocalScale = Vector3.one * (i / 5f);
            Step();
        }
        Assert.Equal(("0-5", 0, 0), (Seen(list), list.content!.AnchoredPosition.y, area.Content.AnchoredPosition.y));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Binding_may_fill_the_list_anew(int at)
    {
        var list = MakeList<VerticalScrollView>();
        int done = 0;
        list.InitScrollView(MakeRow(), 50, (index, view) =>
        {
            view.Name = "former";
            // Starts a second fill from inside the first one's binding. The first must then stop:
            // it may add no more views and must not report the second as done.
            if (index == at) list.InitScrollView(MakeRow(), 50, Bind, delayItemTime: 0.1f, cbAfterDelayInit: () => done++);
        }, delayItemTime: 0.1f);
        // Item at comes after (at + 1) * 0.1 s, and the 0.25 s left are enough for two items of
        // the new fill.
        Pass((at + 1) * 0.1f + 0.25f);
        Assert.Equal((2, 0), (list.GetContentCount(), done));
        Pass(0.5f);
        Assert.Equal(("0-5", 1), (Seen(list), done));
    }

    [Fact]
    public void Hidden_list_makes_no_more_views_than_it_needs()
    {
        var list = MakeList<VerticalScrollView>(content =>
        {
            var line = content.AddComponent<LinearLayout>();
            line.Vertical = line.SizeItems = true;
        });
        list.Owner.Active = false;
        Fill(list, 1000);
        // Even hidden, the list stops at the six rows that fill its 300 and doesn't go on through
        // the 1000.
        Assert.Equal(6, list.GetContentCount());
        list.Owner.Active = true;
        Step(2);
        Assert.Equal("0-5", Seen(list));
    }

    [Theory]
    [InlineData("fill")]
    [InlineData("refresh")]
    [InlineData("scroll")]
    public void Binding_may_empty_the_list_or_end_its_dialog(string when)
    {
        foreach (Action<ScrollView> what in (Action<ScrollView>[])[list => list.Clean(), list => EngineObject.DestroyNow(list.Owner)])
        {
            var list = MakeList<VerticalScrollView>();
            bool acts = when == "fill";
            list.InitScrollView(MakeRow(), 100, (index, view) =>
            {
                if (!acts) return;

                // Cleared before the call, so the list is emptied or destroyed once, even if that
                // leads to more binding.
                acts = false;
                what(list);
            });
            // For a refresh or a scroll the first fill has to pass undisturbed, so the binding is
            // armed after it.
            acts = when != "fill";
            if (when == "refresh") list.RefreshCurrent();
            if (when == "scroll") Wheel(-5);
            Step(2);
            // The variable is never set to null; a destroyed object compares equal to null.
            Assert.True(list == null || list.GetContentCount() == 0);
            Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void Scrolls_to_the_end_of_a_last_row_that_has_just_grown()
    {
        var list = MakeList<VerticalScrollView>();
        float last = 50;
        // The binding reads last anew each time, so RefreshCurrent gives row 7 its 200. The
        // content grows from 400 to 550, and the scroll has to reach the new end, not the old one.
        list.InitScrollView(MakeRow(), 8, (index, view) => view.SetSize(1, index == 7 ? last : 50));
        list.JumpToBottom();
        Step(2);
        last = 200;
        list.RefreshCurrent();
        list.ScrollToIndex(7, 2000);
        Pass(1);
        Assert.Equal(1, list.GetPercent());
    }

    [Theory]
    [InlineData("stay", 1)]
    [InlineData("jump", 0)]
    [InlineData("scroll", 0)]
    [InlineData("grow", 0)]
    public void Opens_where_it_was_sent_last_while_hidden(string then, float at)
    {
        var list = MakeList<VerticalScrollView>(content =>
        {
            var rows = content.AddComponent<LinearLayout>();
            (rows.Vertical, rows.SizeItems) = (true, true);
        });
        list.Owner.Active = false;
        // Heights run unevenly, 60, 97, 134 and so on, always below 260, so the end can't be
        // reckoned from the height of one row.
        list.InitScrollView(MakeRow(), then == "grow" ? 1 : 40, (index, view) => view.Owner.GetOrAdd<LayoutElement>().Preferred = new Vector2(400, 60 + index * 37 % 200));
        // A list that has merely grown was sent nowhere and opens at its start. The others are
        // sent to the end first, and the last order wins.
        if (then == "grow") list.TotalCount = 40;
        else list.JumpToBottom();
        if (then == "jump") list.JumpToPercent(0);
        list.Owner.Active = true;
        if (then == "scroll") list.ScrollToIndex(0, 20_000);
        Pass(1);
        Assert.Equal(at, list.GetPercent());
    }

    [Fact]
    public void Fling_slows_down()
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 1000);
        Drag(new Vector2(0, 100), 5);
        list.velocity = new Vector2(0, 1000);
        Pass(1);
        // A second leaves 0.135 of the speed. After five seconds 1000 * 0.135^5 would still be
        // about 0.04, so the exact 0 below asks that so slow a movement is ended.
        Assert.Equal(135, list.velocity.y, 1f);
        Pass(4);
        Assert.Equal(0, list.velocity.y);
    }

    [Theory]
    [InlineData(0, "0-5", 0f)]
    [InlineData(0.5f, "47-52", 0.5f)]
    [InlineData(1.5f, "94-99", 1f)]
    [InlineData(-1, "0-5", 0f)]
    public void Jumps_to_a_part_of_the_way(float percent, string seen, float position)
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 100);
        _bound.Clear();
        // The way is 100 * 50 - 300 = 4700, and half of it, 2350, puts row 47 at the top. Parts
        // outside 0 to 1 count as the nearer end.
        list.JumpToPercent(percent);
        Step();
        Assert.Equal((seen, position), (Seen(list), MathF.Round(list.verticalNormalizedPosition, 4)));
        // A jump binds the rows where it lands and not those it passes over.
        Assert.InRange(_bound.Count, 0, 20);
    }

    [Theory]
    [InlineData(7, "7-12")]
    [InlineData(98, "94-99")]
    [InlineData(99, "94-99")]
    [InlineData(100, "3-8")]
    public void Jumps_to_an_item(int index, string seen)
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 100);
        Wheel(-3);
        list.JumpToIndex(index);
        Pass(1);
        // Items 98 and 99 can't come to the top, as the list ends with 94 to 99 in view. An index
        // of 100 is refused, and the list stays where three notches left it.
        Assert.Equal(seen, Seen(list));
        Assert.Equal(index == 100, Logged.Contains("Warning: invalid index 100"));
    }

    [Fact]
    public void Scrolls_to_an_item_until_a_finger_stops_it()
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 100);
        list.ScrollToIndex(12, 200);
        Pass(1);
        Assert.Equal(200, Passed(list), 8f);
        // Item 12 lies at 12 * 50 = 600, three seconds away at 200 a second.
        Pass(2.1f);
        Assert.Equal(("12-17", 600), (Seen(list), Passed(list)));

        list.ScrollToIndex(97, 200);    // the end of the list comes before
        // A speed of 0 is refused with a warning and must not stop the scroll under way, which
        // goes from 600 to about 800 in the next second.
        list.ScrollToIndex(5, 0);
        Pass(1);
        Assert.Contains("Warning: invalid speed 0", Logged);
        float before = Passed(list);
        Assert.InRange(before, 780, 820);
        Drag(new Vector2(0, 20), 2);
        list.StopMovement();
        Pass(1);
        Assert.Equal(before + 20, Passed(list), 8f);
        list.ScrollToIndex(97, 10000);
        Pass(2);
        Assert.Equal("94-99", Seen(list));
    }

    /// <summary>
    /// How far the list has scrolled in units. It holds for rows of 50 in a view of 300, and for
    /// more than six of them.
    /// </summary>
    static float Passed(ScrollView list) => MathF.Round(list.verticalNormalizedPosition * (list.TotalCount * 50 - 300), 2);

    [Fact]
    public void Follows_its_data()
    {
        var list = MakeList<VerticalScrollView>();
        Fill(list, 0);
        Assert.Equal(0.5f, list.verticalNormalizedPosition);
        // With no items there is no end to go to, and the jump isn't kept for later: the rows that
        // follow open at the start, and one notch shows 1 to 6.
        list.JumpToBottom();
        list.TotalCount = 20;
        Wheel(-1);
        Pass(1);
        Assert.Equal("1-6", Seen(list));

        Wheel(-9);
        Pass(1);
        _bound.Clear();
        list.TotalCount = 12;
        list.RefreshCurrent();
        // Row 10 is the first in view and row 9 is held above it. Views past the new count are
        // dropped, not bound, and this holds before any frame has run.
        Assert.Equal([9, 10, 11], _bound);
        Pass(1);
        // Twelve rows end at 600, so the list has to draw back until 6 to 11 fill the view.
        Assert.Equal("6-11", Seen(list));
        list.TotalCount = 5;
        list.RefreshCurrent();
        Pass(1);
        Assert.Equal("0-4", Seen(list));
        list.TotalCount = 0;
        list.RefreshCurrent();
        Pass(1);
        Assert.Equal("", Seen(list));
        list.TotalCount = 5;
        list.RefreshCurrent();
        Step();
        Assert.Equal("0-4", Seen(list));
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Views_of_the_last_templates_are_gone_and_few_are_spared()
    {
        var list = MakeList<VerticalScrollView>();
        list.Transform.SizeDelta = new Vector2(400, 500);
        int left = 0;
        list.InitScrollView(MakeRow(), 50, Bind, cbDelPool: _ => left++);
        Transform pool = list.Transform.Find("ItemPool")!;
        list.Clean();
        // A height of 500 took ten views. The callback hears of all ten, but the pool keeps no
        // more than six.
        Assert.Equal((10, 6, 0), (left, pool.Count, list.TotalCount));
        Fill(list, 3);
        // Fill brings a new template, for which the spared views are no use, so they must not pile
        // up in the pool.
        Assert.Equal((1, 3), (pool.Count, list.GetContentCount()));
    }

    [Fact]
    public void Fills_item_by_item()
    {
        var list = MakeList<VerticalScrollView>();
        bool done = false;
        list.InitScrollView(MakeRow(), 50, Bind, delayItemTime: 0.1f, cbAfterDelayInit: () => done = true);
        Pass(0.3f);
        // One item comes every 0.1 s. The fill counts as done when the view is full, after six,
        // not after all 50.
        Assert.Equal((3, false), (list.GetContentCount(), done));
        Pass(0.3f);
        Assert.Equal(("0-5", true), (Seen(list), done));
    }

    [Fact]
    public void Endless_list_goes_round()
    {
        var list = MakeList<VerticalScrollView>();
        list.IsCycled = true;
        Fill(list, 10);
        // Two notches back from 0 lead round to 8, 9, 0, 1, 2 and 3.
        Wheel(2);
        Pass(1);
        Assert.Equal("8-3", Seen(list));
        // 28 more make 30 notches back, three whole rounds of ten. The 56 on that follow are five
        // rounds and six rows.
        for (int i = 0; i < 7; i++) Wheel(4);
        Assert.Equal("0-5", Seen(list));
        for (int i = 0; i < 14; i++) Wheel(-4);
        Assert.Equal("6-1", Seen(list));
    }

    [Fact]
    public void Grids_move_by_whole_rows()
    {
        VerticalScrollView grid = MakeGrid(3, 100);
        Assert.Equal("0-8", Seen(grid));
        Wheel(-4);
        // Four notches are 200, two rows of 100, so the first item moves on by 2 * 3.
        Assert.Equal("6-14", Seen(grid));
        grid.JumpToIndex(40);
        Step();
        Assert.Equal("39-47", Seen(grid));
        grid.JumpToBottom();
        Step();
        // 100 items in threes make 34 rows, the last with item 99 alone; the last three rows start
        // at 31 * 3 = 93.
        Assert.Equal("93-99", Seen(grid));
    }

    VerticalScrollView MakeGrid(int columns, float height)
    {
        var grid = MakeList<VerticalScrollView>(content =>
        {
            var layout = content.AddComponent<GridLayout>();
            (layout.CellSize, layout.Constraint, layout.ConstraintCount) = (new Vector2(100, height), GridConstraint.Columns, columns);
        });
        grid.InitScrollView(MakeRow(100, height), 100, Bind);
        Step();
        return grid;
    }

    [Theory]
    [InlineData(1, 100, 30, "28-30")]
    [InlineData(3, 100, 30, "24-32")]    // the first of its row
    [InlineData(3, 100, 32, "24-32")]
    [InlineData(3, 100, 8, "0-8")]       // seen already
    [InlineData(1, 400, 30, "30-30")]    // higher than the view
    public void Item_that_is_moved_to_comes_last_in_the_view(int columns, float height, int index, string seen)
    {
        VerticalScrollView grid = MakeGrid(columns, height);
        // Moves no farther than needed to show the whole row of the item: 30 of a grid of three is
        // in row 10, and rows 8 to 10 fill the view.
        grid.HandleMove(index);
        Step();
        Assert.Equal(seen, Seen(grid));
    }

    [Fact]
    public void Horizontal_grid_takes_the_rows_that_fit()
    {
        var grid = MakeList<HorizontalScrollView>(content =>
        {
            var layout = content.AddComponent<GridLayout>();
            (layout.CellSize, layout.Spacing) = (new Vector2(90, 90), new Vector2(10, 10));
        });
        // Lets the grid reckon its rows from the height: 3 * 90 + 2 * 10 = 290 fits into 300, a
        // fourth row doesn't. Four columns in 400 make 12 items.
        grid.SelfAdaptionGridContent = true;
        grid.InitScrollView(MakeRow(90, 90), 100, Bind);
        Step();
        Assert.Equal(("0-11", 3), (Seen(grid), grid.contentConstraintCount));
        var places = grid.content!.Find("4")!.LocalPosition;
        for (int i = 0; i < 5; i++) Wheel(-4);    // 200 units each: two columns
        Assert.Equal("30-41", Seen(grid));
        // 4 and 34 are both second in their column, since ten columns of three lie between them,
        // so scrolling must not change their height.
        Assert.Equal(places.y, grid.content.Find("34")!.LocalPosition.y);
    }

    [Theory]
    [InlineData("jump", "20-25")]
    [InlineData("scroll", "20-25")]
    [InlineData("hide", "0-5")]
    public void Delayed_fill_that_is_cut_short_leaves_a_working_list(string how, string seen)
    {
        var list = MakeList<VerticalScrollView>();
        list.InitScrollView(MakeRow(), 100, Bind, delayItemTime: 0.1f);
        Pass(0.3f);
        if (how == "jump") list.JumpToIndex(20);
        if (how == "scroll") list.ScrollToIndex(20, 5000);
        // Off and on again without a frame between; the fill has to be completed all the same.
        if (how == "hide") (list.Owner.Active, list.Owner.Active) = (false, true);
        Pass(1);
        Assert.Equal(seen, Seen(list));

        // One more notch shows that the list still scrolls and makes rows after the fill was cut
        // short.
        Wheel(-1);
        Assert.Equal(how == "hide" ? "1-6" : "21-26", Seen(list));
    }

    [Fact]
    public void Placed_content_needs_a_bar_and_gives_way_to_data()
    {
        var list = MakeList<VerticalScrollView>();
        SceneObject row = MakeRow();
        for (int i = 0; i < 20; i++) EngineObject.Copy(row, list.content).Active = true;
        // The template lies among the placed rows, so clearing them for the data must not destroy
        // it before it's copied.
        row.Transform.SetParent(list.content, false);
        Step(2);
        Assert.True(list.vScrollingNeeded);

        list.InitScrollView(row, 3, Bind);
        Step(2);
        // Three rows take 150 of 300, so the bar is no longer needed.
        Assert.Equal(("0-2", false), (Seen(list), list.vScrollingNeeded));
    }

    [Fact]
    public void Drag_clicks_no_row_and_a_press_stops_the_fling()
    {
        var list = MakeList<VerticalScrollView>();
        int clicks = 0;
        SceneObject row = MakeRow();
        row.AddComponent<Button>();
        list.InitScrollView(row, 100, (_, view) => view.Owner.GetComponent<Button>()!.Clicked.Add(() => clicks++));
        Step();

        // From -125 to 100 the finger stays inside the view, which reaches from -150 to 150.
        Touch(Phase.Began, 0, -125);
        for (int y = -100; y <= 100; y += 25) Touch(Phase.Moved, 0, y);
        // Lifted without a rest, so the list keeps its speed; the next touch must take it away at
        // once, before it moves or lifts.
        Touch(Phase.Ended, 0, 100);
        Assert.Equal(0, clicks);
        Assert.NotEqual(0, list.velocity.y);

        Touch(Phase.Began, 0, 0);
        Assert.Equal(0, list.velocity.y);
    }
}
