/*
 * Carries the requests and answers of renaming between the server and the naming feature. Init
 * registers GS2CRename for the answers, while SetProtocol must be called separately to give
 * RenameModule the four send methods. Each request starts in Begin, adds its fixed fields and,
 * where it carries a name, finishes in EndWith. An answer is sorted by its first byte, given to
 * the module and then to the static callback of the game.
 */
using System.Text;
using Engine;
using VTPublic.RenameUI;

namespace VTPublic.XQ.Rename;

/// <summary>Renaming on the wire. Each answer goes to <see cref="RenameModule"/>, then to the game's callback.</summary>
public class NetXQRename : Singleton<NetXQRename>
{
    /// <summary>
    /// Requests go out under 71 and answers come in under 84, but the operation numbers below are
    /// the same in both directions.
    /// </summary>
    public const int C2GS_GAME_PUBLIC = 209, C2GS_RENAME = 71;
    public const int C2GS_RENAME_ASKRENAME = 1, C2GS_RENAME_RENAME = 2, C2GS_RENAME_LOGINRENAME = 4, C2GS_RENAME_ASKCLOSERENAME = 6;
    public const int GS2C_GAME_PUBLIC = 209, GS2C_RENAME = 84;
    public const int GS2C_RENAME_ASKRENAME = 1, GS2C_RENAME_RENAME = 2, GS2C_RENAME_LOGINRENAME = 4, GS2C_RENAME_CLOSERENAME = 6;
    const int Success = 1;

    /// <summary>Gets the type of rename and its cost.</summary>
    public static Action<int, uint>? OnAskrenameRspCallback;

    /// <summary>Gets the result, of which only 1 is a success.</summary>
    public static Action<int>? OnRenameRspCallback;

    /// <summary>Gets the name that must be changed.</summary>
    public static Action<string>? OnLoginrenameRspCallback;

    public static Action? OnCloseRename;

    static RenameModule Feature => RenameModule.Instance;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_RENAME, GS2CRename);

    /// <summary>Has the naming panel send through this module.</summary>
    public void SetProtocol()
    {
        Feature.actSendAskRename = SendAskRename;
        Feature.actSendRename = SendRename;
        Feature.actSendLoginRename = SendLoginRename;
        Feature.actSendAskCloseRename = SendAskCloseRename;
        Feature.NeedClientConfirm = false;
    }

    public void SendAskRename() => Begin(C2GS_RENAME_ASKRENAME)?.PacketSend();

    public void SendRename(string name, int renameType, uint cost)
    {
        // With no packet begun, the call ends here without a word to the caller.
        if (Begin(C2GS_RENAME_RENAME) is not { } net) return;

        net.PacketAddI(renameType, 1);
        // The field has two bytes, so a cost fits up to 65535. The answer that names the cost has
        // the same width.
        net.PacketAddI((int)cost, 2);
        net.PacketAddI(0, 1);
        // Has to be last: the name runs to the end of the packet, and a field behind it would be
        // read as part of the name.
        EndWith(net, name);
    }

    public void SendLoginRename(int playerId, string name)
    {
        if (Begin(C2GS_RENAME_LOGINRENAME) is not { } net) return;

        // The player's id is sent here because a forced rename comes with the id in the server's
        // notice; SendRename sends none.
        net.PacketAddI(playerId, 4);
        net.PacketAddI(1, 1);
        EndWith(net, name);
    }

    public void SendAskCloseRename()
    {
        EngineLog.Log("Recv Msg SendAskCloseRename");
        Begin(C2GS_RENAME_ASKCLOSERENAME)?.PacketSend();
    }

    /// <summary>
    /// Null if no packet could be begun. Callers must test for it before they add a field.
    /// </summary>
    static NetInterface? Begin(int operation) => NetClientMgr.Instance.BeginPublic(C2GS_RENAME, operation);

    /// <summary>The name ends the packet, so it has no length field.</summary>
    static void EndWith(NetInterface net, string name)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(name);
        net.PacketAddBinaryS(bytes, bytes.Length);
        net.PacketSend();
    }

    public void GS2CRename(NetInterface connection)
    {
        // The cases read straight from the connection, so the order of their reads is the order on
        // the wire. An operation not listed is ignored.
        switch (connection.UnpackInt(1))
        {
            case GS2C_RENAME_ASKRENAME:
                int type = connection.UnpackInt(1);
                uint cost = (uint)connection.UnpackInt(2);
                EngineLog.Log($"Recv Msg OnAskrenameRsp{type} {cost}");
                Feature.OnAskrenameRsp(type, cost);
                OnAskrenameRspCallback?.Invoke(type, cost);
                break;
            case GS2C_RENAME_RENAME:
                int result = connection.UnpackInt(1);
                EngineLog.Log("Recv Msg OnRenameRsp" + result);
                // The module learns only success or failure, the callback gets the number itself:
                // a result of 3 is false for the one and 3 for the other.
                Feature.OnRenameRsp(result == Success);
                OnRenameRspCallback?.Invoke(result);
                break;
            case GS2C_RENAME_LOGINRENAME:
                int player = connection.UnpackInt(4);
                // A length of 0 takes the whole rest of the packet, which fits a name without a
                // length field. The id must therefore be read before it.
                string oldName = connection.UnpackString(0);
                EngineLog.Log("Recv Msg OnLoginrenameRsp" + oldName);
                // Stored before OnLoginrenameRsp runs, so the module already has the id when it
                // handles the name. With the switch off, the id is read but not kept.
                if (Feature.RenameUISwitch) Feature.PlayerID = player;
                Feature.OnLoginrenameRsp(oldName);
                OnLoginrenameRspCallback?.Invoke(oldName);
                break;
            case GS2C_RENAME_CLOSERENAME:
                // The module's own action comes first, then the game's; either may be unset.
                Feature.actNamePanelClose?.Invoke();
                OnCloseRename?.Invoke();
                break;
        }
    }
}
