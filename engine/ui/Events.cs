namespace Engine;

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
    public bool Used { get; set; } = default!;
}

public enum PointerButton { Left, Right, Middle }

public class PointerEvent : UiEvent
{
    public int Finger { get; set; } = default!;
    public int ClickCount { get; set; } = default!;
    public PointerButton Button { get; set; } = default!;
    public Vector2 Position { get; set; } = default!;
    public Vector2 PressPosition { get; set; } = default!;
    public Vector2 Delta { get; set; } = default!;
    public Vector2 Wheel { get; set; } = default!;
    public bool Dragging { get; set; } = default!;
    public Camera? PressCamera { get; set; } = default!;
    public SceneObject? Hit { get; set; } = default!;
    public SceneObject? Pressed { get; set; } = default!;
}

// refills the list, front to back
public sealed class EventSystem : Component
{
    public static EventSystem? Current { get; } = default!;
    public SceneObject? Selected { get; } = default!;
    public void Select(SceneObject? target) => throw new NotImplementedException();
    public void HitAll(Vector2 screen, List<SceneObject> into) => throw new NotImplementedException();
}

// handles all of them, then calls what the template binds
public class EventTrigger : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDragReady, IDragBegin, IDrag, IDragEnd, IDrop, IWheel, ISelect, IDeselect, ISubmit
{
    public List<EventEntry> Entries { get; } = default!;
    public virtual void OnPointerEnter(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerExit(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerDown(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerUp(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnPointerClick(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDragReady(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDragBegin(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDrag(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDragEnd(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnDrop(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnWheel(PointerEvent? e) => throw new NotImplementedException();
    public virtual void OnSelect(UiEvent? e) => throw new NotImplementedException();
    public virtual void OnDeselect(UiEvent? e) => throw new NotImplementedException();
    public virtual void OnSubmit(UiEvent? e) => throw new NotImplementedException();
}

public class EventEntry
{
    public EventKind Event { get; set; } = default!;
    public Signal Called { get; set; } = default!;
}

public sealed class Signal
{
    public void Add(Action call) => throw new NotImplementedException();
    public void Remove(Action call) => throw new NotImplementedException();
    public void Clear(bool stored = false) => throw new NotImplementedException();
    public void Raise() => throw new NotImplementedException();
}

public class Signal<T>
{
    public void Add(Action<T> call) => throw new NotImplementedException();
    public void Remove(Action<T> call) => throw new NotImplementedException();
    public void Clear(bool stored = false) => throw new NotImplementedException();
    public void Raise(T value) => throw new NotImplementedException();
}
