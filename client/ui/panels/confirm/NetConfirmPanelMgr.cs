/*
 * Turns the game server's prompt message into a confirm dialog and sends the player's choice back.
 * Init registers GS2CConfirmPanel, which unpacks the message and builds a question whose two
 * actions remember the server's id. Pressing a button runs C2SCommitBtn with that id and 1 or 2.
 * The close button only closes the dialog and sends nothing.
 */
using Engine;
using VTPublic.UI;
using VTPublic.XQ;

namespace VTPublic.ConfirmPanel;

/// <summary>Questions that the game server asks. The answer goes back with the question's number.</summary>
public class NetConfirmPanelMgr : Singleton<NetConfirmPanelMgr>
{
    public static int C2GS_GAME_PUBLIC = 209;
    public static int C2GS_PROMPT_BOX = 56;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_PROMPT_BOX, GS2CConfirmPanel);

    public override void UnInit() => XQPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_PROMPT_BOX);

    public void GS2CConfirmPanel(NetInterface netObj)
    {
        if (netObj.UnpackInt(1) != 1) return;

        // Each read moves on through the packet, so order and widths must match what the server
        // writes, even for values that are not used.
        int id = netObj.UnpackInt(4);
        string title = netObj.UnpackText(2);
        string message = netObj.UnpackText(4);
        string[] captions = new string[netObj.UnpackInt(1)];
        for (int i = 0; i < captions.Length; i++) captions[i] = netObj.UnpackText(2);
        netObj.UnpackInt(1);                        // these three are not used
        netObj.UnpackInt(4);
        netObj.UnpackInt(1);
        bool closes = netObj.UnpackInt(1) > 0;

        if (!HasRoom()) return;

        var question = new ConfirmPanelData
        {
            message = FormatConvert.ConvertText(message),
            noNeedCancelBtn = captions.Length < 2,
            needCloseBtn = closes,
            comesByItself = true,
            okAction = () => C2SCommitBtn(id, 1),
            cancelAction = () => C2SCommitBtn(id, 2),
        };
        // Empty texts leave the defaults of ConfirmPanelData in place. Captions "" and "No" give
        // the default OK and a "No"; a single "Yes" gives one button and no cancel.
        if (title != "") question.title = title;
        if (captions is [{ Length: > 0 } ok, ..]) question.okName = ok;
        if (captions is [_, { Length: > 0 } cancel, ..]) question.cancelName = cancel;
        ConfirmPanelMgr.Instance.ShowConfirm(question);
    }

    const int MostOpen = 20;

    /// <summary>
    /// Whether the last question was dropped. It limits the warning to one for each stretch in
    /// which the dialogs are full.
    /// </summary>
    bool _drops;

    bool HasRoom()
    {
        // Counts all open confirm dialogs, including those the client asked itself.
        bool full = ConfirmPanelMgr.Instance.OpenCount >= MostOpen;
        if (full && !_drops) EngineLog.LogWarningFormat("{0} questions wait for an answer; further ones of the server are dropped", MostOpen);
        _drops = full;
        return !full;
    }

    /// <param name="result">1 for OK, 2 for cancel.</param>
    public void C2SCommitBtn(int xid, int result)
    {
        NetInterface? net = NetClientMgr.Instance.GetNetInstance();
        // Without a connection the answer is lost, but the dialog still closes.
        if (net == null) return;

        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_PROMPT_BOX, 1);
        net.PacketAddI(1, 1);                       // always 1
        net.PacketAddI(xid, 4);
        net.PacketAddI(result, 1);
        net.PacketSend();
    }
}
