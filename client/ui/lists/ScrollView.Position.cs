/*
 * Turns the place of the view in the whole list into a number from 0 to 1 and back, and keeps the
 * scrollbars in step with it. Measure serves both ways: FindPosition divides its two results, and
 * SetNormalizedPosition takes from them how far to move, letting Leap rebind the views when the
 * way is long. Measure reads the stored bounds, so UpdateBounds has to run before it. Bars moved
 * by the user come in through the two Follow methods, and _setsBars keeps the list's own writes to
 * a bar from coming back that way.
 */
using Engine;

namespace VTPublic.UI;

// Where in the whole list the view is. The list holds only a few rows, so their average length stands for all.
public abstract partial class ScrollView
{
    /// <summary>The normalized position when the list last moved.</summary>
    [NotStored] public Vector2 PercentPosition;

    /// <summary>From 0 at the left and at the top to 1 at the other end.</summary>
    public Vector2 normalizedPosition
    {
        get => new(horizontalNormalizedPosition, verticalNormalizedPosition);
        set
        {
            SetNormalizedPosition(value.x, 0);
            SetNormalizedPosition(value.y, 1);
        }
    }

    public float horizontalNormalizedPosition
    {
        get => FindPosition(0);
        set => SetNormalizedPosition(value, 0);
    }

    public float verticalNormalizedPosition
    {
        get => FindPosition(1);
        set => SetNormalizedPosition(value, 1);
    }

    /// <summary>
    /// Rounds up, so that a last row with gaps counts in full: 7 items at 3 to a row give (7 + 2) /
    /// 3 = 3.
    /// </summary>
    int RowsOf(int items) => (items + contentConstraintCount - 1) / contentConstraintCount;

    /// <summary>Units from the start of the whole list to the view, and all that the view does not show.</summary>
    (float Passed, float Hidden) Measure(int axis)
    {
        float passed = Before(m_ContentBounds, axis), content = Length(m_ContentBounds, axis), view = Length(m_ViewBounds, axis);
        // Across the list, or with views from the template, the content is all there is, and its
        // bounds need no estimate.
        if (axis != Axis || IsPlaced) return (passed, content - view);

        float row = FindAverageRow();
        // Five rows of 50 with 10 between them measure 290, so a row counts 60. With 20 of 100
        // rows before the first view and the content 30 past the edge, 30 + 1200 = 1230 have
        // passed. A view of 240 hides 6000 - 10 - 240 = 5750, as no space follows the last row.
        return (passed + row * RowsOf(itemTypeStart), row * RowsOf(TotalCount) - contentSpacing - view);
    }

    /// <summary>
    /// One spacing is added because n rows have n - 1 gaps. With no rows shown this would divide by
    /// zero, so callers rule out IsEmpty and IsPlaced first.
    /// </summary>
    float FindAverageRow() => (Length(m_ContentBounds, Axis) + contentSpacing) / RowsOf(itemTypeEnd - itemTypeStart);

    /// <summary>It has no data, but views that the template has put into it.</summary>
    internal bool IsPlaced => itemTypeStart == itemTypeEnd && GetContentCount() > 0;

    bool IsEmpty => !IsPlaced && (TotalCount <= 0 || itemTypeStart >= itemTypeEnd);

    float FindPosition(int axis)
    {
        // There is no average row to reckon with here, so the middle is the answer.
        if (IsEmpty) return 0.5f;

        UpdateBounds(false);
        (float passed, float hidden) = Measure(axis);
        // Content that fits leaves nothing to divide by. It counts as at the start, or at the end
        // once it has moved on by more than Unseen.
        return hidden > 0 ? passed / hidden : passed > Unseen ? 1 : 0;
    }

    public void SetHorizontalNormalizedPosition(float value) => SetNormalizedPosition(value, 0);

    public void SetVerticalNormalizedPosition(float value) => SetNormalizedPosition(value, 1);

    /// <summary>
    /// Smaller differences count as none, so rounding neither moves the list nor calls for a
    /// scrollbar.
    /// </summary>
    const float Unseen = 0.01f;     // units

