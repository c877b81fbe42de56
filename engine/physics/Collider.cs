namespace Engine;

/// <summary>A shape that points, rays and other shapes can meet.</summary>
public abstract class Collider : Component
{
    [Stored] bool isTrigger;

    /// <summary>Tells components with <see cref="ITrigger"/>, here and on the other object, who comes and goes.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => isTrigger = value;
    }

    public abstract bool Contains(Vector3 world);

    /// <summary>The way along a ray of length 1 to the shape's outside. A ray that begins inside does not hit.</summary>
    internal abstract bool IsHit(Ray ray, out float distance);

    /// <summary>The shape as it stands in the world; none for flat ones, which touch nothing.</summary>
    internal virtual Solid? Solid => null;

    protected internal override void OnEnabled()
    {
        // On a canvas, whose units are pixels, it only gives a graphic its shape
        if (!Transform.IsRectangle) PhysicsFrame.Colliders.Add(this);
    }

    protected internal override void OnDisabled() => PhysicsFrame.Colliders.Remove(this);
}

/// <summary>For components beside a collider. The other one may have been switched off or destroyed when it leaves.</summary>
public interface ITrigger
{
    void OnTriggerEnter(Collider other);
    void OnTriggerExit(Collider other);
}
