using Engine;

namespace VTPublic.UI;

/// <summary>A list from the top down, or a grid with a fixed number of columns.</summary>
public class VerticalScrollView : ScrollView
{
    protected sealed override int directionSign => -1;

    protected sealed override GridConstraint Across => GridConstraint.Columns;

    protected override void CheckLayout()
    {
        base.CheckLayout();
        if (gridLayout != null && gridLayout.Constraint != Across)
            EngineLog.LogError("[VerticalScrollView] unsupported GridLayoutGroup constraint", this);
    }

    public override float GetSize(Transform item) => contentSpacing + (gridLayout.Living()?.CellSize.y ?? FindLength(item, 1));

    public override float GetDimension(Vector2 vector) => vector.y;

    public override Vector2 GetVector(float value) => new(0, value);
}
