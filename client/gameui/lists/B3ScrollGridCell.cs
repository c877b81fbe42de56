/*
 * Grid cells find their place through the context they share: UpdatePosition takes the column from
 * the item's index, and GetItemData asks the grid view that the context refers to.
 */
using Engine;

namespace Q7B3.UI;

public class B3ScrollGridContext : B3ScrollContextBase<B3ScrollGridContext>, IGridContext
{
    public B3ScrollGridView gridView = null!;

    public override int dataCount => gridView.DataCount;

    public Func<float>? GetStartAxisSpacing { get; set; }
    public Func<float>? GetCellSize { get; set; }
    public SceneObject? CellTemplate { get; set; }
    public Func<int>? GetGroupCount { get; set; }

    /// <summary>
    /// With 3 cells to a row, item 7 is in row 2 at position 1.
    /// </summary>
    public (int Row, int Position) GetIndex(int index) => Math.DivRem(index, GetGroupCount!());
}

public class B3ScrollGridCell : B3ScrollScriptCellBase<B3ScrollGridContext>
{
    /// <summary>The cells of a full row stand around the middle of the list.</summary>
    public override void UpdatePosition(float normalizedPosition, float localPosition)
    {
        int columns = Context.GetGroupCount!();
        // With 3 columns, size 100 and spacing 10 the offsets are -110, 0 and 110.
        Place(localPosition, (Context.GetCellSize!() + Context.GetStartAxisSpacing!()) * (Index % columns - (columns - 1) * 0.5f));
    }

    public override B3ScrollItemData? GetItemData() => Context.gridView.FindItem(Index);
}
