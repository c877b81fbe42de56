/*
 * Speaks the voice channel protocol with the game server. The C2GS methods all go through Send,
 * which writes the message number and then type, channel and value as far as they are given.
 * Answers arrive at GS2CRealTalkProtocol, which reads the message number and leaves the rest of
 * the packet to the matching reader. A reader unpacks its fields in packet order, passes on to the
 * channel manager what concerns it, and then calls the game's static callback, if one is set.
 */
using VTPublic.XQ;
using static VTPublic.VTCall.VTCallHelper;

namespace VTPublic.VTCall;

/// <summary>Asks the game server for voice channels. The server's messages are dropped until its first use.</summary>
public class VTCallNetHelper : Singleton<VTCallNetHelper>
{
    public const int C2GS_GAME_PUBLIC = 209, C2GS_REALTALK = 69;

    public const int C2GS_REALTALK_C2GSNewChannel = 1, C2GS_REALTALK_C2GSEnterChannel = 2, C2GS_REALTALK_C2GSLeaveChannel = 3,
        C2GS_REALTALK_C2GSSetAudioStatus = 4, C2GS_REALTALK_C2GSUpdateConnStatus = 5, C2GS_REALTALK_C2GSGetAudioServerId = 10;

    /// <summary>
    /// Numbered apart from the requests: 5 asks for UpdateConnStatus on the way out but means
    /// REMOVECHANNEL on the way in.
    /// </summary>
    public const int GS2C_REALTALK_ENTERCHANEL = 1, GS2C_REALTALK_INVITETIPS = 2, GS2C_REALTALK_ADDPLAYER = 3, GS2C_REALTALK_DELPLAYER = 4,
        GS2C_REALTALK_REMOVECHANNEL = 5, GS2C_REALTALK_AUDIORESTART = 6, GS2C_REALTALK_RECONNECTUDP = 7, GS2C_REALTALK_CONNSTATUS = 8,
        GS2C_REALTALK_CHANNELINFO = 9, GS2C_REALTALK_GETAUDIOSERVERID = 10, GS2C_REALTALK_OPRESULT = 100;

    static readonly PubLog m_logger = new("vtcallsdk");

