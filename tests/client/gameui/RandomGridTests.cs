using Engine;
using Q7B3.UI;

namespace ClientTests;

/// <summary>Grids driven at random: in each frame just the cells that belong there are seen. LIST_SEEDS=FROM-TO drives others.</summary>
public sealed class RandomGridTests : GamepadTest
{
    static readonly string[] Names = [.. Enumerable.Range(0, 100_000).Select(index => $"{index}")];

    const float Cell = 100, Gap = 10;

    readonly List<string> _done = [];
    Random _luck = null!;
    B3ScrollGridView _grid = null!;
    bool _vertical;
    int _count;
    float _along, _across, _row;
    float? _passed;     // rows, where that is known
    int _waveFrames;

    [Theory]
    [MemberData(nameof(RandomListTests.Seeds), MemberType = typeof(RandomListTests))]
    public void Shows_the_cells_of_its_place(int seed)
    {
        _luck = new Random(seed);
        _grid = Make<B3ScrollGridView>("Grid");
        _vertical = _luck.Next(3) > 0;
        _grid.Owner.AddComponent<Scroller>().Direction = _vertical ? ScrollDirection.Vertical : ScrollDirection.Horizontal;
        (_grid.cellPrefab, _grid.spacing, _grid.startAxisSpacing) = (Make<CanvasGroup>("Cell").Owner, _luck.Next(3) * 10, Gap);
        _row = Cell + _grid.spacing;
        Resize();
        _grid.Owner.Active = true;
        Fill();
        for (int i = 0; i < 40; i++)
        {
            Act();
            bool rests = _luck.Next(3) > 0;
            for (int frame = rests ? 150 : _luck.Next(4); frame > 0; frame--) Next();
            if (rests) CheckPlace();
            else _passed = null;
        }
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal) || line.StartsWith("Error", StringComparison.Ordinal));
    }

    void Note(string done) => _done.Add(done);

    int AnyCount() => _luck.Next(6) switch { 0 => 0, 1 => _luck.Next(1, 5), 2 => 100_000, 3 => _luck.Next(50, 300), _ => _luck.Next(1, 40) };

    int Columns => Math.Max(1, (int)((_across - Gap) / (Cell + Gap)));

    float Last => Math.Max(0, (_count + Columns - 1) / Columns * _row - _grid.spacing - _along) / _row;

    void Fill()
    {
        _count = AnyCount();
        _grid.cellDisplayDelay = _luck.Next(3) == 0 ? 0.02f : 0;
        int at = _count > 0 && _luck.Next(2) == 0 ? _luck.Next(_count) : 0;
        Note($"{(_vertical ? "vertical" : "horizontal")}, {_count} items from {at}, delay {_grid.cellDisplayDelay}");
        _grid.InitScrollView(_count, static (index, cell, _) => cell.Name = Names[index], null, at);
        _passed = Math.Min(at / Columns, Last);
        _waveFrames = _grid.cellDisplayDelay > 0 ? 100 : 0;
    }

    void Resize()
    {
        (_along, _across) = (_luck.Next(80, 600), _luck.Next(80, 700));
        Note($"{_along} long, {_across} wide");
        _grid.Transform.SizeDelta = _vertical ? new Vector2(_across, _along) : new Vector2(_along, _across);
    }

    void Act()
    {
        int item = _count > 0 ? _luck.Next(_count) : 0;
        switch (_luck.Next(11))
        {
            case 0: Fill(); break;
            case 1 or 2:
                int columns = Columns;
                Resize();
                if (columns != Columns) _passed = null;
                break;
            case 3:
                _count = _luck.Next(2) == 0 ? AnyCount() : Math.Clamp(_count + _luck.Next(-3, 4), 0, 100_000);
                Note($"{_count} items");
                _grid.RefreshCurrent(_count);
                if (_grid.cellDisplayDelay > 0) _waveFrames = 100;      // the first items may have come only now
                break;
            case 4:
                float notches = _luck.Next(-12, 13);
                Note($"wheel {notches}");
                App.Push(RawInput.Mouse(Centre));
                App.Push(RawInput.Wheel(new Vector2(0, notches)));
                Next();
                if (_passed is { } passed) _passed = Math.Clamp(passed - notches * 60 / _row, 0, Last);
                break;
            case 5 or 6: Drag(fling: false); break;
            case 7: Drag(fling: true); break;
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
            case 10:
                Note("hidden and shown");
                _grid.Owner.Active = false;
                if (_luck.Next(2) == 0) Step();
                _grid.Owner.Active = true;
                break;
        }
    }

    void Drag(bool fling)
    {
        int way = _luck.Next(-400, 400), steps = _luck.Next(1, 12);
        bool second = _luck.Next(3) == 0;
        Note($"{(fling ? "fling" : "drag")} {way} in {steps}{(second ? " with a second finger" : "")}");
        Finger(1, Phase.Began, 0);
        Finger(1, Phase.Moved, 10);
        for (int i = 1; i <= steps; i++)
        {
            if (second && i == 1 + steps / 3) Finger(2, Phase.Began, 15);
            Finger(1, Phase.Moved, 10 + way * (float)i / steps);
            if (second && i > 1 + steps / 3) Finger(2, Phase.Moved, 15 - 20 * i);
        }
        if (second) Finger(2, Phase.Ended, 0);
        for (int i = 0; i < 60 && !fling; i++) Finger(1, Phase.Moved, 10 + way);
        Finger(1, Phase.Ended, 10 + way);
        _passed = fling ? null : _passed + (_vertical ? way : -way) / _row;
    }

    void Finger(int finger, Phase phase, float at)
    {
        App.Push(RawInput.Finger(finger, phase, Centre + (_vertical ? new Vector2(0, at) : new Vector2(at, 0))));
        Next();
    }

    void Next()
    {
        Step();
        if (_waveFrames-- > 0) return;

        int columns = Columns;
        float passed = _grid.scroller.Position * _row, rounding = 1 + passed / 1_000_000;
        _seen.Clear();
        foreach (CanvasGroup cell in _grid.Owner.FindAllBelow<CanvasGroup>())
        {
            int index = int.Parse(cell.Owner.Name);
            Vector2 at = _grid.Transform.PointToLocal(cell.Transform.Position);
            float start = (_vertical ? -at.y : at.x) + (_along - Cell) / 2, side = _vertical ? at.x : -at.y;
            if (!_seen.Add(index) || index >= _count) Fail($"{index} twice, or beyond {_count}");
            if (MathF.Abs(start - (index / columns * _row - passed)) > rounding) Fail($"{index} at {start}, the view at {passed}");
            if (MathF.Abs(side - (index % columns - (columns - 1) / 2f) * (Cell + Gap)) > 0.1f) Fail($"{index} at {side} across");
        }
        for (int row = Math.Max(0, (int)MathF.Floor(passed / _row)); row * _row < passed + _along - rounding; row++)
            for (int index = row * columns; row * _row + Cell > passed + rounding && index < Math.Min(_count, (row + 1) * columns); index++)
                if (!_seen.Contains(index)) Fail($"{index} is missing at {passed}");
    }

    readonly HashSet<int> _seen = [];

    void CheckPlace()
    {
        float actual = _grid.scroller.Position;
        if (MathF.Abs(Math.Clamp(_passed ?? actual, 0, Last) - actual) > 0.02f) Fail($"at {actual}, not {_passed}");
        _passed = _grid.scroller.Velocity == Vector2.zero ? actual : null;
    }

    void Fail(string what) => Assert.Fail($"{what}; {Columns} abreast; {string.Join("; ", _done.TakeLast(8))}; cells {string.Join(' ', _grid.Owner.FindAllBelow<CanvasGroup>().Select(cell => cell.Owner.Name).Take(60))}");
}
