/*
 * Sizes and places the items of a layout group as a grid of equal cells. MeasureItems turns the
 * column and row counts into wanted lengths, and Arrange uses the same counts to place each item
 * along one axis. Widths have to be settled before heights, because a flexible grid takes its
 * column count from the room across and its rows follow from that.
 */
namespace Engine;

public enum GridConstraint { Flexible, Columns, Rows }

/// <summary>Cells of one size, filled from the top left row by row, or column by column.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Stored] Vector2 cellSize = new(100, 100);
    public Vector2 CellSize { get => cellSize; set => Change(ref cellSize, value); }

    [Stored] Vector2 spacing;
    public Vector2 Spacing { get => spacing; set => Change(ref spacing, value); }

    // Flexible: as many columns as the width holds
    [Stored] GridConstraint constraint;
    public GridConstraint Constraint { get => constraint; set => Change(ref constraint, value); }

    [Stored] int constraintCount = 1;
    /// <summary>
    /// Read as at least 1, since Columns and Rows divide by it.
    /// </summary>
    public int ConstraintCount { get => Math.Max(1, constraintCount); set => Change(ref constraintCount, value); }

    [Stored] bool byColumns;
    public bool ByColumns { get => byColumns; set => Change(ref byColumns, value); }

    float Cell(int axis) => axis == 0 ? cellSize.x : cellSize.y;

    float Gap(int axis) => axis == 0 ? spacing.x : spacing.y;

    /// <summary>
    /// One gap fewer than cells: 3 cells of 100 with gaps of 10 give 3 * 110 - 10 = 320.
    /// </summary>
    float Span(int cells, int axis) => cells == 0 ? 0 : cells * (Cell(axis) + Gap(axis)) - Gap(axis);

    static int RoundUp(int items, int each) => (items + each - 1) / each;

    /// <summary>
    /// Flexible: a room of 320 with cells of 100 and gaps of 10 gives 330.001 / 110, so 3 columns;
    /// the 0.001 keeps a rounding error from losing the last one. The inner Max keeps Clamp's upper
    /// bound from falling below 1 when there are no items.
    /// </summary>
    int Columns() => constraint switch
    {
        GridConstraint.Columns => ConstraintCount,
        GridConstraint.Rows => RoundUp(Items.Count, ConstraintCount),
        _ => Math.Clamp((int)((Room(0) + Gap(0) + 0.001f) / (Cell(0) + Gap(0))), 1, Math.Max(1, Items.Count)),
    };

    /// <summary>
    /// With 4 items filling 3 fixed rows by columns there are 2 columns; dividing 4 by 2 would give
    /// 2 rows, yet the first column is 3 deep.
    /// </summary>
    int Rows() => byColumns && constraint == GridConstraint.Rows ? Math.Min(ConstraintCount, Items.Count) : RoundUp(Items.Count, Math.Max(1, Columns()));

    private protected override Lengths MeasureItems(int axis)
    {
        if (axis == 1)
        {
            float height = Span(Rows(), 1);
            return new Lengths { Min = height, Preferred = height };
        }
        if (constraint != GridConstraint.Flexible)
        {
            float width = Span(Columns(), 0);
            return new Lengths { Min = width, Preferred = width };
        }
        // The width is still open here, so a near square is preferred: 7 items ask for 3 columns,
        // and one column is the minimum.
        int square = (int)Math.Ceiling(Math.Sqrt(Items.Count));
        return new Lengths { Min = Span(Math.Min(1, Items.Count), 0), Preferred = Span(square, 0) };
    }

    public override void Arrange(int axis)
    {
        int columns = Columns(), rows = Rows();
        int used = axis == 0 ? Math.Min(columns, Items.Count) : rows;
        // The part of the leftover room that the alignment puts ahead of the grid.
        float before = (Room(axis) - Span(used, axis)) * Align.Before(axis);
        for (int i = 0; i < Items.Count; i++)
        {
            (int column, int row) = byColumns ? (i / rows, i % rows) : (i % columns, i / columns);
            int place = axis == 0 ? column : row;
            Place(Items[i], axis, before + place * (Cell(axis) + Gap(axis)), Cell(axis));
        }
    }
}
