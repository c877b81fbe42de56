/*
 * Shares the list's rectangle between the viewport and the scrollbars during a layout pass.
 * Property changes and resizing mark the layout dirty. BeforeLayout then notes which bars may give
 * up their room and how thick they are, Arrange sizes the viewport on axis 0 and the bars on axis
 * 1, and AfterLayout fills the view with rows. Arrange relies on what BeforeLayout has noted, and
 * the bars on the bounds that sizing the viewport leaves behind.
 */
using Engine;

namespace VTPublic.UI;

// The room that viewport and scrollbars share
public abstract partial class ScrollView : IRebuild, IResized, ILayoutController
{
    [Stored] Transform? m_Viewport;
    public Transform? viewport
    {
        get => m_Viewport;
        set
        {
            m_Viewport = value;
            // viewRect keeps its first answer, so without this the bounds would still be measured
            // against the former viewport.
            m_ViewRect = null;
            SetDirtyCaching();
        }
    }

    // Between viewport and bar
    [Stored] float m_HorizontalScrollbarSpacing;
    public float horizontalScrollbarSpacing
    {
        get => m_HorizontalScrollbarSpacing;
        set
        {
            m_HorizontalScrollbarSpacing = value;
            // Spacing is read while arranging and not noted by BeforeLayout, so a new layout is
            // enough.
            SetDirty();
        }
    }

    [Stored] float m_VerticalScrollbarSpacing;
    public float verticalScrollbarSpacing
    {
        get => m_VerticalScrollbarSpacing;
        set
        {
            m_VerticalScrollbarSpacing = value;
            SetDirty();
        }
    }

    protected void SetDirty()
    {
        if (IsActive()) Layout.MarkDirty(Transform);
    }

    protected void SetDirtyCaching()
    {
        // A list that is hidden or has no content skips this; OnEnabled asks again.
        if (!IsActive()) return;

        Canvas.Register(this);
        Layout.MarkDirty(Transform);
    }

    public virtual void OnResized() => SetDirtyCaching();

    bool m_HSliderExpand, m_VSliderExpand;
    float m_HSliderHeight, m_VSliderWidth;

    public virtual void BeforeLayout()
    {
        // The anchors and offsets set below count from the parent's edges, so they fit together
        // just for direct children of the list. A missing viewport switches expanding off, which
        // ShareRoom relies on.
        bool together = IsOwn(m_Viewport) && IsOwnOrNone(m_HorizontalScrollbar) && IsOwnOrNone(m_VerticalScrollbar);
        m_HSliderExpand = together && m_HorizontalScrollbar != null && m_HorizontalScrollbarVisibility == ScrollbarVisibility.AutoHideAndExpandViewport;
        m_VSliderExpand = together && m_VerticalScrollbar != null && m_VerticalScrollbarVisibility == ScrollbarVisibility.AutoHideAndExpandViewport;
        m_HSliderHeight = m_HorizontalScrollbar.Living()?.Transform.Rect.height ?? 0;
        m_VSliderWidth = m_VerticalScrollbar.Living()?.Transform.Rect.width ?? 0;
    }

    bool IsOwn(Transform? t) => t != null && t.Parent == Transform;

    bool IsOwnOrNone(Scrollbar? bar) => bar == null || IsOwn(bar.Transform);

    bool m_HasRebuiltLayout;

    /// <summary>A view that has grown gets its rows here.</summary>
    public virtual void AfterLayout()
    {
        UpdateBounds(true);
        UpdateScrollbars(Vector2.zero);
        // Notes the new state as seen, so that OnAfterFrame raises no change for it unless
        // something moves afterwards.
        UpdatePrevData();
        m_HasRebuiltLayout = true;
    }

    protected void EnsureLayoutHasRebuilt()
    {
        // Inside a rebuild another one is not started, and the caller works with the bounds as
        // they are.
        if (!m_HasRebuiltLayout && !Canvas.Rebuilding) Canvas.RebuildNow();
    }

    public virtual void Arrange(int axis)
    {
        if (axis == 0) ShareRoom();
        else PlaceScrollbars();
    }

    float RoomForVertical => m_VSliderWidth + m_VerticalScrollbarSpacing;
    float RoomForHorizontal => m_HSliderHeight + m_HorizontalScrollbarSpacing;

    /// <summary>The viewport takes up the room of bars that are not needed. One bar may take so much that the other is.</summary>
    void ShareRoom()
    {
        if (!m_HSliderExpand && !m_VSliderExpand) return;

        Transform view = m_Viewport!;
        view.AnchorMin = view.AnchoredPosition = Vector2.zero;
        view.AnchorMax = Vector2.one;
        // Stretched anchors make SizeDelta the difference from the list's size, and this pivot
        // holds the upper left corner, so negative values free room at the right and below.
        view.Pivot = new Vector2(0, 1);
        Shrink(view, Vector2.zero);
        if (m_VSliderExpand && vScrollingNeeded) Shrink(view, new Vector2(-RoomForVertical, 0));
        if (m_HSliderExpand && hScrollingNeeded) Shrink(view, view.SizeDelta with { y = -RoomForHorizontal });
        // The horizontal bar may have taken height that the rows needed: 190 units fit a view of
        // 200, but not the 180 left by a bar of 20. This applies where height was taken and width
        // was not.
        if (m_VSliderExpand && vScrollingNeeded && view.SizeDelta is { x: 0, y: < 0 }) Shrink(view, view.SizeDelta with { x = -RoomForVertical });
    }

    void Shrink(Transform view, Vector2 by)
    {
        view.SizeDelta = by;
        // The layout has to settle before the bounds are read, as the next test of whether a bar
        // is needed goes by them. No rows are filled in until AfterLayout.
        LayOut();
        UpdateBounds(false);
    }

    /// <summary>Each bar ends where the other one begins.</summary>
    void PlaceScrollbars()
    {
        if (m_VSliderExpand && m_HorizontalScrollbar != null)
        {
            Transform bar = m_HorizontalScrollbar.Transform;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { x = 0 }, bar.AnchorMax with { x = 1 });
            bar.OffsetMin = bar.OffsetMin with { x = 0 };
            // A vertical bar 20 wide with a spacing of 2 makes the horizontal one end 22 before
            // the right edge; without need for it, the bar runs the full width.
            bar.OffsetMax = bar.OffsetMax with { x = vScrollingNeeded ? -RoomForVertical : 0 };
        }
        if (m_HSliderExpand && m_VerticalScrollbar != null)
        {
            Transform bar = m_VerticalScrollbar.Transform;
            (bar.AnchorMin, bar.AnchorMax) = (bar.AnchorMin with { y = 0 }, bar.AnchorMax with { y = 1 });
            // The lower end is the one that moves up, since the horizontal bar's room lies below
            // the viewport.
            bar.OffsetMin = bar.OffsetMin with { y = hScrollingNeeded ? RoomForHorizontal : 0 };
            bar.OffsetMax = bar.OffsetMax with { y = 0 };
        }
    }
}
