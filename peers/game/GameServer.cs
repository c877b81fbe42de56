using System.Net;
using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>
/// The game server. Accounts and roles live in memory; an unknown account is made at its first login.
/// Some account names bring trouble, see <see cref="Trouble"/>.
/// </summary>
public sealed class GameServer : IPeer
{
    const byte PublicCommand = 209;

    readonly TcpListener _listener;
    readonly UdpEntrance _udpEntrance;
    readonly Lock _gate;    // guards what follows and all that packets change
    readonly List<Session> _sessions = [];

    public GameServer() : this(new Lock()) { }

    GameServer(Lock gate)
    {
        _gate = gate;
        (_listener, _udpEntrance) = Listen();
        _ = Accept();
    }

    /// <summary>On a port that is free for both.</summary>
    static (TcpListener, UdpEntrance) Listen()
    {
        while (true)
        {
            var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            try
            {
                return (listener, new UdpEntrance(((IPEndPoint)listener.LocalEndpoint).Port));
            }
            catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressAlreadyInUse)
            {
                listener.Dispose();
            }
        }
    }

    /// <summary>For TCP and UDP.</summary>
    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public IReadOnlyDictionary<string, string> Addresses => new Dictionary<string, string> { ["gameServer"] = $"127.0.0.1:{Port}" };

    /// <summary>Who answers a packet of the public command, by the byte behind the command. The reader stands behind both.</summary>
    public Dictionary<int, Action<Session, PacketReader>> Features { get; } = new()
    {
        [5] = SplitPackets.Handle,
        [66] = QuickLogin.Handle,
        [224] = Login.Handle,
    };

    internal Dictionary<string, Account> Accounts { get; } = [];

    /// <summary>Who may enter a role again without a password, by key.</summary>
    internal Dictionary<int, (Account Account, int Role)> QuickKeys { get; } = [];

    /// <summary>Who has been sent here by another server, by key.</summary>
    internal Dictionary<string, (Account Account, int Role)> Expected { get; } = [];

    GameServer? _neighbour;

    /// <summary>The server to which players can be sent on. It shares the lock, since accounts go over as they are.</summary>
    public GameServer Neighbour => _neighbour ??= new GameServer(_gate);

    /// <summary>The last one to connect comes last.</summary>
    public Session[] Sessions
    {
        get
        {
            lock (_gate) return [.. _sessions];
        }
    }

    async Task Accept()
    {
        while (true)
        {
            Socket socket;
            try
            {
                socket = await _listener.AcceptSocketAsync();
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return;    // disposed
            }
            var session = new Session(this, socket);
            lock (_gate) _sessions.Add(session);
            session.Start();
        }
    }

    internal void Leave(Session session)
    {
        lock (_gate) _sessions.Remove(session);
    }

    /// <param name="packet">Command first.</param>
    internal void Handle(Session session, ReadOnlyMemory<byte> packet)
    {
        var reader = new PacketReader(packet);
        int command = reader.Integer(1);
        if (command == Frame.Control) AnswerPing(session, reader);
        if (command != PublicCommand) return;

        int feature = reader.Integer(1);
        lock (_gate)
        {
            if (Features.TryGetValue(feature, out Action<Session, PacketReader>? handler)) handler(session, reader);
        }
    }

    static void AnswerPing(Session session, PacketReader ping)
    {
        if (ping.Integer(1) == Frame.Ping) session.Send(new PacketWriter(Frame.Control, Frame.Pong).Integer(ping.Integer(4), 4));
    }

    public void Dispose()
    {
        _listener.Dispose();
        _udpEntrance.Dispose();
        foreach (Session session in Sessions) session.Cut();
        _neighbour?.Dispose();
    }
}
