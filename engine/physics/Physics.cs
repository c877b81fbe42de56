namespace Engine;

public static class Physics
{
    /// <summary>The first collider that the ray meets, triggers included.</summary>
    public static Collider? Cast(Ray ray, float length = float.PositiveInfinity)
    {
        ray.Direction = ray.Direction.normalized;
        Collider? first = null;
        foreach (Collider collider in PhysicsFrame.Colliders)
        {
            if (!collider.IsHit(ray, out float distance) || distance > length) continue;

            first = collider;
            length = distance;
        }
        return first;
    }
}
