/*
 * Sends the two steps of reporting a player and handles the server's consent between them.
 * C2SApplyOpenReport asks for the dialog, GS2CReport opens it when the answer comes, and
 * C2SReportEvidence sends what was entered. The request to open is an ordinary packet, while the
 * evidence goes through SplitPacket. Both check the connection and the lengths of their texts
 * before the first field is written.
 */
using Engine;
using VTPublic.Report;

namespace VTPublic.XQ.NetReport;

/// <summary>Reports of players on the wire. The dialog opens when the server has agreed to it.</summary>
public class NetReport : Singleton<NetReport>
{
    public const int C2GS_GAME_PUBLIC = 209, C2GS_SUB_JUBAO = 3, C2GS_UPLOAD_REPORTCONTENT = 4, C2GS_APPLY_OPENREPORT = 5;
    public const int GS2C_GAME_PUBLIC = 209, GS2C_SUB_JUBAO = 64, GS2C_OPEN_REPORT = 1;

    /// <summary>For a game with a dialog of its own: gets the player's id and name.</summary>
    public static Action<int, string>? OnMSG_OpenReportDlgCallback;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_REPORT, GS2CReport);

    /// <summary>
    /// Asks SplitPacket for the state of the connection, for both kinds of sending, and tells the
    /// player when it is down.
    /// </summary>
    static bool IsConnected()
    {
        if (SplitPacket.Instance.IsConnected()) return true;

        PubInterfaceMgr.Instance.GetPubInterface()?.ShowPrompt("网络已断开");
        return false;
    }

    public static void C2SApplyOpenReport(int playerId, string playerName)
    {
        EngineLog.Log("--C2SApplyOpenReport--" + playerName);
        var name = new WireText("player's name", playerName, 1);
        // BeginPublic stands last because it starts a packet, which must not happen for a name
        // that does not fit. The length has one byte: 85 characters of three bytes make 255 and
        // pass, 86 make 258 and are refused.
        if (!IsConnected() || !WireText.Fit(name) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_JUBAO, C2GS_APPLY_OPENREPORT) is not { } net) return;

        net.PacketAddI(playerId, 4);
        net.PacketAddText(name);
        net.PacketSend();
    }

    /// <returns>Whether it has gone out.</returns>
    public static bool C2SReportEvidence(ReportInfo info)
    {
        EngineLog.Log("--C2SReportEvidence!!!--");
        // These WireText values only measure; the texts themselves are added below by
        // SplitPacketAddSL. Two bytes of length allow up to 65535 bytes each.
        if (!IsConnected() || !WireText.Fit(new WireText("sArgs", info.sArgs, 2), new WireText("sContent", info.sContent, 2))) return false;

        SplitPacket packet = SplitPacket.Instance;
        packet.SplitPacketAddI(C2GS_SUB_JUBAO, 1);
        packet.SplitPacketAddI(C2GS_UPLOAD_REPORTCONTENT, 1);
        packet.SplitPacketAddI(info.iPlayerId, 4);
        packet.SplitPacketAddI(info.iReason, 1);
        packet.SplitPacketAddSL(info.sArgs, 2);
        packet.SplitPacketAddI(0, 2);    // the address of a recording, always empty
        packet.SplitPacketAddSL(info.sContent, 2);
        packet.SplitPacketSend(C2GS_GAME_PUBLIC);
        // Says that the packet was handed to SplitPacket; no answer of the server is awaited.
        return true;
    }

    public static void GS2CReport(NetInterface net)
    {
        int kind = net.UnpackInt(1);
        EngineLog.Log("GS2C_PUBREPORT:" + kind);
        if (kind != GS2C_OPEN_REPORT) return;

        // The id comes first, in four bytes, then the name behind a length of one byte, as in the
        // request.
        int player = net.UnpackInt(4);
        string name = net.UnpackText(1);
        // With isSetReportDlg on, the built-in dialog stays shut, and a missing callback leaves
        // only a log line.
        if (!ReportModule.Instance.isSetReportDlg) ReportModule.Instance.OpenReportDlg(player, name);
        else if (OnMSG_OpenReportDlgCallback != null) OnMSG_OpenReportDlgCallback(player, name);
        else EngineLog.Log("--GS2CReport--项目设置了使用了自己的ui但没有设置相应的回调");
    }
}
