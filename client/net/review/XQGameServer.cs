/*
 * Asks the game server about a version of the app and passes the numeric result to
 * AppstoreReviewAction. Building an XQGameServer registers it for the answers, so no further call
 * is needed before C2GSAppVersion. An answer passes from XQPublicProtocol through
 * S2CAppstoreReviewProtocol to GS2CCheckResult, which calls the listener if there is one.
 */
using VTPublic.AppstoreReview;
using VTPublic.AppstoreReview.GameServer;

namespace VTPublic.XQ.AppstoreReview.GameServer;

/// <summary>Asks over the shared connection whether a version is under review. The one that was made last gets the answers.</summary>
public class XQGameServer : GameServerAPI
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_SUB_FEEDBACK = 101;

    const int C2GSVersion = 1, GS2CResult = 1;

    static readonly PubLog m_Logger = new("appstorereview");

    public XQGameServer() => InitProtocol();

    /// <summary>
    /// Sealed because the constructor calls it: an override in a subclass would run before that
    /// subclass's own constructor body.
    /// </summary>
    public sealed override void InitProtocol()
    {
        // XQPublicProtocol keeps the first handler of a feature, so without this step a second
        // object would never receive the answers.
        XQPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_SUB_AppstoreReview);
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_AppstoreReview, S2CAppstoreReviewProtocol);
    }

    public override void C2GSAppVersion(string sVersion)
    {
        m_Logger.Debug("C2GSAppVersion sVersion:{0}", sVersion);
        var version = new WireText("version", sVersion, 1);
        // The length has one byte, so a version of more than 255 bytes is not sent. The check
        // comes before the packet is begun.
        if (!WireText.Fit(version) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_FEEDBACK, C2GSVersion) is not { } net) return;

        net.PacketAddText(version);
        net.PacketSend();
    }

    public void S2CAppstoreReviewProtocol(NetInterface netObj)
    {
        int kind = netObj.UnpackInt(1);
        m_Logger.Debug("S2CAppstoreReviewProtocol:{0}", kind);
        // Any other kind is logged and its fields are left unread.
        if (kind == GS2CResult) GS2CCheckResult(netObj);
    }

    static void GS2CCheckResult(NetInterface netObj)
    {
        int result = netObj.UnpackInt(1);
        m_Logger.Debug("GS2CCheckResult, iResult:{0}", result);
        AppstoreReviewAction.OnCheckResult?.Invoke(result);
    }
}

/// <summary>
/// Each call builds a new XQGameServer, which takes the answers away from the one before.
/// </summary>
public class XQGameServerFactory : GameServerFactory
{
    public override GameServerAPI CreateGameServer() => new XQGameServer();
}
