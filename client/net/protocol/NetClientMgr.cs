namespace VTPublic.XQ;

/// <summary>The one game connection that all features send on. They fetch it again each time: it may change.</summary>
public class NetClientMgr : Singleton<NetClientMgr>
{
    NetInterface? netInstance;

    public NetInterface? GetNetInstance() => netInstance;

    public void SetNetInstance(NetInterface? netInstance) => this.netInstance = netInstance;
}
