using Engine;

namespace VTPublic.UI;

// How the content moves: by finger, wheel and its own momentum. All of it goes through SetContentAnchoredPosition,
// where rows come and go.
public abstract partial class ScrollView : IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    public enum MovementType { Unrestricted, Elastic, Clamped }

    /// <summary>Tells the normalized position.</summary>
    [Stored]
    public class ScrollRectEvent : Signal<Vector2> { }

    [Stored] bool m_Horizontal = true;
    public bool horizontal { get => m_Horizontal; set => m_Horizontal = value; }

    [Stored] bool m_Vertical = true;
    public bool vertical { get => m_Vertical; set => m_Vertical = value; }

    [Stored] MovementType m_MovementType = MovementType.Elastic;
    public MovementType movementType { get => m_MovementType; set => m_MovementType = value; }

    // Seconds in which the content comes back from beyond its end
    [Stored] float m_Elasticity = 0.1f;
    public float elasticity { get => m_Elasticity; set => m_Elasticity = value; }

    /// <summary>How far the content gives when it is pulled beyond its end.</summary>
    public float RubberScale = 1;

    [Stored] bool m_Inertia = true;
    public bool inertia { get => m_Inertia; set => m_Inertia = value; }

    // Part of the velocity that is left after a second
    [Stored] float m_DecelerationRate = 0.135f;
    public float decelerationRate { get => m_DecelerationRate; set => m_DecelerationRate = value; }

    // Units for a notch of the wheel
    [Stored] float m_ScrollSensitivity = 1;
    public float scrollSensitivity { get => m_ScrollSensitivity; set => m_ScrollSensitivity = value; }

    [Stored] ScrollRectEvent m_OnValueChanged = new();
    public ScrollRectEvent onValueChanged { get => m_OnValueChanged; set => m_OnValueChanged = value; }

    Vector2 m_Velocity;

    /// <summary>Units a second.</summary>
    public Vector2 velocity { get => m_Velocity; set => m_Velocity = value; }

    public virtual void StopMovement() => m_Velocity = Vector2.zero;

    public virtual bool IsActive() => ActiveAndEnabled && m_Content != null;

    public Transform rectTransform => Transform;

    Transform? m_ViewRect;

    /// <summary>The viewport, or the list's own rectangle.</summary>
    public Transform viewRect
    {
        get
        {
            if (m_ViewRect == null) m_ViewRect = m_Viewport != null ? m_Viewport : Transform;
            return m_ViewRect;
        }
    }

    // As the viewport sees them
    Bounds m_ContentBounds, m_ViewBounds;
    Bounds m_PrevContentBounds, m_PrevViewBounds;

    readonly Vector3[] m_Corners = new Vector3[4];

    protected Bounds GetBounds() => m_Content != null ? BoundsOf(m_Content) : default;

    Bounds BoundsOf(Transform t)
    {
        t.GetCorners(m_Corners);
        Vector3 min = Vector3.positiveInfinity, max = Vector3.negativeInfinity;
        foreach (Vector3 corner in m_Corners)
        {
            Vector3 seen = viewRect.PointToLocal(corner);
            min = Vector3.Min(min, seen);
            max = Vector3.Max(max, seen);
        }
        return Bounds.Between(min, max);
    }

    /// <summary>Looks where content and view are and, if asked to, lets rows come and go.</summary>
    protected void UpdateBounds(bool updateItems)
    {
        UpdateViewBounds();
        m_ContentBounds = GetBounds();
        if (m_Content == null || (m_ContentBounds == m_PrevContentBounds && m_ViewBounds == m_PrevViewBounds)) return;

        if (updateItems && App.Running && UpdateItems(m_ViewBounds, m_ContentBounds))
        {
            LayOut();
            m_ContentBounds = GetBounds();
        }
        FillView(m_Content.Pivot);
    }

    void UpdateViewBounds()
    {
        Rect view = viewRect.Rect;
        m_ViewBounds = Bounds.Between(new Vector3(view.x, view.y), new Vector3(view.x + view.width, view.y + view.height));
    }

    /// <summary>A short content counts as large as the view, so that it rests at its pivot's side.</summary>
    void FillView(Vector2 pivot)
    {
        var lack = Vector3.Max((m_ViewBounds.Extents - m_ContentBounds.Extents) * 2, Vector3.zero);
        m_ContentBounds.Center -= new Vector3(lack.x * (pivot.x - 0.5f), lack.y * (pivot.y - 0.5f));
        m_ContentBounds.Extents += lack / 2;
    }

    static float Length(Bounds box, int axis) => 2 * (axis == 0 ? box.Extents.x : box.Extents.y);

    /// <summary>How far a box begins before the view, to the left or above.</summary>
    float Before(Bounds box, int axis) => axis == 0 ? m_ViewBounds.Min.x - box.Min.x : box.Max.y - m_ViewBounds.Max.y;

    /// <summary>How far it ends behind the view.</summary>
    float Behind(Bounds box, int axis) => axis == 0 ? box.Max.x - m_ViewBounds.Max.x : m_ViewBounds.Min.y - box.Min.y;

    // Rows go once they are one and a half rows outside the view, so that small moves to and fro cost nothing
    const float Margin = 1.5f;

    // Units; follows the largest row that there ever was
    float threshold;

    /// <summary>
    /// Adds rows where the view would show none, and takes away those far outside. On a long way each new row takes the
    /// place of one left behind. True if anything changed.
    /// </summary>
    public virtual bool UpdateItems(Bounds viewBounds, Bounds contentBounds)
    {
        Vector3 min = viewBounds.Min - contentBounds.Min, max = contentBounds.Max - viewBounds.Max;
        return Axis == 0 ? UpdateRows(min.x, max.x) : UpdateRows(max.y, min.y);
    }

    /// <summary>As <see cref="UpdateItems"/>, for the left or the lower edges.</summary>
    public bool UpdateBoundMin(float viewBoundsMinValue, float contentBoundMinValue) => UpdateSide(atStart: Axis == 0, viewBoundsMinValue - contentBoundMinValue);

    /// <summary>As <see cref="UpdateItems"/>, for the right or the upper edges.</summary>
    public bool UpdateBoundMax(float viewBoundsMaxValue, float contentBoundMaxValue) => UpdateSide(atStart: Axis == 1, contentBoundMaxValue - viewBoundsMaxValue);

    bool UpdateSide(bool atStart, float beyond)
    {
        LayOut();
        UpdateViewBounds();
        return atStart ? UpdateRows(beyond, Behind(GetBounds(), Axis)) : UpdateRows(Before(GetBounds(), Axis), beyond);
    }

    /// <summary>Takes how far the content reaches beyond the view at either end.</summary>
    bool UpdateRows(float before, float behind)
    {
        if (TotalCount <= 0 || _slowFill is { Done: false }) return false;

        bool changed = false;
        while (behind < 0 && Add(NewItemAtEnd(), ref behind)) TakeFromStart();
        while ((before < 0 || before + behind < 0) && Add(NewItemAtStart(), ref before)) TakeFromEnd();
        while (TakeFromStart() || TakeFromEnd()) { }
        return changed;

        bool Add(float size, ref float length)
        {
            if (!(size > 0)) return false;

            length += size;
            return changed = true;
        }

        // What was pulled beyond one end comes back, and needs the rows at the other
        bool TakeFromStart() => before + Math.Min(0, behind) > threshold && Take(DeleteItemAtStart(), ref before);
        bool TakeFromEnd() => behind + Math.Min(0, before) > threshold && Take(DeleteItemAtEnd(), ref behind);

        bool Take(float size, ref float length)
        {
            if (!(size > 0)) return false;

            length -= size;
            return changed = true;
        }
    }

    /// <summary>Where the content has to go to leave no gap, once it has moved by <paramref name="delta"/>.</summary>
    protected Vector2 CalculateOffset(Vector2 delta)
    {
        if (m_MovementType == MovementType.Unrestricted) return Vector2.zero;

        Vector2 viewMin = m_ViewBounds.Min, viewMax = m_ViewBounds.Max, min = (Vector2)m_ContentBounds.Min + delta, max = (Vector2)m_ContentBounds.Max + delta;
        Vector2 offset = Vector2.zero;
        if (m_Horizontal) offset.x = viewMin.x < min.x ? viewMin.x - min.x : Math.Max(0, viewMax.x - max.x);
        if (m_Vertical) offset.y = viewMax.y > max.y ? viewMax.y - max.y : Math.Min(0, viewMin.y - min.y);
        return offset;
    }

    // The farther it is pulled, the less it gives; at most the view's own length
    protected static float RubberDelta(float overStretching, float viewSize)
        => viewSize <= 0 ? 0 : (1 - 1 / (Math.Abs(overStretching) * 0.55f / viewSize + 1)) * viewSize * Math.Sign(overStretching);

    public virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (m_Content == null) return;

        Vector2 now = m_Content.AnchoredPosition;
        m_Content.AnchoredPosition = new Vector2(m_Horizontal ? position.x : now.x, m_Vertical ? position.y : now.y);
        UpdateBounds(true);
    }

    static bool IsMain(PointerEvent? e) => e is { Button: PointerButton.Left };

    public virtual void OnDragReady(PointerEvent? e)
    {
        if (IsMain(e)) StopMovement();
    }

    Vector2 m_PointerStartLocalCursor, m_ContentStartPosition;
    bool m_Dragging;

    public virtual void OnDragBegin(PointerEvent? e)
    {
        if (!IsMain(e) || !IsActive()) return;

        StopMovement();
        StopTasks();
        DelayCreateItemTime = -1;
        UpdateBounds(false);
        m_PointerStartLocalCursor = viewRect.ScreenToLocal(e!.Position, e.PressCamera, out Vector2 at) ? at : Vector2.zero;
        m_ContentStartPosition = m_Content!.AnchoredPosition;
        m_Dragging = true;
    }

    public virtual void OnDrag(PointerEvent? e)
    {
        if (!IsMain(e) || !m_Dragging || !IsActive() || !viewRect.ScreenToLocal(e!.Position, e.PressCamera, out Vector2 at)) return;

        UpdateBounds(false);
        Vector2 position = m_ContentStartPosition + (at - m_PointerStartLocalCursor);
        Vector2 offset = CalculateOffset(position - m_Content!.AnchoredPosition);
        position += offset;
        if (m_MovementType == MovementType.Elastic)
        {
            Vector3 view = m_ViewBounds.Extents * 2;
            position -= new Vector2(RubberDelta(offset.x, view.x), RubberDelta(offset.y, view.y)) * RubberScale;
        }
        SetContentAnchoredPosition(position);
    }

    public virtual void OnDragEnd(PointerEvent? e)
    {
        if (IsMain(e)) m_Dragging = false;
    }

    public virtual void OnWheel(PointerEvent? e)
    {
        if (e == null || !IsActive()) return;

        EnsureLayoutHasRebuilt();
        UpdateBounds(false);

        // A wheel turns one way only, so it moves whatever there is to move
        float right = e.Wheel.x, down = -e.Wheel.y;
        float farther = Math.Abs(right) > Math.Abs(down) ? right : down;
        if (!m_Horizontal) (right, down) = (0, farther);
        else if (!m_Vertical) (right, down) = (farther, 0);

        Vector2 way = new Vector2(-right, down) * m_ScrollSensitivity;
        if (m_MovementType == MovementType.Clamped) way += CalculateOffset(way);
        SetContentAnchoredPosition(m_Content!.AnchoredPosition + way);
    }

    // What the last frame showed
    Vector2 m_PrevPosition;

    protected override void OnAfterFrame()
    {
        if (m_Content == null) return;

        UpdateBounds(false);
        float seconds = Clock.RealDelta;    // a paused game still scrolls
        Vector2 offset = CalculateOffset(Vector2.zero);
        if (m_Dragging) FollowFinger(m_Content.AnchoredPosition, seconds);
        else if (offset != Vector2.zero || m_Velocity != Vector2.zero) Glide(offset, seconds);

        if (m_ViewBounds != m_PrevViewBounds || m_ContentBounds != m_PrevContentBounds || m_Content.AnchoredPosition != m_PrevPosition)
        {
            UpdateScrollbars(offset);
            m_OnValueChanged.Raise(normalizedPosition);
            UpdatePrevData();
        }
        ShowScrollbars();
    }

    void FollowFinger(Vector2 at, float seconds)
    {
        if (m_Inertia && seconds > 0) m_Velocity = Vector2.Lerp(m_Velocity, (at - m_PrevPosition) / seconds, seconds * 10);
    }

    /// <summary>Lets a flung content run on, and draws it back from beyond its end.</summary>
    void Glide(Vector2 offset, float seconds)
    {
        Vector2 way = new(Glide(offset.x, ref m_Velocity.x, seconds), Glide(offset.y, ref m_Velocity.y, seconds));
        if (way == Vector2.zero) return;

        if (m_MovementType == MovementType.Clamped) way += CalculateOffset(way);
        SetContentAnchoredPosition(m_Content!.AnchoredPosition + way);
    }

    const float Slowest = 1;    // units a second

    float Glide(float offset, ref float speed, float seconds)
    {
        float way = offset;
        if (offset == 0) way = (speed = m_Inertia ? speed * MathF.Pow(m_DecelerationRate, seconds) : 0) * seconds;
        else if (m_MovementType == MovementType.Elastic) way = DrawBack(offset, ref speed, seconds);

        if (Math.Abs(speed) >= Slowest) return way;

        speed = 0;
        return offset;
    }

    /// <summary>A spring that is damped just enough not to swing.</summary>
    float DrawBack(float offset, ref float speed, float seconds)
    {
        float pull = 2 / Math.Max(m_Elasticity, 0.0001f), x = pull * seconds;
        float calm = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float drift = (speed - pull * offset) * seconds;
        speed = (speed - pull * drift) * calm;
        float way = offset + (drift - offset) * calm;
        if (offset > 0 != way > offset) return way;

        speed = 0;
        return offset;
    }

    protected void UpdatePrevData()
    {
        m_PrevPosition = m_Content != null ? m_Content.AnchoredPosition : Vector2.zero;
        m_PrevViewBounds = m_ViewBounds;
        m_PrevContentBounds = m_ContentBounds;
        PercentPosition = normalizedPosition;
    }
}
