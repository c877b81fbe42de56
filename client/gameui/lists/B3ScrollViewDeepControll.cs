using Engine;

namespace Q7B3.UI;

/// <summary>
/// A carousel: the item nearest the middle is on top, the others shrink and fade behind it. Its <c>cellDisplayDelay</c> must be 0, and
/// its paddings such that the first and the last item reach the middle.
/// </summary>
public class B3ScrollViewDeepControll : B3ScrollGridView
{
    [NotStored] public Action<int, Transform>? OnTop, OnNotTop;

    /// <summary>How far a cell of scale 0 would be moved up.</summary>
    public float ReducePosY = 10;

    /// <summary>The scale by the position, from 0 to 1 across the view.</summary>
    public Curve curve = Curve.Linear(0, 1, 1, 1);

    int currentTop;
    float distance;     // of the top cell from the middle

    protected override void SetupCellTemplate() => Setup<CellGroup>(cellPrefab);

    public new class CellGroup : GridRow
    {
        protected override ListCell<B3ScrollItemData, B3ScrollGridContext> CreaterCell()
        {
            var cell = new B3ScrollViewCellDeepControll();
            cell.InitializeWithPrefab(Context.CellTemplate!, Transform!);
            return cell;
        }
    }

    public void InitScrollView(int count, Action<int, Transform, bool>? showCall, Action<int, Transform>? onTop, Action<int, Transform>? onNotTop,
        Action? onValueStartChanged, Action? onValueChangedEnd, Action? onShowed) =>
        InitScrollView(count, null, showCall, onTop, onNotTop, onValueStartChanged, onValueChangedEnd, onShowed);

    public void InitScrollView(int count, List<SceneObject>? cellList, Action<int, Transform, bool>? showCall, Action<int, Transform>? onTop,
        Action<int, Transform>? onNotTop, Action? onValueStartChanged, Action? onValueChangedEnd, Action? onShowed)
    {
        ReInit();
        (OnTop, OnNotTop) = (onTop, onNotTop);
        (scroller.Started, scroller.Ended) = (onValueStartChanged, onValueChangedEnd);
        CreateScrollView(count, cellList, showCall, null, null, 0, onShowed, false);
    }

    /// <summary>Forgets which cell is on top.</summary>
    public void ReInit() => (currentTop, distance) = (0, float.PositiveInfinity);

    public void JumpTo(int index)
    {
        UpdateSelection(index);
        UpdatePosition(index);
    }

    public void ScrollTo(int index, float duration)
    {
        UpdateSelection(index);
        scroller.ScrollTo(index, duration);
    }

    /// <summary>The position counts items.</summary>
    public void UpdatePosition(float position) => scroller.Position = position;

    /// <summary>A cell gets on top by coming as near to the middle as the top one last was. Answers how many items lie between them.</summary>
    internal int Rank(int index, Transform cell, float away)
    {
        if (index == currentTop) distance = away;
        else if (away > distance) OnNotTop?.Invoke(index, cell);
        else
        {
            (currentTop, distance) = (index, away);
            OnTop?.Invoke(index, cell);
        }
        return Math.Abs(index - currentTop);
    }
}

public class B3ScrollViewCellDeepControll : B3ScrollScriptCellBase<B3ScrollGridContext>
{
    const float Spread = 1200;

    B3Image? maskImage;

    public override B3ScrollItemData? GetItemData() => null;

    public override void UpdatePosition(float position)
    {
        if (Instance == null || !Instance.ActiveInScene) return;

        var view = (B3ScrollViewDeepControll)Context.gridView;
        Transform cell = Instance.Transform, row = cell.Parent!;
        row.Index = row.Parent!.Count - 1 - view.Rank(Index, cell, Math.Abs(position - 0.5f));

        float scale = view.curve.Evaluate(position);
        cell.LocalScale = Vector3.one * scale;
        cell.LocalPosition = new((position - 0.5f) * Spread, (1 - scale) * view.ReducePosY, cell.LocalPosition.z);

        if (maskImage == null) maskImage = cell.Find("MaskImage")?.Owner.GetComponent<B3Image>();
        if (maskImage != null) maskImage.Color = new(1, 1, 1, 1 - scale);
    }
}
