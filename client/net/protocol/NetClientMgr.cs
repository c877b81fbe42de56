namespace VTPublic.XQ;

/// <summary>The one game connection that all features send on. They fetch it again each time: it may change.</summary>
public class NetClientMgr : Singleton<NetClientMgr>
{
    NetInterface? netInstance;

    public NetInterface? GetNetInstance() => netInstance;

    public void SetNetInstance(NetInterface? netInstance) => this.netInstance = netInstance;

    /// <summary>For a request that gets no answer. One could still come and be taken for the next request's, since answers don't say which one they mean; so the connection ends.</summary>
    /// <param name="line">Where the request went out. It may have ended by itself since.</param>
    public void GiveUp(NetInterface? line)
    {
        if (line != null && line == netInstance && line.IsConnected()) line.Disconnect();
    }

    /// <summary>Begins a packet of the public command. Null, and nothing is begun, while there is no connection.</summary>
    public NetInterface? BeginPublic(int subId, int operation)
    {
        const int PublicCommand = 209;
        if (netInstance?.IsConnected() != true) return null;

        netInstance.PacketPrepare(PublicCommand);
        netInstance.PacketAddI(subId, 1);
        netInstance.PacketAddI(operation, 1);
        return netInstance;
    }
}
