using VTPublic.XQ;

namespace VTPublic;

/// <summary>The module's own features on the shared public command.</summary>
public class XQHFPublicProtocol : Singleton<XQHFPublicProtocol>
{
    const string HotFixClass = "VTHFPublic.XQPublicProtocolInvoke";

    public void RegisterMsgHandler(XQPublicMsgType cmdID, Action<NetInterface> handler) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "RegisterMsgHandler", [(ushort)cmdID, handler]);

    public void UnRegisterMsgHandler(XQPublicMsgType cmdID) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "UnRegisterMsgHandler", [(ushort)cmdID]);

    public void GS2CPublic(NetInterface netObj) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "GS2CPublic", [netObj]);
}
