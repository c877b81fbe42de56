namespace Engine;

/// <summary>A box in the world, given by its middle and the ways from there to its faces, with a round coat. A ball is all coat.</summary>
readonly record struct Solid(Vector3 Center, Vector3 X, Vector3 Y, Vector3 Z, float Radius)
{
    /// <summary>Hidden by a scale of 0.</summary>
    internal bool IsEmpty => Radius == 0 && (X.sqrMagnitude == 0 || Y.sqrMagnitude == 0 || Z.sqrMagnitude == 0);

    internal bool Contains(Vector3 point) => !IsEmpty && (point - Nearest(point)).magnitude <= MathF.Max(Radius, Maths.Tiny);

    /// <summary>The point of the box that is nearest to another one.</summary>
    Vector3 Nearest(Vector3 point)
    {
        Vector3 way = point - Center;
        return Center + Along(way, X) + Along(way, Y) + Along(way, Z);
    }

    static Vector3 Along(Vector3 way, Vector3 axis) =>
        axis.sqrMagnitude == 0 ? axis : axis * Math.Clamp(Vector3.Dot(way, axis) / axis.sqrMagnitude, -1, 1);

    /// <summary>Two such shapes are apart if a plane fits between them, and then one does that is square to one of these directions.</summary>
    internal static bool Touch(in Solid a, in Solid b)
    {
        if (a.IsEmpty || b.IsEmpty || AreApart(a, b, b.Center - a.Nearest(b.Center)) || AreApart(a, b, b.Nearest(a.Center) - a.Center)) return false;

        ReadOnlySpan<Vector3> ofA = [a.X, a.Y, a.Z], ofB = [b.X, b.Y, b.Z];
        foreach (Vector3 axis in ofA)
            if (AreApart(a, b, axis)) return false;
        foreach (Vector3 axis in ofB)
            if (AreApart(a, b, axis)) return false;
        foreach (Vector3 first in ofA)
            foreach (Vector3 second in ofB)
                if (AreApart(a, b, Vector3.Cross(first, second))) return false;
        return true;
    }

    static bool AreApart(in Solid a, in Solid b, Vector3 direction)
    {
        direction = direction.normalized;
        return MathF.Abs(Vector3.Dot(b.Center - a.Center, direction)) > a.Reach(direction) + b.Reach(direction);
    }

    float Reach(Vector3 direction) => Radius
        + MathF.Abs(Vector3.Dot(X, direction)) + MathF.Abs(Vector3.Dot(Y, direction)) + MathF.Abs(Vector3.Dot(Z, direction));
}
