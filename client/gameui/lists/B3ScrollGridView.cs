/*
 * Shows a number of items as rows of reused cells, which callbacks fill. CreateScrollView is the
 * way in: it clears the old cells, hands the callbacks to the context, makes one record for each
 * item and then jumps to the wanted one. Cells reach the grid, its selection and the queue of
 * cells still waiting for their first show through that context. The wave task works on this
 * queue, and it can start only while the grid is active. Afterwards RefreshCurrent and its
 * relatives update what is in view without starting over.
 */
using System.Collections;
using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>Makes a grid's cells so large that this many fill a row.</summary>
[Stored]
public class SizeAdaption
{
    public bool Enabled;
    public int count = 1;
}

/// <summary>The game's grid. The logic tells it how many items there are, and fills a cell each time it comes to show one.</summary>
public partial class B3ScrollGridView : RecyclingGrid<B3ScrollItemData, B3ScrollGridContext>, IUIControl
{
    /// <summary>Switches <see cref="DelayCallAllCell"/> on and off for all grids.</summary>
    public static bool delayEnable = true;

    /// <summary>Seconds from cell to cell when the grid first appears.</summary>
    public float cellDisplayDelay = 0.02f;

    public SceneObject? cellPrefab;
    public SizeAdaption sizeAdaption = new();

    /// <summary>
    /// One record for each item, at the item's index. It remembers whether the item has been shown
    /// before, so replacing a record makes its next show a first one again.
    /// </summary>
    List<B3ScrollItemData> itemDatas = [];
    SceneTask? _wave, m_DelayCallAllCellCo;

    public float SpacingY { get => spacing; set => Change(ref spacing, value); }
    public float SpacingX { get => startAxisSpacing; set => Change(ref startAxisSpacing, value); }

    public void SetCellSize(float x, float y) => cellSize = new(x, y);

    /// <summary>
    /// The extent at right angles to the scrolling, along which a row is laid out.
    /// </summary>
    float Across => IsVertical ? Container.Rect.width : Container.Rect.height;

    public override int startAxisCellCount
    {
        // Never less than 1, even without a prefab or with a step of zero or below, so
        // InitSizeAdaption can divide by it.
        get
        {
            if (sizeAdaption.Enabled) return Math.Max(1, sizeAdaption.count);

            float step = startAxisSpacing + (IsVertical ? cellSize.x : cellSize.y);
            return cellPrefab == null || step <= 0 ? 1 : Math.Max(1, (int)((Across - startAxisSpacing) / step));
        }
    }

    protected override void SetupCellTemplate() => Setup<CellGroup>(cellPrefab);

    public class CellGroup : GridRow
    {
        protected override ListCell<B3ScrollItemData, B3ScrollGridContext> CreaterCell()
        {
            var cell = new B3ScrollGridCell();
            // Only stores the template and the parent; CreaterGameObject makes the copy when the
            // cell has to be shown.
            cell.InitializeWithPrefab(Context.CellTemplate!, Transform!);
            return cell;
        }
    }

    protected override void OnCreated() => stickController.Init(Owner);

    protected override void OnEnabled()
    {
        // Cells that were queued while the grid was inactive have no wave yet.
        if (Context.cellDelayList.Count > 0) StartWave();
        SetAttachShow(true);
        isAlreadyLoad = false;
    }

    protected override void OnDisabled()
    {
        StopAllCoroutine();
        SetAttachShow(false);
    }

    public void StopAllCoroutine()
    {
        StopTask(_wave);
        StopTask(m_DelayCallAllCellCo);
    }

    void StartWave()
    {
        // Two waves must not work on the same queue.
        StopTask(_wave);
        _wave = StartTask(Context.DelayCoroutine());
    }

    /// <param name="showCall">Fills a cell: index, cell, first show.</param>
    /// <param name="selectCallback">Gives or takes a cell's highlight: index, cell, selected.</param>
    /// <param name="refreshIndex">The item that is selected and jumped to; -1 for none.</param>
    /// <param name="select">The selection is shown without a gamepad, too.</param>
    public void InitScrollView(int count, Action<int, Transform, bool>? showCall, Action<int, Transform, bool>? selectCallback = null,
        int refreshIndex = 0, Action? onShowed = null, bool select = false) =>
        CreateScrollView(count, null, showCall, null, selectCallback, refreshIndex, onShowed, select);

