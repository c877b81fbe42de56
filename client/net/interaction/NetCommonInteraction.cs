/*
 * Handles the common-interaction messages of the game server. Init registers one handler, which
 * reads a kind byte and then the fields of that kind. Time, account and environment tag are stored
 * in CommonInteraction, while the other known kinds go to a callback. RequestClauseVersion sends
 * the one request made here, and its answer comes back later through the same handler.
 */
namespace VTPublic.XQ.CommonInteraction;

/// <summary>What the game server tells all features: its time, its environment and whose account this is.</summary>
public class NetCommonInteraction : Singleton<NetCommonInteraction>
{
    public delegate void RequestClauseVersionHandler(bool requestSuccess, int clauseVersion);

    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_COMMON_INTERACTION = 95;
    public const int C2GS_CLAUSE_VERSION = 3;
    public const int GS2C_SERVER_TIME = 1;
    public const int GS2C_ACCOUNTINFO = 2;
    public const int GS2C_CHANGE_PHONE = 3;
    public const int GS2C_CLAUSE_VERSION = 4;
    public const int GS2_CIP_Type = 5;

    static readonly PubLog m_Logger = new("commoninteraction");

    RequestClauseVersionHandler? requestClauseVersionHandler;

    /// <summary>The account's telephone is about to change.</summary>
    public Action<string, string, string>? OnChangePhone;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_COMMONINTERACTION, GS2CommonInteraction);

    void GS2CommonInteraction(NetInterface netObj)
    {
        // This byte decides how the rest is read: 1, for example, is followed by a 4-byte time.
        int kind = netObj.UnpackInt(1);
        switch (kind)
        {
            case GS2C_SERVER_TIME:
                int time = netObj.UnpackInt(4);
                CommonInteraction.Instance.SetServerTime(time);
                SyncTimeInvoke.Sync(time);
                break;
            case GS2C_ACCOUNTINFO:
                CommonInteraction.Instance.SetAccountID(netObj.UnpackInt(4));
                break;
            case GS2C_CHANGE_PHONE:
                // Reads follow the order of the fields in the packet. Without a subscriber the
                // third text is not read, as ?. skips the arguments too.
                string first = netObj.UnpackSL(1), second = netObj.UnpackSL(1);
                OnChangePhone?.Invoke(first, second, netObj.UnpackSL(1));
                break;
            case GS2C_CLAUSE_VERSION:
                requestClauseVersionHandler?.Invoke(true, netObj.UnpackInt(4));
                break;
            case GS2_CIP_Type:
                CommonInteraction.Instance.SetCIPType(netObj.UnpackSL(1));
                break;
            default:
                m_Logger.Debug("通用交互暂时未支持解包" + kind);
                break;
        }
    }

    /// <summary>Asks which terms of service the account has accepted. Without a connection the answer is false at once.</summary>
    public void RequestClauseVersion(RequestClauseVersionHandler callback)
    {
        // One callback is held, so a newer request replaces the one before; it must be set before
        // sending, since the answer finds it here.
        requestClauseVersionHandler = callback;
        NetInterface? net = NetClientMgr.Instance.GetNetInstance();
        if (net == null || !net.IsConnected())
        {
            callback(false, 0);
            return;
        }
        net.PacketPrepare(C2GS_GAME_PUBLIC);
        // After the command come two single bytes, 95 and 3; the answer arrives as kind 4.
        net.PacketAddI(C2GS_COMMON_INTERACTION, 1);
        net.PacketAddI(C2GS_CLAUSE_VERSION, 1);
        net.PacketSend();
    }
}
