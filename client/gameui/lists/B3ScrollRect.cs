/*
 * Shows a number of items in a single line of reused cells, filled by callbacks. InitScrollView
 * prepares the context, makes fresh records and jumps to the first item. A cell that must wait for
 * its first show enters the context's queue, and StartWave runs the task that works on it. Keys go
 * through InputCallback, which moves the highlight and the list together by way of
 * Context.SelectedIndex.
 */
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

public class B3ScrollRectContext : B3ScrollContextBase<B3ScrollRectContext>
{
    public B3ScrollRect scrollRect = null!;

    public override int dataCount => scrollRect.DataCount;
}

public class B3ScrollRectCell : B3ScrollScriptCellBase<B3ScrollRectContext>
{
    /// <summary>
    /// Null for a cell without an item, whose index is -1, and for an index beyond the end of a
    /// list that has become shorter.
    /// </summary>
    public override B3ScrollItemData? GetItemData() => Index >= 0 && Index < Context.dataCount ? Context.scrollRect.ItemsSource[Index] : null;
}

/// <summary>The game's list of one column. Only when it is first filled do its cells appear one by one.</summary>
public class B3ScrollRect : RecyclingList<B3ScrollItemData, B3ScrollRectContext>, IUIControl
{
    public float cellSize = 100;
    public SceneObject? cellPrefab;

    /// <summary>Seconds from cell to cell.</summary>
    public float cellDisplayDelay = 0.02f;

    public SceneObject? attachObject;
    public BindBtn bindDownBtn = BindBtn.Null, bindUpBtn = BindBtn.Null;
    public List<PressEvent> eventType = [PressEvent.WasPressed];

    public UIGroup? parent { get; private set; }

    public int DataCount => ItemsSource.Count;

    public float Spacing { get => spacing; set => Change(ref spacing, value); }

    protected override float CellSize => cellSize;

    protected virtual SceneObject? CellPrefab => cellPrefab;

    protected override ListCell<B3ScrollItemData, B3ScrollRectContext> SetScriptCellCom()
    {
        var cell = new B3ScrollRectCell();
        // Makes no copy yet; the cell does so when it is to be shown.
        cell.InitializeWithPrefab(CellPrefab!, Container);
        return cell;
    }

    /// <param name="showCall">Fills a cell: index, cell, first show.</param>
    /// <param name="selectCallback">Gives or takes a cell's highlight: index, cell, selected.</param>
    public void InitScrollView(int count, Action<int, Transform, bool>? showCall, Action<int, Transform, bool>? selectCallback = null)
    {
        // Has to come before Initialize and UpdateContents, since the context finds its items
        // through scrollRect and the cells call back through it.
        InitContext(count, cellPrefab != null && cellPrefab.GetComponent<UILink>() != null, showCall, selectCallback);
        if (!initialized) Initialize();
        // New records make each item count as a first show again.
        UpdateContents([.. Enumerable.Range(0, count).Select(_ => new B3ScrollItemData())]);
        // Selects item 0, too.
        JumpTo(0, Alignment.Upper);
    }

    public void InitContext(int count, bool resetUILink, Action<int, Transform, bool>? showCall, Action<int, Transform, bool>? selectCallback)
    {
        Context.scrollRect = this;
        Context.GetDelayTime = () => cellDisplayDelay;
        (Context.cellDelayList, Context.onCellShowCallback, Context.onCellSelectCallback) = ([], showCall, selectCallback);
        if (resetUILink) Context.onCellDisable = B3ScrollRectContext.StopAnimations;
        // Called by a cell that is to be held back. It is queued even while the list is inactive.
        Context.pushDelayShowRequest = cell =>
        {
            Context.Queue(cell);
            StartWave();
        };
    }

    /// <summary>
    /// Takes up the cells that were queued while the list was inactive.
    /// </summary>
    protected override void OnEnabled() => StartWave();

    void StartWave()
    {
        // Starts a task only if there is something to show and no other task is at it.
        if (Context.cellDelayList.Count > 0 && !Context.inCoroutine && ActiveAndEnabled) StartTask(Context.DelayCoroutine());
    }

    public void RefreshCurrent() => Refresh();

    /// <summary>
    /// Does nothing when the item is not in view.
    /// </summary>
    public void RefreshTarget(int index) => RefreshWhere((shown, _) => shown == index);

    public void RefreshWhere(Func<int, Transform, bool> predicate)
    {
        foreach (ListCell<B3ScrollItemData, B3ScrollRectContext> cell in Pool)
            if (cell.IsVisible && cell.Instance != null && predicate(cell.Index, cell.Instance.Transform)) cell.UpdateContent(ItemsSource[cell.Index]);
    }

    public float GetAlignment(Alignment alignment) => alignment.Part();

    public void UpdateSelection(int index)
    {
        // Without a change there is nothing to refresh.
        if (index == Context.SelectedIndex) return;

        Context.SelectedIndex = index;
        Refresh();
    }

    /// <summary>Selects the item, too.</summary>
    public void JumpTo(int index, Alignment alignment)
    {
        UpdateSelection(index);
        JumpTo(index, alignment.Part());
    }

    /// <summary>Selects the item, too.</summary>
    public void ScrollTo(int index, float duration, Ease easing, Alignment alignment)
    {
        UpdateSelection(index);
        ScrollTo(index, duration, easing, alignment.Part());
    }

    /// <summary>A cell that still waits for its first show is reported without a transform.</summary>
    public void SelectInvoke(bool select)
    {
        // The test for 0 or more keeps out free cells: their index is -1, which would equal a
        // selection of none.
        foreach (ListCell<B3ScrollItemData, B3ScrollRectContext> cell in Pool)
            if (cell.Index >= 0 && cell.Index == Context.SelectedIndex) Context.onCellSelectCallback?.Invoke(cell.Index, cell.Transform!, select);
    }

    /// <summary>
    /// Stays at the first item instead of going round.
    /// </summary>
    public int GetUpIndex() => Math.Max(Context.SelectedIndex - 1, 0);

    /// <summary>
    /// Of 5 items, the last one, 4, leads to itself. In an empty list the inner limit is -1, which
    /// the outer one raises to 0.
    /// </summary>
    public int GetDownIndex() => Math.Max(Math.Min(Context.SelectedIndex + 1, DataCount - 1), 0);

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!Owner.IsSeen() || type != PressEvent.WasPressed || !(bindDownBtn.Is(key) || bindUpBtn.Is(key))) return false;

        // The old cell must lose its highlight before ScrollTo changes SelectedIndex, by which
        // SelectInvoke finds the cell.
        SelectInvoke(false);
        // A key bound to both directions goes down.
        ScrollTo(bindDownBtn.Is(key) ? GetDownIndex() : GetUpIndex(), 0, Ease.Linear, Alignment.Upper);
        SelectInvoke(true);
        // True at either end of the list as well, so the key counts as used there.
        return true;
    }

    public virtual void SetSelect(bool select) { }
    public virtual void SetAttachShow(bool show) => UIControls.Show(attachObject, show);
    public virtual bool ContainsUI(SceneObject? uiObject) => false;
    public virtual void SetParent(UIGroup? parent) => this.parent = parent;
}
