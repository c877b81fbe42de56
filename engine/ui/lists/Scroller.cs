namespace Engine;

public enum ScrollDirection { Vertical, Horizontal }

public enum Ease { Linear, In, Out, InOut }

/// <summary>Turns drags, flings and the wheel into a position, which counts the rows of a list. It moves nothing itself.</summary>
public sealed class Scroller : Component, IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    internal override bool IsOnCanvas => true;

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

    /// <summary>The list tells the units from row to row, and the position at which its end is seen.</summary>
    internal void Fit(float rowLength, float last)
    {
        (_rowLength, _last) = (rowLength, last);
        if (_motion == Motion.None) _position = Within(_position);
    }

    float Within(float position) => Math.Clamp(position, 0, _last);

    enum Motion { None, Drag, Glide, Trip }

    Motion _motion;
    float _position;
    float _velocity;    // rows a second

    /// <summary>Setting it ends every motion.</summary>
    public float Position
    {
        get => _position;
        set
        {
            MoveTo(Within(value));
            Begin(Motion.None);
        }
    }

    void MoveTo(float position)
    {
        if (position == _position) return;

        _position = position;
        Moved?.Invoke();
        _onValueChanged?.Invoke(position);
    }

    void Begin(Motion motion)
    {
        Motion before = _motion;
        _motion = motion;
        if (motion != Motion.Glide) _velocity = 0;
        if (before == Motion.None && motion != Motion.None) Started?.Invoke();
        if (before != Motion.None && motion == Motion.None) Ended?.Invoke();
    }

    protected internal override void OnDisabled()
    {
        float rest = _motion == Motion.Trip ? _trip.To : snap ? MathF.Round(_position) : _position;
        if (_motion != Motion.None) Position = rest;
    }

    (float From, float To, float Seconds, Ease Ease, Action? OnComplete) _trip;
    float _tripTime;

    public void ScrollTo(float position, float duration, Action? onComplete = null) => ScrollTo(position, duration, Ease.Out, onComplete);

    public void ScrollTo(float position, float duration, Ease easing, Action? onComplete = null)
    {
        (_trip, _tripTime) = ((_position, Within(position), duration, easing, onComplete), 0);
        Begin(Motion.Trip);
        _onSelectionChanged?.Invoke((int)MathF.Round(_trip.To));
        if (duration <= 0 || !ActiveAndEnabled) Arrive();
    }

    void Travel(float seconds)
    {
        _tripTime += seconds;
        if (_tripTime >= _trip.Seconds) Arrive();
        else MoveTo(float.Lerp(_trip.From, _trip.To, Eased(_tripTime / _trip.Seconds)));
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
        Position = _trip.To;
        onComplete?.Invoke();
    }

    const float Give = 0.35f;               // of the way that it is dragged beyond an end
    const float SettleSeconds = 0.25f;
    const float SlowestGlide = 20;          // units a second
    const float LeftAfterSecond = 0.135f;   // of the velocity
    const float WheelStep = 60;             // units

    float _grabbed, _seen;

    // A finger stops a fling
    public void OnDragReady(PointerEvent? e) => _velocity = 0;

    public void OnDragBegin(PointerEvent? e)
    {
        if (e is not { Button: PointerButton.Left }) return;

        (_grabbed, _seen) = (_position - RowsAt(e), _position);
        Begin(Motion.Drag);
    }

    public void OnDrag(PointerEvent? e)
    {
        if (e == null || _motion != Motion.Drag) return;

        float wanted = _grabbed + RowsAt(e);
        MoveTo(float.Lerp(Within(wanted), wanted, Give));
    }

    float RowsAt(PointerEvent e)
    {
        Transform.ScreenToLocal(e.Position, e.PressCamera, out Vector2 at);
        return (direction == ScrollDirection.Vertical ? at.y : -at.x) / _rowLength;
    }

    public void OnDragEnd(PointerEvent? e)
    {
        if (_motion == Motion.Drag) Begin(Motion.Glide);
    }

    public void OnWheel(PointerEvent? e)
    {
        if (e == null) return;

        float notches = e.Wheel.y != 0 ? -e.Wheel.y : e.Wheel.x;
        if (snap) ScrollTo((_motion == Motion.Trip ? _trip.To : MathF.Round(_position)) + Math.Sign(notches), SettleSeconds);
        else Position += notches * WheelStep / _rowLength;
    }

    protected internal override void OnFrame()
    {
        float seconds = Clock.RealDelta;    // a paused game still scrolls
        if (_motion == Motion.Trip) Travel(seconds);
        else if (_motion == Motion.Glide) Glide(seconds);
        else if (_motion == Motion.Drag && seconds > 0)
            (_velocity, _seen) = (float.Lerp(_velocity, (_position - _seen) / seconds, Math.Min(1, seconds * 10)), _position);
    }

    void Glide(float seconds)
    {
        _velocity *= MathF.Pow(LeftAfterSecond, seconds);
        if (snap) ScrollTo(MathF.Round(_position + _velocity * SettleSeconds), SettleSeconds);
        else if (_position != Within(_position)) ScrollTo(_position, SettleSeconds);
        else if (Math.Abs(_velocity) * _rowLength < SlowestGlide) Begin(Motion.None);
        else MoveTo(_position + _velocity * seconds);
    }
}
