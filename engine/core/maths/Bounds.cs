/*
 * Describes a box along the axes by its centre and half sizes, with the corners worked out on
 * reading, and a ray by its origin and direction.
 */
namespace Engine;

public struct Bounds
{
    public Vector3 Center;
    public Vector3 Extents;

    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;

    /// <summary>
    /// Corners (0, 0, 0) and (4, 2, 2) give centre (2, 1, 1) and extents (2, 1, 1). Swapped corners
    /// give negative extents.
    /// </summary>
    public static Bounds Between(Vector3 min, Vector3 max) => new() { Center = (min + max) / 2, Extents = (max - min) / 2 };

    // Exact, unlike the comparison of vectors.
    public static bool operator ==(Bounds a, Bounds b) => Same(a.Center, b.Center) && Same(a.Extents, b.Extents);
    public static bool operator !=(Bounds a, Bounds b) => !(a == b);

    static bool Same(Vector3 a, Vector3 b) => a.x == b.x && a.y == b.y && a.z == b.z;
}

public struct Ray
{
    public Vector3 Origin;
    public Vector3 Direction;
}
