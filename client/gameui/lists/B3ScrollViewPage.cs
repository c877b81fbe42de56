/*
 * Turns pages by drag, toggle, key or timer. RefreshCells gives each page a normalized position
 * and listens to its toggle. A page is then reached in one of three ways: PageTo jumps, Scroll
 * moves evenly as a task, and after a drag OnAfterFrame slides towards m_TargetHorizontal. The
 * flags isDrag and isScrolling keep OnAfterFrame from interfering with the other movements. The
 * toggles follow currentPageIndex, which a scroll changes only on arrival.
 */
using System.Collections;
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

[Stored]
public class PageItem
{
    public Toggle? toggle;
    public Transform page = null!;
}

public enum PageDragType { Smooth, Lerp }

/// <summary>Pages side by side in the scroll rect of its object, each with a toggle. The content is stretched over the viewport.</summary>
public class B3ScrollViewPage : Component, IDragBegin, IDragEnd, IUIControl
{
    /// <summary>Without one, that of the scroll rect.</summary>
    public Transform? content;

    /// <summary>How fast a page slides into its place after a drag.</summary>
    public float smooting = 0.5f;
    public PageDragType pageDragType;

    /// <summary>How many times its own way a drag throws the pages on.</summary>
    public float sensitivity = 2;

    /// <summary>Toggles and keys scroll, at <see cref="scrollSpeed"/> whole lengths a second, instead of jumping.</summary>
    public bool openScrollMode;
    public float scrollSpeed = 3;

    public float pageSpace = 20;
    public List<PageItem> pageItems = [];

    /// <summary>For each page the control that gets <see cref="bindCurPageBtn"/>.</summary>
    public List<SceneObject> controlList = [];
    public BindBtn bindUpBtn = BindBtn.Null, bindDownBtn = BindBtn.Null, bindCurPageBtn = BindBtn.Null;
    public SceneObject? attachObject;

    /// <summary>The logic turns the pages, every <see cref="intervalTime"/> seconds.</summary>
    public bool isAutoPlay;
    public float intervalTime;

    /// <summary>
    /// -1 while there are no pages.
    /// </summary>
    public int currentPageIndex { get; private set; } = -1;
    public UIGroup? parent { get; private set; }

    /// <summary>
    /// One position from 0 to 1 for each page, in the order of pageItems. Its length decides which
    /// indexes PageTo and ScrollPageTo accept.
    /// </summary>
    readonly List<float> pagePosList = [];
    ScrollRect scrollView = null!;
    LinearLayout? contentLayoutGroup;
    bool isDrag, isScrolling;
    /// <summary>
    /// Seconds the present slide has lasted, the position it leads to, and the position from which
    /// a drag is measured.
    /// </summary>
    float m_StartTime, m_TargetHorizontal, m_StartDragHorizontal;

    float Position
    {
        get => scrollView.NormalizedPosition.x;
        set => scrollView.NormalizedPosition = new(value, 1);
    }

    protected override void OnCreated()
    {
        scrollView = Owner.GetComponent<ScrollRect>()!;
        if (content == null) content = scrollView.Content;
        if (content == null)
        {
            EngineLog.LogError("必须设置拖动面板Content");
            // Without content there is no layout group either, and RefreshCells then does nothing.
            return;
        }
        contentLayoutGroup = content.Owner.GetOrAdd<LinearLayout>();
        (contentLayoutGroup.Vertical, contentLayoutGroup.Spacing) = (false, pageSpace);
    }

    protected override void OnStarted() => RefreshCells();

    protected override void OnEnabled() => SetAttachShow(true);

    protected override void OnDisabled()
    {
        // A drag whose end never arrives would otherwise keep OnAfterFrame idle after the next
        // enabling.
        isDrag = isScrolling = false;
        SetAttachShow(false);
    }

