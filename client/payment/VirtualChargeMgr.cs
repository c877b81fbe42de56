/*
 * Asks the game server for a charge and turns its answer into one call of OnMSG_PayCallback. Init
 * has to run first, or no handler takes the answer. No request is remembered here: the answer
 * brings its own pay type, and the callback works from that alone.
 */
using Engine;
using VTPublic.Purchasing.Public;
using VTPublic.XQ;

namespace VTPublic.VirtualCharge;

/// <summary>A charge that the game server does by itself, without an order or a store.</summary>
public static class VirtualChargeMgr
{
    public static int C2GS_GAME_PUBLIC = 209;
    public static int C2GS_VIR_CHARGE = 103;

    const int Charge = 1, Stopped = 1, Succeeded = 2;

    /// <summary>Gets "iSuccess", "iPayType", and "iBuyType" or "iRet".</summary>
    public static Action<Dictionary<string, int>>? OnMSG_PayCallback;

    public static void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_IAP_VIRTUAL, GS2CIAPVirtual);

    /// <param name="iPayType">A <see cref="VTStore"/>.</param>
    public static void VirtualCharge(int iPayType, int iBuyType) => C2GSVirtualCharge(iPayType, iBuyType);

    public static void C2GSVirtualCharge(int iPayType, int iBuyType)
    {
        string sExtraData = iPayType == (int)VTStore.WxPay ? """{"trade_type":"APP"}""" : "{}";
        EngineLog.LogFormat("C2GSVirtualCharge iPayType:{0}, iBuyType:{1}, sExtraData:{2}", iPayType, iBuyType, sExtraData);
        // Without a connection the request is dropped: nothing is queued, and the callback isn't
        // called.
        if (NetClientMgr.Instance.GetNetInstance() is not { } net) return;

        // The handler on the server reads by position, so the order and widths of these fields are
        // part of the protocol.
        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_VIR_CHARGE, 1);
        net.PacketAddI(Charge, 1);
        net.PacketAddI(iPayType, 1);
        net.PacketAddI(iBuyType, 2);
        net.PacketAddSL(sExtraData, 2);
        net.PacketSend();
    }

    public static void GS2CIAPVirtual(NetInterface netObj)
    {
        int type = netObj.UnpackInt(1);
        if (type is not (Stopped or Succeeded)) return;

        bool paid = type == Succeeded;
        // Declarators run from left to right, so the pay type is unpacked before the value, as the
        // packet has them. The value's width depends on the type: for 2 it is a buy type of width
        // 2, for 1 a result of width 4.
        int iSuccess = paid ? 1 : 0, iPayType = netObj.UnpackInt(1), value = netObj.UnpackInt(paid ? 2 : 4);
        EngineLog.LogFormat(paid ? "GS2CPaySuccess, iSuccess:{0}, iPayType:{1}, iBuyType:{2}" : "GS2CStopPay, iSuccess:{0}, iPayType:{1}, iRet:{2}", iSuccess, iPayType, value);
        OnMSG_PayCallback?.Invoke(new() { ["iSuccess"] = iSuccess, ["iPayType"] = iPayType, [paid ? "iBuyType" : "iRet"] = value });
    }
}
