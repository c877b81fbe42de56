/*
 * Speaks with the game server about the friends' connection. Init registers the handler for its
 * messages, whose first byte tells the kind. Account data goes to Imlogic.InitData, which in turn
 * sends the address request from here; the address that comes back goes to Net.CreateVUZoz, which
 * connects. The fields must be read in the order in which they were sent.
 */
using VTPublic.XQ;

namespace VTPublic.Vuzoz;

/// <summary>The game server tells who the player is on the platform, and on request where the friends' server is.</summary>
public static class NetVuzoz
{
    public const int C2GS_GAME_PUBLIC = 209, C2GS_GET_ADDRANDTOKEN = 11;
    const int AddressRequest = 46, Address = 43, AccountData = 12;

    static readonly PubLog m_Logger = new("Vuzoz");

    public static void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_VUZOZ, GS2CGetVuzozInfo);

    public static void C2GSGetAddrAndToken(int iReconnectTimes)
    {
        m_Logger.Info("C2GSGetAddrAndToken 已重连{0}次", iReconnectTimes);
        // Without a packet to write, nothing is asked. Imlogic.Connect still counts the attempt,
        // and only a running reconnect timer asks again.
        if (NetClientMgr.Instance.BeginPublic(C2GS_GET_ADDRANDTOKEN, AddressRequest) is not { } net) return;

        net.PacketAddI(iReconnectTimes, 1);
        net.PacketSend();
    }

    public static void GS2CGetVuzozInfo(NetInterface oNetObj)
    {
        switch (oNetObj.UnpackInt(1))
        {
            case Address:
                string ip = oNetObj.UnpackText(1);
                int port = oNetObj.UnpackInt(4);
                string token = oNetObj.UnpackText(1);
                int server = oNetObj.UnpackInt(4);
                m_Logger.Info("接收到云禾服ip和端口信息: ip：{0}, 端口号:{1}, 服务器编号:{2}", ip, port, server);
                // Has no effect while Net still holds a connection, even a failed one, so
                // Net.Close must come before a new address is asked for.
                Net.CreateVUZoz(ip, port, token, server);
                break;
            case AccountData:
                int account = oNetObj.UnpackInt(4);
                string gameName = oNetObj.UnpackText(1);
                string serverName = oNetObj.UnpackText(1);
                m_Logger.Info("接收到云禾直连所需信息： 帐号ID:{0}, 游戏名:{1}, 服务器名:{2}", account, gameName, serverName);
                Imlogic.InitData(account, gameName, serverName);
                break;
        }
    }
}
