using Engine;

namespace VTPublic.UI;

/// <summary>A list from left to right, or a grid with a fixed number of rows.</summary>
public class HorizontalScrollView : ScrollView
{
    /// <summary>A grid gets as many rows as the list has room for.</summary>
    public bool SelfAdaptionGridContent;

    protected sealed override int directionSign => 1;

    protected sealed override GridConstraint Across => GridConstraint.Rows;

    protected override void CheckLayout()
    {
        base.CheckLayout();
        if (gridLayout != null) gridLayout.ByColumns = true;    // a column that comes or goes leaves the others as they are
        if (gridLayout != null && !SelfAdaptionGridContent && gridLayout.Constraint != Across)
            EngineLog.LogError("please check GridLayoutGroup constraint", this);
    }

    protected override int FindConstraintCount()
    {
        if (gridLayout != null && SelfAdaptionGridContent)
        {
            float gap = gridLayout.Spacing.y;
            gridLayout.Constraint = Across;
            gridLayout.ConstraintCount = (int)((Transform.Rect.height + gap) / (gridLayout.CellSize.y + gap));
        }
        return base.FindConstraintCount();
    }

    /// <summary>By now the layouts around have given the list its height.</summary>
    protected override void OnStarted()
    {
        if (gridLayout == null || !SelfAdaptionGridContent) return;

        int before = contentConstraintCount;
        contentConstraintCount = 0;
        if (contentConstraintCount != before && TotalCount > 0) RefreshAll();
    }

    public override float GetSize(Transform item) => contentSpacing + (gridLayout.Living()?.CellSize.x ?? FindLength(item, 0));

    public override float GetDimension(Vector2 vector) => -vector.x;

    public override Vector2 GetVector(float value) => new(-value, 0);
}