    public void InitScrollView(int count, List<SceneObject>? cellList, Action<int, Transform, bool>? showCall, Action<int, Transform?>? hideCall,
        Action<int, Transform, bool>? selectCallback, int refreshIndex, Action? onShowed, bool select) =>
        CreateScrollView(count, cellList, showCall, hideCall, selectCallback, refreshIndex, onShowed, select);

    public void CreateScrollView(int count, List<SceneObject>? cellList, Action<int, Transform, bool>? showCall, Action<int, Transform?>? hideCall,
        Action<int, Transform, bool>? selectCallback, int refreshIndex, Action? onShowed, bool select)
    {
        // Comes first, while the old context still stands. Cells that keep their index would
        // report the old item to the hide callback as soon as they get a new one.
        ClearCell();
        Context.cellList = cellList;
        // The cell size has to be settled before InitItemData lays out the cells.
        if (sizeAdaption.Enabled) InitSizeAdaption();
        InitContext(cellPrefab != null && cellPrefab.GetComponent<UILink>() != null, onShowed, showCall, hideCall, selectCallback);
        InitItemData(count, refreshIndex, select);
        InitIndex(refreshIndex, count);
        // Without a pause between cells the showing is over by now, so the call is made here,
        // after the jump.
        if (Context.GetDelayTime() == 0) onShowed?.Invoke();
    }

    public void ClearCell()
    {
        foreach (B3ScrollGridCell cell in GetGridCells()) cell.ClearIndex();
    }

    /// <summary>The template keeps its proportions.</summary>
    public void InitSizeAdaption()
    {
        if (cellPrefab == null) return;

        Transform template = cellPrefab.Transform;
        var size = new Vector2(template.Rect.width, template.Rect.height);
        // With 320 units across, spacing 10 and 3 cells to a row, a cell gets 330 / 3 - 10 = 100.
        // A template of 50 by 80 in a vertical grid is then scaled by 2, to 100 by 160.
        float across = (Across + startAxisSpacing) / startAxisCellCount - startAxisSpacing, present = IsVertical ? size.x : size.y;
        // A size of zero or less on either side would give a useless factor, so the template then
        // stays as it is.
        if (across > 0 && present > 0) template.SizeDelta = cellSize = size * (across / present);
    }

    public void InitContext(bool resetUIAnimation, Action? onShowed, Action<int, Transform, bool>? showCall, Action<int, Transform?>? hideCall,
        Action<int, Transform, bool>? selectCallback)
    {
        StopTasks();
        Context.inCoroutine = false;    // at once, also where a cell of that wave calls
        Context.gridView = this;
        // Read anew at each call, so a change of cellDisplayDelay counts from then on.
        Context.GetDelayTime = () => cellDisplayDelay;
        (Context.cellDelayList, Context.enableDelayShow, Context.onShowed) = ([], true, onShowed);
        (Context.onCellShowCallback, Context.onCellhideCallback, Context.onCellSelectCallback) = (showCall, hideCall, selectCallback);
        if (resetUIAnimation) Context.onCellDisable = B3ScrollGridContext.StopAnimations;
        Context.pushDelayShowRequest = cell =>
        {
            Context.Queue(cell);
            // A running wave needs no second one, and an inactive grid leaves its queue to
            // OnEnabled.
            if (!Context.inCoroutine && ActiveAndEnabled) StartWave();
        };
    }

    public void InitItemData(int count, int refreshIndex, bool select)
    {
        // A new list instead of the old records, so that each item counts as not yet shown.
        itemDatas = new(count);
        while (itemDatas.Count < count) itemDatas.Add(new() { select = select });
        // Done once, and only after InitContext has given the context its grid, since dataCount
        // reads it.
        if (!initialized) Initialize();
        // Set directly, without the Refresh of UpdateSelection, because UpdateContents follows. It
        // must come before that, as cells compare their index with it to decide on the highlight.
        Context.SelectedIndex = refreshIndex;
        UpdateContents(itemDatas);
    }

    public void InitIndex(int refreshIndex, int count)
    {
        // Index 12 in a grid of 10 items selects and shows item 9. With no items, or an index of
        // -1, the list is not moved.
        if (count > 0 && refreshIndex >= 0) JumpTo(Math.Min(refreshIndex, count - 1), Alignment.Upper);
    }

    public bool CheckItemData() => itemDatas.Count == 0;

    /// <summary>
    /// Any index may be asked for; -1 and those past the end give null.
    /// </summary>
    internal B3ScrollItemData? FindItem(int index) => index >= 0 && index < itemDatas.Count ? itemDatas[index] : null;

