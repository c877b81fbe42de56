namespace Engine;

/// <summary>The directions in which an on-screen joystick can be moved.</summary>
public enum JoystickAxes { Both, Horizontal, Vertical }

/// <summary>A knob that follows the pointer within the circle of its object's rectangle, whose pivot is in the middle.</summary>
public class Joystick : Component, IPointerDown, IDrag, IPointerUp
{
    internal override bool IsOnCanvas => true;

    public Transform? Knob;
    public JoystickAxes Axes;

    /// <summary>At most 1 long; zero while nobody holds it.</summary>
    public Vector2 Direction { get; private set; }

    float Radius => Math.Max(1, Math.Min(Transform.Rect.width, Transform.Rect.height) / 2);

    public virtual void OnPointerDown(PointerEvent? e) => OnDrag(e);

    public virtual void OnDrag(PointerEvent? e)
    {
        if (e == null || !Transform.ScreenToLocal(e.Position, e.PressCamera, out Vector2 at)) return;

        Point(new Vector2(Axes == JoystickAxes.Vertical ? 0 : at.x, Axes == JoystickAxes.Horizontal ? 0 : at.y) / Radius);
    }

    public virtual void OnPointerUp(PointerEvent? e) => Point(Vector2.zero);

    protected internal override void OnDisabled() => Point(Vector2.zero);

    void Point(Vector2 way)
    {
        Direction = Vector2.ClampMagnitude(way, 1);
        if (Knob != null) Knob.LocalPosition = Direction * Radius;
    }
}
