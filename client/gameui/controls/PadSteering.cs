using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>
/// Lets a gamepad work whatever a finger could press just now, so that a screen needs no focus group and nothing behind a
/// dialog hears a key. Stick and cross move the focus by where things lie, "A" presses, and a button that is bound to a key
/// answers that key in place of taking the focus. One with "respondA" takes it all the same, and a screen begins there, else at
/// its upper left; a form begins at the icon that closes it only if there is nothing else. The right stick scrolls, and so does
/// the left one where nothing takes the focus. Focus groups come first. Escape is "B", also without a gamepad.
/// </summary>
public class PadSteering : Component
{
    const int BelowAllGroups = -1;
    const float SecondsBetweenSearches = 0.1f, SecondsToRepeat = 0.4f, SecondsBetweenRepeats = 0.15f;

    protected override void OnCreated() => Owner.KeepOverLoads = true;

    protected override void OnEnabled()
    {
        HandleInputManager.RegistSelect(BelowAllGroups, LeaveSelection);
        HandleInputManager.RegistInput(BelowAllGroups, OnKey);
        Input.Attached += ShowHints;
        Input.Detached += ShowHints;
    }

    protected override void OnDisabled()
    {
        HandleInputManager.UnRegistSelect(BelowAllGroups, LeaveSelection);
        HandleInputManager.UnRegistInput(BelowAllGroups, OnKey);
        Input.Attached -= ShowHints;
        Input.Detached -= ShowHints;
    }

    static bool LeaveSelection(int layer) => false;

    void ShowHints(Gamepad pad)
    {
        bool hasPad = HandleInputManager.IsActiveHandle();
        foreach (IUIControl control in Scene.FindComponents<IUIControl>()) control.SetAttachShow(hasPad);
        if (hasPad) return;

        LetGo();
        Focus(null);
    }

    protected override void OnFrame()
    {
        if (Input.WentDown(Key.Escape)) GoBack();
        if (HandleInputManager.IsActiveHandle()) KeepFocus();
    }

    void GoBack()
    {
        Dropdown? open = Scene.FindComponents<Dropdown>().Find(dropdown => dropdown.OpenList != null);
        if (open != null) open.Close();
        else if (!PressBound(EventDef.B, mayHold: false)) PressBound(EventDef.Back, mayHold: false);
    }

    // The focus

    Control? _focus;
    readonly List<Control> _focusedBefore = [];     // the latest last, to come back to when a dialog has closed
    double _nextSearch;

    bool IsInList => _focus != null && _focus is PubDropdown dropdown && dropdown.OpenList != null;

    void KeepFocus()
    {
        if (IsInList) return;

        SceneObject? selected = UISelection.Now;
        if (IsInGroup(selected))
        {
            if (_focus != null) Focus(null);
            return;
        }
        Control? chosen = selected.Living()?.GetComponent<Control>();
        if (chosen != null && TakesFocus(chosen))
        {
            if (chosen != _focus) Focus(chosen);
        }
        else if (chosen != null && chosen is InputField field && field.Focused && CanReach(field.Transform))
        {
            Focus(null);    // no control of the library, but somebody types in it
        }
        else if (_focus != null || Clock.RealTime >= _nextSearch)
        {
            Canvas.RebuildNow();    // what has opened in this frame covers already
            if (!IsInGroup(selected)) Focus(FindFirst());
            _nextSearch = Clock.RealTime + SecondsBetweenSearches;
        }
    }

    /// <summary>Then the focus is the group's business.</summary>
    bool IsInGroup(SceneObject? selected) => selected != null && selected.FindAbove<UIGroup>() != null && CanReach(selected.Transform);

    void Focus(Control? control)
    {
        if (_focus != null) ((IUIControl)_focus).SetSelect(false);
        _focus = control;
        if (control == null) return;

        _focusedBefore.RemoveAll(earlier => earlier == null);
        _focusedBefore.Remove(control);
        _focusedBefore.Add(control);
        if (UISelection.Now != control.Owner) ((IUIControl)control).SetSelect(true);
        else UIControls.Show(FrameOf(control), true);    // a press has selected it; doing so again would end typing

        if (control.Owner.FindAbove<ScrollRect>() is { } area) UIControls.ScrollTo(area, control.Transform);
    }

    static SceneObject? FrameOf(Control control) => control switch
    {
        PubButton button => button.selectActiveObject,
        PubToggle toggle => toggle.selectActiveObject,
        PubSlider slider => slider.selectActiveObject,
        PubDropdown dropdown => dropdown.selectActiveObject,
        PubInputField field => field.selectActiveObject,
        _ => null,
    };

    readonly List<Control> _controls = [];

