/*
 * Holds a rectangle as a corner and a size, and converts between points and their share of the way
 * across it. Equality goes through Vector4 with all four numbers.
 */
namespace Engine;

/// <summary>x and y are its lower left corner.</summary>
public struct Rect
{
    public float x, y, width, height;

    public Rect(float x, float y, float width, float height)
    {
        this.x = x;
        this.y = y;
        this.width = width;
        this.height = height;
    }

    public Rect(Vector2 corner, Vector2 size) : this(corner.x, corner.y, size.x, size.y) { }

    public Rect(Rect other) => this = other;

    public static Rect zero => default;

    public static bool operator ==(Rect a, Rect b) => Parts(a) == Parts(b);
    public static bool operator !=(Rect a, Rect b) => !(a == b);

    /// <summary>
    /// Takes edges, not sizes: 10, 0, 30, 5 gives a width of 20 and a height of 5. A right edge
    /// below the left one gives a negative width.
    /// </summary>
    public static Rect MinMaxRect(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);

    /// <summary>From 0 to 1 across the rectangle to the point there; outside values come to its edge.</summary>
    public static Vector2 NormalizedToPoint(Rect rect, Vector2 part) =>
        new(rect.x + rect.width * Math.Clamp(part.x, 0, 1), rect.y + rect.height * Math.Clamp(part.y, 0, 1));

    /// <summary>
    /// Undoes NormalizedToPoint for points inside. With x = 10 and width = 20, a point at 15 gives
    /// 0.25, and one at 40 is clamped to 1.
    /// </summary>
    public static Vector2 PointToNormalized(Rect rect, Vector2 point) =>
        new(Part(point.x - rect.x, rect.width), Part(point.y - rect.y, rect.height));

    /// <summary>
    /// An empty side answers 0, where the division would give NaN or infinity.
    /// </summary>
    static float Part(float distance, float size) => size == 0 ? 0 : Math.Clamp(distance / size, 0, 1);

    static Vector4 Parts(Rect rect) => new(rect.x, rect.y, rect.width, rect.height);

    public override string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {width:0.###} x {height:0.###})");
}
