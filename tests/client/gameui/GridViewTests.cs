/*
 * Covers the scrolling lists: the recycling grid, the single column, the plain and item views, and
 * the carousel. Helpers build a list of 500 by 300 with a Scroller and a cell template, and Fill
 * activates the grid before it hands over the item count and callbacks. Those callbacks write
 * "show", "hide" and "showed" lines into _heard, and Show also names the cell after its item, so
 * tests can follow which item a reused cell carries. Input comes through touches, stick pushes or
 * direct InputCallback calls, and results are read from positions, selection and active cells.
 */
using Engine;
using Q7B3.UI;
using VTPublic.UI;

namespace ClientTests;

public sealed class GridViewTests : GamepadTest
{
    readonly List<string> _heard = [];

    T MakeList<T>(float width = 500, float height = 300) where T : Component
    {
        T list = Make<T>("List");
        list.Transform.SizeDelta = new(width, height);
        list.Owner.AddComponent<Scroller>();
        return list;
    }

    SceneObject MakeCell() => Make<CanvasGroup>("Cell").Owner;

    B3ScrollGridView MakeGrid(float delay = 0)
    {
        B3ScrollGridView grid = MakeList<B3ScrollGridView>();
        (grid.cellPrefab, grid.spacing, grid.startAxisSpacing, grid.cellDisplayDelay) = (MakeCell(), 10, 10, delay);
        return grid;
    }

    void Fill(B3ScrollGridView grid, int count)
    {
        grid.Owner.Active = true;
        grid.InitScrollView(count, null, Show, (index, _) => _heard.Add($"hide {index}"), null, 0, () => _heard.Add("showed"), false);
    }

    void Show(int index, Transform cell, bool first) => _heard.Add(cell.Name = $"show {index}");

    /// <summary>
    /// Counts inactive cells as well, so it gives the size of the pool and not what is visible.
    /// Calls to FindAllBelow without the argument count the active ones.
    /// </summary>
    static int Instances(Component list) => list.Owner.FindAllBelow<CanvasGroup>(inactive: true).Count;

    [Fact]
    public void Thousand_items_live_in_the_cells_that_are_in_view()
    {
        B3ScrollGridView grid = MakeGrid();
        int bottom = 0;
        grid.SetOnBottomCellIndexChangeCallback(index => bottom = index);
        Fill(grid, 1000);
        Step();
        // Cells are 100 wide with gaps of 10, so four take 430 of the 500 and a fifth would need
        // 540. Rows start at 0, 110 and 220, so three of them touch the height of 300, which makes
        // 12 cells with item 11 as the last.
        Assert.Equal((4, 12, 11), (grid.startAxisCellCount, Instances(grid), bottom));
        // Item 5 stands in column 1 of row 1. Columns are centred on -165, -55, 55 and 165, and
        // rows go down from 100 in steps of 110.
        Assert.Equal(0, Vector3.Distance(new(-55, -10), grid.GetTransByIndex(5)!.LocalPosition), 0.01f);

        Touch(Phase.Began, 0, -140);
        for (int y = -120; y <= 140; y += 20) Touch(Phase.Moved, 0, y);
        // A reused cell is told that its old item hides before it is given the new one, here 16 in
        // place of 0.
        Assert.Equal(["hide 0", "show 16"], _heard.SkipWhile(line => line != "hide 0").Take(2));
        Assert.Equal(("show 17", null), (grid.GetTransByIndex(17)!.Name, grid.GetTransByIndex(1)));

        float dropped = grid.scroller.Position;
        Touch(Phase.Ended, 0, 140);
        Pass(3);
        // The grid coasts on after the finger has left it.
        Assert.True(grid.scroller.Position > dropped + 1);

        grid.JumpTo(999, Alignment.Upper);
        // The pool grew from 12 to 16 because four rows can be partly in view during scrolling,
        // and the far jump adds no more.
        Assert.Equal((999, 16), (bottom, Instances(grid)));
        // Item 999 is in the last row, so it cannot be brought to the top. The jump stops at the
        // end, where that row sits at the bottom edge: -150 + 50 = -100.
        Assert.Equal(-100, grid.GetTransByIndex(999)!.LocalPosition.y, 0.01f);

        grid.RefreshCurrent(3);
        Assert.Equal(3, grid.Owner.FindAllBelow<CanvasGroup>().Count);
    }

