/*
 * Places a ball in the world for the physics. Shape builds it anew from the transform on each
 * request, and Solid, Contains and IsHit all start from that, so moving or scaling the object
 * needs no refresh.
 */
namespace Engine;

public sealed class SphereCollider : Collider
{
    [Stored] Vector3 center;
    [Stored] float radius = 0.5f;

    public Vector3 Center
    {
        get => center;
        set => center = value;
    }

    /// <summary>Grows with the largest of the object's scales.</summary>
    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    internal override Solid? Solid => Shape;

    Solid Shape
    {
        get
        {
            Vector3 scale = Transform.WorldScale;
            float largest = MathF.Max(MathF.Abs(scale.x), MathF.Max(MathF.Abs(scale.y), MathF.Abs(scale.z)));
            return new(Transform.PointToWorld(center), default, default, default, radius * largest);
        }
    }

    public override bool Contains(Vector3 world) => Shape.Contains(world);

    internal override bool IsHit(Ray ray, out float distance)
    {
        Solid ball = Shape;
        Vector3 way = ball.Center - ray.Origin;
        // Holds for a direction of length 1. From the origin along z, a ball of radius 1 at (0.6,
        // 0, 5) has nearest 5, gap 0.36 and distance 5 - 0.8 = 4.2.
        float nearest = Vector3.Dot(way, ray.Direction), gap = way.sqrMagnitude - nearest * nearest, square = ball.Radius * ball.Radius;
        distance = nearest - MathF.Sqrt(MathF.Max(square - gap, 0));
        // A ray that starts inside the ball gets a negative distance and hits nothing.
        return gap <= square && distance >= 0 && !ball.IsEmpty;
    }
}
