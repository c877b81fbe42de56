using Engine;

public class PointerClickEvent : Button
{
    public delegate void PointerClickEventDelegate(PointerEvent eventData);
}