    static VTRealTalkMgr Manager => VTRealTalkMgr.Instance;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_REALTALK, GS2CRealTalkProtocol);

    public void C2GSGetAudioServerId(int iType) => Send(C2GS_REALTALK_C2GSGetAudioServerId, iType);
    public void C2GSNewChannel(int iType) => Send(C2GS_REALTALK_C2GSNewChannel, iType);
    public void C2GSEnterChannel(int iType, int cid) => Send(C2GS_REALTALK_C2GSEnterChannel, iType, cid);
    public void C2GSLeaveChannel(int iType, int cid, int iReason) => Send(C2GS_REALTALK_C2GSLeaveChannel, iType, cid, iReason);
    public void C2GSSetAudioStatus(int iType, int cid, int iStatus) => Send(C2GS_REALTALK_C2GSSetAudioStatus, iType, cid, iStatus);
    public void C2GSUpdateConnStatus(int iType, int cid, int iState) => Send(C2GS_REALTALK_C2GSUpdateConnStatus, iType, cid, iState);

    /// <summary>
    /// Null leaves a field out, while 0 is sent, so the arguments decide the length of the packet.
    /// C2GSNewChannel writes only the type; C2GSLeaveChannel writes type, channel and reason in 1,
    /// 4 and 1 bytes.
    /// </summary>
    static void Send(int message, int type, int? channel = null, int? value = null)
    {
        // When no packet can be begun the request is dropped, and the caller is not told.
        if (NetClientMgr.Instance.BeginPublic(C2GS_REALTALK, message) is not { } net) return;

        net.PacketAddI(type, 1);
        if (channel != null) net.PacketAddI(channel.Value, 4);
        if (value != null) net.PacketAddI(value.Value, 1);
        net.PacketSend();
    }

    public void GS2CRealTalkProtocol(NetInterface net)
    {
        int message = net.UnpackInt(1);
        m_logger.Info("GS2CRealTalkProtocol " + message);
        // A number without a case is only logged; the rest of its packet stays unread.
        switch (message)
        {
            case GS2C_REALTALK_ENTERCHANEL: GS2CEnterChannel(net); break;
            case GS2C_REALTALK_INVITETIPS: GS2CInviteTips(net); break;
            case GS2C_REALTALK_ADDPLAYER: GS2CAddPlayer(net); break;
            case GS2C_REALTALK_DELPLAYER: GS2CDelPlayer(net); break;
            case GS2C_REALTALK_REMOVECHANNEL: GS2CRemoveChannel(net); break;
            case GS2C_REALTALK_AUDIORESTART: GS2CAudioRestart(net); break;
            case GS2C_REALTALK_RECONNECTUDP: GS2CReconnectUDP(net); break;
            case GS2C_REALTALK_CONNSTATUS: GS2CConnStatus(net); break;
            case GS2C_REALTALK_CHANNELINFO: GS2CChannelInfo(net); break;
            case GS2C_REALTALK_GETAUDIOSERVERID: GS2CGetAudioServerId(net); break;
            case GS2C_REALTALK_OPRESULT: GS2COpResult(net); break;
        }
    }

    static void GS2CEnterChannel(NetInterface net)
    {
        // Initializers run in the order they are written, so this order is the packet's order.
        // Sorting the fields differently would read wrong values.
        var grant = new GS2CEnterChannelClass { iType = net.UnpackInt(1), cid = net.UnpackInt(4), asid = net.UnpackInt(4), pwd = net.UnpackText(1) };
        // Each list is preceded by its length; 0 leaves it empty.
        for (int left = net.UnpackInt(1); left > 0; left--)
            grant.aslist.Add(new() { ip = net.UnpackText(1), iTcpPort = net.UnpackInt(2), iUdpPort = net.UnpackInt(2) });
        // C# evaluates the key in the brackets before the value on the right, so the id is read
        // before the name. If an id comes twice, the later name stays.
        for (int left = net.UnpackInt(2); left > 0; left--) grant.dMember[net.UnpackInt(4)] = net.UnpackText(1);

        Manager.SetInfoAndStartByVexNet(grant);
        // The callback gets the same object as the manager, so a change made to it there is seen
        // by whoever still holds it.
        GS2CEnterChannelCB?.Invoke(grant);
    }

    static void GS2CInviteTips(NetInterface net)
    {
        (int type, int channel, string text) = (net.UnpackInt(1), net.UnpackInt(4), net.UnpackText(1));
        // An invitation changes nothing in the manager; only the game hears of it.
        GS2CInviteTipsCB?.Invoke(type, channel, text);
    }

    static void GS2CAddPlayer(NetInterface net)
    {
        (int type, int channel, int player, string name) = (net.UnpackInt(1), net.UnpackInt(4), net.UnpackInt(4), net.UnpackText(1));
        Manager.AddPlayDic(player, name);
        GS2CAddPlayerCB?.Invoke(type, channel, player, name);
    }

    static void GS2CDelPlayer(NetInterface net)
    {
        (int type, int channel, int player, string name) = (net.UnpackInt(1), net.UnpackInt(4), net.UnpackInt(4), net.UnpackText(1));
        Manager.DelPlayerDicPair(player);
        Manager.ClearnRealTalkInfo(player);
        GS2CDelPlayerCB?.Invoke(type, channel, player, name);
    }

    /// <summary>It may be one to which he was only invited.</summary>
    static void GS2CRemoveChannel(NetInterface net)
    {
        (int type, int channel) = (net.UnpackInt(1), net.UnpackInt(4));
        // Only the removal of the current channel clears the talk: in channel 12, a message about
        // channel 30 leaves it running. The player's own id comes from the game's interface, so
        // without one nothing is cleared. The callback runs in each case.
        if (channel == Manager.iChannelId && PubInterfaceMgr.Instance.GetPubInterface() is { } game) Manager.ClearnRealTalkInfo(game.GetRoleID());
        GS2CRemoveChannelCB?.Invoke(type, channel);
    }

    static void GS2CAudioRestart(NetInterface net) => Reconnect(net, GS2CAudioRestartCB);

    static void GS2CReconnectUDP(NetInterface net) => Reconnect(net, GS2CReconnectUDPCB);

    /// <summary>
    /// Both messages have the same fields and make the manager reconnect; they differ only in the
    /// callback. Type and channel are read for that callback alone.
    /// </summary>
    static void Reconnect(NetInterface net, Action<int, int>? tell)
    {
        (int type, int channel) = (net.UnpackInt(1), net.UnpackInt(4));
        Manager.ReConnect();
        tell?.Invoke(type, channel);
    }

    static void GS2CConnStatus(NetInterface net)
    {
        var states = new GS2CConnStatusClass { iType = net.UnpackInt(1), cid = net.UnpackInt(4) };
        // As with the names on entering, the id is read before the state, and the last state for
        // an id counts.
        for (int left = net.UnpackInt(2); left > 0; left--) states.dMember[net.UnpackInt(4)] = net.UnpackInt(1);

        Manager.ConnStatus(states);
        GS2CConnStatusCB?.Invoke(states);
    }

    static void GS2CChannelInfo(NetInterface net)
    {
        var info = new GS2CChannelInfoClass { iType = net.UnpackInt(1), cid = net.UnpackInt(4) };
        // A list, unlike the dictionaries above, keeps the server's order and any player who is
        // named twice.
        for (int left = net.UnpackInt(2); left > 0; left--)
            info.memberList.Add(new() { pid = net.UnpackInt(4), sName = net.UnpackText(1), iStatus = net.UnpackInt(1) });

        Manager.SetPlayerDicInfo(info);
        GS2CChannelInfoClassCB?.Invoke(info);
    }

    static void GS2CGetAudioServerId(NetInterface net)
    {
        int id = net.UnpackInt(4);
        // The manager holds the id unsigned, while the callback gets it as the signed number that
        // was read.
        Manager.iGamesid = (uint)id;
        GS2CGetAudioServerIdCB?.Invoke(id);
    }

    static void GS2COpResult(NetInterface net)
    {
        // One byte cannot carry 3001 or 3002, so those entries of OpResult do not come from here.
        int code = net.UnpackInt(1);
        // For a code without a text the lookup gives null and the log line ends after the colon.
        // The callback still gets the code.
        m_logger.Info("GS2COpResult: " + VTCallDefine.OpResult.GetValueOrDefault(code));
        GS2COpResultCB?.Invoke(code);
    }
}
