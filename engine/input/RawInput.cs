namespace Engine;

/// <summary>One event of a device, as the window reports it. Up is positive for wheel and sticks.</summary>
public readonly struct RawInput
{
    internal enum Kind { Mouse, Button, Wheel, Finger, Press, Typed }

    internal Kind What { get; private init; }
    internal Vector2 At { get; private init; }
    internal int Number { get; private init; }      // finger or button
    internal Key Key { get; private init; }
    internal Phase Phase { get; private init; }
    internal bool Down { get; private init; }
    internal string? Text { get; private init; }

    public static RawInput Mouse(Vector2 at) => new() { What = Kind.Mouse, At = at };
    public static RawInput Button(PointerButton button, bool down) => new() { What = Kind.Button, Number = (int)button, Down = down };
    public static RawInput Wheel(Vector2 notches) => new() { What = Kind.Wheel, At = notches };
    public static RawInput Finger(int finger, Phase phase, Vector2 at) => new() { What = Kind.Finger, Number = finger, Phase = phase, At = at };

    /// <summary>A key that is already down and goes down again repeats.</summary>
    public static RawInput Press(Key key, bool down) => new() { What = Kind.Press, Key = key, Down = down };

    /// <summary>Finished text, be it from single keys or from an input method.</summary>
    public static RawInput Typed(string text) => new() { What = Kind.Typed, Text = text };
}
