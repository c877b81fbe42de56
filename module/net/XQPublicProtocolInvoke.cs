using VTPublic.XQ;

namespace VTHFPublic;

/// <summary>Hands packets of the shared public command to the module's features. The first byte names the feature.</summary>
public static class XQPublicProtocolInvoke
{
    static readonly Dictionary<ushort, Action<NetInterface>> _handlers = [];

    public static void RegisterMsgHandler(ushort id, Action<NetInterface> handler) => _handlers.TryAdd(id, handler);

    public static void UnRegisterMsgHandler(ushort id) => _handlers.Remove(id);

    public static void GS2CPublic(NetInterface connection)
    {
        if (_handlers.TryGetValue((ushort)connection.UnpackInt(1), out Action<NetInterface>? handler)) handler(connection);
    }
}