    [Fact]
    public void Cells_appear_one_by_one_with_every_filling()
    {
        B3ScrollGridView grid = MakeGrid(delay: 0.02f);
        for (int filling = 0; filling < 2; filling++)
        {
            Fill(grid, 5);
            // Drops what the filling itself reported, such as the hiding of the earlier cells, so
            // that the frames below are counted from nothing.
            _heard.Clear();
            for (int frame = 1; frame <= 6; frame++)
            {
                Step();
                // One cell appears per frame up to five. The sixth frame adds nothing, and
                // "showed" arrives only in the seventh.
                Assert.Equal((Math.Min(frame, 5), Math.Min(frame, 5)), (_heard.Count, grid.Owner.FindAllBelow<CanvasGroup>().Count));
            }
            Step();
            Assert.Equal(["show 0", "show 1", "show 2", "show 3", "show 4", "showed"], _heard);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.02f)]
    public void Cell_that_appears_may_fill_its_grid_anew(float delay)
    {
        B3ScrollGridView grid = MakeGrid(delay);
        grid.Owner.Active = true;
        // The first cell shown starts a new filling from inside the old one. The old one must then
        // stop, or its remaining items would be added to the seven; this is tried both at once and
        // spread over frames.
        grid.InitScrollView(100, (_, _, _) => grid.InitScrollView(7, Show));
        Pass(1);
        Assert.Equal(7, grid.Owner.FindAllBelow<CanvasGroup>().Count);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.02f)]
    public void Cell_that_fails_hides_no_other(float delay)
    {
        B3ScrollGridView grid = MakeGrid(delay);
        grid.Owner.Active = true;
        grid.InitScrollView(4, (index, cell, first) =>
        {
            // The exception must stay with its own cell, so items 2 and 3 still have to be shown.
            if (index == 1) throw new InvalidOperationException("no data");
            Show(index, cell, first);
        });
        Pass(1);
        Assert.Equal(["show 0", "show 2", "show 3"], _heard);
    }

    [Fact]
    public void Adapted_cells_fill_the_row()
    {
        B3ScrollGridView grid = MakeGrid();
        grid.cellPrefab!.Transform.SizeDelta = new(200, 100);
        grid.sizeAdaption = new() { Enabled = true, count = 4 };
        Fill(grid, 8);
        // Four cells share 500 less three gaps of 10, which gives 117.5 each. The height keeps the
        // template's ratio of 2 to 1, so it is 58.75.
        Assert.Equal(0, Vector2.Distance(new(117.5f, 58.75f), grid.GetTransByIndex(7)!.SizeDelta), 0.01f);
    }

    [Theory]
    [InlineData(50, 1)]
    [InlineData(700, 6)]
    public void Another_width_regroups_the_items(float width, int columns)
    {
        B3ScrollGridView grid = MakeGrid();
        Fill(grid, 100);
        grid.Transform.SizeDelta = new(width, 300);
        Step();
        Assert.Equal(3 * columns, grid.Owner.FindAllBelow<CanvasGroup>().Count);
        // The item whose index equals the column count is the first of the second row, which is
        // centred at -10.
        Assert.Equal(-10, grid.GetTransByIndex(columns)!.LocalPosition.y, 0.01f);
    }

    [Theory]
    [InlineData(50)]
    [InlineData(250)]
    [InlineData(700)]
    public void Each_item_is_told_once_that_it_is_new_whatever_the_width_becomes(float width)
    {
        B3ScrollGridView grid = MakeGrid(delay: 0.02f);
        grid.Owner.Active = true;
        List<int> first = [];
        grid.InitScrollView(100, (index, _, isFirst) => first.AddRange(isFirst ? [index] : []));
        // Six frames are too few for all cells to have appeared, so the width changes in the
        // middle of the wave.
        Step(6);
        grid.Transform.SizeDelta = new(width, 300);
        Pass(1);
        // No index may occur twice, and the next line makes sure that no visible item was left
        // out.
        Assert.Equal(first.Order().Distinct(), first.Order());
        Assert.Equal(grid.GetGridCells().Where(cell => cell.IsVisible).Select(cell => cell.Index).Except(first), []);
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(39, 1)]      // the new items follow there
    public void Data_that_change_leave_a_pulled_grid_under_the_finger(int from, int way)
    {
        B3ScrollGridView grid = MakeGrid();
        Fill(grid, 40);
        grid.JumpTo(from, Alignment.Upper);
        float end = grid.scroller.Position;
        Touch(Phase.Began, 0, -140 * way);
        for (int y = -120; y <= 140; y += 20) Touch(Phase.Moved, 0, y * way);
        float pulled = grid.scroller.Position;
        // The pull has to be outside the range first, otherwise the refresh below would have
        // nothing to disturb.
        Assert.InRange((pulled - end) * way, 0.5f, 1.5f);

        grid.RefreshCurrent(60);
        Step();
        Assert.Equal(pulled, grid.scroller.Position);
        Touch(Phase.Moved, 0, 141 * way);
        // One more unit of finger movement may shift the grid only a little. A larger jump would
        // mean that the drag was measured anew against the changed range.
        Assert.Equal(pulled, grid.scroller.Position, 0.02f);
    }

    [Fact]
    public void Stick_moves_by_rows_and_leaves_at_the_edge()
    {
        B3ScrollGridView grid = MakeGrid();
        PubButton neighbour = Make<PubButton>("Neighbour", new(-400, 0));
        SceneObject hint = Make<CanvasGroup>("Hint").Owner;
        (grid.bindUpBtn, grid.bindDownBtn, grid.bindLeftBtn, grid.attachObjects) = (BindBtn.LeftStickUp, BindBtn.LeftStickDown, BindBtn.LeftStickLeft, [hint]);
        (grid.stickController.ResponeLeftStick, grid.stickController.LeftSelectable) = (true, neighbour.Owner);
        UIGroup group = Make<UIGroup>("Group", new(500, 0));
        (group.uiGameObjects, group.defaultSelectedUI) = ([grid.Owner, neighbour.Owner], grid.Owner);
        neighbour.Owner.Active = true;
        Fill(grid, 1000);
        group.Owner.Active = true;
        Step();
        // Attached objects are hidden while no gamepad is plugged in.
        Assert.False(hint.Active);

        PlugIn();
        Assert.True(hint.Active);
        Flick(Vector2.down, 3);
        // Each push down adds one row of four: 4, 8, 12. The grid scrolls along and brings that
        // row to the middle, at height 0.
        Assert.Equal(12, grid.GetSelectIndex());
        Assert.Equal(0, grid.GetTransByIndex(12)!.LocalPosition.y, 0.01f);

        Flick(Vector2.up, 3);
        Flick(Vector2.left, 1);
        // A push left in column 0 has no cell to go to, so the focus moves to the neighbour while
        // the grid keeps its index.
        Assert.Equal((0, neighbour.Owner), (grid.GetSelectIndex(), Events.Selected));
    }

    [Fact]
    public void Selection_stays_inside_a_grid_that_shrinks()
    {
        B3ScrollGridView grid = MakeGrid();
        (grid.bindUpBtn, grid.bindLeftBtn, grid.bindRightBtn) = (BindBtn.DPadUp, BindBtn.DPadLeft, BindBtn.DPadRight);
        List<int> marked = [];
        grid.Owner.Active = true;
        grid.InitScrollView(100, null, (index, _, selected) => { if (selected) marked.Add(index); }, 50, null, select: true);
        int After(params string[] keys)
        {
            foreach (string key in keys) grid.InputCallback(key, PressEvent.WasPressed);
            return grid.GetSelectIndex();
        }

        grid.RefreshCurrent(10);
        // Item 50 is gone, so the selection falls back to the last of the ten, and the selection
        // callback is told about it.
        Assert.Equal((9, 9), (grid.GetSelectIndex(), marked[^1]));
        // From 9, left gives 8 and right 9. A further right stays at 9, and up goes back one row
        // of four to 5.
        Assert.Equal([8, 9, 9, 5], new[] { After(EventDef.DPadLeft), After(EventDef.DPadRight), After(EventDef.DPadRight), After(EventDef.DPadUp) });

        grid.RefreshCurrent(0);     // as it does while the next data are on their way
        grid.RefreshCurrent(20);
        // The selection of 5 outlives the empty grid, so one step to the right gives 6.
        Assert.Equal(6, After(EventDef.DPadRight));
    }

    [Fact]
    public void Held_key_repeats_after_a_hundred_reports_and_then_every_thirty()
    {
        B3ScrollGridView grid = MakeGrid();
        (grid.bindRightBtn, grid.eventType) = (BindBtn.DPadRight, [PressEvent.WasPressed, PressEvent.IsPressed]);
        Fill(grid, 100);

        grid.InputCallback(EventDef.DPadRight, PressEvent.WasPressed);
        // The delay is counted in calls and not in seconds. Calls that do not move the selection
        // return false.
        Assert.Equal([100, 130, 160], Enumerable.Range(1, 170).Where(_ => grid.InputCallback(EventDef.DPadRight, PressEvent.IsPressed)).ToArray());
        // The press and three repeats make four moves, which also shows that right goes on from
        // the end of a row into the next one.
        Assert.Equal(4, grid.GetSelectIndex());
    }

    [Fact]
    public void Cells_in_view_are_called_in_turn_and_a_second_call_ends_the_first()
    {
        B3ScrollGridView grid = MakeGrid();
        Fill(grid, 1000);
        List<int> called = [];
        grid.DelayCallAllCell((index, _) => called.Add(index), 0.1f);
        Pass(0.26f);
        grid.DelayCallAllCell((index, _) => called.Add(index), 0.1f);
        Pass(3);
        // Calls fall at 0, 0.1 and 0.2 seconds, so three are made before the second round starts
        // again at 0. It then runs through the 12 cells in view.
        Assert.Equal([0, 1, 2, .. Enumerable.Range(0, 12)], called);
    }

    [Fact]
    public void Keys_move_a_plain_view_by_its_step()
    {
        B3VerticalScrollView view = Make<B3VerticalScrollView>("List");
        Transform content = view.content = new SceneObject("Content", view.Transform).Transform;
        // Anchored and pivoted at its top, the content grows downwards, so its position does not
        // depend on its height.
        content.AnchorMin = content.AnchorMax = content.Pivot = new(0.5f, 1);
        content.Owner.AddComponent<LinearLayout>().Vertical = true;
        content.Owner.AddComponent<SizeFitter>().FitHeight = true;
        new SceneObject("Text", content).AddComponent<LayoutElement>().Preferred = content[0].SizeDelta = new(100, 1000);
        (view.bindDownBtn, view.bindUpBtn, view.Owner.Active) = (BindBtn.DPadDown, BindBtn.DPadUp, true);
        Pass(1);
        float start = content.Position.y;

        string[] keys = [EventDef.DPadDown, EventDef.DPadDown, EventDef.DPadDown, EventDef.DPadUp, EventDef.A];
        // The four arrow presses are taken and A is handed back, because it is bound to nothing
        // here.
        Assert.Equal(4, keys.Count(key => view.InputCallback(key, PressEvent.WasPressed)));
        Pass(1);
        // Three steps down and one up leave two, so a step is 10.
        Assert.Equal(start + 20, content.Position.y, 0.01f);
    }

    void Flick(Vector2 way, int times)
    {
        for (int i = 0; i < times; i++)
        {
            Push(way);
            // The stick returns to the middle after each push, so that the next one counts as a
            // new push and not as the same one held.
            Push(Vector2.zero, 0.2f);
        }
    }

    [Fact]
    public void Column_takes_up_its_wave_after_it_was_hidden()
    {
        B3ScrollRect list = MakeList<B3ScrollRect>();
        (list.cellPrefab, list.bindDownBtn, list.Owner.Active) = (MakeCell(), BindBtn.DPadDown, true);
        list.InitScrollView(4, Show);
        Step();
        list.Owner.Active = false;
        list.Owner.Active = true;
        Pass(0.2f);
        // Hiding the list interrupts the wave after its start. It has to go on from there, without
        // showing an item twice.
        Assert.Equal(["show 0", "show 1", "show 2"], _heard);

        for (int i = 0; i < 5; i++) list.InputCallback(EventDef.DPadDown, PressEvent.WasPressed);
        // Five presses stop at the last of four items. Three are in view at once, so the list can
        // scroll by just one item and ends at 1.
        Assert.Equal((3, 1f), (list.Context.SelectedIndex, list.scroller.Position));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Item_view_walks_to_its_last_item_and_hands_it_keys(bool recycles)
    {
        B3VerticalScrollItemView view = Make<B3VerticalScrollItemView>("List");
        Transform content = view.content = new SceneObject("Content", view.Transform).Transform;
        content.AnchorMin = content.AnchorMax = content.Pivot = new(0.5f, 1);
        content.Owner.AddComponent<LinearLayout>().Vertical = true;
        content.Owner.AddComponent<SizeFitter>().FitHeight = true;
        (view.Transform.SizeDelta, view.bindDownBtn) = (new(100, 250), BindBtn.DPadDown);

        SceneObject item = Make<UIGroup>("Item").Owner;
        item.AddComponent<LayoutElement>().Preferred = new(100, 100);
        // Without recycling the items are placed by hand before the view is activated; with it,
        // InitScrollView makes them from the template. Both ways end with names of the form "show
        // n", so the checks below serve for both.
        for (int i = 0; i < 8 && !recycles; i++) EngineObject.Copy(item, content).Active = true;
        for (int i = 0; i < content.Count; i++) content[i].Name = $"show {i}";
        view.Owner.Active = true;
        if (recycles) view.InitScrollView(item, 8, (index, cell) => Show(index, cell, false));
        Step(2);

        for (int i = 0; i < 9; i++)
        {
            view.InputCallback(EventDef.DPadDown, PressEvent.WasPressed);
            Pass(0.6f);
        }
        Assert.NotNull(view.GetSelectUIControl());
        Transform selected = view.GetSelectGameObject()!.Transform;
        Assert.Equal("show 7", selected.Name);
        // The last item rests on the lower edge of a view 250 high: -125 plus half of its height
        // of 100 is -75.
        Assert.Equal(-75, view.Transform.PointToLocal(selected.Position).y, 1f);

        view.JumpToBottom();
        Assert.Null(view.GetSelectGameObject());
    }

    [Fact]
    public void Carousel_brings_each_item_to_the_top_once()
    {
        B3ScrollViewDeepControll view = MakeList<B3ScrollViewDeepControll>(900, 320);
        (view.scroller.Direction, view.scroller.Snap) = (ScrollDirection.Horizontal, true);
        view.cellPrefab = MakeCell();
        view.cellSize = new(300, 300);
        // The padding is one cell wide at both ends, so the first and last items can reach the
        // middle of the view.
        view.paddingHead = 300;
        view.paddingTail = 300;
        view.cellDisplayDelay = 0;
        view.curve = new(new() { Value = 0.5f, OutSlope = 1 }, new() { Time = 0.5f, Value = 1, InSlope = 1, OutSlope = -1 }, new() { Time = 1, Value = 0.5f, InSlope = -1 });
        new SceneObject("MaskImage", view.cellPrefab.Transform).AddComponent<B3Image>();
        view.Owner.Active = true;
        view.InitScrollView(8, null, (index, _) => _heard.Add($"top {index}"), null, () => _heard.Add("start"), () => _heard.Add("end"), null);

        view.ScrollTo(3, 0.5f);
        Pass(1);
        // The items passed on the way are reported too, each of them once, between the start and
        // end callbacks.
        Assert.Equal(["start", "top 1", "top 2", "top 3", "end"], _heard);
        Transform left = view.GetTransByIndex(2)!, top = view.GetTransByIndex(3)!, right = view.GetTransByIndex(4)!;
        // A cell travels from -600 to 600 across the view, so -300 is a quarter of the way, where
        // the curve gives 0.75. The mask takes the rest, 0.25, as its opacity.
        Assert.Equal((0.75f, new Vector3(-300, 2.5f), 0.25f), (left.LocalScale.x, left.LocalPosition, left.Child<Image>("MaskImage").Color.a));
        // A later sibling is drawn over earlier ones, so the item in the middle covers its
        // neighbours.
        Assert.True(top.Parent!.Index > Math.Max(left.Parent!.Index, right.Parent!.Index));
    }
}
