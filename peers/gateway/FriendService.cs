/*
 * Runs a TCP server for friends beside the game server, and tells players over their game
 * connection how to reach it. When a role enters, its account's number is sent and the role
 * remembered; on request the client then gets the address and a token. On the friends' connection
 * Answer expects a handshake, then a login with that number and token, and only then serves beats,
 * lists and details. The roles and tokens link the two connections, and friends' packets are
 * answered inside Memory.Change.
 */
using System.Collections.Concurrent;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text.Json;

namespace Peers;

/// <summary>The friends' server, and the game server's part in finding it. All who have played here are each other's friends.</summary>
public sealed class FriendService : Service
{
    public const int Handshake = 0x700, LogIn = 0x701, Beat = 0x721, List = 0x840, Details = 0x841;
    const byte SubId = 11, AccountData = 12, Address = 43, AddressRequest = 46;
    const int ServerNumber = 1;
    const int Accepted = 0, WrongToken = 1, OldToken = 2;

    static readonly TimeSpan TokenLife = TimeSpan.FromMinutes(10);

    /// <summary>The role that each account has played last, by the account's number.</summary>
    Dictionary<int, int> _roles = null!;
    /// <summary>
    /// By the account's number, and not remembered beyond this service's life. An expired token
    /// stays until a new one replaces it, which lets Admit tell OldToken from WrongToken.
    /// </summary>
    readonly Dictionary<int, (string Text, DateTimeOffset Given)> _tokens = [];
    Entrance _entrance = null!;

    /// <summary>Gets each packet, opened, before it is answered.</summary>
    public event Action<FriendSession, byte[]>? Heard;

    /// <summary>It hears, and does not answer.</summary>
    public bool IsMute { get; set; }

    /// <summary>It cuts every connection.</summary>
    public bool IsDown { get => _entrance.IsDown; set => _entrance.IsDown = value; }

    public int Connections => _entrance.Clients;

    protected override void Start()
    {
        // Comes before the entrance, which accepts clients from its constructor on, and their
        // packets need the roles.
        _roles = Remember<Dictionary<int, int>>("friends");
        _entrance = new Entrance(Serve);
        Game.Entered += TellAccount;
        Game.Features.Add(SubId, TellAddress);
    }

    protected internal override void Stop() => _entrance.Dispose();

    /// <summary>
    /// Used as a set; the value means nothing. It is concurrent because Serve adds and removes
    /// sessions outside Memory.Change while IsBusy may be going through them.
    /// </summary>
    readonly ConcurrentDictionary<FriendSession, bool> _sessions = new();

    internal override bool IsBusy => _entrance.IsBusy || _sessions.Any(session => session.Key.IsBusy);

    async Task Serve(Socket socket)
    {
        var session = new FriendSession(socket);
        _sessions[session] = true;
        try
        {
            await session.Run(packet => Servers.Memory.Change(() => Answer(session, packet)));
        }
        finally
        {
            _sessions.TryRemove(session, out _);
        }
    }

    /// <summary>The id by which his friends know the player.</summary>
    public int IdOf(Session session) => Servers.Get<AccountService>().NumberOf(session.Account!.Name);

    void TellAccount(Session session)
    {
        // Overwrites the account's earlier role, so each account is one friend, shown with the
        // role it played last.
        _roles[IdOf(session)] = session.Role;
        session.Send(PacketWriter.Public(SubId, AccountData).Integer(IdOf(session), 4).LongText("B3", 1).LongText("S1", 1));
    }

    void TellAddress(Session session, PacketReader packet)
    {
        if (packet.Integer(1) != AddressRequest || session.Role == 0) return;

        // One that is still good stays: the client may be on its way with it.
        int id = IdOf(session);
        string token = _tokens.TryGetValue(id, out var known) && Now - known.Given < TokenLife ? known.Text : NewSecret();
        // Each request starts the token's life anew. One given at minute 0 and asked for again at
        // minute 9 keeps its text and is good until minute 19; asked for at minute 10, it is
        // replaced.
        _tokens[id] = (token, Now);
        session.Send(PacketWriter.Public(SubId, Address).LongText("127.0.0.1", 1).Integer(_entrance.Port, 4).LongText(token, 1).Integer(ServerNumber, 4));
    }

    string NewSecret() => Secret(RandomNumberGenerator.GetHexString(32));

    void Answer(FriendSession session, byte[] bytes)
    {
        Heard?.Invoke(session, bytes);
        if (IsMute) return;

        var packet = new PacketReader(bytes);
        int command = packet.Integer(2);
        PacketWriter answer = FriendSession.Packet(command);
        // The conditions keep the order of handshake, login and the rest. A packet that comes too
        // early, a second handshake or an unknown command matches no case and gets no answer.
        switch (command)
        {
            case Handshake when session.Cipher == null:
                string key = NewSecret();
                session.Send(answer.LongText(key, 2).Integer(0, 4));
                // Set only after the key has been passed to Send, since the client can decipher
                // nothing before it has the key.
                session.Cipher = new Wire.FriendCipher(key, isServer: true);
                break;
            case LogIn when session.Cipher != null:
                session.Send(answer.Integer(Admit(session, packet.Integer(4), packet.LongText(2)), 1));
                break;
            case Beat when session.Account != 0:
                session.Send(answer.Integer(packet.Integer(1), 1));
                break;
            case List when session.Account != 0:
                // The asker is left out: with accounts 5, 8 and 9 known, 8 gets the count 2, then
                // 5 and 9.
                int[] friends = [.. _roles.Keys.Where(id => id != session.Account)];
                session.Send(friends.Aggregate(answer.Integer(friends.Length, 2), (list, id) => list.Integer(id, 4)));
                break;
            case Details when session.Account != 0:
                // The ids are read from the packet only when the next line goes through them, so
                // this may be enumerated just once. Distinct is needed because ToDictionary throws
                // on a repeated key.
                IEnumerable<int> asked = Enumerable.Range(0, packet.Integer(2)).Select(_ => packet.Integer(4)).Distinct();
                // Ids without a remembered role are left out, as Describe looks each one up in
                // _roles.
                session.Send(answer.LongText(JsonSerializer.Serialize(asked.Where(_roles.ContainsKey).ToDictionary(id => id, Describe)), 2));
                break;
        }
    }

    int Admit(FriendSession session, int account, string token)
    {
        if (!_tokens.TryGetValue(account, out var known) || known.Text != token) return WrongToken;
        if (Now - known.Given >= TokenLife) return OldToken;

        // An account other than 0 is what opens beats, lists and details to this session. The
        // token is not used up, so it also serves for another login within its life.
        session.Account = account;
        return Accepted;
    }

    /// <summary>The custom state is the friend's role in this game.</summary>
    object Describe(int id) => new
    {
        icon = 0,    // the game chooses by the role
        icon_file = "",
        nick = Game.Accounts.Values.SelectMany(account => account.Roles).FirstOrDefault(role => role.Id == _roles[id])?.Name ?? "",
        remark = "",
        state = Game.Players.Any(player => player.Role == _roles[id]) ? 1 : 0,
        customstate = _roles[id],
        game_name = "B3",
    };
}
