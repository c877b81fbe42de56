namespace Engine;

/// <summary>What an object wants of the room along one axis; -1 means no opinion.</summary>
public struct Lengths
{
    public float Min;
    public float Preferred;
    public float Flexible;    // its share of what is left over

    internal static readonly Lengths None = new() { Min = -1, Preferred = -1, Flexible = -1 };
}

/// <summary>Has an opinion on its object's size. The axis is 0 for widths, 1 for heights.</summary>
public interface ILayoutElement
{
    /// <summary>Of several on one object the highest counts, at the same priority the largest length.</summary>
    int LayoutPriority { get; }

    /// <summary>Runs after the elements below have measured; widths are set before heights are measured.</summary>
    void Measure(int axis);

    Lengths Wanted(int axis);
}

/// <summary>Sets the sizes and places of the objects below, or its own.</summary>
public interface ILayoutController
{
    /// <summary>Runs after the controllers above have arranged.</summary>
    void Arrange(int axis);
}

public interface IResized
{
    void OnResized();
}

/// <summary>Takes part in one rebuild, once registered with <see cref="Canvas.Register"/>.</summary>
public interface IRebuild
{
    void BeforeLayout();
    void AfterLayout();
}
