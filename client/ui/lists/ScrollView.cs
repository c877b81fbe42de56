using System.Collections;
using Engine;

namespace VTPublic.UI;

/// <summary>
/// Shows a long list through item views for only as many rows as are seen, and a few more. Views that leave are bound
/// anew for the rows that come. The data stays with the caller: the list knows how many there are and asks to bind one.
/// </summary>
/// <remarks>The content hangs at the viewport's upper left and carries a layout group and a <see cref="SizeFitter"/>.</remarks>
public abstract partial class ScrollView : DragArea
{
    /// <summary>After the last item comes the first again.</summary>
    public bool IsCycled;

    /// <summary>How many items there are. Whoever changes it calls <see cref="RefreshCurrent"/>.</summary>
    [NotStored] public int TotalCount;

    /// <summary>Binds an item to a view, which may not be active yet.</summary>
    [NotStored] public Action<int, Transform>? SetDataFunc;

    /// <summary>Hears of each view that leaves the list.</summary>
    [NotStored] public Action<Transform>? DelPoolInItem;

    /// <summary>Names the template of an item; without it all have the first one.</summary>
    [NotStored] public Func<int, string>? GetPrefabNameByIndex;

    /// <summary>Seconds between two items when the list fills, -1 to fill it at once.</summary>
    [NotStored] public float DelayCreateItemTime = -1;

    /// <summary>Runs once, after a list has filled with a delay.</summary>
    [NotStored] public Action? CallbackAfterDelayInit;

    /// <summary>Spare views that are kept of each template.</summary>
    public int ReuseSize = 5;

    [Stored] Transform? m_Content;
    public Transform? content { get => m_Content; set => m_Content = value; }

    protected GridLayout? gridLayout;
    protected LinearLayout? hovLayout;

    protected override void OnCreated() => FindLayout();

    void FindLayout()
    {
        if (m_Content == null || gridLayout != null || hovLayout != null) return;

        m_Content.Pivot = new Vector2(0, 1);
        gridLayout = m_Content.Owner.GetComponent<GridLayout>();
        hovLayout = m_Content.Owner.GetComponent<LinearLayout>();
        CheckLayout();
    }

    /// <summary>Runs once, when the content's layout is known.</summary>
    protected virtual void CheckLayout()
    {
        if (!IsCycled) return;

        if (m_HorizontalScrollbar != null || m_VerticalScrollbar != null) EngineLog.LogError("cur scrollview is cycle scrollview, unsupported scrollbar!", this);
        if (gridLayout != null) EngineLog.LogError("GridLayoutGroup is not yet supported!", this);
    }

    int m_ContentConstraintCount;

    /// <summary>Items side by side, in a row or, in a horizontal grid, in a column.</summary>
    public int contentConstraintCount
    {
        get
        {
            if (m_ContentConstraintCount <= 0) m_ContentConstraintCount = FindConstraintCount();
            return m_ContentConstraintCount;
        }
        set => m_ContentConstraintCount = value;
    }

    protected virtual int FindConstraintCount() => gridLayout != null && gridLayout.Constraint == Across ? gridLayout.ConstraintCount : 1;

    float m_ContentSpacing = -1;

    /// <summary>Units between two rows.</summary>
    public float contentSpacing
    {
        get
        {
            if (m_ContentSpacing < 0) m_ContentSpacing = FindSpacing();
            return m_ContentSpacing;
        }
        set
        {
            m_ContentSpacing = value;
            if (hovLayout != null) hovLayout.Spacing = value;
            if (gridLayout != null) gridLayout.Spacing = Abs(GetVector(value));
        }
    }

    float FindSpacing()
    {
        if (gridLayout != null) return Math.Abs(GetDimension(gridLayout.Spacing));
        return hovLayout.Living()?.Spacing ?? 0;
    }

    static Vector2 Abs(Vector2 v) => new(Math.Abs(v.x), Math.Abs(v.y));

    public virtual void SetSpacing(float spacing) => contentSpacing = spacing;

    /// <summary>1 for a horizontal list, -1 for a vertical one.</summary>
    protected abstract int directionSign { get; }

    /// <summary>Which side of a grid has a fixed number of cells.</summary>
    protected abstract GridConstraint Across { get; }

    /// <summary>The room that a view takes up along the list, with the space behind it.</summary>
    public abstract float GetSize(Transform item);

    // Units; without any room, a row would end the list
    const float Thinnest = 0.1f;

