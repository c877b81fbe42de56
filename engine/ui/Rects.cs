/*
 * Tests and combines rectangles that are given by their lower left corner and a size.
 */
namespace Engine;

static class Rects
{
    /// <summary>
    /// The left and lower edges count as inside, the right and upper ones don't, so of two
    /// neighbours only one holds a point on their shared edge.
    /// </summary>
    internal static bool Contains(this Rect rect, Vector2 point)
        => point.x >= rect.x && point.y >= rect.y && point.x < rect.x + rect.width && point.y < rect.y + rect.height;

    internal static bool Touches(this Rect a, Rect b)
        => a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;

    /// <summary>What both cover; without width or height where they don't touch.</summary>
    internal static Rect Within(this Rect a, Rect b)
    {
        float left = Math.Max(a.x, b.x), bottom = Math.Max(a.y, b.y);
        float right = Math.Min(a.x + a.width, b.x + b.width), top = Math.Min(a.y + a.height, b.y + b.height);
        // Spans from 0 to 4 and 6 to 9 give left 6 and right 4; the width becomes 0, not -2.
        return new Rect(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    /// <summary>The smallest that holds both.</summary>
    internal static Rect Around(this Rect a, Rect b) => Rect.MinMaxRect(
        Math.Min(a.x, b.x), Math.Min(a.y, b.y), Math.Max(a.x + a.width, b.x + b.width), Math.Max(a.y + a.height, b.y + b.height));
}