    public void SetNormalizedPosition(float value, int axis)
    {
        if (m_Content == null) return;

        // A jump to the end that still waits would otherwise be carried out after the frame and
        // undo this one.
        _toBottom = false;
        EnsureLayoutHasRebuilt();
        StopTask(_slowFill);
        // Filling may change which items are shown, so the test for emptiness and the measuring
        // come after it.
        UpdateBounds(true);
        if (IsEmpty) return;

        (float passed, float hidden) = Measure(axis);
        // Positive towards later items: with 5750 hidden and 1230 passed, a value of 0.5 gives
        // 2875 - 1230 = 1645.
        float way = hidden * value - passed;
        if (Math.Abs(way) <= Unseen) return;

        // Leap covers whole rows by rebinding, and the content itself moves by just the rest.
        // Later items come in when it goes left or up, hence the two signs.
        if (axis == Axis) way -= Leap(way);
        m_Content.AnchoredPosition += axis == 0 ? new Vector2(-way, 0) : new Vector2(0, way);
        // Momentum would carry the list away from the place it was given. The other axis keeps its
        // own.
        Velocity = axis == 0 ? Velocity with { x = 0 } : Velocity with { y = 0 };
        UpdateBounds(true);
    }

    /// <summary>Binds the same views to rows far away, instead of all rows on the way there. Answers how far that led.</summary>
    float Leap(float way)
    {
        // Rebinding needs views that fit any row, which named templates do not promise, and a way
        // of at least one view length. Otherwise 0 leaves the whole way to the caller.
        if (IsCycled || IsPlaced || GetPrefabNameByIndex != null || Math.Abs(way) < ViewLength) return 0;

        float row = FindAverageRow();
        int first = itemTypeStart / contentConstraintCount;
        // The upper limit leaves enough items behind the target for the views at hand. From row 2,
        // a way of 1000 at 60 a row leads 16 rows on to row 18, which answers 960 and leaves 40 to
        // move.
        int target = Math.Clamp(first + (int)(way / row), 0, (TotalCount - m_Content!.Count) / contentConstraintCount);
        itemTypeStart = target * contentConstraintCount;
        itemTypeEnd = itemTypeStart + m_Content.Count;
        BindAll();
        _rowsChanged = true;
        return (target - first) * row;
    }

    /// <summary>
    /// This is the value that UpdatePrevData last stored, so it can lag behind a move made in the
    /// same frame.
    /// </summary>
    public virtual float GetPercent() => Axis == 0 ? PercentPosition.x : PercentPosition.y;

    // Each step shows other rows, and with them another average
    const int MostSteps = 4;

    public virtual void JumpToPercent(float percentValue)
    {
        if (!App.Running) return;

        StopTasks();
        StopMovement();
        UpdateBounds(true);
        percentValue = Math.Clamp(percentValue, 0, 1);
        // The end is built from the last item backwards, so it does not depend on the estimated
        // row length.
        if (IsFloatValueEqualIntValue(percentValue, 1))
        {
            JumpToBottom();
            return;
        }
        _toBottom = false;
        // Ends early once the position is within 0.0001 of the one asked for.
        for (int step = 0; step < MostSteps && !IsFloatValueEqualFloatValue(FindPosition(Axis), percentValue); step++)
            SetNormalizedPosition(percentValue, Axis);
    }

