using Engine;

/// <summary>Lets the first finger on it work a joystick, and no other.</summary>
public class TouchArea : Component, IPointerDown, IDrag, IPointerUp
{
    const int Nobody = -1;      // the mouse too, which needs no such care

    public Joystick touchArea = null!;

    int touchID = Nobody;

    protected override void OnEnabled() => touchID = Nobody;

    protected override void OnDisabled() => LetGo();

    // The release may never come
    protected override void OnPause(bool paused) => LetGo();

    void LetGo()
    {
        touchID = Nobody;
        if (touchArea != null) touchArea.OnPointerUp(null);
    }

    public void OnPointerDown(PointerEvent? e)
    {
        if (e == null || touchID != Nobody) return;

        touchID = e.Finger;
        touchArea.OnPointerDown(e);
    }

    public void OnDrag(PointerEvent? e)
    {
        if (e?.Finger == touchID) touchArea.OnDrag(e);
    }

    public void OnPointerUp(PointerEvent? e)
    {
        if (e?.Finger == touchID) LetGo();
    }
}
