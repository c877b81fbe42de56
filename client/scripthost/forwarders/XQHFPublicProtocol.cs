using VTPublic.XQ;

namespace VTPublic;

/// <summary>The module's own features on the shared public command.</summary>
public class XQHFPublicProtocol : Singleton<XQHFPublicProtocol>
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.XQPublicProtocolInvoke");

    public void RegisterMsgHandler(XQPublicMsgType cmdID, Action<NetInterface> handler) => HotFixClass.Tell([(ushort)cmdID, handler]);
    public void UnRegisterMsgHandler(XQPublicMsgType cmdID) => HotFixClass.Tell([(ushort)cmdID]);
    public void GS2CPublic(NetInterface netObj) => HotFixClass.Tell([netObj]);
}
