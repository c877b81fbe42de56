/*
 * Each seed builds one random list, fills it and performs forty random actions on it, while a
 * model predicts in _passed where the window should be. Next runs a frame and checks the views
 * held at that moment; CheckPlace compares the place itself once the list has come to rest. Where
 * an action's outcome can't be predicted, _passed becomes null, and CheckPlace later takes the
 * actual place as the new start. Views carry their item index as name, which ties what is on
 * screen to the model.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

/// <summary>Lists of every kind, driven at random, against a plain model: rows under a window that has moved on so far.</summary>
public sealed class RandomListTests : DrivenList
{
    const float RowLength = 50, Width = 400;

    ScrollView _list = null!;
    SceneObject _row = null!;
    Sized _sized;
    int _columns, _count;
    /// <summary>
    /// _view is the window's length along the scroll axis, so the same sums serve vertical and
    /// horizontal lists.
    /// </summary>
    float _spacing, _view;
    float? _passed;     // how far the window has moved on, where that is known

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Shows_what_its_place_says(int seed)
    {
        Luck = new Random(seed);
        Make();
        Fill();
        for (int i = 0; i < 40; i++)
        {
            Act();
            // Two times in three the list gets 150 frames to settle before its place is checked.
            // Otherwise the next action comes after none to three frames, perhaps in mid-movement;
            // the prediction then survives only if the list already stands exactly there, within
            // its range, and no scroll was the last action.
            bool rests = Luck.Next(3) > 0;
            for (int frame = rests ? 150 : Luck.Next(4); frame > 0; frame--) Next();
            if (rests) CheckPlace();
            else if (_passed > Last || _passed != ActualPassed || Done[^1].StartsWith("Scroll", StringComparison.Ordinal)) _passed = null;
        }
        CheckLog();
    }

    /// <summary>Who gives a row its length: the template, or the binding, which knows the item.</summary>
    enum Sized { ByTemplate, ByBinding, ByLayout, ByFitter }

    void Make()
    {
        IsVertical = Luck.Next(3) > 0;
        _columns = Luck.Next(3) == 0 ? Luck.Next(2, 5) : 1;
        // Lists several abreast keep the fixed cell size of their grid, so only single ones vary
        // in how rows are sized.
        _sized = _columns == 1 ? (Sized)Luck.Next(4) : Sized.ByTemplate;
        _spacing = Luck.Next(2) * 10;
        _list = IsVertical ? Make<VerticalScrollView>("List") : Make<HorizontalScrollView>("List");
        _list.IsCycled = _columns == 1 && Luck.Next(5) == 0;
        if (Luck.Next(4) == 0) _list.movementType = ScrollView.MovementType.Clamped;
        var content = new SceneObject("Content", _list.Transform);
        (content.Transform.AnchorMin, content.Transform.AnchorMax) = IsVertical ? (Vector2.up, Vector2.one) : (Vector2.zero, Vector2.up);
        (content.Transform.Pivot, content.Transform.SizeDelta) = (Vector2.up, Vector2.zero);
        if (_columns > 1)
        {
            var grid = content.AddComponent<GridLayout>();
            (grid.Constraint, grid.ConstraintCount) = (IsVertical ? GridConstraint.Columns : GridConstraint.Rows, _columns);
            (grid.CellSize, grid.Spacing) = (new Vector2(RowLength, RowLength), new Vector2(_spacing, _spacing));
        }
        else
        {
            var line = content.AddComponent<LinearLayout>();
            (line.Vertical, line.Spacing, line.SizeItems) = (IsVertical, _spacing, _sized == Sized.ByLayout);
        }
        var fitter = content.AddComponent<SizeFitter>();
        (fitter.FitWidth, fitter.FitHeight) = (!IsVertical, IsVertical);
        (_list.content, _list.horizontal, _list.vertical, _list.scrollSensitivity) = (content.Transform, !IsVertical, IsVertical, 30);
        Resize();
        _list.Owner.Active = true;

        _row = new SceneObject("Row", Canvas.Transform) { Active = false };
        _row.AddComponent<Image>();
        _row.Transform.SizeDelta = IsVertical && _columns == 1 ? new Vector2(Width, RowLength) : new Vector2(RowLength, RowLength);
        if (_sized != Sized.ByFitter) return;

        _row.AddComponent<LayoutElement>().Preferred = _row.Transform.SizeDelta;
        _row.AddComponent<SizeFitter>().FitWidth = _row.GetComponent<SizeFitter>()!.FitHeight = true;
    }

    void Bind(int index, Transform view)
    {
        // ActualPassed and Next parse this name back to learn which item a view shows.
        view.Name = Names[index];
        if (_sized == Sized.ByBinding) view.SetSize(IsVertical ? 1 : 0, LengthOf(index));
        else if (_sized != Sized.ByTemplate) view.Owner.GetComponent<LayoutElement>()!.Preferred = IsVertical ? new(Width, LengthOf(index)) : new(LengthOf(index), RowLength);
    }

    static readonly float[] Lengths = [30, 210, 75, 165, 120];

    float LengthOf(int index) => _sized == Sized.ByTemplate ? RowLength : Lengths[index % Lengths.Length];

    /// <summary>How far the window has moved on when a row is its first.</summary>
    float StartAt(int row)
    {
        // Rows of one length need only a product. The others repeat in groups of five that add up
        // to 600: row 7 with spacing 10 starts at 600 for the full group, plus 30 + 210 for two
        // more rows, plus 7 * 10 for the gaps, which is 910.
        if (_sized == Sized.ByTemplate) return row * RowStep;

        int rest = row % Lengths.Length;
        return (row - rest) / Lengths.Length * Lengths.Sum() + Lengths.Take(rest).Sum() + row * _spacing;
    }

    void Fill()
    {
        _count = AnyCount();
        // With a negative delay the views must be there at once; otherwise they come in over time,
        // and the checks for holes and place are relaxed.
        float delay = Luck.Next(4) == 0 ? 0.05f : -1;
        Note($"{(IsVertical ? "vertical" : "horizontal")}{(_list.IsCycled ? " endless" : "")} {_list.movementType}, {_columns} abreast, {_count} items, sized {_sized}, {_spacing} between, delay {delay}");
        _list.InitScrollView(_row, _count, Bind, null, delay);
        _passed = _list.IsCycled && _count == 1 ? null : 0;
    }

    void Resize()
    {
        _view = Luck.Next(60, 600);
        Note($"view of {_view}");
        _list.Transform.SizeDelta = IsVertical ? new Vector2(Width, _view) : new Vector2(_view, 300);
    }

    /// <summary>
    /// Rounds up, so a partly filled row counts: 7 items, 3 abreast, make (7 + 2) / 3 = 3 rows.
    /// </summary>
    int Rows => (_count + _columns - 1) / _columns;

    float RowStep => RowLength + _spacing;

    /// <summary>How far the window can move on.</summary>
    float Last => Math.Max(0, StartAt(Rows) - _spacing - _view);

    void Act()
    {
        // Falls back to 0 for an empty list; the cases that need an item have guards, and when a
        // guard fails this round does nothing.
        int item = _count > 0 ? Luck.Next(_count) : 0;
        switch (Luck.Next(14))
        {
            case 0: Fill(); break;
            case 1: Resize(); break;
            case 2 or 3:
                _count = CountNear(_count);
                Note($"{_count} items");
                _list.TotalCount = _count;
                _list.RefreshCurrent();
                // A new count changes the length of a full round, so the old place says nothing
                // for an endless list. Otherwise _passed stays, and CheckPlace clamps it if the
                // list got shorter.
                if (_list.IsCycled) _passed = null;
                break;
            case 4:
                float notches = Wheel();
                // Thirty is the scroll sensitivity set in Make. If _passed is null, it stays null
                // through this sum, as it does after a drag.
                if (_list.DelayCreateItemTime < 0) _passed -= notches * 30;
                break;
            case >= 5 and <= 7: _passed += Drag(); break;
            case 8 when _count > 0:
                Note($"JumpToIndex {item}");
                _list.JumpToIndex(item);
                // A jump goes back to an earlier row until the rows from there on fill the window.
                // With ten rows of 50, no spacing and a view of 170, item 8 leads to row 6, at
                // 300, as the rows from 7 on cover only 150. The last item goes to the very end
                // instead, here 330.
                int row = item / _columns;
                while (!_list.IsCycled && row > 0 && StartAt(Rows) - StartAt(row) < _view) row--;
                _passed = item < _count - 1 ? StartAt(row) : _list.IsCycled ? null : Last;
                break;
            case 9:
                Note("JumpToBottom");
                _list.JumpToBottom();
                _passed = _list.IsCycled ? null : Last;
                break;
            case 10 when !_list.IsCycled:
                float part = Luck.Next(5) / 4f;
                Note($"JumpToPercent {part}");
                _list.JumpToPercent(part);
                // Below 10,000 a ten thousandth is less than one unit, which CheckPlace tolerates.
                _passed = _sized == Sized.ByTemplate && Last < 10_000 ? part * Last : null;       // it may stay where it is within a ten thousandth
                break;
            case 11 when _count > 0 && !_list.IsCycled:
                float speed = Luck.Next(2) == 0 ? 100_000 : 5000;
                Note($"ScrollToIndex {item} at {speed}");
                _list.ScrollToIndex(item, speed);
                float target = Math.Min(StartAt(item / _columns), Last);
                // The target is expected only if two seconds at this speed would reach it and it
                // lies less than ninety views away. At 5000 and a view of 100, the distance must
                // be below 9000.
                _passed = speed * 2 > Math.Abs(target - ActualPassed) && Math.Abs(target - ActualPassed) < _view * 90 ? target : null;
                break;
            case 12: HideAndShow(_list.Owner); break;
            case 13:
                Note("RefreshCurrent");
                _list.RefreshCurrent();
                break;
        }
    }

    readonly Vector3[] _corners = new Vector3[4];

    /// <summary>Where a view begins, counted from the start of the window.</summary>
    float StartOf(Transform view)
    {
        // Corner 1 is the upper left one, where a view begins in both directions. With y pointing
        // up and the list's origin at its centre, a view of 300 gives 0 for an edge at y 150 and
        // -20 for one at 170, which is 20 above the window.
        view.GetCorners(_corners);
        Vector3 start = _list.Transform.PointToLocal(_corners[1]);
        return IsVertical ? _view / 2 - start.y : start.x + _view / 2;
    }

    /// <summary>
    /// Compares where the first view's row belongs with where it is seen: row 6 with a step of 60
    /// belongs at 360, and seen at -20 it means the window has moved on by 380. Without views it
    /// counts as 0.
    /// </summary>
    float ActualPassed => _list.GetContentCount() == 0 ? 0 : StartAt(int.Parse(_list.content![0].Name) / _columns) - StartOf(_list.content[0]);

    void Fail(string what)
        => Assert.Fail($"{what}; sized {_sized}, view of {_view}; {string.Join("; ", Done.TakeLast(8))}; views {string.Join(' ', Enumerable.Range(0, _list.GetContentCount()).Select(i => $"{_list.content![i].Name}@{StartOf(_list.content[i]):0.#}").Take(60))}");

    /// <summary>Holds in every frame: rows follow each other without a hole, up to the ends of the data.</summary>
    protected override void Next()
    {
        Step();
        int held = _list.GetContentCount();
        if (_list.TotalCount == 0 || held == 0)
        {
            if (held > 0) Fail("views without items");
            if (_list.TotalCount > 0 && _list.DelayCreateItemTime < 0) Fail("items without views");
            return;
        }
        Transform first = _list.content![0], last = _list.content[held - 1];
        int start = int.Parse(first.Name), end = int.Parse(last.Name);
        // Endless lists are exempt, since their indexes start over at 0 after the last item.
        if (!_list.IsCycled && end - start != held - 1) Fail("not in a row");
        // For a view of 300 and a step of 60 this allows 13 views in a single column, or 26 where
        // lengths vary, as rows may then be as short as 30.
        if (held > (_view / RowStep + 8) * _columns * (_sized == Sized.ByTemplate ? 1 : 2)) Fail("too many views");
        if (_list.DelayCreateItemTime >= 0) return;
        // A gap of up to one spacing is legitimate, since the neighbouring row then lies wholly
        // outside the window; the half unit absorbs rounding.
        if (StartOf(first) > _spacing + 0.5f && (start > 0 || _list.IsCycled)) Fail("hole at the start");
        if (StartOf(last) + LengthOf(end) < _view - _spacing - 0.5f && (end < _count - 1 || _list.IsCycled)) Fail("hole at the end");
    }

    void CheckPlace()
    {
        // With delayed views no place is predicted, so the check below only asks that the list
        // stays within its range.
        if (_list.DelayCreateItemTime >= 0) _passed = null;

        float actual = ActualPassed;
        if (_count > 0 && _list.IsCycled)
        {
            // Places a full round apart look the same, so the distance is taken modulo the round
            // and measured both ways: 0 against 1199.5 with a round of 600 leaves 599.5, which is
            // only 0.5 off.
            float round = StartAt(_count), off = _passed is { } at ? MathF.Abs(at - actual) % round : 0;
            if (Math.Min(off, round - off) > Math.Max(1, round / 1_000_000)) Fail($"at {actual}, not {_passed}");
        }
        else if (_count > 0)
        {
            // An overshooting prediction is cut to the range, as the list itself comes to rest at
            // its ends. The tolerance grows with the length, because large float coordinates lose
            // precision.
            float expected = Math.Clamp(_passed ?? actual, 0, Last);
            if (Math.Abs(actual - expected) > Math.Max(1, Last / 1_000_000)) Fail($"at {actual}, not {expected}");
            float part = _list.GetPercent(), there = Last > 0 ? actual / Last : 0;
            if (_sized == Sized.ByTemplate && Math.Abs(part - there) > 0.01f) Fail($"says {part}, not {there}");
        }
        Step();
        // Starting over from the actual place keeps small deviations from adding up over the forty
        // actions.
        _passed = ActualPassed == actual ? actual : null;       // it may still scroll to an item far away
    }
}
