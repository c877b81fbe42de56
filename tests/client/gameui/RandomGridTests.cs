/*
 * Takes a scroll grid through 40 random actions per seed and compares it with a model kept here.
 * Act changes the grid and the expected place, _passed, together; Next then steps a frame and
 * checks the position of the cells against the view's size, item count and spacing. After a long
 * enough rest CheckPlace compares the scroller's own position with _passed, both counted in rows.
 * Where an action or a short pause leaves the place uncertain, _passed becomes null and the next
 * rest sets it anew.
 */
using Engine;
using Q7B3.UI;

namespace ClientTests;

/// <summary>Grids driven at random: in each frame just the cells that belong there are seen.</summary>
public sealed class RandomGridTests : DrivenList
{
    const float Cell = 100, Gap = 10;

    B3ScrollGridView _grid = null!;
    int _count;
    /// <summary>
    /// View size along and across the scroll direction, and the distance from the start of one row
    /// to the next.
    /// </summary>
    float _along, _across, _row;
    float? _passed;     // rows, where that is known
    int _waveFrames;

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Shows_the_cells_of_its_place(int seed)
    {
        // Comes first, since the choices below draw on Luck; the seed makes a failing run
        // repeatable.
        Luck = new Random(seed);
        _grid = Make<B3ScrollGridView>("Grid");
        IsVertical = Luck.Next(3) > 0;
        _grid.Owner.AddComponent<Scroller>().Direction = IsVertical ? ScrollDirection.Vertical : ScrollDirection.Horizontal;
        (_grid.cellPrefab, _grid.spacing, _grid.startAxisSpacing) = (Make<CanvasGroup>("Cell").Owner, Luck.Next(3) * 10, Gap);
        _row = Cell + _grid.spacing;
        // Fill reads Columns and Last, so _row and the view's size must be set before it.
        Resize();
        _grid.Owner.Active = true;
        Fill();
        for (int i = 0; i < 40; i++)
        {
            Act();
            bool rests = Luck.Next(3) > 0;
            // A rest of 150 frames outlasts the 100 unchecked frames of a delayed display; zero to
            // three frames let the next action meet a grid still in motion.
            for (int frame = rests ? 150 : Luck.Next(4); frame > 0; frame--) Next();
            if (rests) CheckPlace();
            else _passed = null;
        }
        CheckLog();
    }

    /// <summary>
    /// A width of 340 gives (340 - 10) / 110 = 3 columns, 339 gives 2, and one narrower than a cell
    /// still gives 1.
    /// </summary>
    int Columns => Math.Max(1, (int)((_across - Gap) / (Cell + Gap)));

    /// <summary>
    /// Furthest place in rows, where the last row ends at the view's end. Ten items in 3 columns
    /// fill 4 rows; with spacing 10 and a view 300 long that is (440 - 10 - 300) / 110 = 1.18. No
    /// items, or too few to fill the view, give 0.
    /// </summary>
    float Last => Math.Max(0, (_count + Columns - 1) / Columns * _row - _grid.spacing - _along) / _row;

    void Fill()
    {
        _count = AnyCount();
        _grid.cellDisplayDelay = Luck.Next(3) == 0 ? 0.02f : 0;
        int at = _count > 0 && Luck.Next(2) == 0 ? Luck.Next(_count) : 0;
        Note($"{(IsVertical ? "vertical" : "horizontal")}, {_count} items from {at}, delay {_grid.cellDisplayDelay}");
        _grid.InitScrollView(_count, static (index, cell, _) => cell.Name = Names[index], null, at);
        _passed = Math.Min(at / Columns, Last);
        _waveFrames = _grid.cellDisplayDelay > 0 ? 100 : 0;
    }

    void Resize()
    {
        (_along, _across) = (Luck.Next(80, 600), Luck.Next(80, 700));
        Note($"{_along} long, {_across} wide");
        _grid.Transform.SizeDelta = IsVertical ? new Vector2(_across, _along) : new Vector2(_along, _across);
    }

