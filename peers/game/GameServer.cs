using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>
/// The game server. It knows the login; all else is added by the services. Some account names bring trouble, see <see cref="Trouble"/>.
/// </summary>
public sealed class GameServer : IDisposable
{
    public const byte PublicCommand = 209;

    readonly Entrance _entrance;
    readonly UdpEntrance _udpEntrance;
    readonly Memory _memory;    // its lock guards what follows and all that packets change
    readonly List<Session> _sessions = [];
    readonly GameServer _first;

    /// <summary>One that forgets all when it ends.</summary>
    public GameServer() : this(new Memory(null)) { }

    internal GameServer(Memory memory, GameServer? first = null)
    {
        (_memory, _first) = (memory, first ?? this);
        Accounts = memory.Of<Dictionary<string, Account>>("accounts");
        (_entrance, _udpEntrance) = Listen();
    }

    /// <summary>On a port that is free for both.</summary>
    (Entrance, UdpEntrance) Listen()
    {
        while (true)
        {
            var entrance = new Entrance(Serve);
            try
            {
                return (entrance, new UdpEntrance(entrance.Port));
            }
            catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressAlreadyInUse)
            {
                entrance.Dispose();
            }
        }
    }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>For TCP and UDP.</summary>
    public int Port => _entrance.Port;

    public string Address => $"127.0.0.1:{Port}";

    /// <summary>
    /// Who answers a packet of the public command, by the byte behind the command. The reader stands behind both. Services
    /// <c>Add</c> theirs, which finds out if a number is taken.
    /// </summary>
    public Dictionary<int, Action<Session, PacketReader>> Features { get; } = new()
    {
        [5] = SplitPackets.Handle,
        [66] = QuickLogin.Handle,
        [224] = Login.Handle,
    };

    /// <summary>Who answers the game's own commands, such as those of its chat. The reader stands behind the command.</summary>
    public Dictionary<int, Action<Session, PacketReader>> GameCommands { get; } = [];

    /// <summary>What "$name" in the game's console does.</summary>
    public SortedDictionary<string, ConsoleCommand> Commands { get; } = new(StringComparer.Ordinal);

    /// <summary>Whether the gateway's token in the answer to the hello is good.</summary>
    public Func<string, bool> TakesToken { get => _first == this ? field : _first.TakesToken; set; } = _ => true;

    /// <summary>A client has answered the hello. What is sent now reaches it before it signs in.</summary>
    public event Action<Session>? Greeted;

    /// <summary>Whether an account that is not known is made at its first login.</summary>
    public Func<string, bool> MayJoin { get => _first == this ? field : _first.MayJoin; set; } = _ => true;

    /// <summary>Each may keep an account out although its password is right, and tells the client why.</summary>
    public List<Func<Session, Account, bool>> AccountGates { get; } = [];

    /// <summary>An account has logged in. What is sent now reaches it before its roles.</summary>
    public event Action<Session>? SignedIn;

    internal void SignIn(Session session) => _first.SignedIn?.Invoke(session);

    /// <summary>Each may keep a chosen role from entering. It tells the client why, and calls <see cref="Login.OnRole"/> when that is settled.</summary>
    public List<Func<Session, Role, bool>> Gates { get; } = [];

    /// <summary>A role has entered the game, also again after a lost line.</summary>
    public event Action<Session>? Entered;

    /// <summary>A connection has ended, with or without a role.</summary>
    public event Action<Session>? Left;

    /// <summary>Gets each packet but pings, before it is answered.</summary>
    public event Action<Session, byte[]>? Heard;

    /// <summary>Names the packets of clients that get lost, to see how the game takes it.</summary>
    public Func<Session, byte[], bool>? Ignore { get; set; }

    /// <summary>The same for the server's own.</summary>
    public Func<Session, byte[], bool>? Withhold { get; set; }

    public Dictionary<string, Account> Accounts { get; }

    /// <summary>Who may enter a role again without a password, by key.</summary>
    internal Dictionary<int, (Account Account, int Role)> QuickKeys { get; } = [];

    /// <summary>Who has been sent here by another server, by key.</summary>
    internal Dictionary<string, (Account Account, int Role)> Expected { get; } = [];

    GameServer? _neighbour;

    /// <summary>The server to which players can be sent on. It has the same accounts and features.</summary>
    public GameServer Neighbour => _neighbour ??= new GameServer(_memory, _first) { Clock = Clock };

    /// <summary>The last one to connect comes last.</summary>
    public Session[] Sessions
    {
        get
        {
            lock (_memory.Gate) return [.. _sessions];
        }
    }

    /// <summary>The sessions in which a role plays, here and at the neighbour.</summary>
    public IEnumerable<Session> Players => Sessions.Where(session => session.Role != 0).Concat(_neighbour?.Players ?? []);

    /// <summary>The sessions in which a role of the account plays, on whichever server.</summary>
    internal Session[] PlayersOf(Account account) => [.. _first.Players.Where(session => session.Account == account)];

    internal bool IsBusy => _entrance.IsBusy || Array.Exists(Sessions, session => session.IsBusy) || _neighbour?.IsBusy == true;

    /// <summary>Takes over a connection that has come in by any port, until it ends.</summary>
    internal Task Serve(Socket socket)
    {
        var session = new Session(this, socket);
        lock (_memory.Gate)
        {
            if (_ended) return Task.CompletedTask;    // the gateway's lines outlive it

            _sessions.Add(session);
        }
        return session.Start();
    }

    internal void Greet(Session session) => _first.Greeted?.Invoke(session);

    internal void Enter(Session session) => _first.Entered?.Invoke(session);

    internal void Leave(Session session) => _memory.Change(() =>
    {
        _sessions.Remove(session);
        _first.Left?.Invoke(session);
    });

    internal bool Withholds(Session session, byte[] packet) => _first.Withhold?.Invoke(session, packet) == true;

    /// <param name="packet">Command first.</param>
    internal void Handle(Session session, ReadOnlyMemory<byte> packet)
    {
        var reader = new PacketReader(packet);
        int command = reader.Integer(1);
        if (command == Frame.Control) AnswerPing(session, reader);
        else _memory.Change(() => _first.Answer(session, packet.ToArray(), command, reader));
    }

    void Answer(Session session, byte[] packet, int command, PacketReader reader)
    {
        Heard?.Invoke(session, packet);
        if (Ignore?.Invoke(session, packet) == true) return;

        var handler = command == PublicCommand ? Features.GetValueOrDefault(reader.Integer(1)) : GameCommands.GetValueOrDefault(command);
        handler?.Invoke(session, reader);
    }

    static void AnswerPing(Session session, PacketReader ping)
    {
        if (ping.Integer(1) == Frame.Ping) session.Send(new PacketWriter(Frame.Control, Frame.Pong).Integer(ping.Integer(4), 4));
    }

    bool _ended;

    public void Dispose()
    {
        lock (_memory.Gate) _ended = true;
        _entrance.Dispose();
        _udpEntrance.Dispose();
        foreach (Session session in Sessions) session.Cut();
        _neighbour?.Dispose();
    }
}
