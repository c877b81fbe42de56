namespace Engine;

public enum ScrollDirection { Vertical, Horizontal }

public enum Ease { Linear, In, Out, InOut }

/// <summary>Turns drags, flings and the wheel into a position, which counts the rows of a list. It moves nothing itself.</summary>
public sealed class Scroller : DragArea, IWheel
{
    [Stored] ScrollDirection direction;
    public ScrollDirection Direction { get => direction; set => direction = value; }

    // Comes to rest on whole rows only
    [Stored] bool snap;
    public bool Snap { get => snap; set => snap = value; }

    /// <summary>When it begins to move, and when it rests again.</summary>
    [NotStored] public Action? Started, Ended;

    Action<float>? _onValueChanged;
    Action<int>? _onSelectionChanged;

    public void OnValueChanged(Action<float>? callback) => _onValueChanged = callback;

    /// <summary>Tells the row that a scroll is heading for.</summary>
    public void OnSelectionChanged(Action<int>? callback) => _onSelectionChanged = callback;

    /// <summary>For the list that follows it.</summary>
    internal Action? Moved;

    float _rowLength = 1, _last;

    /// <summary>The list tells the units from row to row, and the position at which its end is seen. It places its rows after that.</summary>
    internal void Fit(float rowLength, float last)
    {
        if (rowLength == _rowLength && last == _last) return;

        double pulled = _moves && !_travels ? Exact - Within(Exact) : 0;    // beyond an end, from where it comes back by itself
        (_rowLength, _last) = (rowLength, last);
        _told = Exact = Within(Exact - pulled) + pulled;
        (_trip.From, _trip.To) = (Within(_trip.From), Within(_trip.To));
    }

    /// <summary>As many items make another number of rows; those in view stay there. Before <see cref="Fit"/>.</summary>
    internal void Regroup(double rows)
    {
        _told = Exact = Place(Exact);
        (_trip.From, _trip.To) = (Place(_trip.From), Place(_trip.To));

        double Place(double position) => Math.Floor(Math.Floor(position) * rows + 0.001) + position - Math.Floor(position);
    }

    double Within(double position) => Math.Clamp(position, 0, _last);

    /// <summary>Far down a long list a float counts no single pixels.</summary>
    internal double Exact { get; private set; }

    /// <summary>Setting it ends every motion; a drag goes on from there.</summary>
    public float Position
    {
        get => (float)Exact;
        set
        {
            Halt();
            _travels = false;
            MoveTo(Within(value));
            TellMotion();
        }
    }

    void MoveTo(double position)
    {
        Exact = position;
        OnMoved();
    }

    double _told;

    protected override void OnMoved()
    {
        if (Exact == _told) return;

        _told = Exact;
        Moved?.Invoke();
        _onValueChanged?.Invoke(Position);
    }

    bool _moves;

    void TellMotion()
    {
        bool moves = Dragged || _travels || Velocity != Vector2.zero || Exact != Within(Exact);
        if (moves == _moves) return;

        _moves = moves;
        (moves ? Started : Ended)?.Invoke();
    }

    protected override DragStyle Style => new(direction == ScrollDirection.Horizontal, direction == ScrollDirection.Vertical);

    protected override Transform View => Transform;

    protected override Vector2 FindGap()
    {
        float gap = (float)(Within(Exact) - Exact) * _rowLength;
        return direction == ScrollDirection.Vertical ? new Vector2(0, gap) : new Vector2(-gap, 0);
    }

    protected override void MoveBy(Vector2 way) => Exact += RowsIn(way);

    double RowsIn(Vector2 way) => (double)(direction == ScrollDirection.Vertical ? way.y : -way.x) / _rowLength;

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (_moves) Position = (float)(_travels ? _trip.To : snap ? Math.Round(Exact) : Exact);
    }

    (double From, double To, float Seconds, Ease Ease, Action? OnComplete) _trip;
    float _tripTime;
    bool _travels;

    public void ScrollTo(float position, float duration, Action? onComplete = null) => ScrollTo(position, duration, Ease.Out, onComplete);

    public void ScrollTo(float position, float duration, Ease easing, Action? onComplete = null)
    {
        LetGo();
        (_trip, _tripTime, _travels) = ((Exact, Within(position), duration, easing, onComplete), 0, true);
        TellMotion();
        _onSelectionChanged?.Invoke((int)Math.Round(_trip.To));
        if (duration <= 0 || !ActiveAndEnabled) Arrive();
    }

    void Travel(float seconds)
    {
        _tripTime += seconds;
        if (_tripTime >= _trip.Seconds) Arrive();
        else MoveTo(double.Lerp(_trip.From, _trip.To, Eased(_tripTime / _trip.Seconds)));
    }

    float Eased(float t) => _trip.Ease switch
    {
        Ease.In => t * t * t,
        Ease.Out => 1 - MathF.Pow(1 - t, 3),
        Ease.InOut => t * t * (3 - 2 * t),
        _ => t,
    };

    void Arrive()
    {
        Action? onComplete = _trip.OnComplete;
        Position = (float)_trip.To;
        onComplete?.Invoke();
    }

    const float SettleSeconds = 0.25f;
    const float WheelStep = 60;             // units

    public override void OnDragBegin(PointerEvent? e)
    {
        base.OnDragBegin(e);
        if (Dragged) _travels = false;
        TellMotion();
    }

    public override void OnDragEnd(PointerEvent? e)
    {
        bool held = Dragged;
        base.OnDragEnd(e);
        if (held && !Dragged && snap) ScrollTo((float)Math.Round(Exact + RowsIn(Velocity) * SettleSeconds), SettleSeconds);
    }

    public void OnWheel(PointerEvent? e)
    {
        if (e == null) return;

        float notches = e.Wheel.y != 0 ? -e.Wheel.y : e.Wheel.x;
        if (snap) ScrollTo((float)Math.Round(_travels ? _trip.To : Exact) + Math.Sign(notches), SettleSeconds);
        else Position += notches * WheelStep / _rowLength;
    }

    protected internal override void OnFrame()
    {
        if (_travels) Travel(Clock.RealDelta);
        else Advance();
        TellMotion();
    }
}
