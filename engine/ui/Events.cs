/*
 * Defines the kinds of UI event, an interface with a single method for each, and the data handed
 * along. Pointer kinds carry a PointerEvent; Select, Deselect and Submit carry a plain UiEvent.
 */
namespace Engine;

/// <summary>
/// A new kind also needs an interface and a handler in EventTrigger, or entries for it are not
/// raised.
/// </summary>
public enum EventKind { PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick, DragReady, DragBegin, Drag, DragEnd, Drop, Wheel, Select, Deselect, Submit }

public interface IPointerEnter { void OnPointerEnter(PointerEvent? e); }
public interface IPointerExit { void OnPointerExit(PointerEvent? e); }
public interface IPointerDown { void OnPointerDown(PointerEvent? e); }
public interface IPointerUp { void OnPointerUp(PointerEvent? e); }
public interface IPointerClick { void OnPointerClick(PointerEvent? e); }
public interface IDragReady { void OnDragReady(PointerEvent? e); }
public interface IDragBegin { void OnDragBegin(PointerEvent? e); }
public interface IDrag { void OnDrag(PointerEvent? e); }
public interface IDragEnd { void OnDragEnd(PointerEvent? e); }
public interface IDrop { void OnDrop(PointerEvent? e); }
public interface IWheel { void OnWheel(PointerEvent? e); }
public interface ISelect { void OnSelect(UiEvent? e); }
public interface IDeselect { void OnDeselect(UiEvent? e); }
public interface ISubmit { void OnSubmit(UiEvent? e); }

public class UiEvent
{
    public bool Used { get; set; }
}

public enum PointerButton { Left, Right, Middle }

/// <summary>
/// EventSystem renumbers the event of a free finger in place for the next touch, so a handler that
/// needs the values later has to copy them.
/// </summary>
public class PointerEvent : UiEvent
{
    /// <summary>
    /// It is -1 for all three mouse buttons, which only Button tells apart.
    /// </summary>
    public int Finger { get; set; }
    public int ClickCount { get; set; }
    public PointerButton Button { get; set; }
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }
    public Vector2 Delta { get; set; }
    public Vector2 Wheel { get; set; }
    public bool Dragging { get; set; }
    public Camera? PressCamera { get; set; }
    public SceneObject? Hit { get; set; }
    public SceneObject? Pressed { get; set; }

    /// <summary>Set by whoever takes the press: the first move is a drag already.</summary>
    internal bool DragsAtOnce;
}
