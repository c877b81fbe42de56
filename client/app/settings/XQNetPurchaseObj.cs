using VTPublic.Purchasing.Public;
using VTPublic.XQ;

namespace Q7B3;

/// <summary>Sends the payment library's packets over the game connection of the moment, or over one that was given.</summary>
public class XQNetPurchaseObj : XQNetInterface
{
    NetInterface? m_NetObj;

    public NetInterface netObj => m_NetObj ?? NetClientMgr.Instance.GetNetInstance()!;

    public void SetNetObj(NetInterface? netObj) => m_NetObj = netObj;

    public void PacketPrepare(int cmd) => netObj.PacketPrepare(cmd);

    public void PacketSend() => netObj.PacketSend();

    public void PacketAddI(int value, int len) => netObj.PacketAddI(value, len);

    public void PacketAddS(string s, int len) => netObj.PacketAddS(s, len);

    public void PacketAddBinaryS(byte[] s, int len) => netObj.PacketAddBinaryS(s, len);

    public int UnpackInt(int len) => netObj.UnpackInt(len);

    public string UnpackString(int len) => netObj.UnpackString(len);
}
