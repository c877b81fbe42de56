/*
 * Turns the packets of the login queue into dictionaries and sends the client's two short
 * requests. Init registers GS2CQueue with XQPublicProtocol, which has already read the feature
 * byte when it calls. GS2CQueue reads the kind, looks up the reader for it and passes the result
 * to the callbacks added for that kind. The requests to cancel and to answer a ping share Send and
 * differ in one byte.
 */
using Engine;

namespace VTPublic.XQ.Queue;

/// <summary>The login queue on the wire. Each answer goes to the callbacks of its kind, as named values.</summary>
public class NetQueue : Singleton<NetQueue>
{
    public const int GS2C_GAME_PUBLIC = 209, C2GS_QUEUE = 92;

    /// <summary>The kinds of answers.</summary>
    public const int Place = 1, Leave = 2, Ping = 4;
    /// <summary>
    /// Requests have numbers of their own: a ping arrives as 4 and is answered with 2.
    /// </summary>
    const int Cancel = 1, PingBack = 2;

    delegate Dictionary<string, object> GS2CUnpackFunc(NetInterface net);

    /// <summary>
    /// Each initializer reads the packet as it runs, so its entries must stay in the order of the
    /// fields on the wire. The numbers are boxed as int, and readers must cast them back to exactly
    /// that.
    /// </summary>
    static readonly Dictionary<int, GS2CUnpackFunc> QueueUnpackFuncs = new()
    {
        [Place] = net => new()
        {
            ["iType"] = net.UnpackInt(1),
            ["iPos"] = net.UnpackInt(2),
            ["iSecond"] = net.UnpackInt(1),
            ["sServerName"] = net.UnpackText(1),
        },
        [Leave] = net => new() { ["iErr"] = net.UnpackInt(1) },
        [Ping] = _ => [],
    };

    readonly Dictionary<int, Action<Dictionary<string, object>>?> QueueHandlers = [];

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_QUEUE, GS2CQueue);

    /// <summary>It runs after those that were added before.</summary>
    public void AddCallback(int kind, Action<Dictionary<string, object>> callback) => QueueHandlers[kind] = QueueHandlers.GetValueOrDefault(kind) + callback;

    /// <summary>
    /// Taking away the last callback leaves a null entry, which GS2CQueue treats like a missing
    /// one.
    /// </summary>
    public void RemoveCallback(int kind, Action<Dictionary<string, object>> callback) => QueueHandlers[kind] = QueueHandlers.GetValueOrDefault(kind) - callback;

    public void C2GSCancelQueue() => Send(Cancel);

    public void C2GSPing() => Send(PingBack);

    static void Send(int request)
    {
        if (NetClientMgr.Instance.GetNetInstance() is not { } net)
        {
            EngineLog.LogWarning("发送芷州排队协议，未联网");
            return;
        }
        net.PacketPrepare(GS2C_GAME_PUBLIC);
        net.PacketAddI(C2GS_QUEUE, 1);
        net.PacketAddI(request, 1);
        net.PacketSend();
    }

    public void GS2CQueue(NetInterface connection)
    {
        int kind = connection.UnpackInt(1);
        EngineLog.Log("收到芷州排队相关的协议，子协议号: " + kind);
        // Without a callback the reader does not run either, as the argument of a skipped Invoke
        // is not evaluated. An unknown kind is dropped.
        if (QueueUnpackFuncs.TryGetValue(kind, out GS2CUnpackFunc? unpack)) QueueHandlers.GetValueOrDefault(kind)?.Invoke(unpack(connection));
    }
}