    Control? FindFirst()
    {
        for (int i = _focusedBefore.Count - 1; i >= 0; i--)
            if (_focusedBefore[i] != null && TakesFocus(_focusedBefore[i])) return _focusedBefore[i];

        Control? first = null;
        float best = float.MinValue;
        foreach (Control control in Scene.FindComponents(_controls))
        {
            if (!TakesFocus(control)) continue;
            if (control is PubButton button && button.respondA) return control;

            Vector2 middle = MiddleOf(control.Transform);
            float rank = middle.y - middle.x / 100;
            if (control is PubButton && control.Owner.FindAbove<FieldForm>() != null && control.Owner.FindBelow<Label>() == null) rank -= Device.Height;
            if (rank > best) (first, best) = (control, rank);
        }
        return first;
    }

    bool TakesFocus(Control control) =>
        control is IUIControl && !(control is PubButton { respondA: false } button && button.bindExBtn != BindBtn.Null) && control.Usable && CanReach(control.Transform);

    readonly List<SceneObject> _hits = [];

    /// <summary>A press would get there, if need be after scrolling a little.</summary>
    bool CanReach(Transform place)
    {
        if (IsOnTop(place)) return true;

        ScrollRect? area = place.Owner.FindAbove<ScrollRect>();
        if (area == null || !place.Owner.ActiveInScene) return false;

        Rect window = AreaOf(area.Transform);
        return IsOnTop(area.Transform) && Vector2.Distance(MiddleOf(place), MiddleOf(area.Transform)) < window.width + window.height;
    }

    bool IsOnTop(Transform place)
    {
        EventSystem? events = EventSystem.Current;
        if (events == null) return false;

        events.HitAll(MiddleOf(place), _hits);
        return _hits.Count > 0 && (_hits[0] == place.Owner || _hits[0].Transform.IsBelow(place));
    }

    static readonly Vector3[] _corners = new Vector3[4];

    /// <summary>In pixels of the screen.</summary>
    static Rect AreaOf(Transform place)
    {
        place.GetCorners(_corners);
        Camera? camera = place.Owner.FindAbove<Canvas>()?.Top.Camera;
        Vector2 low = camera.Living()?.WorldToScreen(_corners[0]) ?? _corners[0], high = camera.Living()?.WorldToScreen(_corners[2]) ?? _corners[2];
        return new Rect(low, high - low);
    }

    internal static Vector2 MiddleOf(Transform place) => Rect.NormalizedToPoint(AreaOf(place), new Vector2(0.5f, 0.5f));

    // The keys

    static readonly (Vector2 Way, string Stick, string Cross)[] Ways =
    [
        (Vector2.up, EventDef.LeftStickUp, EventDef.DPadUp), (Vector2.down, EventDef.LeftStickDown, EventDef.DPadDown),
        (Vector2.left, EventDef.LeftStickLeft, EventDef.DPadLeft), (Vector2.right, EventDef.LeftStickRight, EventDef.DPadRight),
    ];

    static (Vector2 Way, string Stick, string Cross) WayOf(string key)
    {
        foreach (var way in Ways)
            if (way.Stick == key || way.Cross == key) return way;
        return (Vector2.zero, key, key);
    }

    double _nextRepeat;

    bool OnKey(string key, int layer, PressEvent type)
    {
        if (key == _heldKey && GoOnHolding(type)) return true;
        if (Scroll(key, type)) return true;

        (Vector2 way, string stick, string cross) = WayOf(key);
        bool leads = way != Vector2.zero;
        if (way.x != 0 && _focus != null && _focus is PubSlider slider) return slider.InputCallback(cross, type);
        if (type != PressEvent.WasPressed && !(leads && type == PressEvent.IsPressed && Clock.RealTime >= _nextRepeat)) return false;

        _nextRepeat = Clock.RealTime + (type == PressEvent.WasPressed ? SecondsToRepeat : SecondsBetweenRepeats);
        if (IsInList) return ((IUIControl)_focus!).InputCallback(stick, PressEvent.WasPressed);
        if (_focus == null || !(leads || key == EventDef.A)) return type == PressEvent.WasPressed && PressBound(key, mayHold: true);
        if (!TakesFocus(_focus)) return false;

        if (leads) Move(way);
        else if (_focus is not PubButton button) ((IUIControl)_focus).InputCallback(key, type);
        else if (button.longTouchButton) BeginToHold(button, key);
        else button.InvokePointDown();
        return true;
    }

    PubButton? _held;       // it wants a long press
    string? _heldKey;

    void BeginToHold(PubButton button, string key)
    {
        LetGo();
        (_held, _heldKey) = (button, key);
        button.HoldLong(PressEvent.WasPressed, isMeant: true);
    }

