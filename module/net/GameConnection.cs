using Engine;
using VTPublic;
using VTPublic.ConfirmPanel;
using VTPublic.VTNet;
using VTPublic.XQ;
using VTPublic.XQ.CommonInteraction;

namespace Q7B3;

/// <summary>The connection to the game server, on which all features send. There is one at a time.</summary>
public static class GameConnection
{
    const int PublicCommand = 209;

    /// <summary>Milliseconds without an answer to pings, after which the connection counts as lost.</summary>
    const uint LongestSilence = 10_000;

    static NetClient? s_client;

    /// <summary>Who reads the packets of the game's own commands.</summary>
    public static Dictionary<int, Action<NetInterface>> Commands { get; } = [];

    /// <summary>Null while there is no connection.</summary>
    public static NetInterface? Net => NetClientMgr.Instance.GetNetInstance();

    /// <param name="lost">Runs when the server can't be reached or the connection ends later, but not after <see cref="Close"/>.</param>
    public static void Open(string host, int port, Action lost)
    {
        Close();
        ListenToServer();
        s_client = new SceneObject("GameConnection") { KeepOverLoads = true }.AddComponent<NetClient>();
        XQInterfaceMgr.Instance.SetNetInstance(s_client);
        var net = new VTNetClient();
        NetClientMgr.Instance.SetNetInstance(net);
        s_client.SetServerCommandHandler(command =>
        {
            if (command == PublicCommand) XQPublicProtocol.Instance.GS2CPublic(net);
            else if (Commands.TryGetValue(command, out Action<NetInterface>? handler)) handler(net);
        });
        s_client.SetConnectFailHandler(() => lost());
        s_client.SetDisconnectHandler(() => lost());
        NetClient.SetConfig(VNetObject.TConfigType.TIMEOUT_SES_PING, LongestSilence);
        s_client.Connect(host, port);
        s_client.SetPingInterval(1000);
    }

    /// <summary>What the server tells on its own reaches only features that have been used.</summary>
    static void ListenToServer()
    {
        FollowCamera(Scene.Active);
        Scene.Loaded += FollowCamera;
        NetGreyScreen.CreateInstance();
        NetConfirmPanelMgr.CreateInstance();
        NetCommonInteraction.CreateInstance();
    }

    static void FollowCamera(string scene) => Stage.KeepGrey(Scene.FindComponent<Camera>());

    public static bool IsConnected => NetClientMgr.Instance.GetNetInstance()?.IsConnected() == true;

    /// <summary>Milliseconds to the server and back; 0 before the first answer.</summary>
    public static int Latency
    {
        get
        {
            if (s_client == null || s_client.GetRttListBuffer() is not { } trips) return 0;

            int last = trips.Length > 0 ? trips.Buffer![trips.Length - 1] : 0;
            IntArrayBufferPool.Release(trips);
            return last;
        }
    }

    /// <summary>What was sent still arrives.</summary>
    public static void Close()
    {
        if (s_client == null) return;

        Scene.Loaded -= FollowCamera;
        s_client.ClearConnectFailHandler();
        s_client.ClearDisconnectHandler();
        s_client.Disconnect();
        EngineObject.Destroy(s_client.Owner);
        s_client = null;
        NetClientMgr.Instance.SetNetInstance(null);
    }
}