    /// <summary>What the content's layout gives an item: as much as it asks for, or the size that it has.</summary>
    protected float FindLength(Transform item, int axis)
    {
        bool asks = hovLayout != null && hovLayout.SizeItems && hovLayout.ActiveAndEnabled;     // hidden ones ask for nothing
        return Math.Max(Thinnest, asks ? Layout.Preferred(item, axis) : axis == 0 ? item.Rect.width : item.Rect.height);
    }

    /// <summary>How far a way leads towards later items.</summary>
    public abstract float GetDimension(Vector2 vector);

    /// <summary>Where the content goes when the list moves on towards later items.</summary>
    public abstract Vector2 GetVector(float value);

    int Axis => directionSign < 0 ? 1 : 0;

    /// <inheritdoc cref="InitScrollView(List{SceneObject}, int, Action{int, Transform}, Func{int, string}, float, Action, Action{Transform})"/>
    public virtual void InitScrollView(SceneObject goPrefab, int initialCount, Action<int, Transform>? cb, Func<int, string>? cb2 = null,
        float delayItemTime = -1, Action? cbAfterDelayInit = null, Action<Transform>? cbDelPool = null)
        => InitScrollView([goPrefab], initialCount, cb, cb2, delayItemTime, cbAfterDelayInit, cbDelPool);

    /// <summary>Starts over with other data. Of several templates the first one serves whatever <paramref name="cb2"/> does not name.</summary>
    public virtual void InitScrollView(List<SceneObject> goPrefabs, int initialCount, Action<int, Transform>? cb, Func<int, string>? cb2 = null,
        float delayItemTime = -1, Action? cbAfterDelayInit = null, Action<Transform>? cbDelPool = null)
    {
        FindLayout();
        Clean();
        m_HasRebuiltLayout = false;
        DelayCreateItemTime = delayItemTime;
        CallbackAfterDelayInit = cbAfterDelayInit;
        ReplaceTemplates(goPrefabs);
        TotalCount = initialCount;
        SetDataFunc = cb;
        DelPoolInItem = cbDelPool;
        GetPrefabNameByIndex = cb2;
        if (FillsAtOnce) RefreshAll();
        else DelayRefreshAll();
    }

    bool FillsAtOnce => IsFloatValueEqualIntValue(DelayCreateItemTime, -1);

    void ReplaceTemplates(List<SceneObject> goPrefabs)
    {
        _pool.Clear();
        defaultItemName = goPrefabs[0].Name;
        AddItemInPool(goPrefabs);
    }

    public virtual void AddItemInPool(List<SceneObject> goPrefabs)
    {
        foreach (SceneObject template in goPrefabs) _pool.Add(template);
    }

    public static bool IsFloatValueEqualIntValue(float firstValue, int secondValue) => Math.Abs(firstValue - secondValue) < 0.0001f;

    public static bool IsFloatValueEqualFloatValue(float firstValue, float secondValue) => Math.Abs(firstValue - secondValue) < 0.0001f;

    /// <summary>Empties the list for good: it has no items any more.</summary>
    public virtual void Clean()
    {
        if (!ClearContent()) return;

        itemTypeStart = itemTypeEnd = TotalCount = 0;
    }

    /// <summary>Takes all views out. False once the program is on its way out.</summary>
    public virtual bool ClearContent()
    {
        if (!App.Running) return false;

        StopTasks();
        StopMovement();
        _toBottom = false;
        _timesCleared++;
        for (int i = GetContentCount() - 1; i >= 0; i--) ReturnGmeObjectToDict(m_Content![i]);
        return true;
    }

    public int GetContentCount() => m_Content.Living()?.Count ?? 0;

    /// <summary>Shows the list anew, from its first item on.</summary>
    public virtual void RefreshAll()
    {
        if (!ClearContent()) return;

        if (TotalCount > 0) JumpToIndex(0);
        else ShowFrom(0);
    }

    /// <summary>Binds the views again after the data has changed. Views for items that came follow at the end of the frame.</summary>
    public virtual void RefreshCurrent()
    {
        if (!App.Running || !ActiveAndEnabled || m_Content == null || IsPlaced) return;

        SetDirtyCaching();
        _rowsChanged = true;
        if (TotalCount <= 0 || (!IsCycled && itemTypeStart >= TotalCount))
        {
            JumpToBottom();
            return;
        }
        if (!IsCycled) itemTypeEnd = Math.Min(itemTypeEnd, TotalCount);
        for (int i = m_Content.Count - 1; i >= itemTypeEnd - itemTypeStart; i--) ReturnGmeObjectToDict(m_Content[i]);
        BindAll();
    }

