/*
 * Takes the grey status from a server message, once Init has registered the handler, and stores it
 * in GreyScreenMgr before calling SetGreyScreen, which reads it there.
 */
using VTPublic.XQ;

namespace VTPublic;

/// <summary>The game server switches the grey screen.</summary>
public class NetGreyScreen : Singleton<NetGreyScreen>
{
    readonly PubLog m_Logger = new("greyscreen");
    int igreyStatus;

    public override void Init() => XQPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_GREYSCREEN, GS2CGreyScreen);

    void GS2CGreyScreen(NetInterface netObj)
    {
        igreyStatus = netObj.UnpackInt(1);
        m_Logger.Info("获取灰屏状态：" + igreyStatus);
        GreyScreenMgr.IgreyStatus = igreyStatus;
        GreyScreenMgr.Instance.SetGreyScreen();
    }
}
