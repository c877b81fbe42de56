namespace Engine;

/// <summary>A list whose rows hold several items each.</summary>
public abstract class RecyclingGrid<TItem, TContext> : RecyclingList<TItem[], TContext> where TContext : class, IGridContext, new()
{
    public Vector2 cellSize = new(100, 100);

    /// <summary>Between the cells of a row.</summary>
    public float startAxisSpacing;

    /// <summary>The cells of a row; at least one.</summary>
    public abstract int startAxisCellCount { get; }

    protected override float CellSize => IsVertical ? cellSize.y : cellSize.x;

    IList<TItem> _items = [];

    public int DataCount => _items.Count;

    protected override void Initialize()
    {
        base.Initialize();
        Context.GetGroupCount = () => _columns;
        Context.GetStartAxisSpacing = () => startAxisSpacing;
        Context.GetCellSize = () => IsVertical ? cellSize.x : cellSize.y;
        SetupCellTemplate();
    }

    /// <summary>Calls <see cref="Setup"/> with the kind of its rows.</summary>
    protected abstract void SetupCellTemplate();

    Func<GridRow> _makeRow = null!;

    protected void Setup<TRow>(SceneObject? cellTemplate) where TRow : GridRow, new()
    {
        Context.CellTemplate = cellTemplate;
        _makeRow = () => new TRow();
    }

    protected sealed override ListCell<TItem[], TContext> SetScriptCellCom()
    {
        GridRow row = _makeRow();
        row.Cover(Container);
        return row;
    }

    // Those by which the items are grouped: all indices go by them until the list is laid out again
    int _columns = 1;

    protected void UpdateContents(IList<TItem> items)
    {
        int before = _columns;
        (_items, _columns) = (items, startAxisCellCount);
        if (before != _columns) scroller.Regroup((double)before / _columns);
        UpdateContents([.. items.Chunk(_columns)]);
    }

    protected override void Relayout()
    {
        if (initialized && _columns != startAxisCellCount) UpdateContents(_items);
        else base.Relayout();
    }

    protected override int RowOf(int item) => item / _columns;

    protected override int LastItemOf(int row) => Math.Min(DataCount, (row + 1) * _columns) - 1;

    /// <summary>A row covers the whole view and stays where it is; its cells move.</summary>
    public abstract class GridRow : ListCell<TItem[], TContext>
    {
        readonly List<ListCell<TItem, TContext>> _cells = [];

        public IReadOnlyList<ListCell<TItem, TContext>> Cells => _cells;

        protected abstract ListCell<TItem, TContext> CreaterCell();

        internal void Cover(Transform view)
        {
            Instance = new SceneObject("Row", view) { Layer = view.Owner.Layer, Active = false };
            Transform box = Instance.Transform;
            (box.AnchorMin, box.AnchorMax) = (Vector2.zero, Vector2.one);
            (box.AnchoredPosition, box.SizeDelta) = (Vector2.zero, Vector2.zero);
        }

        public override void SetVisible(bool visible)
        {
            if (!visible)
                foreach (ListCell<TItem, TContext> cell in _cells) cell.SetVisible(false);
            base.SetVisible(visible);
        }

        public override void UpdateContent(TItem[] items)
        {
            int columns = Context.GetGroupCount!();
            while (_cells.Count < columns)
            {
                ListCell<TItem, TContext> cell = CreaterCell();
                cell.SetContext(Context);
                cell.Initialize();
                _cells.Add(cell);
            }
            for (int i = 0; i < _cells.Count; i++)
            {
                _cells[i].Index = i < columns ? Index * columns + i : -1;
                _cells[i].SetVisible(i < items.Length);
                if (i < items.Length) _cells[i].UpdateContent(items[i]);
            }
        }

        public override void UpdatePosition(float position)
        {
            foreach (ListCell<TItem, TContext> cell in _cells) cell.UpdatePosition(position);
        }
    }
}