    /// <summary>The item's row, at once, as the first one.</summary>
    public virtual void JumpToIndex(int index)
    {
        if (!IsItem(index) || !ClearContent()) return;

        if (index == TotalCount - 1)
        {
            JumpToBottom();
            _toBottom &= index > 0;     // more may follow the only item before the list is seen
            return;
        }
        if (gridLayout != null) index -= index % gridLayout.ConstraintCount;
        if (index % contentConstraintCount != 0) EngineLog.LogWarning("Grid will become strange since we can't fill items in the first line", this);
        ShowFrom(index);
    }

    bool IsItem(int index)
    {
        if (TotalCount < 0 || (index >= 0 && index < TotalCount)) return true;

        EngineLog.LogWarningFormat("invalid index {0}", index);
        return false;
    }

    /// <summary>The last item, at once, at the end of the view.</summary>
    public virtual void JumpToBottom() => ShowEnd();

    void ShowEnd()
    {
        if (!ClearContent() || m_Content == null) return;

        _toBottom = !ActiveAndEnabled;      // hidden rows have no length yet
        int last = Math.Max(0, TotalCount - 1);
        if (gridLayout != null) last -= last % gridLayout.ConstraintCount;
        ShowFrom(last);
        PlaceContent(Math.Max(0, Length(GetBounds(), Axis) - ViewLength));
    }

    bool _toBottom;

    /// <summary>Fills the empty list from an item on. Where the data ends too early, those before it come, too.</summary>
    void ShowFrom(int index)
    {
        itemTypeStart = itemTypeEnd = index;
        UpdateViewBounds();
        UpdateItems(m_ViewBounds, new Bounds { Center = m_ViewBounds.Min with { y = m_ViewBounds.Max.y } });
        LayOut();
        PlaceContent(0);
    }

    /// <summary>How far the list has moved on from its first view.</summary>
    void PlaceContent(float passed)
    {
        if (m_Content == null) return;

        Vector2 at = m_Content.AnchoredPosition, along = GetVector(passed);
        m_Content.AnchoredPosition = Axis == 1 ? new Vector2(at.x, along.y) : new Vector2(along.x, at.y);
    }

    /// <summary>Shows the list anew, one row after the other.</summary>
    public virtual void DelayRefreshAll()
    {
        if (!ClearContent()) return;

        itemTypeStart = itemTypeEnd = 0;
        _rowsChanged = true;
        PlaceContent(0);
        _slowFill = StartTask(FillSlowly());
    }

    // While it runs, rows come from it alone. A jump, a drag or hiding the list ends it.
    SceneTask? _slowFill;

    bool FillsSlowly => _slowFill is { Done: false };

    IEnumerator FillSlowly()
    {
        var pause = new WaitSeconds(DelayCreateItemTime);
        for (float filled = 0; filled < ViewLength;)
        {
            yield return pause;

            float size = NewItemAtEnd();
            if (size == 0) yield return null;       // for good, where the callback has filled the list anew
            if (!(size > 0)) break;

            filled += size;
        }
        StopMovement();
        PlaceContent(0);
        LayOut();
        DelayCreateItemTime = -1;
        Action? done = CallbackAfterDelayInit;
        CallbackAfterDelayInit = null;
        done?.Invoke();
    }

    /// <summary>Gives the list another size and, if asked to, as many columns as fit into it.</summary>
    public void SetContentSize(float fWidth, float fHeight, bool bUpdateCount)
    {
        SetSize(Transform, fWidth, fHeight);
        if (m_Content != null) SetSize(m_Content, fWidth, fHeight);
        if (gridLayout != null && bUpdateCount) SetLayoutGroupCount((int)(fWidth / gridLayout.CellSize.x), false);
        else RefreshAll();
    }

    static void SetSize(Transform t, float width, float height)
    {
        t.SetSize(0, width);
        t.SetSize(1, height);
    }

    /// <summary>Gives a grid another number of columns and, if asked to, the list their width.</summary>
    public void SetLayoutGroupCount(int iCount, bool bUpdateSize)
    {
        if (gridLayout == null || m_Content == null) return;

        m_ContentConstraintCount = gridLayout.ConstraintCount = iCount;
        if (bUpdateSize) SetContentSize(gridLayout.CellSize.x * iCount, m_Content.Rect.height, false);
        else RefreshAll();
    }
}
