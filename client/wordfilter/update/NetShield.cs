/*
 * Exchanges the word list update with the server. Init hooks GS2CShield to the shield messages;
 * that handler collects list chunks, answers a version request or switches the mode, while the two
 * C2GS methods send. Chunks gather in CServerPbzTaskMgr, whose work starts once a message is
 * flagged as the last. Outgoing messages start in Begin, and where it gives null nothing is sent.
 */
using VTPublic.XQ;

namespace VTPublic.WordsCheck;

/// <summary>The update of the word lists on the wire: the client posts its versions, the server sends the later ones.</summary>
public class NetShield : Singleton<NetShield>
{
    public const int GS2C_PBZUPDATE = 1, GS2C_REQUESTCLIENTVER = 2, GS2C_SHIELDMODE = 3;
    public const int C2GS_GAME_PUBLIC = 209, C2GS_PBZVERSION = 97;
    /// <summary>
    /// The first two are operations that the client sends; NewMode is a value that the server
    /// sends, so its sharing the 2 with AskMode means nothing.
    /// </summary>
    const int PostVersions = 1, AskMode = 2, NewMode = 2;

    public override void Init()
    {
        Config.m_Logger.Info("Init NetShield!!!!");
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_SHIELD, GS2CShield);
    }

    /// <summary>Without a connection nothing is sent; the next post makes up for it.</summary>
    public void C2GSShieldVer(string sData)
    {
        Config.m_Logger.Info("Send Version: {0}", sData);
        var versions = new WireText("the versions of the word lists", sData, 2);
        // The fit is tested before Begin, so a text that doesn't fit never leaves a message begun
        // but unsent.
        if (!WireText.Fit(versions) || Begin(PostVersions) is not { } net) return;

        net.PacketAddText(versions);
        net.PacketSend();
    }

    public void C2GSShieldMode()
    {
        Config.m_Logger.Info("获取使用的屏蔽字的模块版本");
        Begin(AskMode)?.PacketSend();
    }

    static NetInterface? Begin(int operation) => NetClientMgr.Instance.BeginPublic(C2GS_PBZVERSION, operation);

    public void GS2CShield(NetInterface netObj)
    {
        int kind = netObj.UnpackInt(1);
        Config.m_Logger.Info("GS2CShield--->>>: {0}", kind);
        switch (kind)
        {
            case GS2C_PBZUPDATE:
                // The reads must keep this order, since each takes the next piece of the message.
                // The chunk is added before the flag is acted on, so the last message's own chunk
                // is included: flags 0, 0, 1 add three chunks and start the work once.
                bool last = netObj.UnpackInt(1) != 0;
                string chunk = netObj.UnpackText(4);
                CServerPbzTaskMgr.Instance.AddServerPbzData(chunk);
                if (last) CServerPbzTaskMgr.Instance.DoServerTmpPbzTask();
                break;
            case GS2C_REQUESTCLIENTVER:
                Config.m_Logger.Info("GS2CRequestClientVer!!!");
                // This comes back to C2GSShieldVer with JSON that maps each list type in use to
                // its held version, such as {"pub_common":5,"pub_cn":8}.
                CUpdateTool.PostPbzVer();
                break;
            case GS2C_SHIELDMODE:
                int mode = netObj.UnpackInt(1);
                Config.m_Logger.Info("获取使用的屏蔽字结构类型,类型: {0}", mode);
                // Mode 2 passes true, and any other number passes false.
                CServerPbzTaskMgr.Instance.SwitchMode(mode == NewMode);
                break;
        }
    }
}