    /// <summary>After <see cref="pageItems"/> has changed; shows the first page.</summary>
    public virtual void RefreshCells()
    {
        if (content == null || contentLayoutGroup == null) return;

        // Takes the old listeners off first, so that no toggle calls twice.
        Clear();
        int last = pageItems.Count - 1;
        for (int i = 0; i <= last; i++)
        {
            // Five pages stand at 0, 0.25, 0.5, 0.75 and 1. A single page stands at 0; the Max
            // spares it a division by zero.
            pagePosList.Add(i / (float)Math.Max(1, last));
            Listen(pageItems[i].toggle, i);
        }
        // The content is stretched, so this is what it has beyond the viewport: 3 pages of width
        // 400 with spacing 20 need 840. The first page's width is taken for all.
        content.SizeDelta = new(last > 0 ? (contentLayoutGroup.Spacing + pageItems[0].page.Rect.width) * last : 0, 0);
        scrollView.Enabled = last > 0;
        if (last < 0) return;

        // Before the toggle is switched on, so that OnToggled finds its page current and does not
        // turn to it again.
        PageTo(0);
        SetButtonOn(0);
    }

    /// <summary>
    /// Keeps the very delegates that were added, since Clear needs the same ones to remove them.
    /// </summary>
    readonly List<(Toggle Toggle, Action<bool> Call)> _listeners = [];

    void Listen(Toggle? toggle, int page)
    {
        if (toggle == null) return;

        _listeners.Add((toggle, on => OnToggled(page, on)));
        toggle.Changed.Add(_listeners[^1].Call);
    }

    // The toggle of the current page only follows it
    void OnToggled(int page, bool on)
    {
        if (on && page != currentPageIndex) Turn(page);
    }

    public virtual void Clear()
    {
        // Stops a running Scroll before pagePosList, which it reads in each frame, is emptied.
        StopTasks();
        m_StartTime = m_TargetHorizontal = m_StartDragHorizontal = 0;
        isDrag = isScrolling = false;
        currentPageIndex = -1;
        Position = 0;
        pagePosList.Clear();
        foreach ((Toggle toggle, Action<bool> call) in _listeners) toggle.Changed.Remove(call);
        _listeners.Clear();
    }

    protected override void OnAfterFrame()
    {
        if (isDrag || isScrolling) return;

        // Brings the toggle into line after a drag, which changes currentPageIndex without
        // touching it.
        SetButtonOn(currentPageIndex);
        if (Math.Abs(m_TargetHorizontal - Position) < 0.00001f)
        {
            // Each slide must begin its time at 0, or it would start with a leap.
            m_StartTime = 0;
            return;
        }
        m_StartTime += Clock.Delta;
        // With smooting 0.5, t is 0.25 after half a second and 1 after two. Smooth turns 0.25 into
        // about 0.16. As each frame starts from the present position, the gap closes faster than t
        // alone suggests, and at 1 it is gone.
        float t = Math.Min(1, m_StartTime * smooting);
        Position = float.Lerp(Position, m_TargetHorizontal, pageDragType == PageDragType.Lerp ? t : t * t * (3 - 2 * t));
    }

    public virtual void OnDragBegin(PointerEvent? e)
    {
        if (!scrollView.Follows(e)) return;

        (isDrag, isScrolling) = (true, false);
        // The stopped Scroll can no longer clear isScrolling itself, so that is done above.
        StopTasks();
        // Measured from the page's own place, not from where the content happens to be, as it may
        // still be sliding.
        if (currentPageIndex >= 0) m_StartDragHorizontal = pagePosList[currentPageIndex];
    }

    /// <summary>However hard, a drag turns one page at most.</summary>
    public virtual void OnDragEnd(PointerEvent? e)
    {
        if (!isDrag || !scrollView.Follows(e)) return;

        (isDrag, m_StartTime, scrollView.Velocity) = (false, 0, Vector2.zero);
        if (currentPageIndex < 0) return;

        // With 5 pages, a drag from page 1 at 0.25 to 0.35 is thrown on to 0.35 + 0.1 * 2 = 0.55.
        // The nearest page is 2 at 0.5, and OnAfterFrame slides there.
        float thrown = Position + (Position - m_StartDragHorizontal) * sensitivity;
        int nearest = pagePosList.IndexOf(pagePosList.MinBy(position => Math.Abs(position - thrown)));
        currentPageIndex += Math.Sign(nearest - currentPageIndex);
        m_TargetHorizontal = pagePosList[currentPageIndex];
    }

    void Turn(int index)
    {
        if (openScrollMode) ScrollPageTo(index);
        else PageTo(index);
    }

