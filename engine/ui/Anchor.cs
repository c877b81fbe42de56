namespace Engine;

/// <summary>Where in a larger rectangle something lies.</summary>
public enum Anchor { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight }

static class AnchorShare
{
    /// <summary>How much of the free room lies before it: 0 at the left and the top, 1 at the right and the bottom.</summary>
    internal static float Before(this Anchor anchor, int axis) => (axis == 0 ? (int)anchor % 3 : (int)anchor / 3) * 0.5f;
}
