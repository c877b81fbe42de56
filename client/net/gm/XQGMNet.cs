using System.Text;
using Newtonsoft.Json;

namespace VTPublic.XQ.GM;

/// <summary>Sends a command of the console, with the name of the device on which it was typed.</summary>
public class XQGMNet : Singleton<XQGMNet>
{
    public static int C2GS_GAME_PUBLIC = 209;
    public static int C2GS_SUB_NEW_GM = 52;

    static readonly PubLog m_Logger = new("gm");

    public void C2SGM(string cmd)
    {
        m_Logger.Debug("发送了GM指令: {0}", cmd);
        NetInterface? net = NetClientMgr.Instance.GetNetInstance();
        if (net == null)
        {
            GMMgr.Instance.AddInfo("未连接游戏服务器");
            return;
        }
        var device = new WireText("device", JsonConvert.SerializeObject(new { devicename = ChangeEncode(GetComputerName()) }), 2);

        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(C2GS_SUB_NEW_GM, 1);
        net.PacketAddText(device);
        net.PacketAddS(cmd, Encoding.UTF8.GetByteCount(cmd));    // it ends the packet, so it has no length field
        net.PacketSend();
    }

    public string GetComputerName()
    {
        try { return Environment.MachineName; }
        catch (InvalidOperationException) { return "未知设备"; }
    }

    /// <summary>From the platform's own encoding to UTF-8.</summary>
    public byte[] ChangeEncode(string s)
    {
        m_Logger.Debug("要转码的字符串为: {0}", s);
        try
        {
            return Encoding.Convert(Encoding.Default, Encoding.UTF8, Encoding.Default.GetBytes(s));
        }
        catch (ArgumentException)
        {
            m_Logger.Error("转码失败，原始编码为: {0}", Encoding.Default.EncodingName);
            return [];
        }
    }
}
