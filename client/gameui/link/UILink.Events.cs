/*
 * Connects the logic's handlers to the event triggers of a template's objects. Binding finds or
 * creates the trigger, notes it under its object, and answers the first entry of the list for that
 * event type, or a new one. Removing and switching on or off work from those notes, so they reach
 * only objects that were bound through this link.
 */
using Engine;

namespace Q7B3.UI;

public partial class UILink
{
    readonly Dictionary<SceneObject, UIEventTrigger> m_EventTriggers = [];

    public UIEventDelegate? BindEvent(string name)
    {
        foreach (LinkEvent linkEvent in linkEvents)
            if (linkEvent.name == name) return BindEvent(linkEvent);
        return null;
    }

    /// <summary>
    /// A place outside the list throws, whereas an unknown name gives null.
    /// </summary>
    public UIEventDelegate? BindEvent(int linkEventIndex) => BindEvent(linkEvents[linkEventIndex]);

    /// <summary>The entry to which the logic adds its handlers; the same each time.</summary>
    public UIEventDelegate? BindEvent(LinkEvent linkEvent)
    {
        UIEventTrigger? trigger = linkEvent.trigger;
        // A trigger set in the template goes before the target. Without either, the call ends in a
        // logged error and null.
        if (trigger == null) return AddEvent(linkEvent.linkTarget, linkEvent.eventType, null, linkEvent.interval);

        m_EventTriggers.TryAdd(trigger.Owner, trigger);
        // An event type without a list also takes the second branch, where the trigger logs a
        // warning and answers null.
        return trigger.GetDelegateList(linkEvent.eventType) is [var first, ..] ? first : trigger.Add(null, linkEvent.eventType, linkEvent.interval);
    }

    public UIEventDelegate? AddEvent(Component? target, UIEventType eventType, UIEventDelegate.Callback? callback, float interval)
        => AddEvent(target.Living()?.Owner, eventType, callback, interval);

    /// <summary>All handlers of one event share an entry, and with it the interval of the first.</summary>
    public UIEventDelegate? AddEvent(SceneObject? target, UIEventType eventType, UIEventDelegate.Callback? callback, float interval)
    {
        if (target == null)
        {
            EngineLog.LogError("BindEvent::????");
            return null;
        }

        if (!m_EventTriggers.TryGetValue(target, out UIEventTrigger? trigger)) m_EventTriggers[target] = trigger = UIEventTrigger.Get(target);
        if (trigger.GetDelegateList(eventType) is not [var first, ..]) return trigger.Add(callback, eventType, interval);

        // A null callback changes nothing here, while the same callback added twice is called
        // twice.
        first.Add(callback);
        return first;
    }

    public bool RemoveEvent(Component target, UIEventType ev, UIEventDelegate.Callback callback)
    {
        if (m_EventTriggers.TryGetValue(target.Owner, out UIEventTrigger? trigger)) return UIEventDelegate.Remove(trigger.GetDelegateList(ev), callback);

        EngineLog.LogWarning($"[EngineUILink] RemoveEvent object {target.Name} is not exist");
        return false;
    }

    public bool RemoveAllEvent(Component target, UIEventType ev)
    {
        if (m_EventTriggers.TryGetValue(target.Owner, out UIEventTrigger? trigger))
        {
            // This empties the trigger's whole list, including entries added elsewhere. An entry
            // that the logic still holds keeps its callbacks but is no longer raised, so handlers
            // need a new bind.
            trigger.GetDelegateList(ev)?.Clear();
            return true;
        }

        EngineLog.Log($"[EngineUILink] RemoveAllEvent object {target.Name} is not exist");
        return false;
    }

    public bool RemoveAllComponetEvent()
    {
        // The triggers stay noted, so they can still be switched on or off and are reused by the
        // next bind.
        foreach (UIEventTrigger trigger in m_EventTriggers.Values)
            foreach (UIEventType ev in Enum.GetValues<UIEventType>()) trigger.GetDelegateList(ev)?.Clear();
        return true;
    }

    public void SetUIEventActive(bool active)
    {
        // The switch is on the trigger component, not on single handlers, so it applies to all
        // event types of the object at once.
        foreach (UIEventTrigger trigger in m_EventTriggers.Values) trigger.Enabled = active;
    }
}
