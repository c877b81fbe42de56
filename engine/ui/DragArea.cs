namespace Engine;

public enum Movement { Free, Elastic, Clamped }

/// <summary>How a content takes a drag.</summary>
/// <param name="Elasticity">Seconds in which it comes back from beyond its end.</param>
/// <param name="Inertia">It runs on after the drag.</param>
/// <param name="Kept">Part of the velocity that is left after a second.</param>
/// <param name="Give">How far it lets itself be pulled beyond its end; 1 is the usual.</param>
public readonly record struct DragStyle(
    bool Horizontal, bool Vertical, Movement Movement = Movement.Elastic, float Elasticity = 0.1f, bool Inertia = true, float Kept = 0.135f, float Give = 1)
{
    internal bool Gives => Movement == Movement.Elastic && Give > 0;
}

/// <summary>
/// Shows a content that fingers drag. It follows the one that took hold first, gives way beyond its ends only
/// reluctantly, runs on when it is let go, and comes back. Where the content is, the list itself knows: all here is
/// ways, so whatever else moves the content disturbs no drag.
/// </summary>
public abstract class DragArea : Component, IDragReady, IDragBegin, IDrag, IDragEnd
{
    internal override bool IsOnCanvas => true;

    protected abstract DragStyle Style { get; }

    /// <summary>Ways are counted in its units.</summary>
    protected abstract Transform View { get; }

    /// <summary>Moves the content, be it beyond its end.</summary>
    protected abstract void MoveBy(Vector2 way);

    /// <summary>How far the content has to go to leave no gap.</summary>
    protected abstract Vector2 FindGap();

    /// <summary>Runs after one or more moves, with the content in the place where it is seen next.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>A finger holds the content.</summary>
    public bool Dragged => _hold.IsTaken;

    FingerHold _hold;
    Vector2 _at;        // of the finger, in the view
    Vector2 _ahead;     // how far the content lags behind it, beyond an end
    Vector2 _moved;     // with the finger, since the last frame

    protected internal override void OnDisabled() => LetGo();

    protected void LetGo()
    {
        _hold.End();
        Halt();
    }

    /// <summary>Ends what the last drag has set going. One under way goes on from here.</summary>
    protected void Halt() => Velocity = _ahead = _moved = Vector2.zero;

    protected static bool IsMain(PointerEvent? e) => e is { Button: PointerButton.Left };

    // A press stops a fling
    public virtual void OnDragReady(PointerEvent? e)
    {
        if (IsMain(e) && !Dragged) Velocity = Vector2.zero;
    }

    public virtual void OnDragBegin(PointerEvent? e)
    {
        if (!IsMain(e) || !Follows(e) || !View.ScreenToLocal(e!.Position, e.PressCamera, out _at)) return;

        _hold.Take(e);
        Halt();
        DragStyle style = Style;
        if (!style.Gives) return;

        // Caught on its way back from beyond its end, it stays under the finger
        Vector2 gap = FindGap();
        Rect view = View.Rect;
        _ahead = gap - new Vector2(Pull(gap.x / style.Give, view.width), Pull(gap.y / style.Give, view.height));
    }

    /// <summary>False for a second finger, as long as the first one stays. Whoever else hears of the drag can ask, too.</summary>
    public bool Follows(PointerEvent? e) => e == null || _hold.IsFreeFor(e);

    public virtual void OnDrag(PointerEvent? e)
    {
        if (e == null || !_hold.IsOf(e) || !View.ScreenToLocal(e.Position, e.PressCamera, out Vector2 at)) return;

        DragStyle style = Style;
        var way = new Vector2(style.Horizontal ? at.x - _at.x : 0, style.Vertical ? at.y - _at.y : 0);
        _at = at;
        if (style.Gives && _ahead != Vector2.zero && FindGap() == Vector2.zero) _ahead = Vector2.zero;     // content has come there meanwhile
        MoveBy(way + _ahead);
        Vector2 gap = style.Movement == Movement.Free ? Vector2.zero : FindGap(), back = gap;
        if (style.Movement == Movement.Elastic)
        {
            Rect view = View.Rect;
            back -= new Vector2(RubberDelta(gap.x, view.width), RubberDelta(gap.y, view.height)) * style.Give;
        }
        if (gap != Vector2.zero) MoveBy(back);
        _moved += way + _ahead + back;
        _ahead = -back;
        OnMoved();
    }

    const float Softness = 0.55f;

    // The farther it is pulled, the less it gives; at most the view's own length
    protected static float RubberDelta(float overStretching, float viewSize)
        => viewSize <= 0 ? 0 : (1 - 1 / (Math.Abs(overStretching) * Softness / viewSize + 1)) * viewSize * Math.Sign(overStretching);

    /// <summary>How far it was pulled to give so much.</summary>
    static float Pull(float given, float viewSize)
        => viewSize <= 0 ? 0 : given / (1 - Math.Min(0.95f, Math.Abs(given) / viewSize)) / Softness;

    public virtual void OnDragEnd(PointerEvent? e)
    {
        if (Follows(e)) _hold.End();
    }

    /// <summary>Once a frame: measures a drag, lets a flung content run on, and draws it back from beyond its end.</summary>
    protected void Advance()
    {
        DragStyle style = Style;
        float seconds = Clock.RealDelta;    // a paused game still scrolls
        if (!Dragged) Glide(style, seconds);
        else if (style.Inertia && seconds > 0) Velocity = Vector2.Lerp(Velocity, _moved / seconds, seconds * 10);
        _moved = Vector2.zero;
    }

    void Glide(in DragStyle style, float seconds)
    {
        Vector2 gap = style.Movement == Movement.Free ? Vector2.zero : FindGap(), velocity = Velocity;
        if (gap == Vector2.zero && velocity == Vector2.zero) return;

        var way = new Vector2(Glide(style, gap.x, ref velocity.x, seconds), Glide(style, gap.y, ref velocity.y, seconds));
        Velocity = velocity;
        if (way == Vector2.zero) return;

        MoveBy(way);
        if (style.Movement == Movement.Clamped && FindGap() is var beyond && beyond != Vector2.zero)
        {
            MoveBy(beyond);
            Velocity = new Vector2(beyond.x == 0 ? velocity.x : 0, beyond.y == 0 ? velocity.y : 0);
        }
        OnMoved();
    }

    const float Rounding = 0.01f;   // units that come from measuring
    const float Unseen = 0.1f;      // units
    const float Slowest = 1;        // units a second

    static float Glide(in DragStyle style, float gap, ref float speed, float seconds)
    {
        if (Math.Abs(gap) <= Rounding)
        {
            speed = style.Inertia ? speed * MathF.Pow(style.Kept, seconds) : 0;
            if (Math.Abs(speed) < Slowest) speed = 0;
            return speed * seconds;
        }
        if (style.Movement != Movement.Elastic) return gap;

        float way = Spring.Step(gap, ref speed, style.Elasticity, seconds);
        if (Math.Abs(speed) >= Slowest || Math.Abs(gap - way) > Unseen) return way;

        speed = 0;
        return gap;
    }
}
