using Engine;

/// <summary>Takes touches and draws nothing. A collider may give it a shape.</summary>
public class UIRaycastTarget : Image
{
    /// <summary>Without one, that of its object.</summary>
    public Collider? Collider;

    protected override void OnStarted()
    {
        if (Collider == null) Collider = Owner.GetComponent<Collider>();
    }

    protected override void Build(List<UiVertex> quads) { }

    public override bool Hits(Vector2 screen, Camera? camera) => RaycastTarget &&
        (Collider == null ? base.Hits(screen, camera) : Transform.ScreenToWorld(screen, camera, out Vector3 world) && Collider.Contains(world));
}
