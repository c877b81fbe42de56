using System.Globalization;
using Engine;
using VTPublic;
using VTPublic.XQ;

/// <summary>Hands packets of the shared public command to the feature that the first byte names.</summary>
public class XQPublicProtocol : Singleton<XQPublicProtocol>
{
    /// <summary>Reads the rest of the packet before it returns.</summary>
    public delegate void NetMsgDelegate(NetInterface netObj);

    readonly Dictionary<ushort, NetMsgDelegate> _netMsgHandlers = [];

    /// <summary>The first handler of a feature stays.</summary>
    public void RegisterMsgHandler(XQPublicMsgType cmdID, NetMsgDelegate handler)
    {
        if (!_netMsgHandlers.TryAdd((ushort)cmdID, handler)) EngineLog.Log($"重复的网络事件监听, id={cmdID}");
    }

    public void UnRegisterMsgHandler(XQPublicMsgType cmdID) => _netMsgHandlers.Remove((ushort)cmdID);

    public void GS2CPublic(NetInterface netObj) => GS2CPublic(netObj, netObj.UnpackInt(1));

    public void GS2CPublic(NetInterface netObj, int cmd)
    {
        EngineLog.Log("GS2C：0x" + cmd.ToString("x", CultureInfo.InvariantCulture));
        if (_netMsgHandlers.TryGetValue((ushort)cmd, out NetMsgDelegate? handler)) handler(netObj);
    }
}
