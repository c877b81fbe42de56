namespace Engine;

/// <summary>
/// Shows any number of rows of one size with as many cells as fit into its view. The <see cref="Scroller"/> on its object moves it.
/// </summary>
public abstract class RecyclingList<TRow, TContext> : Component where TContext : class, IListContext, new()
{
    internal override bool IsOnCanvas => true;

    /// <summary>The view, with its pivot in the middle; without one, the own rectangle.</summary>
    public Transform? cellContainer;

    public float paddingHead, paddingTail, spacing;

    public float PaddingTop { get => paddingHead; set => Change(ref paddingHead, value); }
    public float PaddingBottom { get => paddingTail; set => Change(ref paddingTail, value); }

    /// <summary>Sets a measure that the rows' places depend on.</summary>
    protected void Change(ref float measure, float value)
    {
        measure = value;
        Relayout();
    }

    public TContext Context { get; } = new();

    public IList<TRow> ItemsSource { get; private set; } = [];

    Scroller? m_Scroller;

    public Scroller scroller => m_Scroller.Living() ?? (m_Scroller = Owner.GetComponent<Scroller>()!);

    protected Transform Container => cellContainer.Living() ?? Transform;

    protected bool IsVertical => scroller.Direction == ScrollDirection.Vertical;

    /// <summary>Along the list.</summary>
    protected abstract float CellSize { get; }

    float RowLength => Math.Max(1, CellSize + spacing);

    float ViewLength => IsVertical ? Container.Rect.height : Container.Rect.width;

    readonly List<ListCell<TRow, TContext>> _pool = [];

    protected IReadOnlyList<ListCell<TRow, TContext>> Pool => _pool;

    /// <summary>Makes a cell for the pool.</summary>
    protected abstract ListCell<TRow, TContext> SetScriptCellCom();

    protected bool initialized;

    /// <summary>Once, before the first content.</summary>
    protected virtual void Initialize()
    {
        Context.ScrollDirection = scroller.Direction;
        Context.CalculateScrollSize = () => (ViewLength + CellSize, CellSize / 2);
        scroller.Moved = () => Place(rebind: false);
        initialized = true;
    }

    protected void UpdateContents(IList<TRow> rows)
    {
        ItemsSource = rows;
        Fit();
    }

    Rect _fitted;

    /// <summary>After a size, a padding or a spacing has changed.</summary>
    protected virtual void Relayout() => Fit();

    void Fit()
    {
        if (!initialized) return;

        _fitted = Container.Rect;
        float length = paddingHead + ItemsSource.Count * RowLength - spacing + paddingTail;
        scroller.Fit(RowLength, Math.Max(0, length - ViewLength) / RowLength);

        int needed = Math.Min(ItemsSource.Count, (int)MathF.Ceiling((ViewLength + CellSize) / RowLength));
        while (_pool.Count < needed)
        {
            ListCell<TRow, TContext> cell = SetScriptCellCom();
            cell.SetContext(Context);
            cell.Initialize();
            _pool.Add(cell);
        }
        Refresh();
    }

    protected internal override void OnAfterFrame() => FitSize();

    void FitSize()
    {
        if (initialized && Container.Rect != _fitted) Relayout();
    }

    /// <summary>Gives the rows in view their items again.</summary>
    protected void Refresh() => Place(rebind: true);

    bool _places, _placesAgain, _rebinds;

    // A cell's callback may move the list or change its items; that is done once the pass is through
    void Place(bool rebind)
    {
        (_placesAgain, _rebinds) = (true, _rebinds || rebind);
        if (_places) return;

        _places = true;
        try
        {
            while (_placesAgain)
            {
                (rebind, _placesAgain, _rebinds) = (_rebinds, false, false);
                PlacePool(rebind);
            }
        }
        finally { _places = false; }
        ReportBottom();
    }

    int _lastRow = -1, _reported = -1;

    void PlacePool(bool rebind)
    {
        _lastRow = -1;
        double at = scroller.Exact;
        float way = ViewLength + CellSize;
        int first = Math.Max(0, (int)Math.Floor(at - (paddingHead + CellSize) / RowLength) + 1);
        for (int row = first, end = first + _pool.Count; row < end; row++)
        {
            ListCell<TRow, TContext> cell = _pool[row % _pool.Count];
            float position = (paddingHead + (float)(row - at) * RowLength + CellSize) / way;
            if (row >= ItemsSource.Count || position >= 1)
            {
                if (cell.IsVisible) cell.SetVisible(false);
                continue;
            }
            if (rebind || cell.Index != row || !cell.IsVisible)
            {
                TRow items = ItemsSource[row];
                cell.Index = row;
                cell.SetVisible(true);
                cell.UpdateContent(items);
            }
            cell.UpdatePosition(position);
            _lastRow = row;
        }
    }

    /// <summary>Is told the last item in view, whenever that is another one.</summary>
    protected Action<int>? onBottomCellIndexChange;

    public void SetOnBottomCellIndexChangeCallback(Action<int>? callback) => onBottomCellIndexChange = callback;

    protected virtual int LastItemOf(int row) => row;

    void ReportBottom()
    {
        int last = _lastRow < 0 ? -1 : LastItemOf(_lastRow);
        if (last == _reported) return;

        _reported = last;
        if (last >= 0) onBottomCellIndexChange?.Invoke(last);
    }

    protected virtual int RowOf(int item) => item;

    /// <param name="alignment">0 brings the item to the start of the view, 1 to its end.</param>
    protected void JumpTo(int item, float alignment) => scroller.Position = PositionOf(item, alignment);

    protected void ScrollTo(int item, float duration, Ease easing, float alignment, Action? onComplete = null) =>
        scroller.ScrollTo(PositionOf(item, alignment), duration, easing, onComplete);

    float PositionOf(int item, float alignment)
    {
        FitSize();
        return RowOf(item) - alignment * (ViewLength - paddingHead - paddingTail - CellSize) / RowLength;
    }
}