    bool IsPage(int index)
    {
        if (index >= 0 && index < pagePosList.Count) return true;

        EngineLog.LogWarningFormat("invalid index {0}", index);
        return false;
    }

    public virtual void PageTo(int index)
    {
        if (!IsPage(index)) return;

        currentPageIndex = index;
        // The target is set along with the position, so nothing is left for OnAfterFrame to slide.
        Position = m_TargetHorizontal = pagePosList[index];
    }

    public virtual void ScrollPageTo(int index)
    {
        // Tested before the tasks are stopped, so a wrong index leaves a running scroll alone.
        if (!IsPage(index)) return;

        StopTasks();
        // An inactive object jumps to the page instead of starting a task.
        isScrolling = Owner.ActiveInScene;
        if (isScrolling) StartTask(Scroll(index));
        else PageTo(index);
    }

    IEnumerator Scroll(int index)
    {
        yield return null;

        // SetButtonOn ends the loop by clearing the flag; the page is still reached, by the jump
        // below.
        while (isScrolling)
        {
            float way = pagePosList[index] - Position, step = Clock.Delta * scrollSpeed;
            // The rest of the way is shorter than a step, and PageTo covers it exactly. At speed 3
            // and 0.02 seconds a frame, a step is 0.06.
            if (Math.Abs(way) <= step) break;

            Position += step * Math.Sign(way);
            yield return null;
        }
        isScrolling = false;
        PageTo(index);
    }

    /// <summary>Ends a scroll, with a jump to its page.</summary>
    public virtual void SetButtonOn(int index)
    {
        Toggle? toggle = index >= 0 && index < pageItems.Count ? pageItems[index].toggle : null;
        if (toggle == null) return;

        // For a page that is not current this calls OnToggled, which turns to it. The flag is
        // cleared afterwards, so a scroll begun that way ends in a jump too.
        toggle.On = true;
        isScrolling = false;
    }

    /// <summary>Seconds; 0 where the pages do not turn by themselves.</summary>
    public float GetPageIntervalTime() => isAutoPlay && intervalTime > 0 && pageItems.Count > 1 ? intervalTime : 0;

    /// <summary>The next page, or the first one after the last. While a finger drags them, none.</summary>
    public void PageAutoPlay()
    {
        // With 4 pages, page 3 is followed by page 0.
        if (!isDrag) ScrollPageTo(currentPageIndex + 1 < pageItems.Count ? currentPageIndex + 1 : 0);
    }

    /// <summary>
    /// Goes by the order of the children of content, not by pageItems.
    /// </summary>
    public Transform? GetCurrent() => content != null && currentPageIndex >= 0 && currentPageIndex < content.Count ? content[currentPageIndex] : null;

    public void HidePage(int index)
    {
        if (index < 0 || index >= pageItems.Count) return;

        pageItems[index].page.Owner.Active = false;
        // Counted after the page is hidden. Of 3 pages, hiding one removes only its own toggle;
        // hiding a second leaves one page with nothing to switch to, so all toggles go.
        bool alone = pageItems.Count(item => item.page.Owner.Active) <= 1;
        foreach (PageItem item in pageItems)
            if (item.toggle != null && (alone || item == pageItems[index])) item.toggle.Owner.Active = false;
    }

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (type != PressEvent.WasPressed) return false;

        if (bindCurPageBtn.Is(key) && currentPageIndex >= 0 && currentPageIndex < controlList.Count)
        {
            controlList[currentPageIndex].Control()?.InputCallback(key, type);
            // The key counts as used even if the page's object has no control.
            return true;
        }
        int step = bindDownBtn.Is(key) ? 1 : bindUpBtn.Is(key) ? -1 : 0;
        // Beyond the first or last page IsPage only logs a warning; the page stays, and the key
        // still counts as used.
        if (step != 0) Turn(currentPageIndex + step);
        // Not during a scroll, which SetButtonOn would cut short.
        if (!isScrolling) SetButtonOn(currentPageIndex);
        return step != 0;
    }

    public virtual void SetSelect(bool select) { }
    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    public virtual bool ContainsUI(SceneObject? uiObject) =>
        pageItems.Exists(item => item.page.Owner == uiObject || (item.toggle != null && item.toggle.Owner == uiObject));
}
