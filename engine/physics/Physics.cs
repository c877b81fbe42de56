namespace Engine;

public abstract class Collider : Component
{
    public bool IsTrigger { get; set; } = default!;
    public bool Contains(Vector3 world) => throw new NotImplementedException();
}

public interface ITrigger
{
    void OnTriggerEnter(Collider other);
    void OnTriggerExit(Collider other);
}

public static class Physics
{
    public static Collider? Cast(Ray ray, float length = float.PositiveInfinity) => throw new NotImplementedException();
}
