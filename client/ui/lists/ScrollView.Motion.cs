using Engine;

namespace VTPublic.UI;

// How the content moves: by finger, wheel and its own momentum, and where it is then
public abstract partial class ScrollView : IWheel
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

    /// <inheritdoc cref="DragArea.Velocity"/>
    public Vector2 velocity { get => Velocity; set => Velocity = value; }

    public virtual void StopMovement() => Halt();

    public virtual bool IsActive() => ActiveAndEnabled && m_Content != null;

    public Transform rectTransform => Transform;

    Transform? m_ViewRect;

    /// <summary>The viewport, or the list's own rectangle.</summary>
    public Transform viewRect
    {
        get
        {
            if (m_ViewRect == null) m_ViewRect = m_Viewport.Living() ?? Transform;
            return m_ViewRect;
        }
    }

    protected sealed override Transform View => viewRect;

    protected sealed override DragStyle Style =>
        new(m_Horizontal, m_Vertical, (Movement)m_MovementType, m_Elasticity, m_Inertia, m_DecelerationRate, RubberScale);

    float ViewLength => Axis == 1 ? viewRect.Rect.height : viewRect.Rect.width;

    // As the viewport sees them
    Bounds m_ContentBounds, m_ViewBounds;

    readonly Vector3[] m_Corners = new Vector3[4];

    protected Bounds GetBounds() => m_Content != null ? BoundsOf(m_Content) : default;

    Bounds BoundsOf(Transform t)
    {
        t.GetCorners(m_Corners, viewRect);
        Vector3 min = Vector3.positiveInfinity, max = Vector3.negativeInfinity;
        foreach (Vector3 corner in m_Corners)
        {
            min = Vector3.Min(min, corner);
            max = Vector3.Max(max, corner);
        }
        return Bounds.Between(min, max);
    }

    void UpdateViewBounds()
    {
        Rect view = viewRect.Rect;
        m_ViewBounds = Bounds.Between(new Vector3(view.x, view.y), new Vector3(view.x + view.width, view.y + view.height));
    }

    /// <summary>Looks where content and view are and, if asked to, fills the view.</summary>
    protected void UpdateBounds(bool updateItems)
    {
        if (updateItems) FillView();
        UpdateViewBounds();
        m_ContentBounds = GetBounds();
    }

    static float Length(Bounds box, int axis) => 2 * (axis == 0 ? box.Extents.x : box.Extents.y);

    /// <summary>How far a box begins before the view, to the left or above.</summary>
    float Before(Bounds box, int axis) => axis == 0 ? m_ViewBounds.Min.x - box.Min.x : box.Max.y - m_ViewBounds.Max.y;

    /// <summary>How far it ends behind the view.</summary>
    float Behind(Bounds box, int axis) => axis == 0 ? box.Max.x - m_ViewBounds.Max.x : m_ViewBounds.Min.y - box.Min.y;

    /// <summary>Where the content has to go to leave no gap, once it has moved by <paramref name="delta"/>.</summary>
    protected Vector2 CalculateOffset(Vector2 delta)
    {
        if (m_MovementType == MovementType.Unrestricted) return Vector2.zero;

        return new Vector2(m_Horizontal ? FindGap(0, -delta.x) : 0, m_Vertical ? -FindGap(1, delta.y) : 0);
    }

    /// <summary>How far a content has to go to the right, or down. A short one rests at its start.</summary>
    float FindGap(int axis, float passed)
    {
        float before = Before(m_ContentBounds, axis) + passed, behind = Behind(m_ContentBounds, axis) - passed;
        return before < 0 || before + behind < 0 ? before : Math.Max(0, -behind);
    }

    protected sealed override Vector2 FindGap()
    {
        UpdateBounds(false);
        return CalculateOffset(Vector2.zero);
    }

    protected sealed override void MoveBy(Vector2 way)
    {
        if (m_Content != null) SetContentAnchoredPosition(m_Content.AnchoredPosition + way);
    }

    public virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (m_Content == null) return;

        Vector2 now = m_Content.AnchoredPosition;
        m_Content.AnchoredPosition = new Vector2(m_Horizontal ? position.x : now.x, m_Vertical ? position.y : now.y);
        FillView();
    }

    public override void OnDragBegin(PointerEvent? e)
    {
        if (!IsMain(e) || !IsActive()) return;

        StopTasks();
        DelayCreateItemTime = -1;
        base.OnDragBegin(e);
    }

    public virtual void OnWheel(PointerEvent? e)
    {
        if (e == null || !IsActive()) return;

        EnsureLayoutHasRebuilt();

        // A wheel turns one way only, so it moves whatever there is to move
        float right = e.Wheel.x, down = -e.Wheel.y;
        float farther = Math.Abs(right) > Math.Abs(down) ? right : down;
        if (!m_Horizontal) (right, down) = (0, farther);
        else if (!m_Vertical) (right, down) = (farther, 0);

        MoveBy(new Vector2(-right, down) * m_ScrollSensitivity);
        if (m_MovementType == MovementType.Clamped) MoveBy(FindGap());
    }

    protected override void OnAfterFrame()
    {
        if (m_Content == null) return;

        if (_toBottom) ShowEnd();
        FillView();
        Advance();
        UpdateBounds(false);
        if (Seen != _seen)
        {
            UpdateScrollbars(CalculateOffset(Vector2.zero));
            UpdatePrevData();
            m_OnValueChanged.Raise(PercentPosition);
        }
        ShowScrollbars();
    }

    // Jumps may change the items alone
    (Bounds View, Bounds Content, int Start, int End, int Total) Seen => (m_ViewBounds, m_ContentBounds, itemTypeStart, itemTypeEnd, TotalCount);

    (Bounds View, Bounds Content, int Start, int End, int Total) _seen;

    protected void UpdatePrevData()
    {
        _seen = Seen;
        PercentPosition = normalizedPosition;
    }
}
