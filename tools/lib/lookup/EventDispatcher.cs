namespace GameTool;

public static class EventNameDefinitions
{
    public const string EndFrameEvent = "EndFrame";
}

/// <summary>Calls the handlers of a name in the order in which they came. Changes during a dispatch count from the next one.</summary>
public class EventDispatcher
{
    public delegate void EventAction(string eventName, object?[] param);

    readonly Dictionary<string, List<EventAction>> m_RegesterList = [];

    public void RegisterEvent(string eventName, EventAction? action)
    {
        if (action == null) return;

        if (!m_RegesterList.TryGetValue(eventName, out List<EventAction>? handlers)) m_RegesterList[eventName] = handlers = [];
        if (!handlers.Contains(action)) handlers.Add(action);
    }

    public void UnRegisterEvent(string eventName, EventAction? action)
    {
        if (action == null || !m_RegesterList.TryGetValue(eventName, out List<EventAction>? handlers)) return;

        handlers.Remove(action);
        if (handlers.Count == 0) m_RegesterList.Remove(eventName);
    }

    /// <summary>A handler that throws is logged, and those behind it are not called.</summary>
    public void DispatchEvent(string eventName, params object?[] parameters)
    {
        if (!m_RegesterList.TryGetValue(eventName, out List<EventAction>? handlers)) return;

        try
        {
            foreach (EventAction handler in handlers.ToArray()) handler(eventName, parameters);
        }
        catch (Exception error)
        {
            EngineLog.LogErrorFormat("error:{0}", error);
            EngineLog.LogException(error);
        }
    }
}