    public enum ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport }

    [Stored] Scrollbar? m_HorizontalScrollbar;
    public Scrollbar? horizontalScrollbar
    {
        get => m_HorizontalScrollbar;
        set
        {
            if (m_HorizontalScrollbar != null) m_HorizontalScrollbar.Changed.Remove(FollowHorizontalBar);
            m_HorizontalScrollbar = value;
            // A disabled list does not listen yet; OnEnabled adds the handler then, so it is not
            // added twice.
            if (value != null && ActiveAndEnabled) value.Changed.Add(FollowHorizontalBar);
            SetDirtyCaching();
        }
    }

    [Stored] Scrollbar? m_VerticalScrollbar;
    public Scrollbar? verticalScrollbar
    {
        get => m_VerticalScrollbar;
        set
        {
            if (m_VerticalScrollbar != null) m_VerticalScrollbar.Changed.Remove(FollowVerticalBar);
            m_VerticalScrollbar = value;
            if (value != null && ActiveAndEnabled) value.Changed.Add(FollowVerticalBar);
            SetDirtyCaching();
        }
    }

    protected override void OnEnabled()
    {
        if (m_HorizontalScrollbar != null) m_HorizontalScrollbar.Changed.Add(FollowHorizontalBar);
        if (m_VerticalScrollbar != null) m_VerticalScrollbar.Changed.Add(FollowVerticalBar);
        SetDirtyCaching();
    }

    protected override void OnDisabled()
    {
        if (m_HorizontalScrollbar != null) m_HorizontalScrollbar.Changed.Remove(FollowHorizontalBar);
        if (m_VerticalScrollbar != null) m_VerticalScrollbar.Changed.Remove(FollowVerticalBar);
        // The next call that needs measured rows has the layout rebuilt first, as it may have
        // changed meanwhile.
        m_HasRebuiltLayout = false;
        base.OnDisabled();
        Layout.MarkDirty(Transform);
    }

    // A bar that the list itself sets says so, too
    bool _setsBars;

    void FollowHorizontalBar(float value)
    {
        // Answering the list's own write would clear _toBottom and stop a slow fill, even where
        // nothing has to move.
        if (!_setsBars) SetHorizontalNormalizedPosition(value);
    }

    // A bar counts from its lower end
    void FollowVerticalBar(float value)
    {
        // A bar at 0.25 stands for position 0.75; UpdateScrollbars turns it round the same way.
        if (!_setsBars) SetVerticalNormalizedPosition(1 - value);
    }

    void UpdateScrollbars(Vector2 offset)
    {
        _setsBars = true;
        if (m_HorizontalScrollbar != null)
        {
            m_HorizontalScrollbar.Length = FindPartSeen(0, offset.x);
            m_HorizontalScrollbar.Value = horizontalNormalizedPosition;
        }
        if (m_VerticalScrollbar != null)
        {
            m_VerticalScrollbar.Length = FindPartSeen(1, offset.y);
            m_VerticalScrollbar.Value = 1 - verticalNormalizedPosition;
        }
        _setsBars = false;
    }

    /// <summary>Less while the content is pulled beyond its end.</summary>
    float FindPartSeen(int axis, float offset)
    {
        float view = Length(m_ViewBounds, axis), hidden = IsEmpty ? 0 : Measure(axis).Hidden;
        // A view of 200 with 600 hidden gives 200 / 800 = 0.25, and pulled 40 beyond the end 160 /
        // 800 = 0.2.
        return hidden <= 0 ? 1 : (view - Math.Abs(offset)) / (view + hidden);
    }

    [Stored] ScrollbarVisibility m_HorizontalScrollbarVisibility;
    public ScrollbarVisibility horizontalScrollbarVisibility
    {
        get => m_HorizontalScrollbarVisibility;
        set
        {
            m_HorizontalScrollbarVisibility = value;
            SetDirtyCaching();
        }
    }

    [Stored] ScrollbarVisibility m_VerticalScrollbarVisibility;
    public ScrollbarVisibility verticalScrollbarVisibility
    {
        get => m_VerticalScrollbarVisibility;
        set
        {
            m_VerticalScrollbarVisibility = value;
            SetDirtyCaching();
        }
    }

    public bool hScrollingNeeded => IsLonger(0);
    public bool vScrollingNeeded => IsLonger(1);

    /// <summary>
    /// Goes by the stored bounds without refreshing them. While the program is not running, both
    /// bars count as needed.
    /// </summary>
    bool IsLonger(int axis) => !App.Running || (!IsEmpty && Measure(axis).Hidden > Unseen);

    void ShowScrollbars()
    {
        // A permanent bar depends on whether its direction may scroll at all, the other kinds on
        // whether there is something hidden.
        Show(m_VerticalScrollbar, m_VerticalScrollbarVisibility == ScrollbarVisibility.Permanent ? m_Vertical : vScrollingNeeded);
        Show(m_HorizontalScrollbar, m_HorizontalScrollbarVisibility == ScrollbarVisibility.Permanent ? m_Horizontal : hScrollingNeeded);
    }

    static void Show(Scrollbar? bar, bool show)
    {
        if (bar != null) bar.Owner.Active = show;
    }
}
