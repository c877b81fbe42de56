using System.Runtime.CompilerServices;
using Engine;

namespace Q7B3.UI;

/// <summary>What the logic wants to be called for one kind of event, and how often at most.</summary>
public class UIEventDelegate(UIEventDelegate.Callback? callback, UIEventType eventType, float shotInterval)
{
    public delegate void Callback(UiEvent? e);

    Callback? m_CachedCallback = callback;
    Action? m_ActionCallbacks;
    double nextShotTime;

    public UIEventDelegate(UIEventType eventType) : this(null, eventType, 0) { }

    public UIEventDelegate(Callback? callback, UIEventType eventType) : this(callback, eventType, 0) { }

    public UIEventType eventType { get; set; } = eventType;

    /// <summary>Seconds of real time between two calls.</summary>
    public float shotInterval { get; set; } = shotInterval;

    public void Add(Action callback) => m_ActionCallbacks += callback;

    public void Remove(Action callback) => m_ActionCallbacks -= callback;

    public void Add(Callback? callback) => m_CachedCallback += callback;

    public void Remove(Callback? callback) => m_CachedCallback -= callback;

    public void Clear()
    {
        m_CachedCallback = null;
        m_ActionCallbacks = null;
    }

    /// <summary>False if it came too early, or if there is nobody to call.</summary>
    public bool Invoke(UiEvent? e)
    {
        if (shotInterval > 0.00001f)
        {
            if (nextShotTime >= Clock.RealTime) return false;
            nextShotTime = Clock.RealTime + shotInterval;
        }

        if (m_ActionCallbacks == null && m_CachedCallback == null) return false;

        Callback? typed = m_CachedCallback;
        m_ActionCallbacks?.Invoke();
        typed?.Invoke(e);
        return true;
    }

    /// <summary>One that throws is logged, the others still run.</summary>
    public static void Invoke(List<UIEventDelegate>? list, UiEvent? e)
    {
        // a callback may add and remove
        for (int i = 0; i < list?.Count; i++)
        {
            try
            {
                list[i].Invoke(e);
            }
            catch (Exception error)
            {
                EventSystem? events = EventSystem.Current;
                if (events != null) EngineLog.LogError($"EventTrigger报空：type = {events.Owner} name = {events.Name}");
                EngineLog.LogError(error);
            }
        }
    }

    /// <summary>Removes the first with this callback.</summary>
    public static bool Remove(List<UIEventDelegate>? list, Callback callback)
    {
        int place = list?.FindIndex(known => known.Equals(callback)) ?? -1;
        if (place < 0) return false;

        list!.RemoveAt(place);
        return true;
    }

    /// <summary>Compares the callbacks that take the event, also with such a callback itself.</summary>
    public override bool Equals(object? obj) => obj switch
    {
        Callback callback => callback.Equals(m_CachedCallback),
        UIEventDelegate other => other.m_CachedCallback != null && other.m_CachedCallback.Equals(m_CachedCallback),
        _ => false,
    };

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
