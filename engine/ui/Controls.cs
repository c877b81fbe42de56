/*
 * Gives the members of the controls that a canvas can hold. Control takes hovering, pressing and
 * selecting; Button, Toggle, Dropdown and InputField add a click and a submit, Slider and
 * Scrollbar a drag. ToggleGroup and ScrollRect are plain components and have no look, target or
 * Interactable of their own. The event parameters are nullable, so an override has to cope with a
 * call that brings no event.
 */
namespace Engine;

/// <summary>
/// Control.UpdateLook shows one state at a time: Disabled wins over Pressed, then Hover, then
/// Selected. A control that is selected, hovered and held down shows Pressed, and Hover once it is
/// let go.
/// </summary>
public enum Look { Normal, Hover, Pressed, Selected, Disabled }

/// <summary>
/// Tint works on any Graphic, but Sprite does something only where the target is an Image. None
/// leaves the target alone, while the lettering still takes its tint.
/// </summary>
public enum LookChange { None, Tint, Sprite }

/// <summary>
/// A class, so two controls given the same instance share it, and changing a colour in place passes
/// by the setter of Control.Looks. Each state has a colour, but Normal has no sprite, and the other
/// sprites may be null.
/// </summary>
public class Looks
{
    public Color Normal { get; set; } = default!;
    public Color Hover { get; set; } = default!;
    public Color Pressed { get; set; } = default!;
    public Color Selected { get; set; } = default!;
    public Color Disabled { get; set; } = default!;
    public Sprite? HoverSprite { get; set; } = default!;
    public Sprite? PressedSprite { get; set; } = default!;
    public Sprite? SelectedSprite { get; set; } = default!;
    public Sprite? DisabledSprite { get; set; } = default!;
}

public class Control : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelect, IDeselect
{
    public bool Interactable { get; set; } = default!;
    public bool Usable { get; } = default!;
    public Graphic? Target { get; set; } = default!;
    public LookChange LookChange { get; set; } = default!;
    public Looks Looks { get; set; } = default!;
    /// <summary>
    /// Subclasses and the engine itself can call this. An override in another assembly has to be
    /// declared protected, not protected internal.
    /// </summary>
    protected internal virtual void Show(Look look, bool instant) => throw new NotImplementedException();
    public virtual void OnPointerEnter(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerExit(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerDown(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerUp(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSelect(UiEvent? e) => throw new NotImplementedException();
    public virtual void OnDeselect(UiEvent? e) => throw new NotImplementedException();
}

/// <summary>
/// A click and a submit come in by separate methods, so a subclass that changes only one leaves the
/// other way of pressing as it was.
/// </summary>
public class Button : Control, IPointerClick, ISubmit
{
    /// <summary>
    /// Without a setter, listeners join this signal and cannot put another in its place. It carries
    /// no value.
    /// </summary>
    public Signal Clicked { get; } = default!;
    public virtual void OnPointerClick(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSubmit(UiEvent? e) => throw new NotImplementedException();
}

public class Toggle : Control, IPointerClick, ISubmit
{
    public bool On { get; set; } = default!;
    /// <summary>
    /// Null for a toggle that stands alone. The link runs from the toggle to the group, which
    /// offers no way to add one.
    /// </summary>
    public ToggleGroup? Group { get; set; } = default!;
    public Signal<bool> Changed { get; } = default!;
    public virtual void OnPointerClick(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSubmit(UiEvent? e) => throw new NotImplementedException();
}

public sealed class ToggleGroup : Component
{
    public bool AllowNone { get; set; } = default!;
    /// <summary>
    /// A list, so callers have to allow for no entry as well as for several.
    /// </summary>
    public List<Toggle> SwitchedOn() => throw new NotImplementedException();
}

/// <summary>
/// Hears of drags only while they run, not of their start or end; the press and the release reach
/// it through Control.
/// </summary>
public class Slider : Control, IDrag
{
    public float Value { get; set; } = default!;
    public float Min { get; set; } = default!;
    public float Max { get; set; } = default!;
    /// <summary>
    /// Value, Min and Max stay floats whatever this says, so code that needs an int has to convert.
    /// </summary>
    public bool Whole { get; set; } = default!;
    public Signal<float> Changed { get; } = default!;
    public virtual void OnDrag(PointerEvent? e) => throw new NotImplementedException();
}

public class Scrollbar : Control, IDrag
{
    public float Value { get; set; } = default!;
    public float Length { get; set; } = default!;
    public Signal<float> Changed { get; } = default!;
    public virtual void OnDrag(PointerEvent? e) => throw new NotImplementedException();
}

public class Dropdown : Control, IPointerClick, ISubmit
{
    public int Value { get; set; } = default!;
    /// <summary>
    /// Adding to the list in place does not run this setter.
    /// </summary>
    public List<string> Options { get; set; } = default!;
    public Label? Caption { get; set; } = default!;
    public Transform? Template { get; set; } = default!;
    public void Refresh() => throw new NotImplementedException();
    public virtual void Open() => throw new NotImplementedException();
    public virtual void Close() => throw new NotImplementedException();
    public Signal<int> Changed { get; } = default!;
    public virtual void OnPointerClick(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSubmit(UiEvent? e) => throw new NotImplementedException();
}

public enum InputKind { Text, Password, Lines }

public class InputField : Control, IPointerClick, ISubmit
{
    public string Text { get; set; } = default!;
    public Label? Shown { get; set; } = default!;
    public Graphic? Placeholder { get; set; } = default!;
    public int Limit { get; set; } = default!;
    public InputKind Kind { get; set; } = default!;
    public bool ReadOnly { get; set; } = default!;
    public bool Focused { get; } = default!;
    public void Focus() => throw new NotImplementedException();
    public void Leave() => throw new NotImplementedException();
    public Signal<string> Changed { get; } = default!;
    public Signal<string> Finished { get; } = default!;
    // none on a PC
    public static ScreenKeyboard? Keyboard { get; set; } = default!;
    public virtual void OnPointerClick(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSubmit(UiEvent? e) => throw new NotImplementedException();
}

/// <summary>
/// Its members are virtual so that a platform can bring its own. InputField.Keyboard is static: all
/// fields share one keyboard, and code has to check it for null.
/// </summary>
public class ScreenKeyboard
{
    public virtual bool Active { get; set; } = default!;
    public virtual string Text { get; set; } = default!;
}

/// <summary>
/// As DragArea reads them, Free knows no end, Elastic lets the content go beyond it and springs
/// back, and Clamped moves it back within the same step and stops it on that axis.
/// </summary>
public enum Movement { Free, Elastic, Clamped }

/// <summary>
/// Takes all four stages of a drag and the wheel as well. Not being a Control, it has no Usable to
/// ask.
/// </summary>
public class ScrollRect : Component, IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    public Transform? Content { get; set; } = default!;
    public Transform? Viewport { get; set; } = default!;
    public bool Horizontal { get; set; } = default!;
    public bool Vertical { get; set; } = default!;
    public bool Inertia { get; set; } = default!;
    public Movement Movement { get; set; } = default!;
    public float Elasticity { get; set; } = default!;
    public Vector2 Velocity { get; set; } = default!;
    public Vector2 NormalizedPosition { get; set; } = default!;
    /// <summary>
    /// Either bar may be missing, whichever directions are switched on.
    /// </summary>
    public Scrollbar? HorizontalBar { get; set; } = default!;
    public Scrollbar? VerticalBar { get; set; } = default!;
    public Signal<Vector2> Changed { get; } = default!;
    public virtual void OnDragReady(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDragBegin(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDrag(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDragEnd(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnWheel(PointerEvent? e) => throw new NotImplementedException();
}
