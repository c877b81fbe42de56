using VTPublic.XQ.Queue;

namespace VTHFPublic.XQ.Queue;

/// <summary>The client's login queue, for library code that reaches it through the module.</summary>
public static class QuqueHFInvoke
{
    public static void Init() => QueueProxy.Instance.Init();
    public static void SetGetQueueInfoCallback(Action<Dictionary<string, object>>? callback) => QueueProxy.Instance.SetGetQueueInfoCallback(callback);
    public static void SetGS2CLeaveQueueCallback(Action<Dictionary<string, object>>? callback) => QueueProxy.Instance.SetGS2CLeaveQueueCallback(callback);
    public static void CancelQueue() => QueueProxy.Instance.CancelQueue();
}
