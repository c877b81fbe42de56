/*
 * Passes the calls of the NetInterface contract on to one NetClient, so that features need not
 * know which connection carries their packets. Callbacks are tied to the component first, then
 * Connect is called. To send, a caller goes from PacketPrepare through the PacketAdd methods to
 * PacketSend, and an arriving packet is read field by field through the Unpack methods. The class
 * keeps no packet state of its own; the component behind NetObj is its only field.
 */
using VTPublic.VTNet;
using VTPublic.XQ;

/// <summary>A connection component as the features see it. Whoever has a component of its own sets it before any other call.</summary>
public class VTNetClient : NetInterface
{
    /// <summary>
    /// Taken once, when the object is built. It is null if the manager holds nothing or an object
    /// that is not a NetClient, and the exclamation mark only quiets the compiler, so a component
    /// must be registered earlier or assigned here.
    /// </summary>
    public NetClient NetObj = (XQInterfaceMgr.Instance.GetNetInstance() as NetClient)!;

    /// <summary>Without effect: a proxy is set on the component before it connects.</summary>
    public void SetProxy(string addr, ushort port) { }

    public void SetServerCommandHandler(Action<int> callback) => NetObj.SetServerCommandHandler(callback.Invoke);

    public void SetConnectFailHandler(Action callback) => NetObj.SetConnectFailHandler(callback.Invoke);

    /// <summary>
    /// An error in the terms of the interface is a disconnect in those of the component.
    /// </summary>
    public void SetErrorHandler(Action callback) => NetObj.SetDisconnectHandler(callback.Invoke);

    public void SetSeed(int seed) => NetObj.SetSeed(seed);

    public void NakeSendSeed(int seed) => NetObj.NakeSendSeed(seed);

    public void PacketPrepare(int cmd) => NetObj.PacketPrepare(cmd);

    public void PacketAddI(int value, int len) => NetObj.PacketAddI(value, len);

    public void PacketAddS(string s, int len) => NetObj.PacketAddS(s, len);

    public void PacketAddBinaryS(byte[] s, int len) => NetObj.PacketAddBinaryS(s, len);

    public void PacketAddSL(string str, int lenSize) => NetObj.PacketAddSL(str, lenSize);

    public void PacketSend() => NetObj.PacketSend();

    /// <summary>
    /// The cast keeps the low 16 bits, so a command has to lie between 0 and 65535.
    /// </summary>
    public void SplitPacketSend(int cmd) => NetObj.SplitPacketSend((ushort)cmd);

    public int NakedSendBinaryS(byte[] s, int len)
    {
        // The component's call yields nothing to pass on, so the 0 below does not tell whether the
        // bytes went out.
        NetObj.NakedSendBinaryS(s, len);
        return 0;
    }

    public int UnpackInt(int len) => NetObj.UnpackInt(len);

    public string UnpackString(int len) => NetObj.UnpackString(len);

    public byte[]? UnpackBinaryString(int len) => NetObj.UnpackBinaryString(len);

    public string UnpackSL(int lenSize) => NetObj.UnpackSL(lenSize);

    public void Connect(string ip, int port) => NetObj.Connect(ip, port);

    public void Disconnect() => NetObj.Disconnect();

    public bool IsConnected() => NetObj.IsConnected();

    /// <summary>Without effect: the component delivers its packets itself.</summary>
    public void ProcessServerCommand() { }

    /// <summary>
    /// The limit is set through the type, not through NetObj, so it does not belong to this one
    /// connection.
    /// </summary>
    public int SetClientMaxPackSize(int size) => NetClient.SetClientMaxPackSize(size);

    public byte[]? GetPacketData() => NetObj.GetPacketData();
}
