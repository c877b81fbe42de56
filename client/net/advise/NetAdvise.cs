/*
 * Sends the feedback requests and passes the server's answers to AdviseMgr. Init registers
 * GS2CFeedBackProtocol, which reads the kind of each message first and then the fields of that
 * kind. A list may come in several messages: sContent gathers them until the one marked as last,
 * and C2GSGetAdvice empties it before each new request.
 */
namespace VTPublic.XQ;

/// <summary>Players' suggestions and the answers of customer service, on the wire.</summary>
public class NetAdvise : Singleton<NetAdvise>
{
    public const int C2GS_GAME_PUBLIC = 209, C2GS_SUB_FEEDBACK = 87;
    public const int C2GS_SUBMIT_ADVISE = 5, C2GS_GET_ADVISE = 6, C2GS_SET_REPLYREADED = 7;
    public const int GS2C_GETADVISE_RESULT = 8, GS2C_UNREAD_ADVISE = 9, GS2C_SUBMIT_ADVISERESULT = 10;

    /// <summary>An answer waits. It runs also while no panel is there to show that.</summary>
    public Action? OnUnreadReply;

    /// <summary>The parts of the list that have come.</summary>
    string sContent = "";

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_FEEDBACK, GS2CFeedBackProtocol);

    public void C2GSFeedBackAdvise(int type, string content, string extraParams)
    {
        SplitPacket packet = SplitPacket.Instance;
        packet.PacketPrepare(C2GS_GAME_PUBLIC);
        packet.SplitPacketAddI(C2GS_SUB_FEEDBACK, 1);
        packet.SplitPacketAddI(C2GS_SUBMIT_ADVISE, 1);
        packet.SplitPacketAddI(type, 1);
        packet.SplitPacketAddSL(content, 2);
        packet.SplitPacketAddSL(extraParams, 2);
        packet.SplitPacketSend(C2GS_GAME_PUBLIC);
    }

    public void C2GSGetAdvice()
    {
        sContent = "";    // the line may have dropped in the middle of the last list
        NetClientMgr.Instance.BeginPublic(C2GS_SUB_FEEDBACK, C2GS_GET_ADVISE)?.PacketSend();
    }

    public void C2GSSetReplyReaded(string id)
    {
        var text = new WireText("a suggestion's id", id, 1);
        // The id is checked before a packet is begun, so one that does not fit leaves no
        // half-built packet. Without a connection to begin on, nothing is sent either.
        if (!WireText.Fit(text) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_FEEDBACK, C2GS_SET_REPLYREADED) is not { } net) return;

        net.PacketAddText(text);
        net.PacketSend();
    }

    public void GS2CFeedBackProtocol(NetInterface connection)
    {
        switch (connection.UnpackInt(1))
        {
            case GS2C_GETADVISE_RESULT:
                bool isLast = connection.UnpackInt(1) == 1;
                // If "[{" comes with flag 0 and "}]" with flag 1, the first is stored and the
                // second makes the list "[{}]".
                string list = sContent + connection.UnpackText(2);
                // Settled before the panel is called, so an exception there leaves no old parts in
                // front of the next list.
                sContent = isLast ? "" : list;
                if (isLast) AdviseMgr.Instance.OpenReplyPanel(list);
                break;
            case GS2C_UNREAD_ADVISE:
                AdviseMgr.Instance.AddMainRedPoint();
                OnUnreadReply?.Invoke();
                break;
            case GS2C_SUBMIT_ADVISERESULT:
                AdviseMgr.Instance.IsSubmitSuccessful(connection.UnpackInt(4));
                break;
        }
    }
}
