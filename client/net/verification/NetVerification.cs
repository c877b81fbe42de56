/*
 * Speaks the older real-name protocol, including the guide, the time limit and the curfew for
 * minors. Init registers for the notices in any case and hands the three send methods to
 * VerificationMgr only if the old protocol is chosen. GS2CVerification reads the number of a
 * notice and passes the packet to a shared method of IdentityWire or to a handler below. Those
 * handlers choose between the built-in panels and callbacks of the game.
 */
using static VTPublic.XQ.International.Misc;

namespace VTPublic.XQ.NetVerification;

/// <summary>The older protocol of the real name. It alone carries the guide and the rules for minors.</summary>
public class NetVerification : IdentityWire<NetVerification>
{
    public const int C2GS_SUB_IDENTITY_AUTH = 73;

    /// <summary>The step that shows the guide, kept while <see cref="IdentityWire{T}.IsShowWindow"/> is set.</summary>
    public Action? onForceBindCB { get; set; }

    public override void Init()
    {
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_IDENTITY_AUTH, GS2CVerification);
        // The opposite of the test in NetPubVerification, so that the two do not both claim the
        // sending. The switch has to be set before this runs.
        if (!Feature.isUseOldProtocol) return;

        Feature.SetRequestVerificationInfoDelegate(C2SRequestVerificationInfo);
        Feature.SetSendVerificationInfoDelegate(C2SSendVerificationInfo);
        Feature.SetIdentityInfoForYHAccountDelegate(C2SSetIdentityInfoForYHAccount);
    }

    public void C2SRequestVerificationInfo() => Request(C2GS_SUB_IDENTITY_AUTH);

    public void C2SSendVerificationInfo(int area, string idNumber, string name)
    {
        WireText number = new("ID number", idNumber, 2), realName = new("real name", name, 2);
        // Logs the number of bytes in the name, not the name itself.
        m_Logger.Info("实名认证发送信息:....{0}", realName.Bytes.Length);
        if (!WireText.Fit(number, realName) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_IDENTITY_AUTH, 2) is not { } net) return;

        net.PacketAddI(area, 1);
        net.PacketAddText(number);
        net.PacketAddText(realName);
        net.PacketSend();
    }

    public void C2SSetIdentityInfoForYHAccount(string account, int area, string idNumber, string name, int platform)
    {
        WireText owner = new("account", account, 2), number = new("ID number", idNumber, 2), realName = new("real name", name, 2);
        if (!WireText.Fit(owner, number, realName) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_IDENTITY_AUTH, 3) is not { } net) return;

        // The account leads here, whereas the newer protocol puts it after the name and begins
        // with a type. The order follows the wire and must not be made alike.
        net.PacketAddText(owner);
        net.PacketAddI(area, 1);
        net.PacketAddText(number);
        net.PacketAddText(realName);
        net.PacketAddI(platform, 1);
        net.PacketSend();
    }

    public void GS2CVerification(NetInterface net)
    {
        switch (net.UnpackInt(1))
        {
            case 1: m_Logger.Info("（弃用）通知客户端执行云禾/GC绑定流程"); break;
            case 2: OnIdentity(net); break;
            case 3: OnBindFlag(net); break;
            case 4: OnMask(net); break;
            case 5: OnTip(net); break;
            case 6: OnRegionRow(net); break;
            // OnByte reads the single byte and calls the handler with it; if the byte is missing,
            // the handler does not run.
            case 7: OnByte(net, "服务端主动推送实名认证引导界面: ", OnGuide); break;
            case 8: OnByte(net, "服务端推送打开未成年时长限制界面，剩余时长：", OnTimeLeft); break;
            // The curfew notice has no fields to read.
            case 9: OnCurfew(); break;
            case 10: OnResult(net, width: 2); break;
            // The argument is evaluated before the call, so the byte for closing is read ahead of
            // the flag that OnNewIdentity reads first. Any value but 0 makes the panel closable.
            case 11: OnNewIdentity(net, closable: net.UnpackInt(1) != 0); break;
            case 12: OnChange(net); break;
        }
    }

    void OnGuide(int force)
    {
        // A handler of the game replaces the whole step: neither OnGuideReceivd nor the built-in
        // guide runs then. Only without one does IsShowWindow decide between keeping the step and
        // running it now.
        if (Feature.OnShowGuidePanel is { } own) own(force);
        else if (IsShowWindow) onForceBindCB = Show;
        else Show();

        void Show()
        {
            Feature.OnGuideReceivd(force);
            Feature.ShowVerificatonGuidePanel(force);
        }
    }

    static AntiAddictionMgr Minors => AntiAddictionMgr.Instance;

    static void OnTimeLeft(int minutes)
    {
        // With the built-in panel off, the minutes go only to the game's callback, which may be
        // unset. With it on, 45 minutes open the panel with {0} as 45 and true, while 0 opens it
        // without values and with false.
        if (!Minors.bIsUsingPubUI) Feature.OnTimeLimite?.Invoke(minutes, "");
        else if (minutes >= 1) Minors.OpenAntiAddictionPanel("", new() { ["{0}"] = $"{minutes}" }, true);
        else Minors.OpenAntiAddictionPanel("", null, false);
    }

    static void OnCurfew()
    {
        // Prepared before the choice below, so the built-in panel and the game's callback get the
        // same text.
        string rule = ScanToken("根据防沉迷规则，未成年人帐号只允许在周五、周六、周日的20时至21时进行游戏，请合理安排游戏时间，享受健康生活");
        m_Logger.Info("服务端推送打开宵禁界面");
        if (Minors.bIsUsingPubUI) Minors.OpenAntiAddictionPanel(rule, null, false);
        else Feature.OnCurfewTime?.Invoke(rule);
    }
}