    void Act()
    {
        int item = _count > 0 ? Luck.Next(_count) : 0;
        switch (Luck.Next(11))
        {
            case 0: Fill(); break;
            case 1 or 2:
                int columns = Columns;
                Resize();
                // Other columns put the items into other rows. With the same columns _passed
                // stays, and CheckPlace clamps it to the new Last.
                if (columns != Columns) _passed = null;
                break;
            case 3:
                _count = CountNear(_count);
                Note($"{_count} items");
                _grid.RefreshCurrent(_count);
                if (_grid.cellDisplayDelay > 0) _waveFrames = 100;      // the first items may have come only now
                break;
            case 4:
                float notches = Wheel();
                // A notch is worth 60 units, so with rows of 120 it moves half a row.
                if (_passed is { } passed) _passed = Math.Clamp(passed - notches * 60 / _row, 0, Last);
                break;
            // An unknown place stays null, though the drag is still made. The sum may run past the
            // ends, as CheckPlace clamps it.
            case >= 5 and <= 7: _passed += Drag() / _row; break;
            case 8:
                Note($"JumpTo {item}");
                _grid.JumpTo(item, Alignment.Upper);
                _passed = Math.Min(item / Columns, Last);
                break;
            case 9:
                Note($"ScrollTo {item}");
                _grid.ScrollTo(item, 0.5f, Ease.InOut, Alignment.Upper);
                _passed = Math.Min(item / Columns, Last);
                break;
            case 10: HideAndShow(_grid.Owner); break;
        }
    }

    protected override void Next()
    {
        Step();
        if (_waveFrames-- > 0) return;

        int columns = Columns;
        // The tolerance grows with the distance, because a float resolves less far from zero.
        float passed = _grid.scroller.Position * _row, rounding = 1 + passed / 1_000_000;
        _seen.Clear();
        foreach (CanvasGroup cell in _grid.Owner.FindAllBelow<CanvasGroup>())
        {
            int index = int.Parse(cell.Owner.Name);
            Vector2 at = _grid.Transform.PointToLocal(cell.Transform.Position);
            // Shifted so that 0 means the cell begins at the view's start: in a view 300 long, a
            // centre at y = 100 gives -100 + 100 = 0.
            float start = (IsVertical ? -at.y : at.x) + (_along - Cell) / 2, side = IsVertical ? at.x : -at.y;
            if (!_seen.Add(index) || index >= _count) Fail($"{index} twice, or beyond {_count}");
            if (MathF.Abs(start - (index / columns * _row - passed)) > rounding) Fail($"{index} at {start}, the view at {passed}");
            if (MathF.Abs(side - (index % columns - (columns - 1) / 2f) * (Cell + Gap)) > 0.1f) Fail($"{index} at {side} across");
        }
        // Demands the cells that show by more than the tolerance. With rows of 120 and the view at
        // 110, row 0 ended at 100 and is not asked for.
        for (int row = Math.Max(0, (int)MathF.Floor(passed / _row)); row * _row < passed + _along - rounding; row++)
            for (int index = row * columns; row * _row + Cell > passed + rounding && index < Math.Min(_count, (row + 1) * columns); index++)
                if (!_seen.Contains(index)) Fail($"{index} is missing at {passed}");
    }

    readonly HashSet<int> _seen = [];

    void CheckPlace()
    {
        float actual = _grid.scroller.Position;
        // With no expected place this still checks that the grid rests between 0 and Last.
        if (MathF.Abs(Math.Clamp(_passed ?? actual, 0, Last) - actual) > 0.02f) Fail($"at {actual}, not {_passed}");
        // Going on from the actual place keeps small differences from adding up over the actions.
        _passed = _grid.scroller.Velocity == Vector2.zero ? actual : null;
    }

    void Fail(string what) => Assert.Fail($"{what}; {Columns} abreast; {string.Join("; ", Done.TakeLast(8))}; cells {string.Join(' ', _grid.Owner.FindAllBelow<CanvasGroup>().Select(cell => cell.Owner.Name).Take(60))}");
}
