using Engine;

namespace VTPublic.VTNet;

/// <summary>
/// One connection to a server. Its handlers run in its frame step, one packet after the other. Once it has ended it stays
/// so: to connect again, make a new one.
/// </summary>
public partial class NetClient : Component
{
    public delegate void ServerCommandHandler(int cmd);
    public delegate void ConnectFailHandler();
    public delegate void DisconnectHandler();

    VNetObject? netObj;
    bool bConnected;
    ServerCommandHandler? onCommand;
    ConnectFailHandler? onConnectFail;
    DisconnectHandler? onDisconnect;
    int m_TempRet;
    Reachability m_NetTypeCache;

    /// <summary>Adds a handler. It gets the command of each packet and reads the fields before it returns.</summary>
    public void SetServerCommandHandler(ServerCommandHandler handler) => onCommand += handler;

    public void SetConnectFailHandler(ConnectFailHandler handler) => onConnectFail += handler;

    /// <summary>Adds a handler for any end but a failed connect, <see cref="Disconnect"/> included.</summary>
    public void SetDisconnectHandler(DisconnectHandler handler) => onDisconnect += handler;

    public void ClearServerCommandHandler() => onCommand = null;

    public void ClearConnectFailHandler() => onConnectFail = null;

    public void ClearDisconnectHandler() => onDisconnect = null;

    /// <summary>Holds for the coming connect.</summary>
    public void SetProxy(string addr, int port) => netObj?.SetProxy(addr, (ushort)port);

    public void Connect(string ip, int port) => ConnectTcp(ip, (ushort)port);

    public void ConnectTcp(string ip, ushort port) => netObj?.ConnectTcp(ip, port);

    public void ConnectUdp(string ip, ushort port) => netObj?.ConnectUdp(ip, port);

    public bool IsConnected() => bConnected;

    public void Disconnect()
    {
        if (netObj != null) DestroyNetClient();
    }

    protected override void OnCreated() => netObj = new VNetObject();

    protected override void OnFrame()
    {
        if (netObj == null) return;

        netObj.Process();
        int state = netObj.IsConnected();
        if (state != m_TempRet)
        {
            EngineLog.LogWarningFormat("[NetClient] ret:{0}", state);
            m_TempRet = state;
        }

        if (NetworkChanged())
        {
            EngineLog.LogWarning("[NetClient]切网重置网络");
            End();
            onDisconnect?.Invoke();
            return;
        }

        switch (state)
        {
            case 1:
                bConnected = true;
                PumpCommands();
                break;
            case -1:
                End();
                onConnectFail?.Invoke();
                break;
            case -2:
                End();
                onDisconnect?.Invoke();
                break;
        }
    }

    /// <summary>From one network to another or to none, which leaves the old connection dead without telling it.</summary>
    bool NetworkChanged()
    {
        Reachability before = m_NetTypeCache;
        m_NetTypeCache = Device.Facts.Reachability;
        return before != Reachability.None && before != m_NetTypeCache;
    }

    void PumpCommands()
    {
        while (netObj != null && netObj.RecvPacket() is > 0 and int cmd) onCommand?.Invoke(cmd);
    }

    /// <summary>Comes before the handlers, so that they find the connection closed.</summary>
    void End()
    {
        netObj?.Destroy();
        netObj = null;
        bConnected = false;
    }

    void DestroyNetClient()
    {
        if (netObj == null) return;

        End();
        Owner.Active = false;
        onDisconnect?.Invoke();
    }

    protected override void OnQuit() => DestroyNetClient();

    protected override void OnDestroyed() => DestroyNetClient();
}
