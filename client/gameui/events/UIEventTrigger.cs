using Engine;

namespace Q7B3.UI;

/// <summary>
/// Calls the handlers that the logic added for an object's events, then what the template binds to them. While handlers run,
/// the events that they cause reach none, on no object.
/// </summary>
public class UIEventTrigger : EventTrigger
{
    /// <summary>Seconds that make a press a long one.</summary>
    public float holdTime = 0.5f;

    float downTime;

    public bool bDragging { get; private set; }

    /// <summary>The one whose handlers are running.</summary>
    public static UIEventTrigger? current;

    readonly List<UIEventDelegate> onHoverOver = [];
    readonly List<UIEventDelegate> onHoverOut = [];
    readonly List<UIEventDelegate> onPress = [];
    readonly List<UIEventDelegate> onLongPress = [];
    readonly List<UIEventDelegate> onRelease = [];
    readonly List<UIEventDelegate> onSelect = [];
    readonly List<UIEventDelegate> onDeselect = [];
    readonly List<UIEventDelegate> onClick = [];
    readonly List<UIEventDelegate> onDoubleClick = [];
    readonly List<UIEventDelegate> onDragStart = [];
    readonly List<UIEventDelegate> onDragEnd = [];
    readonly List<UIEventDelegate> onDragOver = [];
    readonly List<UIEventDelegate> onDragOut = [];
    readonly List<UIEventDelegate> onDrag = [];

    /// <summary>The object's trigger; it gets one if it has none.</summary>
    public static UIEventTrigger Get(SceneObject go) => go.GetOrAdd<UIEventTrigger>();

    public List<UIEventDelegate>? GetDelegateList(UIEventType ev) => ev switch
    {
        UIEventType.Click => onClick,
        UIEventType.DoubleClick => onDoubleClick,
        UIEventType.Drag => onDrag,
        UIEventType.DragStart => onDragStart,
        UIEventType.DragEnd => onDragEnd,
        UIEventType.DragOut => onDragOut,
        UIEventType.DragOver => onDragOver,
        UIEventType.HoverOut => onHoverOut,
        UIEventType.HoverOver => onHoverOver,
        UIEventType.Press => onPress,
        UIEventType.LongPress => onLongPress,
        UIEventType.Select => onSelect,
        UIEventType.Deselect => onDeselect,
        UIEventType.Release => onRelease,
        _ => null,
    };

    /// <summary>Answers the entry that has the callback already, or else a new one. Without a callback it is always new.</summary>
    public UIEventDelegate? Add(UIEventDelegate.Callback? callback, UIEventType eventType, float shotInterval)
    {
        List<UIEventDelegate>? list = GetDelegateList(eventType);
        if (list == null)
        {
            EngineLog.LogWarning("Attempting to add a callback to a list that's null");
            return null;
        }

        UIEventDelegate? known = list.Find(entry => entry.Equals(callback));
        if (known != null) return known;

        var added = new UIEventDelegate(callback, eventType, shotInterval);
        list.Add(added);
        return added;
    }

    /// <summary>False if the handlers were left out, since others are running.</summary>
    bool Raise(List<UIEventDelegate> handlers, UiEvent? e)
    {
        if (current != null) return false;

        current = this;
        UIEventDelegate.Invoke(handlers, e);
        current = null;
        return true;
    }

    public override void OnPointerEnter(PointerEvent? e)
    {
        Raise(onHoverOver, e);
        base.OnPointerEnter(e);
    }

    public override void OnPointerExit(PointerEvent? e)
    {
        Raise(onHoverOut, e);
        base.OnPointerExit(e);
    }

    public override void OnPointerDown(PointerEvent? e)
    {
        if (Raise(onPress, e)) downTime = Clock.Time;
        base.OnPointerDown(e);
    }

    public override void OnPointerUp(PointerEvent? e)
    {
        // sideways the finger may move
        bool held = Raise(onRelease, e) && e != null && Clock.Time - downTime >= holdTime && e.Position.y == e.PressPosition.y;
        if (held) OnLongPress(e);
        base.OnPointerUp(e);
    }

    public void OnLongPress(PointerEvent? e) => Raise(onLongPress, e);

    public override void OnPointerClick(PointerEvent? e)
    {
        Raise(e is { ClickCount: 2 } ? onDoubleClick : onClick, e);
        base.OnPointerClick(e);
    }

    public override void OnDragBegin(PointerEvent? e)
    {
        Raise(onDragStart, e);
        bDragging = true;
        base.OnDragBegin(e);
    }

    public override void OnDrag(PointerEvent? e)
    {
        Raise(onDrag, e);
        base.OnDrag(e);
    }

    public override void OnDragEnd(PointerEvent? e)
    {
        Raise(onDragOut, e);
        base.OnDragEnd(e);
        bDragging = false;
    }

    public override void OnDrop(PointerEvent? e)
    {
        Raise(onDragOver, e);
        base.OnDrop(e);
    }

    public override void OnSelect(UiEvent? e)
    {
        Raise(onSelect, e);
        base.OnSelect(e);
    }

    public override void OnDeselect(UiEvent? e)
    {
        Raise(onDeselect, e);
        base.OnDeselect(e);
    }

    /// <summary>Runs when the object's template goes back to its pool.</summary>
    public void OnReturnPool() => bDragging = false;

    /// <summary>Whoever still holds an entry of the list holds one without callbacks.</summary>
    public void DestroyEvents(List<UIEventDelegate> list)
    {
        foreach (UIEventDelegate entry in list) entry.Clear();
        list.Clear();
    }

    protected override void OnDestroyed()
    {
        foreach (UIEventType kind in Enum.GetValues<UIEventType>()) DestroyEvents(GetDelegateList(kind)!);
    }
}
