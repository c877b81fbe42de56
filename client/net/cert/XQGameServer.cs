/*
 * Turns certificate requests into packets and the server's answers into the callbacks of
 * GameServerAction. Each C2GS method hands its texts to Begin, which checks them and starts the
 * packet, then adds the fields in wire order and sends; when Begin returns null, the request is
 * dropped. S2CCertProtocol reads the kind of an answer and leaves those that start with a result
 * and a message to OnResult. Requests and answers are numbered separately: 4 is C2GSStartUsingCer
 * on the way out, but NotifyInstallCer on the way in.
 */
using VTPublic.Cert;
using VTPublic.Cert.GameServer;
using static VTPublic.Cert.GameServer.GameServerAction;

namespace VTPublic.XQ.Cert.GameServer;

public class XQGameServerFactory : GameServerFactory
{
    public override GameServerAPI CreateGameServer() => new XQGameServer();
}

/// <summary>The certificates on the wire. The one that was made last gets the answers. No code, key, token or certificate goes to the log.</summary>
public class XQGameServer : GameServerAPI
{
    const int SubId = 94;

    public XQGameServer() => InitProtocol();

    /// <summary>
    /// Sealed because the constructor calls it: an override in a derived class would run before
    /// that class's own constructor.
    /// </summary>
    public sealed override void InitProtocol()
    {
        XQPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_SUB_Cert);
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_Cert, S2CCertProtocol);
    }

    /// <summary>
    /// Returns null in two cases. If a text does not fit, it stops before onRequestAction and
    /// without a prompt of its own. If there is no connection, onRequestAction has already run and
    /// the player is told. The texts are only checked here; the caller still has to add them to the
    /// packet.
    /// </summary>
    static NetInterface? Begin(int kind, string logLine, params ReadOnlySpan<WireText> texts)
    {
        Utils.Log(logLine);
        if (!WireText.Fit(texts)) return null;

        onRequestAction?.Invoke();
        NetInterface? net = NetClientMgr.Instance.BeginPublic(SubId, kind);
        if (net == null) PubInterfaceMgr.Instance.GetPubInterface()?.ShowPrompt("网络已断开");
        return net;
    }

    /// <summary>
    /// A missing key or a value that is not a string throws here, before anything is logged or
    /// begun.
    /// </summary>
    static WireText Text(Dictionary<string, object> fields, string key) => new(key, (string)fields[key], 1);

    public override void C2GSGetVerifyCodeByIM(int iUseScene)
    {
        if (Begin(1, $"C2GSGetVerifyCodeByIM {iUseScene}") is not { } net) return;

        net.PacketAddI(iUseScene, 1);
        net.PacketSend();
    }

    public override void C2GSGetVerifyCodeByTel(Dictionary<string, object> dArg)
    {
        WireText phone = Text(dArg, "sPhone");
        // The three numbers must be boxed as int, since unboxing another type, such as long,
        // throws in the lines below. The phone number is passed for the check but stays out of the
        // log line.
        if (Begin(2, $"C2GSGetVerifyCodeByTel {dArg["iType"]} {dArg["iMode"]} {dArg["iUseScene"]}", phone) is not { } net) return;

        net.PacketAddText(phone);
        net.PacketAddI((int)dArg["iType"], 1);
        net.PacketAddI((int)dArg["iMode"], 1);
        net.PacketAddI((int)dArg["iUseScene"], 1);
        net.PacketSend();
    }

    public override void C2GSInstallCer(Dictionary<string, object> arg)
    {
        // All seven texts are made first, so that Begin can check them together and one that does
        // not fit stops the whole request.
        WireText name = Text(arg, "sDesc"), imei = Text(arg, "sImei"), mac = Text(arg, "sMac"), androidId = Text(arg, "sAndroidID");
        WireText key = Text(arg, "sVerifyKey"), token = Text(arg, "sToken"), system = Text(arg, "sOS");
        if (Begin(3, $"C2GSInstallCer {arg["sDesc"]}", name, imei, mac, androidId, key, token, system) is not { } net) return;

        net.PacketAddText(name);
        net.PacketAddText(imei);
        net.PacketAddText(mac);
        net.PacketAddText(androidId);
        // The code goes between the Android id and the key; the order of these calls is the order
        // on the wire, not that of the arguments to Begin.
        net.PacketAddI((int)arg["iCode"], 4);
        net.PacketAddText(key);
        net.PacketAddText(token);
        net.PacketAddText(system);
        net.PacketSend();
    }

    /// <summary>
    /// The request has no fields, so the packet is sent as soon as it is begun; without one,
    /// nothing happens.
    /// </summary>
    public override void C2GSStartUsingCer() => Begin(4, nameof(C2GSStartUsingCer))?.PacketSend();

    public override void C2GSGetInstalledCerList() => Begin(5, nameof(C2GSGetInstalledCerList))?.PacketSend();

    public override void C2GSCheckMgrCerCode(int iCode, string sVerifyKey)
    {
        var key = new WireText("sVerifyKey", sVerifyKey, 1);
        if (Begin(6, nameof(C2GSCheckMgrCerCode), key) is not { } net) return;

        net.PacketAddI(iCode, 4);
        net.PacketAddText(key);
        net.PacketSend();
    }

    public override void C2GSDelCer(string sCrtIDS)
    {
        var ids = new WireText("sCrtIDS", sCrtIDS, 1);
        if (Begin(7, "C2GSDelCer " + sCrtIDS, ids) is not { } net) return;

        net.PacketAddText(ids);
        net.PacketSend();
    }

    public override void C2GSUpdateCerDesc(string sCrtIDS, string sDesc)
    {
        WireText ids = new("sCrtIDS", sCrtIDS, 1), name = new("sDesc", sDesc, 1);
        if (Begin(8, $"C2GSUpdateCerDesc {sCrtIDS} {sDesc}", ids, name) is not { } net) return;

        net.PacketAddText(ids);
        net.PacketAddText(name);
        net.PacketSend();
    }

    public override void C2GSAskMgrCer() => Begin(9, nameof(C2GSAskMgrCer))?.PacketSend();

    public void S2CCertProtocol(NetInterface net)
    {
        // Runs before the kind is read, so it is called for kinds that match no case below as
        // well.
        onResponseAction?.Invoke();
        int kind = net.UnpackInt(1);
        Utils.Log("S2CCertProtocol:" + kind);
        // A guard reads from the packet only when its kind matches. If UnpackWhole gives null
        // there, no case applies and no callback runs.
        switch (kind)
        {
            case 4 when net.UnpackWhole(4) is { } code:
                // C# evaluates arguments from left to right, so the texts are read in wire order.
                // With no callback set, they are not read at all.
                NotifyInstallCer?.Invoke(code, net.UnpackText(1), net.UnpackText(1));
                break;
            case 5:
                NeedBindMobile?.Invoke();
                break;
            // Both kinds have the same fields and differ only in the callback that gets them.
            case 6 or 11 when net.UnpackWhole(1) is { } method:
                (kind == 6 ? NeedInstallCer : AskMgrCer)?.Invoke(method, net.UnpackText(1), net.UnpackText(1));
                break;
            case 1 or 2 or 3 or (>= 7 and <= 10) when net.UnpackWhole(2) is { } result:
                // The message is read here, before OnResult goes on to the fields that belong to
                // the kind.
                OnResult(net, kind, result, net.UnpackText(1));
                break;
        }
    }

    static void OnResult(NetInterface net, int kind, int result, string message)
    {
        Utils.Log($"Result {result} {message}");
        switch (kind)
        {
            case 1: GetCodeByIMResult?.Invoke(result, message, net.UnpackText(1)); break;
            case 2: GetCodeByTELResult?.Invoke(result, message, net.UnpackText(1), net.UnpackInt(1)); break;
            case 3: InstallCerResult?.Invoke(result, message, net.UnpackText(2), net.UnpackText(1)); break;
            // The initializer runs from top to bottom, so iCount is read before sMCerInfo;
            // changing the order of these entries would misread the packet.
            case 7 when net.UnpackWhole(1) is { } enabled:
                CertSystem.Instance.CheckIsCert(enabled, new()
                {
                    ["iRet"] = result,
                    ["sMsg"] = message,
                    ["iEnable"] = enabled,
                    ["iCount"] = net.UnpackInt(1),
                    ["sMCerInfo"] = net.UnpackText(2),
                });
                break;
            case 8: CheckMgrCerCodeResult?.Invoke(result, message); break;
            case 9: DelCerResult?.Invoke(result, message, net.UnpackText(1)); break;
            case 10: UpdateCerDescResult?.Invoke(result, message, net.UnpackText(1), net.UnpackText(1)); break;
        }
    }
}