    public void RefreshCurrent() => Refresh();

    /// <summary>Adds or removes items at the end; the list stays where it is, and a selected item that goes gives way to the last.</summary>
    public void RefreshCurrent(int count)
    {
        if (count == itemDatas.Count)
        {
            Refresh();
            return;
        }
        if (count > 0) Context.SelectedIndex = Math.Min(Context.SelectedIndex, count - 1);    // an empty grid may soon be filled again
        // Records that remain are kept, so their items do not count as first shows again. Going
        // from 10 items to 7 with item 8 selected leaves item 6 selected.
        if (count < itemDatas.Count) itemDatas.RemoveRange(count, itemDatas.Count - count);
        while (itemDatas.Count < count) itemDatas.Add(new());
        UpdateContents(itemDatas);
    }

    public void RefreshTarget(int index)
    {
        // FindCell has checked the index against itemDatas; an item out of view is left alone and
        // is filled when it comes into view.
        if (FindCell(index) is B3ScrollGridCell cell) cell.UpdateContent(itemDatas[index]);
    }

    public void RefreshWhere(Func<int, Transform, bool> predicate)
    {
        foreach (B3ScrollGridCell cell in GetGridCells())
            if (cell.IsVisible && cell.Instance != null && predicate(cell.Index, cell.Instance.Transform)) cell.UpdateContent(itemDatas[cell.Index]);
    }

    /// <summary>Null for an item that is not in view.</summary>
    public Transform? GetTransByIndex(int index) => FindCell(index) is { } cell ? cell.Transform : null;

    ListCell<B3ScrollItemData, B3ScrollGridContext>? FindCell(int index)
    {
        if (FindItem(index) == null || Pool.Count == 0) return null;

        (int row, int position) = Context.GetIndex(index);
        // Rows are reused in turn. With 3 cells to a row and 5 rows in the pool, item 20 is in row
        // 6 at position 2, so it is looked for in Pool[1].
        IReadOnlyList<ListCell<B3ScrollItemData, B3ScrollGridContext>> cells = ((GridRow)Pool[row % Pool.Count]).Cells;
        // The same place serves other items too, item 5 in that example, so the cell's own index
        // has to agree.
        return position < cells.Count && cells[position] is { IsVisible: true } cell && cell.Index == index ? cell : null;
    }

    /// <summary>
    /// A new list at each call. Only this class's own CellGroup counts, as the cast demands its
    /// cells; B3ScrollViewDeepControll makes rows of another type, so there the list is empty.
    /// </summary>
    public List<B3ScrollGridCell> GetGridCells() => [.. Pool.OfType<CellGroup>().SelectMany(row => row.Cells).Cast<B3ScrollGridCell>()];

    /// <summary>Calls back for each cell in view, with a pause between; a negative one stands for the grid's own.</summary>
    public void DelayCallAllCell(Action<int, Transform> callback, float delay = -1)
    {
        if (!delayEnable) return;

        // A run still under way is dropped, and its remaining cells get no call.
        StopTask(m_DelayCallAllCellCo);
        m_DelayCallAllCellCo = StartTask(CallAllCells(callback, new WaitSeconds(delay < 0 ? cellDisplayDelay : delay)));
    }

    IEnumerator CallAllCells(Action<int, Transform> callback, WaitSeconds pause)
    {
        foreach (B3ScrollGridCell cell in GetGridCells())
        {
            // Tested when the cell's turn comes, because the grid may have scrolled during the
            // pauses.
            if (!cell.IsVisible || cell.Instance == null) continue;

            callback(cell.Index, cell.Instance.Transform);
            yield return pause;
        }
    }

    public float GetAlignment(Alignment alignment) => alignment.Part();

    public int GetSelectIndex() => Context.SelectedIndex;

    public void UpdateSelection(int index)
    {
        // Jumping to the item that is already selected therefore costs no refresh.
        if (index == Context.SelectedIndex) return;

        Context.SelectedIndex = index;
        Refresh();
    }

    /// <summary>Selects the item, too.</summary>
    public void JumpTo(int index, Alignment alignment)
    {
        // The selection changes first; the second call is the inherited one, which takes the
        // alignment as a number and only moves the list.
        UpdateSelection(index);
        JumpTo(index, alignment.Part());
    }

    /// <summary>Selects the item, too.</summary>
    public void ScrollTo(int index, float duration, Ease easing, Alignment alignment)
    {
        UpdateSelection(index);
        ScrollTo(index, duration, easing, alignment.Part());
    }
}
