using Engine;

/// <summary>A button that also tells where and how it was clicked.</summary>
public class PointerClickEvent : Button
{
    public delegate void PointerClickEventDelegate(PointerEvent eventData);

    [NotStored] public PointerClickEventDelegate? OnPointerClickEvent;

    public override void OnPointerClick(PointerEvent? e)
    {
        OnPointerClickEvent?.Invoke(e ?? new());
        if (IsAlive(this)) base.OnPointerClick(e);
    }
}
