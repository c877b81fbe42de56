using System.Text;

namespace VTPublic.XQ.PushService;

/// <summary>Tells the game server where the device gets its push messages.</summary>
public class NetXQPushToken : Singleton<NetXQPushToken>
{
    const int C2GS_GAME_PUBLIC = 209;
    const int C2GS_NSCENTER = 25;
    const int C2GSUpdateToken = 1;

    public void SendToken(string token, string lang)
    {
        NetInterface net = NetClientMgr.Instance.GetNetInstance()!;
        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_NSCENTER, 1);
        net.PacketAddI(C2GSUpdateToken, 1);
        AddText(net, token);
        AddText(net, lang);
        net.PacketSend();
    }

    static void AddText(NetInterface net, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        net.PacketAddI(bytes.Length, 1);
        net.PacketAddBinaryS(bytes, bytes.Length);
    }
}