    /// <summary>False for a new press: nobody told of the end of the last one.</summary>
    bool GoOnHolding(PressEvent type)
    {
        if (type != PressEvent.IsPressed || _held == null) LetGo();
        else _held.HoldLong(type, isMeant: _held.Usable && IsOnTop(PlateOf(_held)) && (_held == _focus || _held.bindExBtn.Is(_heldKey!)));
        return type != PressEvent.WasPressed;
    }

    void LetGo()
    {
        if (_held != null) _held.HoldLong(PressEvent.WasReleased, isMeant: true);
        (_held, _heldKey) = (null, null);
    }

    const float NotchesPerSecond = 12;      // of a mouse wheel

    DragArea? _scrolled;

    /// <summary>True while the key scrolls.</summary>
    bool Scroll(string key, PressEvent type)
    {
        float up = key switch
        {
            EventDef.RightStickUp => 1,
            EventDef.RightStickDown => -1,
            _ => _focus == null && !IsInGroup(UISelection.Now) ? WayOf(key).Way.y : 0,
        };
        if (up == 0) return false;

        if (type == PressEvent.WasPressed) _scrolled = FindScrollable();
        if (type != PressEvent.IsPressed || _scrolled == null || !IsOnTop(_scrolled.Transform)) return false;

        ((IWheel)_scrolled).OnWheel(new PointerEvent { Wheel = new Vector2(0, up * NotchesPerSecond * Clock.RealDelta) });
        return true;
    }

    readonly List<DragArea> _areas = [];

    /// <summary>What is longer than its window, at best around the focus.</summary>
    DragArea? FindScrollable()
    {
        DragArea? found = null;
        foreach (DragArea area in Scene.FindComponents(_areas))
        {
            Transform? content = area switch { ScrollRect { Vertical: true } rect => rect.Content, VerticalScrollView list => list.content, _ => null };
            if (content == null || AreaOf(content).height <= AreaOf(area.Transform).height || !IsOnTop(area.Transform)) continue;

            if (found == null || (_focus != null && _focus.Transform.IsBelow(area.Transform))) found = area;
        }
        return found;
    }

    /// <summary>To the nearest control that way; one in line is nearer than one to the side.</summary>
    void Move(Vector2 way)
    {
        Rect from = AreaOf(_focus!.Transform);
        Control? nearest = null;
        float least = float.MaxValue;
        foreach (Control control in Scene.FindComponents(_controls))
        {
            if (control == _focus || !TakesFocus(control)) continue;

            Rect to = AreaOf(control.Transform);
            Vector2 between = MiddleOf(control.Transform) - MiddleOf(_focus.Transform);
            var gap = new Vector2(Math.Abs(between.x) - (from.width + to.width) / 2, Math.Abs(between.y) - (from.height + to.height) / 2);
            (float ahead, float aside) = way.x != 0 ? (gap.x, gap.y) : (gap.y, gap.x);
            float along = Vector2.Dot(between, way);
            bool inLine = along > 0.99f * between.magnitude;    // also one that lies inside the other, as a password's eye does
            if (along <= 0 || (ahead < Math.Min(0, aside) && !inLine)) continue;

            float distance = ahead + 2 * Math.Max(0, aside) + between.magnitude / 100;
            if (distance < least) (nearest, least) = (control, distance);
        }
        if (nearest != null) Focus(nearest);
    }

    readonly List<IUIControl> _bound = [];

    /// <param name="mayHold">False for a key of which only the press is told.</param>
    bool PressBound(string key, bool mayHold)
    {
        foreach (IUIControl control in Scene.FindComponents(_bound))
        {
            if (control is PubButton button && button.bindExBtn.Is(key) && button.Usable && IsOnTop(PlateOf(button)))
            {
                if (!mayHold || !button.longTouchButton) return button.OnPointDown(key);

                BeginToHold(button, key);
                return true;
            }
            if (control is PubTabGroup tabs && (tabs.bindUpBtn.Is(key) || tabs.bindDownBtn.Is(key)) && tabs.TabList.Exists(tab => tab.IsOn && IsOnTop(tab.Transform)))
                return tabs.InputCallback(key, PressEvent.WasPressed);
            if (control is B3ScrollViewPage pages && (pages.bindUpBtn.Is(key) || pages.bindDownBtn.Is(key)) && IsOnTop(pages.Transform))
                return pages.InputCallback(key, PressEvent.WasPressed);
        }
        return false;
    }

    /// <summary>A button without a picture of its own stands for what it lies on.</summary>
    static Transform PlateOf(PubButton button) => button.Owner.GetComponent<Graphic>() == null && button.Transform.Parent != null ? button.Transform.Parent : button.Transform;
}
