using System.Collections;
using Engine;

namespace VTPublic.UI;

/// <summary>
/// Pages of equal width side by side in a <see cref="ScrollRect"/>, with a toggle for each. A drag ends on the nearest
/// page. All pages exist at once; positions run from 0 for the first to 1 for the last.
/// </summary>
public class ScrollViewPage : Component, IDragBegin, IDragEnd
{
    public delegate void UpdateData(Transform page, int dataIndex);

    /// <summary>Left out, it is that of the scroll rect.</summary>
    public Transform content = null!;

    /// <summary>The snap to a page takes the inverse of this, in seconds.</summary>
    public float Smooting = 4;

    /// <summary>Toggles scroll to their page in place of showing it at once.</summary>
    public bool OpenScrollMode;

    /// <summary>Positions a second.</summary>
    public float ScrollSpeed = 1;

    public SceneObject? ToggleGroupGo;

    /// <summary>The toggle that is copied for each page.</summary>
    public SceneObject? TmpToggleGo;

    /// <summary>How far a drag is thought on when it ends.</summary>
    public float sensitivity;

    /// <summary>Fills a page.</summary>
    [NotStored] public UpdateData? OnRenderItem;

    readonly List<SceneObject> toggleList = [];
    readonly List<float> pagePosList = [];
    ScrollRect scrollView = null!;
    LinearLayout contentLayoutGroup = null!;

    float Position
    {
        get => scrollView.NormalizedPosition.x;
        set => scrollView.NormalizedPosition = scrollView.NormalizedPosition with { x = value };
    }

    protected override void OnCreated()
    {
        scrollView = Owner.GetComponent<ScrollRect>()!;
        if (content == null) content = scrollView.Content!;
        contentLayoutGroup = content.Owner.GetOrAdd<LinearLayout>();
        Position = 0;
    }

    protected override void OnDisabled() => isDrag = isScrolling = false;

    protected override void OnDestroyed()
    {
        OnRenderItem = null;
        ClearCells();
    }

    /// <summary>Makes a page below the content. Only a derived class knows how.</summary>
    public virtual Transform? InstantiateItem() => null;

    /// <summary>Makes all pages anew and shows the first.</summary>
    public virtual void RefreshCells(int pageCount)
    {
        ClearCells();
        float pageWidth = 0;
        for (int i = 0; i < pageCount; i++)
        {
            Transform? page = InstantiateItem();
            if (page == null) throw new InvalidOperationException($"{GetType().Name} has made no page {i}");

            if (i == 0) pageWidth = contentLayoutGroup.Spacing + page.Rect.width;
            OnRenderItem?.Invoke(page, i);
            InstantiateToggle(i);
            pagePosList.Add(pageCount > 1 ? i / (pageCount - 1f) : 0);
        }
        content.SizeDelta = new Vector2(pageWidth * Math.Max(0, pageCount - 1), 0);
        scrollView.Enabled = pageCount > 1;
        if (pageCount > 0) PageTo(0);
    }

    /// <summary>Forgets the pages, which belong to whoever made them.</summary>
    public virtual void ClearCells()
    {
        StopTasks();
        startTime = targetHorizontal = startDragHorizontal = 0;
        isDrag = isScrolling = false;
        currentPageIndex = -1;
        Position = 0;
        pagePosList.Clear();
        foreach (SceneObject toggle in toggleList) DestroyNow(toggle);
        toggleList.Clear();
    }

    public virtual void InstantiateToggle(int index)
    {
        if (ToggleGroupGo == null || TmpToggleGo == null) return;

        SceneObject made = Copy(TmpToggleGo, ToggleGroupGo.Transform);
        made.Active = true;
        toggleList.Add(made);
        Toggle? toggle = made.GetComponent<Toggle>();
        if (toggle == null) return;

        toggle.On = false;
        toggle.Changed.Add(on =>
        {
            if (on && !_followsPage) GoTo(index);
        });
    }

    void GoTo(int index)
    {
        if (OpenScrollMode) ScrollPageTo(index);
        else PageTo(index);
    }

    /// <summary>Switches the page's toggle on, which leads to the page.</summary>
    public virtual void SetToggleIsOn(int index)
    {
        if (index < toggleList.Count) toggleList[index].GetComponent<Toggle>()?.On = true;
        isScrolling &= currentPageIndex != index;
    }

    int currentPageIndex = -1;

    [return: Living]
    public Transform? GetCurrent() => currentPageIndex >= 0 && currentPageIndex < content.Count ? content[currentPageIndex] : null;

    public virtual void PageTo(int index)
    {
        if (IsPage(index)) Show(index);
    }

    bool IsPage(int index)
    {
        if (index >= 0 && index < pagePosList.Count) return true;

        EngineLog.LogWarningFormat("invalid index {0}", index);
        return false;
    }

    bool _followsPage;

    void Show(int index)
    {
        isScrolling = false;
        currentPageIndex = index;
        Position = targetHorizontal = pagePosList[index];
        _followsPage = true;
        SetToggleIsOn(index);
        _followsPage = false;
        if (GetCurrent() is { } page) OnRenderItem?.Invoke(page, index);
    }

    bool isScrolling;

    public virtual void ScrollPageTo(int index)
    {
        if (!IsPage(index)) return;

        StopTasks();
        isScrolling = Owner.ActiveInScene;
        if (isScrolling) StartTask(ScrollTo(index));
        else Show(index);
    }

    IEnumerator ScrollTo(int index)
    {
        for (float at = Position, to = pagePosList[index]; at != to; Position = at)
        {
            yield return null;

            float step = Clock.Delta * ScrollSpeed;
            at = Math.Abs(to - at) <= step ? to : at + step * Math.Sign(to - at);
        }
        Show(index);
    }

    bool isDrag;
    float startDragHorizontal;

    public virtual void OnDragBegin(PointerEvent? e)
    {
        if (!scrollView.Follows(e)) return;

        isDrag = true;
        isScrolling = false;
        StopTasks();
        if (currentPageIndex >= 0) startDragHorizontal = pagePosList[currentPageIndex];
    }

    public virtual void OnDragEnd(PointerEvent? e)
    {
        if (!isDrag || !scrollView.Follows(e)) return;

        isDrag = false;
        startTime = 0;
        if (pagePosList.Count == 0) return;

        float at = Position;
        at = Math.Clamp(at + (at - startDragHorizontal) * sensitivity, 0, 1);
        int nearest = 0;
        for (int i = 1; i < pagePosList.Count; i++)
            if (Math.Abs(pagePosList[i] - at) < Math.Abs(pagePosList[nearest] - at)) nearest = i;

        targetHorizontal = pagePosList[nearest];
        currentPageIndex = nearest;
        SetToggleIsOn(nearest);
    }

    float targetHorizontal;
    float startTime;    // seconds since the snap began

    protected override void OnAfterFrame()
    {
        if (isDrag || isScrolling || pagePosList.Count == 0) return;

        float way = targetHorizontal - Position;
        if (Math.Abs(way) < 0.0001f)
        {
            startTime = 0;
            return;
        }
        startTime += Clock.Delta;
        Position += way * Math.Min(1, startTime * Smooting);
    }
}
