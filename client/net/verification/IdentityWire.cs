/*
 * Reads the server's notices about the real name and passes them to VerificationMgr, for two
 * protocols that differ in numbering. A subclass reads the number of a notice and calls the
 * matching method here, which reads the remaining fields in wire order. Flags and results go
 * through UnpackWhole, so that a packet cut short is dropped and not taken as 0. Because the type
 * parameter is the subclass itself, each protocol has its own instance, with its own IsShowWindow
 * and kept step.
 */
using System.Globalization;
using VTPublic.UI;
using VTPublic.Verification;
using static VTPublic.Verification.VerificationPanel;

namespace VTPublic.XQ.NetVerification;

/// <summary>What the two protocols of the real name share. They number the same notices differently; no name or ID number goes to the log.</summary>
public abstract class IdentityWire<T> : Singleton<T> where T : IdentityWire<T>, new()
{
    public const int C2GS_GAME_PUBLIC = 209;

    private protected static readonly PubLog m_Logger = new("netverification");

    private protected static VerificationMgr Feature => VerificationMgr.Instance;

    static IPubInterface? pubInstance => PubInterfaceMgr.Instance.GetPubInterface();

    /// <summary>While the game sets it, the form does not open by itself: the step is kept for the game to run.</summary>
    public bool IsShowWindow { get; set; }

    /// <summary>
    /// The step kept by the latest identity notice; a newer one replaces it. It is not cleared here
    /// after it has run.
    /// </summary>
    public Action? onBindFlagCB { get; set; }

    private protected static void Request(int subId)
    {
        m_Logger.Info("--C2SRequestVerificationInfo--");
        // Operation 1 has no fields, so the packet is sent as soon as it is begun. A null is shown
        // to the player as a lost connection.
        if (NetClientMgr.Instance.BeginPublic(subId, 1) is { } net) net.PacketSend();
        else pubInstance?.ShowPrompt("网络已断开");
    }

    private protected void OnIdentity(NetInterface net)
    {
        if (net.UnpackWhole(1) is not { } flag) return;

        // Must still be read, or the length of the ID number would start one byte too early.
        net.UnpackInt(1);    // without a meaning
        // Masked on arrival, so the step below never holds the full number. Its length takes four
        // bytes, that of the name two.
        string masked = Feature.CodeIDCard(net.UnpackText(4));
        string name = net.UnpackText(2);
        m_Logger.Info("通知客户端是否绑定身份验证信息;{0}", flag);
        // All fields are read by now. The packet is gone when a kept step runs later, so Show may
        // use only the values it captured.
        if (IsShowWindow) onBindFlagCB = Show;
        else Show();

        void Show()
        {
            // Without a valid binding the number and name are not passed on, even if the packet
            // held some.
            if ((BindFlag)flag is BindFlag.Bind_None or BindFlag.Bind_Fail)
            {
                Feature.OnBindFlagReceivd(flag);
                Feature.ShowVerificatonPanel(flag, "", "");
                return;
            }
            // A flag that speaks of a binding is not believed when the number or the name is
            // missing; the form then opens as for an unbound player.
            int shown = masked == "" || name == "" ? (int)BindFlag.Bind_None : flag;
            Feature.OnIDCardInfoReceived(shown, masked, name);
            Feature.ShowVerificatonPanel(shown, masked, name);
        }
    }

    private protected static void OnBindFlag(NetInterface net) => OnByte(net, "服务端主动推送是否绑定身份证信息 ", Feature.OnBindFlagReceivd);

    private protected static void OnMask(NetInterface net) => OnByte(net, "服务端主动推送实名认证各部分功能是否开启的信息 ", Feature.OnStatusChanged);

    /// <summary>
    /// The byte says whether to hide the row: 0 shows it, any other value hides it.
    /// </summary>
    private protected static void OnRegionRow(NetInterface net) => OnByte(net, "服务端主动推送实名认证是否显示地区下拉按钮: ", hidden => Feature.SetbShowAreaList(hidden == 0));

    private protected static void OnByte(NetInterface net, string logLine, Action<int> take)
    {
        if (net.UnpackWhole(1) is not { } value) return;

        m_Logger.Info("{0}{1}", logLine, value);
        take(value);
    }

    private protected static void OnTip(NetInterface net)
    {
        string tip = net.UnpackText(2);
        if (tip != "") TipsManager.Instance.EasyShowPrompt(tip);
        m_Logger.Info("服务器提示信息:{0}", tip);
    }

    private protected static void OnResult(NetInterface net, int width)
    {
        // While IsOpen is false the result is dropped before it is read, and the loading display
        // is left alone. The width differs by protocol; with two bytes, 2C 01 is read low byte
        // first as 300.
        if (!IsOpen || net.UnpackWhole(width) is not { } error) return;

        LoadingMgr.Instance.CloseLoading();
        m_Logger.Info("服务端回调绑定身份证信息结果 {0}", error);
        Feature.OnAcctInfoReceived(error);
    }

    private protected static void OnNewIdentity(NetInterface net, bool closable)
    {
        if (net.UnpackWhole(1) is not { } flag) return;

        string number = net.UnpackText(1), name = net.UnpackText(1);
        if ((BindFlag)flag != BindFlag.Bind_Fail)
        {
            Feature.OnIDCardInfoReceived(flag, number, name);
            Feature.ShowNewVerificatonPanel(flag, closable, number, name);
        }
        else if (!IsOpen)
        {
            Feature.OnBindFlagReceivd(flag);
            Feature.ShowNewVerificatonPanel(flag, closable, "", "");
        }
    }

    private protected static void OnChange(NetInterface net)
    {
        string device = net.UnpackText(1), account = net.UnpackText(1), name = net.UnpackText(1), number = net.UnpackText(1);
        // The time is the last field, so its presence shows that the texts before it were not cut
        // off.
        if (net.UnpackWhole(4) is not { } time) return;

        // Compares the device named in the notice with this one. Only a different device leads to
        // the message about the change.
        bool wasHere = device == pubInstance?.GetDeviceUniqueID();
        m_Logger.Info("换绑手机是否相同：{0}", wasHere ? "是" : "否");
        if (!wasHere) ChangeTipsController.Instance.SetChangePhoneMsg(account, name, number, string.Format(CultureInfo.InvariantCulture, "{0:yyyy-MM-dd HH:mm:ss}", SyncTime.StampToDateTime(time)));
    }
}
