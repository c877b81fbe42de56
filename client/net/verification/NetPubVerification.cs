/*
 * Speaks the newer real-name protocol: it sends the request and the form, and sorts the notices to
 * the shared methods of IdentityWire. Init registers for the notices in any case, but gives
 * VerificationMgr its send methods only when the old protocol is not chosen. Since NetVerification
 * tests the same switch the other way round, just one of the two does the sending.
 */
namespace VTPublic.XQ.NetVerification;

/// <summary>The newer protocol of the real name.</summary>
public class NetPubVerification : IdentityWire<NetPubVerification>
{
    public const int C2GS_SUB_IDENTITY_AUTH = 75;

    public override void Init()
    {
        XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_SUB_NEWIDENTITY_AUTH, GS2CVerification);
        // Read once, here: isUseOldProtocol must be set before Init, as a later change does not
        // rebind the send methods.
        if (Feature.isUseOldProtocol) return;

        Feature.SetRequestVerificationInfoDelegate(C2SRequestVerificationInfo);
        Feature.NewIdentityInfoForYHAccount = C2SSetIdentityInfoForYHAccount;
    }

    public void C2SRequestVerificationInfo() => Request(C2GS_SUB_IDENTITY_AUTH);

    public void C2SSetIdentityInfoForYHAccount(int type, int area, string idNumber, string name, string account, int platform)
    {
        WireText number = new("ID number", idNumber, 2), realName = new("real name", name, 2), owner = new("account", account, 2);
        // The three texts are checked together before BeginPublic, so one that is too long leaves
        // no packet half written.
        if (!WireText.Fit(number, realName, owner) || NetClientMgr.Instance.BeginPublic(C2GS_SUB_IDENTITY_AUTH, 2) is not { } net) return;

        net.PacketAddI(type, 1);
        net.PacketAddI(area, 1);
        net.PacketAddText(number);
        net.PacketAddText(realName);
        net.PacketAddText(owner);
        net.PacketAddI(platform, 1);
        net.PacketSend();
    }

    public void GS2CVerification(NetInterface net)
    {
        // The numbers hold for this protocol only. Identity is 1 here and 2 in the older one, so a
        // case must not be copied across.
        switch (net.UnpackInt(1))
        {
            case 1: OnIdentity(net); break;
            case 2: OnBindFlag(net); break;
            case 3: OnMask(net); break;
            case 4: OnTip(net); break;
            case 5: OnRegionRow(net); break;
            // The result has four bytes here and two in the older protocol.
            case 6: OnResult(net, width: 4); break;
            // This notice carries no byte for closing, so the panel is opened as not closable.
            case 7: OnNewIdentity(net, closable: false); break;
            case 8: OnChange(net); break;
        }
    }
}
