namespace Engine;

/// <summary>A flat shape in the object's own plane, for points and rays. Triggers don't feel it.</summary>
public sealed class PolygonCollider : Collider
{
    [Stored] Vector2[] points = [];

    /// <summary>Its corners in order, either way round.</summary>
    public Vector2[] Points
    {
        get => points;
        set => points = value;
    }

    /// <summary>As seen from the front: depth does not count.</summary>
    public override bool Contains(Vector3 world)
    {
        if (Transform.WorldScale == Vector3.zero) return false;

        // Inside, a line to the right crosses the outline an odd number of times.
        Vector2 at = Transform.PointToLocal(world);
        bool inside = false;
        for (int i = 0; i < points.Length; i++)
        {
            Vector2 a = points[i], b = points[(i + 1) % points.Length];
            if (a.y > at.y != b.y > at.y && at.x < a.x + (b.x - a.x) * (at.y - a.y) / (b.y - a.y)) inside = !inside;
        }
        return inside;
    }

    internal override bool IsHit(Ray ray, out float distance) =>
        Transform.MeetsPlane(ray, out distance) && distance >= 0 && Contains(ray.Origin + ray.Direction * distance);
}
