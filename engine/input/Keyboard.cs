namespace Engine;

/// <summary>A key that went down, repeats included, with those that were held at that moment; or text that was typed.</summary>
readonly record struct Keystroke(Key Key, string? Text = null, bool Repeats = false, bool Shift = false, bool Command = false)
{
    internal bool IsEnter => Key is Key.Return or Key.KpEnter;
}

static class Keyboard
{
    static readonly HashSet<Key> _down = [], _wentDown = [];

    /// <summary>Keys and texts of this frame in their order, for whoever edits text.</summary>
    internal static readonly List<Keystroke> Keystrokes = [];

    internal static bool IsDown(Key key) => _down.Contains(key) || _wentDown.Contains(key);

    internal static bool WentDown(Key key) => _wentDown.Contains(key);

    internal static void BeginFrame()
    {
        _wentDown.Clear();
        Keystrokes.Clear();
    }

    internal static void Reset()
    {
        _down.Clear();
        BeginFrame();
    }

    internal static void Take(Key key, bool down)
    {
        if (!down) { _down.Remove(key); return; }
        if (Input.Taker is { } taker && key is not (>= Key.LCtrl and <= Key.RGui)) { Hooks.Call(() => taker.TakeKey(key)); return; }

        bool repeats = !_down.Add(key);
        if (!repeats) _wentDown.Add(key);
        Keystrokes.Add(new(key, null, repeats, IsHeld(Key.LShift, Key.RShift), IsHeld(Key.LCtrl, Key.RCtrl) || IsHeld(Key.LGui, Key.RGui)));
    }

    static bool IsHeld(Key left, Key right) => _down.Contains(left) || _down.Contains(right);

    internal static void Take(string text)
    {
        if (Input.Taker is { } taker) Hooks.Call(() => taker.TakeText(text));
        else Keystrokes.Add(new(Key.Unknown, text));
    }

    /// <summary>
    /// Opens an input method, if the player has one, beside a field at this place on the screen; null closes it.
    /// It swallows keys, so it may be open only while a field is being typed into.
    /// </summary>
    internal static void TypeInto(Rect? field) => Window.TypeInto(field);
}
