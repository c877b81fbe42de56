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

    static NetClient? _client;

    /// <summary>Who reads the packets of the game's own commands. <c>Add</c> finds out if a number is taken already.</summary>
    public static Dictionary<int, Action<NetInterface>> Commands { get; } = [];

    /// <summary>Null while there is no connection.</summary>
    public static NetInterface? Net => NetClientMgr.Instance.GetNetInstance();

    /// <param name="lost">Runs when the server can't be reached or the connection ends later, but not after <see cref="Close"/>.</param>
    public static void Open(string host, int port, Action lost)
    {
        Close();
        ListenToServer();
        _client = new SceneObject("GameConnection") { KeepOverLoads = true }.AddComponent<NetClient>();
        XQInterfaceMgr.Instance.SetNetInstance(_client);
        var net = new VTNetClient();
        NetClientMgr.Instance.SetNetInstance(net);
        _client.SetServerCommandHandler(command =>
        {
            if (command == PublicCommand) XQPublicProtocol.Instance.GS2CPublic(net);
            else if (Commands.TryGetValue(command, out Action<NetInterface>? handler)) handler(net);
        });
        _client.SetConnectFailHandler(() => lost());
        _client.SetDisconnectHandler(() => lost());
        NetClient.SetConfig(VNetObject.TConfigType.TIMEOUT_SES_PING, LongestSilence);
        _client.Connect(host, port);
        _client.SetPingInterval(1000);
    }

    /// <summary>What the server tells on its own reaches only features that have been used.</summary>
    static void ListenToServer()
    {
        Stage.KeepGrey();
        Scene.Loaded += OnScene;
        NetGreyScreen.CreateInstance();
        NetConfirmPanelMgr.CreateInstance();
        NetCommonInteraction.CreateInstance();
    }

    static void OnScene(string scene) => Stage.KeepGrey();

    public static bool IsConnected => NetClientMgr.Instance.GetNetInstance()?.IsConnected() == true;

    /// <summary>Milliseconds to the server and back; 0 before the first answer.</summary>
    public static int Latency
    {
        get
        {
            if (_client == null || _client.GetRttListBuffer() is not { } trips) return 0;

            int last = trips.Length > 0 ? trips.Buffer![trips.Length - 1] : 0;
            IntArrayBufferPool.Release(trips);
            return last;
        }
    }

    /// <summary>What was sent still arrives.</summary>
    public static void Close()
    {
        if (_client == null) return;

        Scene.Loaded -= OnScene;
        _client.ClearConnectFailHandler();
        _client.ClearDisconnectHandler();
        _client.Disconnect();
        EngineObject.Destroy(_client.Owner);
        _client = null;
        NetClientMgr.Instance.SetNetInstance(null);
    }
}
