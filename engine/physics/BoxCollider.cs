/*
 * An oriented box is built anew from center, size and transform at each query, so a moved object
 * needs no update call. Contact tests and Contains work on that Solid, while IsHit cuts the ray
 * against its three pairs of faces.
 */
namespace Engine;

public sealed class BoxCollider : Collider
{
    // So that a flat box can be hit.
    const float Thinnest = 1e-3f;

    [Stored] Vector3 center;
    [Stored] Vector3 size = Vector3.one;

    public Vector3 Center
    {
        get => center;
        set => center = value;
    }

    public Vector3 Size
    {
        get => size;
        set => size = value;
    }

    internal override Solid? Solid => Shape;

    Solid Shape
    {
        get
        {
            Matrix place = Transform.ToWorld;
            return new(place.Point(center), Half(size.x, Vector3.right), Half(size.y, Vector3.up), Half(size.z, Vector3.forward), 0);

            // A negative size counts like a positive one. The minimum applies before the
            // transform, so the object's scale still acts on it.
            Vector3 Half(float length, Vector3 axis) => place.Direction(axis * (MathF.Max(MathF.Abs(length), Thinnest) / 2));
        }
    }

    public override bool Contains(Vector3 world) => Shape.Contains(world);

    internal override bool IsHit(Ray ray, out float distance)
    {
        Solid box = Shape;
        float enter = float.NegativeInfinity, leave = float.PositiveInfinity;
        foreach (Vector3 half in (ReadOnlySpan<Vector3>)[box.X, box.Y, box.Z])
        {
            // in half sizes of the box: its faces are at -1 and 1
            float start = Vector3.Dot(ray.Origin - box.Center, half) / half.sqrMagnitude, speed = Vector3.Dot(ray.Direction, half) / half.sqrMagnitude;
            // A ray parallel to two faces never crosses them. If it runs outside them, this leave
            // makes the last test fail whatever the other axes give.
            if (speed == 0 && MathF.Abs(start) > 1) leave = float.NegativeInfinity;
            if (speed == 0) continue;

            // With start -3 and speed 1 the faces are met at 2 and 4. The ray is inside the box
            // only between the latest enter and the earliest leave.
            float one = (-1 - start) / speed, other = (1 - start) / speed;
            enter = MathF.Max(enter, MathF.Min(one, other));
            leave = MathF.Min(leave, MathF.Max(one, other));
        }
        distance = enter;
        return !box.IsEmpty && enter >= 0 && enter <= leave;
    }
}
