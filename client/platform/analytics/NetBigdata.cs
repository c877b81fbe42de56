using Engine;
using VTPublic.XQ;

namespace VTPublic.GamePlatform;

/// <summary>Tells the game server what device this is.</summary>
public static class NetBigdata
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_MAIDIAN_INFO = 53;
    public const int C2GS_MAIDIAN_MOBILE = 1;

    /// <summary>They draw on more pixels than their screens have.</summary>
    static readonly string[] SpecialDeviceList = ["iPhone7,1", "iPhone8,2", "iPhone9,2", "iPhone10,2"];

    public static void C2GSMaidianMobileInfo()
    {
        NetInterface? net = NetClientMgr.Instance.GetNetInstance();
        if (net == null)
        {
            BigDataStatistics.Logger.Error("netClient为空!");
            return;
        }

        PubCore core = PubCore.Instance;
        decimal scale = SpecialDeviceList.Contains(BigDataBase.GetDeviceType()) ? 1.15m : 1;
        WireText[] facts =
        [
            new("network", core.GetNetTypeEnumStr(), 1),
            new("system", core.GetSysVersion(), 1),
            new("model", core.GetDeviceType(), 1),
            new("imei", core.GetImei(), 1),
            new("idfa", core.GetIDFA(), 1),
            new("screen", FormattableString.Invariant($"{Device.Width * scale:0.##}*{Device.Height * scale:0.##}"), 1),
            new("channel", core.GetChanelID(), 1),
        ];
        if (!WireText.Fit(facts)) return;

        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_MAIDIAN_INFO, 1);
        net.PacketAddI(C2GS_MAIDIAN_MOBILE, 1);
        foreach (WireText fact in facts) net.PacketAddText(fact);
        net.PacketSend();
        BigDataStatistics.Logger.Info("C2GSMaidianMobileInfo发送成功");
    }
}
