/*
 * Scrolls by changing the content's AnchoredPosition, measured against the viewport's rectangle.
 * The drag base class gets its view, style, gap and movement from the sealed overrides, while the
 * wheel, the bars and NormalizedPosition go through MoveWithin. After each frame OnAfterFrame
 * compares the content and the view with what was last seen, and on a difference sets the bars
 * first and then raises Changed. Bars and content drive each other, and _placesBars keeps that
 * from going round in a circle.
 */
namespace Engine;

/// <summary>Moves a content behind a viewport: dragged, flung, by wheel or by bars.</summary>
public class ScrollRect : DragArea, IWheel
{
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

    protected sealed override Transform View => viewport.Living() ?? Transform;

    protected sealed override DragStyle Style => new(horizontal, vertical, movement, elasticity, inertia);

    protected internal override void OnEnabled()
    {
        if (horizontalBar != null) horizontalBar.Changed.Add(FollowHorizontalBar);
        if (verticalBar != null) verticalBar.Changed.Add(FollowVerticalBar);
    }

    protected internal override void OnDisabled()
    {
        if (horizontalBar != null) horizontalBar.Changed.Remove(FollowHorizontalBar);
        if (verticalBar != null) verticalBar.Changed.Remove(FollowVerticalBar);
        base.OnDisabled();
    }

    /// <summary>
    /// Shared by all instances and overwritten by each call, so FindContent turns it into a Rect
    /// before it returns.
    /// </summary>
    static readonly Vector3[] _corners = new Vector3[4];

    /// <summary>The content's rectangle as the viewport sees it.</summary>
    Rect FindContent(Transform content)
    {
        content.GetCorners(_corners, View);
        return Rect.MinMaxRect(_corners[0].x, _corners[0].y, _corners[2].x, _corners[2].y);
    }

    /// <summary>A content that fits keeps the place that its pivot gives it.</summary>
    protected sealed override Vector2 FindGap()
    {
        if (content == null) return Vector2.zero;

        Rect inside = FindContent(content), view = View.Rect;
        Vector2 pivot = content.Pivot;
        return new Vector2(
            horizontal ? FindGap(inside.x, inside.width, view.x, view.width, pivot.x) : 0,
            vertical ? FindGap(inside.y, inside.height, view.y, view.height, pivot.y) : 0);
    }

    /// <summary>
    /// The way the content has to go along one axis to be in bounds, 0 if it is. With a view from 0
    /// to 100 and a content 300 long, a start of 20 gives -20, a start of -250 gives 50 and a start
    /// of -100 gives 0. A content 60 long has 40 to spare, so with a pivot of 1 its start belongs
    /// at 40.
    /// </summary>
    static float FindGap(float start, float length, float viewStart, float viewLength, float pivot)
    {
        float spare = viewLength - length;
        if (spare >= 0) return viewStart + spare * pivot - start;
        if (start > viewStart) return viewStart - start;

        return Math.Max(0, viewStart + spare - start);
    }

    protected sealed override void MoveBy(Vector2 way)
    {
        if (content != null) content.AnchoredPosition += way;
    }

    public virtual void OnWheel(PointerEvent? e)
    {
        if (e == null || content == null) return;

        // A wheel turns one way only, so it moves whatever there is to move
        Vector2 notches = vertical ? new Vector2(e.Wheel.x, e.Wheel.y) : new Vector2(e.Wheel.x - e.Wheel.y, 0);
        // With a step of 60, a wheel y of 1 moves the content down by 60 and so brings what is
        // above into view. Where only the horizontal is on, the same notch moves it right by 60.
        MoveWithin(new Vector2(horizontal ? -notches.x : 0, vertical ? -notches.y : 0) * wheelStep);
    }

    /// <summary>Moves the content, up to its end.</summary>
    void MoveWithin(Vector2 way)
    {
        Halt();
        MoveBy(way);
        // The gap is measured after the move, so whatever went too far is taken back in the same
        // call, for elastic movement too.
        if (movement != Movement.Free) MoveBy(FindGap());
    }

    /// <summary>0 shows the left and the lower end of the content, 1 the right and the upper one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            if (content == null) return Vector2.zero;

            Rect view = View.Rect, inside = FindContent(content);
            // A content from -100 to 200 behind a view from 0 to 100 has passed 100 of 200 hidden
            // units, which gives 0.5. One that fits counts as being at its left and upper end.
            return new Vector2(
                Part(view.x - inside.x, inside.width - view.width, 0),
                Part(view.y - inside.y, inside.height - view.height, 1));
        }
        set
        {
            if (content == null) return;

            Layout.Settle();    // rows added just now count
            Rect view = View.Rect, inside = FindContent(content);
            // The reverse of the getter: for that content a value of 0.25 gives 100 - 50, so it
            // moves by 50 and starts at -50. The value isn't clamped here; MoveWithin brings back
            // what lies beyond an end unless movement is free.
            float x = view.x - inside.x - value.x * Math.Max(0, inside.width - view.width);
            float y = view.y - inside.y - value.y * Math.Max(0, inside.height - view.height);
            MoveWithin(new Vector2(horizontal ? x : 0, vertical ? y : 0));
        }
    }

    static float Part(float passed, float hidden, float otherwise) => hidden <= 0 ? otherwise : Math.Clamp(passed / hidden, 0, 1);

    Vector2 _seenAt;
    Rect _seenContent, _seenView;

    protected internal override void OnAfterFrame()
    {
        if (content == null) return;

        // Comes before the comparison, so that what it moves is told in this same frame.
        Advance();
        if (content.AnchoredPosition == _seenAt && content.Rect == _seenContent && View.Rect == _seenView) return;

        (_seenAt, _seenContent, _seenView) = (content.AnchoredPosition, content.Rect, View.Rect);
        PlaceBars(content);
        changed.Raise(NormalizedPosition);
    }

    const float Rest = 0.05f;       // units that nobody sees

    /// <summary>
    /// True while PlaceBars writes to the bars. Setting a bar's Value raises its Changed at once,
    /// and without this the follow methods would scroll to the clamped position, pulling back a
    /// content that is drawn beyond its end.
    /// </summary>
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
        // A view of 100 on a content of 300 gives a thumb a third of the track long; the bar
        // itself cuts anything above 1.
        bar.Length = all > 0 ? seen / all : 1;
        bar.Value = position;
    }

    void FollowHorizontalBar(float value)
    {
        // The other axis is written back as it was read.
        if (!_placesBars) NormalizedPosition = NormalizedPosition with { x = value };
    }

    void FollowVerticalBar(float value)
    {
        if (!_placesBars) NormalizedPosition = NormalizedPosition with { y = value };
    }
}
