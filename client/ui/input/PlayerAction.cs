using Engine;

namespace VTPublic.UI;

/// <summary>One button, or one way of a stick, on any of the gamepads.</summary>
public class PlayerAction(Func<Gamepad, bool> control)
{
    bool _wasDown;

    public bool IsPressed { get; private set; }
    public bool WasPressed => IsPressed && !_wasDown;
    public bool WasReleased => !IsPressed && _wasDown;

    /// <summary>Once a frame.</summary>
    internal void Update()
    {
        _wasDown = IsPressed;
        IsPressed = false;
        for (int i = 0; i < Input.Gamepads.Count; i++) IsPressed |= control(Input.Gamepads[i]);
    }
}
