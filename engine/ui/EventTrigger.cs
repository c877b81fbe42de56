/*
 * Turns UI events into signals that are set up as data: each handler passes its kind and the event
 * to Call, which raises the entries of that kind in list order. The handlers are virtual, and an
 * override has to call the base method if the entries are still to be raised.
 */
namespace Engine;

[Stored]
public class EventEntry
{
    [Stored] EventKind @event;
    [Stored] Signal called = new();

    public EventKind Event { get => @event; set => @event = value; }
    public Signal Called { get => called; set => called = value; }
}

/// <summary>
/// Handles every kind of event, then calls what the template binds to it. So it also takes drags away
/// from the list around it. Bound methods may take the event's data.
/// </summary>
public class EventTrigger : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick,
    IDragReady, IDragBegin, IDrag, IDragEnd, IDrop, IWheel, ISelect, IDeselect, ISubmit
{
    [Stored] List<EventEntry> entries = [];
    public List<EventEntry> Entries => entries;

    public virtual void OnPointerEnter(PointerEvent? e) => Call(EventKind.PointerEnter, e);
    public virtual void OnPointerExit(PointerEvent? e) => Call(EventKind.PointerExit, e);
    public virtual void OnPointerDown(PointerEvent? e) => Call(EventKind.PointerDown, e);
    public virtual void OnPointerUp(PointerEvent? e) => Call(EventKind.PointerUp, e);
    public virtual void OnPointerClick(PointerEvent? e) => Call(EventKind.PointerClick, e);
    public virtual void OnDragReady(PointerEvent? e) => Call(EventKind.DragReady, e);
    public virtual void OnDragBegin(PointerEvent? e) => Call(EventKind.DragBegin, e);
    public virtual void OnDrag(PointerEvent? e) => Call(EventKind.Drag, e);
    public virtual void OnDragEnd(PointerEvent? e) => Call(EventKind.DragEnd, e);
    public virtual void OnDrop(PointerEvent? e) => Call(EventKind.Drop, e);
    public virtual void OnWheel(PointerEvent? e) => Call(EventKind.Wheel, e);
    public virtual void OnSelect(UiEvent? e) => Call(EventKind.Select, e);
    public virtual void OnDeselect(UiEvent? e) => Call(EventKind.Deselect, e);
    public virtual void OnSubmit(UiEvent? e) => Call(EventKind.Submit, e);

    void Call(EventKind kind, UiEvent? e)
    {
        // The count is read anew in each round, so a bound method may add an entry during the
        // call; one of the same kind is then raised in the same pass. Two entries of one kind are
        // both raised, with the same event object.
        for (int i = 0; i < entries.Count; i++)
            if (entries[i].Event == kind) entries[i].Called.Raise(e);
    }
}
