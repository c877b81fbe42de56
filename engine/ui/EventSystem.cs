namespace Engine;

/// <summary>Tells the objects on the canvases, and colliders behind them, what fingers, mouse and keys do.</summary>
public sealed class EventSystem : Component
{
    static readonly List<EventSystem> _switchedOn = [];

    /// <summary>The one that was switched on last.</summary>
    [Living] public static EventSystem? Current => _switchedOn.Count > 0 ? _switchedOn[^1] : null;

    protected internal override void OnEnabled() => _switchedOn.Add(this);

    protected internal override void OnDisabled() => _switchedOn.Remove(this);

    SceneObject? _selected;

    /// <summary>Stays selected while it is hidden.</summary>
    [Living] public SceneObject? Selected => _selected.Living();

    /// <summary>Tells the old one and the new one inside the call.</summary>
    public void Select(SceneObject? target)
    {
        SceneObject? old = Selected;
        if (old == target) return;

        _selected = target;
        var e = new UiEvent();
        Handlers.Call<IDeselect, UiEvent>(old, e, static (handler, e) => handler.OnDeselect(e));
        if (_selected == target) Handlers.Call<ISelect, UiEvent>(target, e, static (handler, e) => handler.OnSelect(e));
    }

    /// <summary>Everything under a point of the screen, front to back: canvases, then colliders.</summary>
    public void HitAll(Vector2 screen, List<SceneObject> into) => HitTest.All(screen, into);

    /// <summary>Whether a finger could press it now. What reads keys by itself asks this first, so that none works behind a dialog.</summary>
    public static bool CanPress(SceneObject target) => target.ActiveInScene && HitTest.Reaches(target);

    internal void Dispatch()
    {
        DispatchMouse();
        foreach (Touch touch in Pointers.Touches)
            if (touch.Finger != MouseFinger) DispatchTouch(touch);
        DispatchKeys();
    }

    // Also where it counts as a touch: its events come from the buttons
    const int MouseFinger = -1;

    readonly PointerState[] _buttons =
    [
        new(MouseFinger, PointerButton.Left), new(MouseFinger, PointerButton.Right), new(MouseFinger, PointerButton.Middle),
    ];

    int _drawnAt;       // what lay under the mouse when it was last asked for

    void DispatchMouse()
    {
        bool moved = Pointers.Mouse != _buttons[0].Event.Position;
        if (moved || _drawnAt != CanvasFrame.Changes)
        {
            _drawnAt = CanvasFrame.Changes;
            foreach (PointerState button in _buttons) button.Move(Pointers.Mouse);
        }
        foreach (PointerState button in _buttons)
        {
            Phase? phase = Pointers.Button(button.Event.Button);
            if (phase == Phase.Began) button.Press();
            if (phase == Phase.Ended) button.Release();
        }
        if (Pointers.Wheel != Vector2.zero) _buttons[0].Scroll(Pointers.Wheel);
    }

    readonly List<PointerState> _fingers = [];

    void DispatchTouch(Touch touch)
    {
        PointerState finger = FindFinger(touch.Finger);
        if (touch.Phase != Phase.Still) finger.Move(touch.Position);
        if (touch.Phase == Phase.Began) finger.Press();
        if (touch.Phase != Phase.Ended) return;

        finger.Release();
        finger.Leave();
    }

    /// <summary>The one that is down, else a free one. Some systems number each touch anew, yet two quick taps count together.</summary>
    PointerState FindFinger(int number)
    {
        PointerState? free = null;
        foreach (PointerState finger in _fingers)
        {
            if (finger.IsDown && finger.Event.Finger == number) return finger;
            if (!finger.IsDown) free ??= finger;
        }
        if (free == null) _fingers.Add(free = new PointerState(number, PointerButton.Left));
        free.Event.Finger = number;
        return free;
    }

    /// <summary>One by one, since each may hand the keys to another field.</summary>
    void DispatchKeys()
    {
        foreach (Keystroke stroke in Keyboard.Keystrokes)
        {
            InputField? field = InputField.Typed;
            try
            {
                if (field != null) field.Take(stroke);
                else if (stroke is { IsEnter: true, Repeats: false }) Submit(Selected);
                else if (stroke.Key == Key.Tab) FocusAnyField();
            }
            catch (Exception error) { EngineLog.LogCaught(error, field); }
        }
    }

    static void FocusAnyField()
    {
        InputField? first = Scene.FindComponents<InputField>().Find(field => field.Usable && !field.ReadOnly && HitTest.Reaches(field.Owner));
        if (first != null) first.Focus();
    }

    /// <summary>What keeps fingers from a control keeps the Enter key from it, too.</summary>
    internal static void Submit(SceneObject? target)
    {
        if (target != null && HitTest.Reaches(target)) Handlers.Call<ISubmit, UiEvent>(target, new UiEvent(), static (handler, e) => handler.OnSubmit(e));
    }
}
