namespace Engine;

public enum Key { Escape, Return }
public enum PadButton { South, East, West, North, Back, Start, LeftStick, RightStick, LeftShoulder, RightShoulder, DPadUp, DPadDown, DPadLeft, DPadRight, LeftTrigger, RightTrigger }

// up is positive, for wheel and sticks
public struct RawInput
{
    public static RawInput Mouse(Vector2 at) => throw new NotImplementedException();
    public static RawInput Button(PointerButton button, bool down) => throw new NotImplementedException();
    public static RawInput Wheel(Vector2 notches) => throw new NotImplementedException();
    public static RawInput Finger(int finger, Phase phase, Vector2 at) => throw new NotImplementedException();
    public static RawInput Press(Key key, bool down) => throw new NotImplementedException();
    public static RawInput Typed(string text) => throw new NotImplementedException();
}

public enum Phase { Began, Moved, Still, Ended }

public struct Touch
{
    public int Finger;
    public Phase Phase;
    public Vector2 Position;
}

public static class Input
{
    public static IReadOnlyList<Touch> Touches { get; } = default!;
    public static bool MouseIsTouch { get; set; } = default!;
    public static Vector2 Pointer { get; } = default!;
    public static bool IsDown(Key key) => throw new NotImplementedException();
    public static bool WentDown(Key key) => throw new NotImplementedException();
    public static bool WentDown(PointerButton button) => throw new NotImplementedException();
    public static IReadOnlyList<Gamepad> Gamepads { get; } = default!;
    public static event Action<Gamepad>? Attached;
    public static event Action<Gamepad>? Detached;
}

public enum PadFamily { Unknown, Xbox, PlayStation, Nintendo, Other }

public class Gamepad
{
    public string Name { get; } = default!;
    public PadFamily Family { get; } = default!;
    public bool IsDown(PadButton button) => throw new NotImplementedException();
    public Vector2 LeftStick { get; } = default!;
    public Vector2 RightStick { get; } = default!;
}

// for tests
public sealed class VirtualPad : IDisposable
{
    public VirtualPad(PadFamily family) => throw new NotImplementedException();
    public void Press(PadButton button, bool down) => throw new NotImplementedException();
    public void Move(Vector2 left, Vector2 right) => throw new NotImplementedException();
    public void Dispose() => throw new NotImplementedException();
}
