namespace Engine;

/// <summary>
/// Fingers and mouse. Each makes at most one change a frame, be it ever so quick: <see cref="Take"/> refuses the next
/// one, which then waits. So whoever looks once a frame misses no tap.
/// </summary>
static class Pointers
{
    internal static readonly List<Touch> Touches = [];

    /// <summary>Where the mouse is, in pixels from the lower left.</summary>
    internal static Vector2 Mouse { get; private set; }

    /// <summary>Notches of this frame.</summary>
    internal static Vector2 Wheel { get; private set; }

    static readonly Phase?[] _buttons = new Phase?[Enum.GetValues<PointerButton>().Length];
    static bool _buttonChanged;

    /// <summary>Null while the button is up.</summary>
    internal static Phase? Button(PointerButton button) => _buttons[(int)button];

    static int _presses, _mousePress;

    /// <summary>What tells this press of a finger from its next one; 0 while it is up. Finger -1 is the mouse.</summary>
    internal static int PressOf(int finger)
    {
        if (finger < 0) return Button(PointerButton.Left) is null or Phase.Ended ? 0 : _mousePress;

        int place = Find(finger);
        return place < 0 || Touches[place].Phase == Phase.Ended ? 0 : Touches[place].Press;
    }

    internal static void BeginFrame()
    {
        Wheel = default;
        _buttonChanged = false;
        for (int i = 0; i < _buttons.Length; i++) _buttons[i] = Next(_buttons[i]);
        for (int i = Touches.Count - 1; i >= 0; i--)
        {
            var touch = Touches[i];
            if (Next(touch.Phase) is { } phase) Touches[i] = touch with { Phase = phase };
            else Touches.RemoveAt(i);
        }
    }

    static Phase? Next(Phase? phase) => phase is null or Phase.Ended ? null : Phase.Still;

    internal static void Reset()
    {
        Touches.Clear();
        Array.Clear(_buttons);
        (Mouse, Wheel, _buttonChanged) = (default, default, false);
    }

    /// <summary>False: this has to wait for the next frame.</summary>
    internal static bool Take(in RawInput input)
    {
        switch (input.What)
        {
            case RawInput.Kind.Finger: return TakeFinger(input.Number, input.Phase, input.At);
            case RawInput.Kind.Wheel: Wheel += input.At; return true;
            case RawInput.Kind.Mouse: return TakeMove(input.At);
            default: return TakeButton((PointerButton)input.Number, input.Down);
        }
    }

    static bool TakeMove(Vector2 at)
    {
        if (_buttonChanged) return false;       // the press belongs to the old place

        Mouse = at;
        if (Input.MouseIsTouch && Button(PointerButton.Left) != null) TakeFinger(-1, Phase.Moved, at);
        return true;
    }

    static bool TakeButton(PointerButton button, bool down)
    {
        if (_buttonChanged) return false;
        if (down == (Button(button) != null)) return true;

        _buttonChanged = true;
        _buttons[(int)button] = down ? Phase.Began : Phase.Ended;
        if (down && button == PointerButton.Left) _mousePress = ++_presses;
        if (Input.MouseIsTouch && button == PointerButton.Left) TakeFinger(-1, down ? Phase.Began : Phase.Ended, Mouse);
        return true;
    }

    static bool TakeFinger(int finger, Phase phase, Vector2 at)
    {
        int place = Find(finger);
        if (place >= 0 && Touches[place].Phase is Phase.Began or Phase.Ended) return false;

        var touch = new Touch { Finger = finger, Phase = phase, Position = at, Press = place >= 0 ? Touches[place].Press : ++_presses };
        if (place >= 0) Touches[place] = touch;
        else if (phase == Phase.Began) Touches.Add(touch);
        return true;
    }

    static int Find(int finger)
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches[i].Finger == finger) return i;
        return -1;
    }
}
