namespace Engine;

public interface IRebuild
{
    void BeforeLayout();
    void AfterLayout();
}

// -1: no opinion
public struct Lengths
{
    public float Min;
    public float Preferred;
    public float Flexible;
}

public interface ILayoutElement
{
    int LayoutPriority { get; }
    void Measure(int axis);
    Lengths Wanted(int axis);
}

public interface ILayoutController
{
    void Arrange(int axis);
}

public interface IResized
{
    void OnResized();
}

public static class Layout
{
    public static void MarkDirty(Transform t) => throw new NotImplementedException();
    public static void Now(Transform t) => throw new NotImplementedException();
    public static float Preferred(Transform t, int axis) => throw new NotImplementedException();
}

public class LayoutElement : Component
{
    public Vector2 Min { get; set; } = default!;
    public Vector2 Preferred { get; set; } = default!;
    public Vector2 Flexible { get; set; } = default!;
    public bool Ignore { get; set; } = default!;
    public int LayoutPriority { get; set; } = default!;
}

// left, bottom, right, top, like borders
public abstract class LayoutGroup : Component
{
    public Vector4 Insets { get; set; } = default!;
    public Anchor Align { get; set; } = default!;
}

public sealed class LinearLayout : LayoutGroup
{
    public bool Vertical { get; set; } = default!;
    public bool SizeItems { get; set; } = default!;
    public bool StretchItems { get; set; } = default!;
    public float Spacing { get; set; } = default!;
}

public enum GridConstraint { Flexible, Columns, Rows }

public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set; } = default!;
    public Vector2 Spacing { get; set; } = default!;
    public GridConstraint Constraint { get; set; } = default!;
    public int ConstraintCount { get; set; } = default!;
}

public sealed class SizeFitter : Component
{
    public bool FitWidth { get; set; } = default!;
    public bool FitHeight { get; set; } = default!;
}
