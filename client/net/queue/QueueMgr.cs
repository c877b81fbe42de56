/*
 * Decides what happens on each answer of the login queue. Init ties three methods to the kinds in
 * NetQueue: a place opens or refreshes the panel, a leave closes it, and a ping is answered at
 * once. A callback bound by the game takes over the place or the leave, each on its own.
 * QueueProxy offers this to the game's logic with the built-in panel switched on, while
 * QuqueInvoke forwards the same calls to a class named by a string.
 */
using VTPublic.UI;

namespace VTPublic.XQ.Queue;

/// <summary>The wait at a full server: answers its pings, and shows the player's place unless the game does that itself.</summary>
public class QueueMgr : Singleton<QueueMgr>
{
    QueuePanel? queuePanel;
    Action<Dictionary<string, object>>? GS2CQueueInfoCB, GS2CLeaveQueueCB;
    /// <summary>
    /// Set by the first Init. NetQueue adds callbacks up instead of replacing them, so a second
    /// round would answer each ping twice.
    /// </summary>
    bool _listens;

    /// <param name="bOtherUI">The game has a panel of its own.</param>
    public void Init(bool bOtherUI)
    {
        // Stands before the check on _listens, so a later Init can still add the panel after a
        // first one that left it out.
        if (!bOtherUI) PanelManger.Instance.AddPanelPrefab(typeof(QueuePanel), "prefab/QueuePanel", "", false);
        if (_listens) return;

        _listens = true;
        NetQueue.Instance.AddCallback(NetQueue.Place, RefreshQueueInfo);
        NetQueue.Instance.AddCallback(NetQueue.Leave, LeaveQueue);
        NetQueue.Instance.AddCallback(NetQueue.Ping, PingBack);
    }

    public void BindQueueInfoCB(Action<Dictionary<string, object>>? callback) => GS2CQueueInfoCB = callback;

    public void BindLeaveQueueCB(Action<Dictionary<string, object>>? callback) => GS2CLeaveQueueCB = callback;

    public void RefreshQueueInfo(Dictionary<string, object> data)
    {
        // Read anew on each answer, so a callback bound during the wait gets the next place. A
        // panel that is already open is not closed by this.
        if (GS2CQueueInfoCB != null)
        {
            GS2CQueueInfoCB(data);
            return;
        }
        queuePanel = PanelManger.Instance.OpenPanel<QueuePanel>();
        // The casts unbox what NetQueue stored as int; a value boxed as another type would throw.
        if (queuePanel != null) queuePanel.RefreshInfo((int)data["iPos"], (int)data["iSecond"]);
    }

    public void LeaveQueue(Dictionary<string, object> data)
    {
        // Looks only at the leave callback. A game that binds the place alone still has its leave
        // handled by closing the built-in panel.
        if (GS2CLeaveQueueCB != null) GS2CLeaveQueueCB(data);
        else PanelManger.Instance.ClosePanel<QueuePanel>();
    }

    /// <summary>
    /// The dictionary of a ping is empty. The answer goes out whichever panel is in use.
    /// </summary>
    public void PingBack(Dictionary<string, object> data) => NetQueue.Instance.C2GSPing();

    public void C2GSCancelQueue() => NetQueue.Instance.C2GSCancelQueue();
}

/// <summary>The queue as the game's logic sees it.</summary>
public class QueueProxy : Singleton<QueueProxy>
{
    public override void Init() => QueueMgr.Instance.Init(false);
    public void SetGetQueueInfoCallback(Action<Dictionary<string, object>>? callback) => QueueMgr.Instance.BindQueueInfoCB(callback);
    public void SetGS2CLeaveQueueCallback(Action<Dictionary<string, object>>? callback) => QueueMgr.Instance.BindLeaveQueueCB(callback);
    public void CancelQueue() => QueueMgr.Instance.C2GSCancelQueue();
}

/// <summary>The module's side of the queue.</summary>
public static class QuqueInvoke
{
    /// <summary>
    /// The compiler does not check this name, so a renamed class in the module must be changed here
    /// by hand.
    /// </summary>
    static readonly ModuleClass HotFixClass = new("VTHFPublic.XQ.Queue.QuqueHFInvoke");

    public static void Init() => HotFixClass.Tell([]);
    public static void SetGetQueueInfoCallback(Action<Dictionary<string, object>>? callback) => HotFixClass.Tell([callback]);
    public static void SetGS2CLeaveQueueCallback(Action<Dictionary<string, object>>? callback) => HotFixClass.Tell([callback]);
    public static void CancelQueue() => HotFixClass.Tell([]);
}
