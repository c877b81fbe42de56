namespace Engine;

public enum Movement { Free, Elastic, Clamped }

/// <summary>Moves a content behind a viewport: dragged, flung, by wheel or by bars.</summary>
public class ScrollRect : Component, IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    internal override bool IsOnCanvas => true;

    [Stored] Transform? content;
    public Transform? Content { get => content; set => content = value; }

    [Stored] Transform? viewport;   // none: the own rectangle
    public Transform? Viewport { get => viewport; set => viewport = value; }

    [Stored] bool horizontal;
    public bool Horizontal { get => horizontal; set => horizontal = value; }

    [Stored] bool vertical = true;
    public bool Vertical { get => vertical; set => vertical = value; }

    [Stored] Movement movement = Movement.Elastic;
    public Movement Movement { get => movement; set => movement = value; }

    // Seconds in which the content comes back from beyond its end
    [Stored] float elasticity = 0.1f;
    public float Elasticity { get => elasticity; set => elasticity = value; }

    [Stored] bool inertia = true;
    public bool Inertia { get => inertia; set => inertia = value; }

    // Units for a notch of the wheel
    [Stored] float wheelStep = 60;

    [Stored] Scrollbar? horizontalBar;
    public Scrollbar? HorizontalBar { get => horizontalBar; set => horizontalBar = value; }

    [Stored] Scrollbar? verticalBar;
    public Scrollbar? VerticalBar { get => verticalBar; set => verticalBar = value; }

    [Stored] Signal<Vector2> changed = new();
    public Signal<Vector2> Changed => changed;

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    Transform View => viewport != null ? viewport : Transform;

    protected internal override void OnEnabled()
    {
        if (horizontalBar != null) horizontalBar.Changed.Add(FollowHorizontalBar);
        if (verticalBar != null) verticalBar.Changed.Add(FollowVerticalBar);
    }

    protected internal override void OnDisabled()
    {
        if (horizontalBar != null) horizontalBar.Changed.Remove(FollowHorizontalBar);
        if (verticalBar != null) verticalBar.Changed.Remove(FollowVerticalBar);
        _dragging = false;
        Velocity = Vector2.zero;
    }

    static readonly Vector3[] _corners = new Vector3[4];

    /// <summary>The content's rectangle as the viewport sees it.</summary>
    Rect FindContent(Transform content)
    {
        content.GetCorners(_corners);
        Vector3 from = View.PointToLocal(_corners[0]), to = View.PointToLocal(_corners[2]);
        return Rect.MinMaxRect(from.x, from.y, to.x, to.y);
    }

    /// <summary>How far the content has to go to leave no gap. One that fits keeps the place that its pivot gives it.</summary>
    Vector2 FindGap(Rect inside, Rect view, Vector2 pivot) => new(
        horizontal ? FindGap(inside.x, inside.width, view.x, view.width, pivot.x) : 0,
        vertical ? FindGap(inside.y, inside.height, view.y, view.height, pivot.y) : 0);

    static float FindGap(float start, float length, float viewStart, float viewLength, float pivot)
    {
        float spare = viewLength - length;
        if (spare >= 0) return viewStart + spare * pivot - start;
        if (start > viewStart) return viewStart - start;

        return Math.Max(0, viewStart + spare - start);
    }

    Vector2 _grabbedAt, _contentThen;
    bool _dragging;

    public virtual void OnDragReady(PointerEvent? e) => Velocity = Vector2.zero;

    public virtual void OnDragBegin(PointerEvent? e)
    {
        if (e == null || e.Button != PointerButton.Left || content == null) return;
        if (!View.ScreenToLocal(e.Position, e.PressCamera, out _grabbedAt)) return;

        _contentThen = content.AnchoredPosition;
        _dragging = true;
    }

    public virtual void OnDrag(PointerEvent? e)
    {
        if (e == null || !_dragging || content == null) return;
        if (!View.ScreenToLocal(e.Position, e.PressCamera, out Vector2 at)) return;

        Vector2 way = at - _grabbedAt;
        Vector2 target = _contentThen + new Vector2(horizontal ? way.x : 0, vertical ? way.y : 0);
        if (movement != Movement.Free) target = Hold(content, target);
        content.AnchoredPosition = target;
    }

    /// <summary>Lets the content follow beyond its end only reluctantly, or not at all.</summary>
    Vector2 Hold(Transform content, Vector2 target)
    {
        Rect view = View.Rect, inside = FindContent(content);
        Vector2 step = target - content.AnchoredPosition;
        inside.x += step.x;
        inside.y += step.y;
        Vector2 gap = FindGap(inside, view, content.Pivot);
        target += gap;
        return movement == Movement.Clamped ? target : target - new Vector2(Stretch(gap.x, view.width), Stretch(gap.y, view.height));
    }

    // The farther it is pulled, the less it gives; at most the view's own length
    static float Stretch(float gap, float length)
        => length <= 0 ? 0 : (1 - 1 / (Math.Abs(gap) * 0.55f / length + 1)) * length * Math.Sign(gap);

    public virtual void OnDragEnd(PointerEvent? e) => _dragging = false;

    public virtual void OnWheel(PointerEvent? e)
    {
        if (e == null || content == null) return;

        // A wheel turns one way only, so it moves whatever there is to move
        Vector2 notches = vertical ? new Vector2(e.Wheel.x, e.Wheel.y) : new Vector2(e.Wheel.x - e.Wheel.y, 0);
        Velocity = Vector2.zero;
        MoveBy(content, new Vector2(horizontal ? -notches.x : 0, vertical ? -notches.y : 0) * wheelStep);
    }

    /// <summary>Moves the content, up to its end.</summary>
    void MoveBy(Transform content, Vector2 way)
    {
        content.AnchoredPosition += way;
        if (movement != Movement.Free) content.AnchoredPosition += FindGap(FindContent(content), View.Rect, content.Pivot);
    }

    /// <summary>0 shows the left and the lower end of the content, 1 the right and the upper one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            if (content == null) return Vector2.zero;

            Rect view = View.Rect, inside = FindContent(content);
            return new Vector2(
                Part(view.x - inside.x, inside.width - view.width, 0),
                Part(view.y - inside.y, inside.height - view.height, 1));
        }
        set
        {
            if (content == null) return;

            Layout.Settle();    // rows added just now count
            Rect view = View.Rect, inside = FindContent(content);
            float x = view.x - inside.x - value.x * Math.Max(0, inside.width - view.width);
            float y = view.y - inside.y - value.y * Math.Max(0, inside.height - view.height);
            Velocity = Vector2.zero;
            MoveBy(content, new Vector2(horizontal ? x : 0, vertical ? y : 0));
        }
    }

    static float Part(float passed, float hidden, float otherwise) => hidden <= 0 ? otherwise : Math.Clamp(passed / hidden, 0, 1);

    Vector2 _seenAt;
    Rect _seenContent, _seenView;
    bool _glides;

    protected internal override void OnAfterFrame()
    {
        if (content == null) return;

        bool changed = content.AnchoredPosition != _seenAt || content.Rect != _seenContent || View.Rect != _seenView;
        if (!changed && !_dragging && !_glides && Velocity == Vector2.zero) return;

        float seconds = Clock.RealDelta;    // a paused game still scrolls
        if (!_dragging) _glides = Glide(content, seconds);
        else if (inertia && seconds > 0) Velocity = Vector2.Lerp(Velocity, (content.AnchoredPosition - _seenAt) / seconds, seconds * 10);

        changed |= content.AnchoredPosition != _seenAt;
        (_seenAt, _seenContent, _seenView) = (content.AnchoredPosition, content.Rect, View.Rect);
        if (!changed) return;

        PlaceBars(content);
        this.changed.Raise(NormalizedPosition);
    }

    /// <summary>Lets a flung content run on, and draws it back from beyond its end. False once it rests.</summary>
    bool Glide(Transform content, float seconds)
    {
        Vector2 gap = movement == Movement.Free ? Vector2.zero : FindGap(FindContent(content), View.Rect, content.Pivot);
        Vector2 velocity = Velocity;
        var way = new Vector2(Glide(gap.x, ref velocity.x, seconds), Glide(gap.y, ref velocity.y, seconds));
        Velocity = velocity;
        if (way == Vector2.zero) return false;

        if (movement == Movement.Clamped) MoveBy(content, way);
        else content.AnchoredPosition += way;
        return true;
    }

    const float Rest = 0.05f;               // units that nobody sees
    const float SlowestGlide = 1;           // units a second
    const float LeftAfterSecond = 0.135f;   // of the velocity

    float Glide(float gap, ref float velocity, float seconds)
    {
        if (Math.Abs(gap) > Rest) return movement == Movement.Elastic ? Spring.Step(gap, ref velocity, elasticity, seconds) : gap;

        velocity = inertia ? velocity * MathF.Pow(LeftAfterSecond, seconds) : 0;
        if (Math.Abs(velocity) < SlowestGlide) velocity = 0;
        return velocity * seconds;
    }

    bool _placesBars;

    void PlaceBars(Transform content)
    {
        Rect inside = FindContent(content), view = View.Rect;
        _placesBars = true;
        Place(horizontalBar, view.width, inside.width, NormalizedPosition.x);
        Place(verticalBar, view.height, inside.height, NormalizedPosition.y);
        _placesBars = false;
    }

    /// <summary>A bar is seen only while there is something to scroll.</summary>
    static void Place(Scrollbar? bar, float seen, float all, float position)
    {
        if (bar == null) return;

        bar.Owner.Active = all > seen + Rest;
        bar.Length = all > 0 ? seen / all : 1;
        bar.Value = position;
    }

    void FollowHorizontalBar(float value)
    {
        if (!_placesBars) NormalizedPosition = NormalizedPosition with { x = value };
    }

    void FollowVerticalBar(float value)
    {
        if (!_placesBars) NormalizedPosition = NormalizedPosition with { y = value };
    }
}
