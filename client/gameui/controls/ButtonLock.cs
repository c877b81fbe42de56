using Engine;

/// <summary>Has buttons refuse clicks while the logic waits for an answer. A lock holds until it was undone as often as it was set.</summary>
public static class ButtonLock
{
    static readonly Dictionary<int, int> m_LockedStream = [];

    public static void Lock(int id) => m_LockedStream[id] = m_LockedStream.GetValueOrDefault(id) + 1;

    public static void UnLock(int id)
    {
        if (!m_LockedStream.TryGetValue(id, out int count))
        {
            EngineLog.LogWarning($"该ID未上锁:{id}");
            return;
        }

        if (count == 0) EngineLog.Log($"<color=red>锁ID{id} 被设置为负,请检查!</color>");
        else m_LockedStream[id] = count - 1;
    }

    /// <summary>From then on the id counts as known.</summary>
    public static bool GetLockState(int id)
    {
        m_LockedStream.TryAdd(id, 0);
        return m_LockedStream[id] > 0;
    }

    public static void Clear() => m_LockedStream.Clear();
}
