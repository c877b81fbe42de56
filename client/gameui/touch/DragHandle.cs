using Engine;

public enum DragType
{
    Begin,
    Draging,
    End,
}

public class DragHandle : Component
{
    public delegate void DragEvent(PointerEvent eventData, DragType type);
}
