using Engine;

namespace Q7B3.UI;

/// <summary>An event that the logic handles.</summary>
[Stored]
public class LinkEvent : ILinkData
{
    public string name = "";
    public SceneObject? linkTarget;
    /// <summary>If left out, the target's own; it gets one when the logic binds the event.</summary>
    public UIEventTrigger? trigger;
    public UIEventType eventType;
    /// <summary>Seconds between two calls.</summary>
    public float interval;

    public LinkDataType dataType => LinkDataType.Event;

    public string GetGameObjectName() => linkTarget.Living()?.Name ?? trigger.Living()?.Name ?? "";

    public bool IsMissRequire() => linkTarget == null && trigger == null;

    public void AddTrigger()
    {
        if (trigger == null && linkTarget != null) trigger = UIEventTrigger.Get(linkTarget);
    }
}
