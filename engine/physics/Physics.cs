namespace Engine;

public static class Physics
{
    /// <summary>The first collider that the ray meets on these layers, a bit for each; triggers are included.</summary>
    public static Collider? Cast(Ray ray, float length = float.PositiveInfinity, int layers = -1)
    {
        ray.Direction = ray.Direction.normalized;
        Collider? first = null;
        foreach (Collider collider in PhysicsFrame.Colliders)
        {
            if ((layers >> collider.Owner.Layer & 1) == 0 || !collider.IsHit(ray, out float distance) || distance > length) continue;

            first = collider;
            length = distance;
        }
        return first;
    }
}
