using Engine;

public enum DragType
{
    Begin,
    Draging,
    End,
}

/// <summary>Tells one callback of the press on its object, each move and the release.</summary>
public class DragHandle : Component, IPointerDown, IDrag, IPointerUp
{
    public delegate void DragEvent(PointerEvent eventData, DragType type);

    [NotStored] public DragEvent? dragEvent;

    public static DragHandle Get(Transform transform) => Get(transform.Owner);

    /// <summary>Adds one where there is none.</summary>
    public static DragHandle Get(SceneObject go) => go.GetOrAdd<DragHandle>();

    public void OnPointerDown(PointerEvent? e) => dragEvent?.Invoke(e ?? new(), DragType.Begin);
    public void OnDrag(PointerEvent? e) => dragEvent?.Invoke(e ?? new(), DragType.Draging);
    public void OnPointerUp(PointerEvent? e) => dragEvent?.Invoke(e ?? new(), DragType.End);
}
