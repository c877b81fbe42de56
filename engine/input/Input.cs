namespace Engine;

/// <summary>What fingers, mouse, keys and pads do in this frame.</summary>
public static class Input
{
    /// <summary>A finger that left in this frame is still among them, as <see cref="Phase.Ended"/>.</summary>
    public static IReadOnlyList<Touch> Touches => Pointers.Touches;

    /// <summary>Lets the left mouse button act as finger -1; without it the mouse is no touch.</summary>
    public static bool MouseIsTouch { get; set; }

    public static Vector2 Pointer => Pointers.Mouse;

    /// <summary>True for at least one frame, however short the press.</summary>
    public static bool IsDown(Key key) => Keyboard.IsDown(key);

    public static bool WentDown(Key key) => Keyboard.WentDown(key);

    public static bool WentDown(PointerButton button) => Pointers.Button(button) == Phase.Began;

    public static IReadOnlyList<Gamepad> Gamepads => Pads.Connected;

    public static event Action<Gamepad>? Attached;
    public static event Action<Gamepad>? Detached;

    internal static void Tell(Gamepad pad, bool attached)
    {
        foreach (Action<Gamepad> listener in Delegate.EnumerateInvocationList(attached ? Attached : Detached)) Hooks.Call(() => listener(pad));
    }
}
