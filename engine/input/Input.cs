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

    public static bool IsDown(PointerButton button) => Pointers.Button(button) != null;

    public static bool WentDown(PointerButton button) => Pointers.Button(button) == Phase.Began;

    /// <summary>While there is one, it alone learns of keys, text and pad buttons, and sticks rest.</summary>
    public static IKeyTaker? Taker { get; set; }

    /// <summary>Lets text arrive for a <see cref="Taker"/>, with the player's input method beside this place of the screen; null ends it.</summary>
    public static void TypeInto(Rect? place) => Keyboard.TypeInto(place);

    public static IReadOnlyList<Gamepad> Gamepads => Pads.Connected;

    public static event Action<Gamepad>? Attached;
    public static event Action<Gamepad>? Detached;

    internal static void Tell(Gamepad pad, bool attached)
    {
        foreach (Action<Gamepad> listener in Delegate.EnumerateInvocationList(attached ? Attached : Detached)) Hooks.Call(() => listener(pad));
    }
}
