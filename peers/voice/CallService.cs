/*
 * Keeps the voice channels in memory and answers the clients' packets about them. OnPacket finds
 * the channel and the member that a packet means, then admits, refuses, removes or informs. Admit
 * hands out the password with which the client signs in at the relay, and the relay asks
 * IsGranted, so membership has to come before the sign-in. Leave and End take members out again
 * and cut their relay lines. The relay asks from tasks of its own, so its question goes through
 * Servers.Memory.Change.
 */
using System.Security.Cryptography;
using Wire;

namespace Peers;

/// <summary>
/// Grants voice channels, and tells their members of each other. All who play are one team, with one channel; a friends' channel
/// takes only those who were invited, and ends when anybody leaves it or declines.
/// </summary>
public sealed class CallService : Service
{
    /// <summary>The game's own command, with the id of the friend who shall be invited to the sender's channel.</summary>
    public const byte InviteCommand = 125;

    public const int GameServerId = 1337, Sid = 3;

    const byte Asked = 69, Told = 82, Team = 1, Friends = 3;

    /// <summary>Why somebody leaves: he has not even come.</summary>
    const int Declined = 10;

    enum Message : byte { Enter = 1, Invitation, Added, Removed, Ended, Restarted, Reconnect, States, Members, ServerId, Result = 100 }

    enum Result { Failed = 1, NoTeam = 3, NoChannel = 5, NotInChannel = 6, TooMany = 75, TooOften = 99 }

    /// <param name="Password">Each has his own, so that none can sign in as another.</param>
    sealed record Member(Session Session, Role Role, string Password)
    {
        internal int AudioStatus { get; set; }
    }

    sealed record Channel(int Type, int Id)
    {
        /// <summary>
        /// In order of entry: the first is the one who opened the channel, and Invite and OnPacket
        /// take him for the caller.
        /// </summary>
        internal List<Member> Members { get; } = [];
        /// <summary>
        /// Role ids of those who have neither entered nor declined yet.
        /// </summary>
        internal HashSet<int> Invited { get; } = [];
    }

    /// <summary>
    /// How long a caller must wait after a friend has declined: 59 seconds later Invite still
    /// answers TooOften, after 60 it goes on.
    /// </summary>
    static readonly TimeSpan Peace = TimeSpan.FromMinutes(1);

    /// <summary>When a friend has declined a caller's invitation.</summary>
    readonly Dictionary<(int Caller, int Friend), DateTimeOffset> _declined = [];

    readonly List<Channel> _channels = [];
    /// <summary>
    /// Raised before use, so the first channel gets 7 and none has the id 0.
    /// </summary>
    int _lastId = 6;

    public AudioRelay Relay { get; private set; } = null!;

    protected override void Start()
    {
        Relay = new AudioRelay(ticket => Servers.Memory.Change(() => IsGranted(ticket)));
        Game.Features.Add(Asked, OnPacket);
        Game.GameCommands.Add(InviteCommand, (session, packet) => Invite(session, packet.Integer(4)));
        Game.Left += Leave;
        Game.Commands["relay"] = new("restart|bad|good: the audio relay", (_, words) =>
        {
            // A restart leaves the state of the network as it is; any words but "restart" and
            // "bad" make it good. The fixed seed makes each bad network draw the same chances.
            if (words is ["restart"]) RestartRelay();
            else Relay.Trouble = words is ["bad"] ? new BadNetwork(1) : null;
            return Relay.Trouble == null ? "the network is good" : "the network is bad";
        });
    }

    protected internal override void Stop() => Relay.Dispose();

    /// <summary>
    /// The password must be the one that Admit gave to this very role in this channel. Once he has
    /// left or the channel has ended, nothing matches and the ticket fails.
    /// </summary>
    bool IsGranted(RelayTicket ticket) => ticket is { Sid: Sid, GameServer: GameServerId }
        && _channels.Exists(channel => channel.Id == ticket.Channel && channel.Members.Exists(member => member.Role.Id == ticket.User && member.Password == ticket.Password));

    public void RestartRelay()
    {
        // The members and their passwords remain, so the grants they hold are still good for
        // signing in again.
        Relay.DropAll();
        foreach (Channel channel in _channels) TellAll(channel, About(channel, Message.Restarted));
    }

    void OnPacket(Session session, PacketReader packet)
    {
        const int New = 1, Enter = 2, LeaveIt = 3, AudioStatus = 4, LineState = 5, ServerId = 10;

        if (session.Account?.Roles.Find(role => role.Id == session.Role) is not { } role) return;

        // New and ServerId carry no id, so none is read from the packet.
        int asked = packet.Integer(1), type = packet.Integer(1), id = asked is New or ServerId ? 0 : packet.Integer(4);
        // New finds the team's channel whatever its id. For friends it looks for id 0, which no
        // channel has, so a new one is opened.
        Channel? channel = _channels.Find(channel => channel.Type == type && (channel.Id == id || asked == New && type == Team));
        Member? member = channel?.Members.Find(member => member.Session == session);
        // The order of the cases matters: the first that fits wins, and the later ones rely on
        // what the earlier have sorted out.
        switch (asked)
        {
            case ServerId: session.Send(Begin(Message.ServerId).Integer(GameServerId, 4)); break;
            case New when type is not (Team or Friends): Refuse(session, Result.NoTeam); break;
            // Whoever is in another channel must leave it first. Somebody who enters his own
            // channel again passes, and Admit repeats his grant.
            case New or Enter when member == null && ChannelOf(session) != null: Refuse(session, Result.TooMany); break;
            case New: Admit(channel ?? Open(type), session, role); break;
            // Remove both tests the invitation and uses it up. It stands last, so it is not tried
            // for the team or for a member.
            case Enter when channel != null && (type == Team || member != null || channel.Invited.Remove(role.Id)): Admit(channel, session, role); break;
            case Enter: Refuse(session, Result.NoChannel); break;
            case LeaveIt when member != null: Leave(session); break;
            // An invited friend turns the channel down. He is no longer in Invited when End runs,
            // so he is not told of the end that he caused.
            case LeaveIt when channel != null && channel.Invited.Remove(role.Id):
                if (packet.Integer(1) == Declined) _declined[(channel.Members[0].Role.Id, role.Id)] = Now;
                End(channel);
                break;
            case LeaveIt: break;    // it has just ended
            case AudioStatus when member != null:
                member.AudioStatus = packet.Integer(1);
                TellMembers(channel!);
                break;
            case LineState when member != null: OnLineState(channel!, member, packet.Integer(1)); break;
            default: Refuse(session, Result.NotInChannel); break;
        }
    }

    Channel? ChannelOf(Session session) => _channels.Find(channel => channel.Members.Exists(member => member.Session == session));

    Channel Open(int type)
    {
        _channels.Add(new Channel(type, ++_lastId));
        return _channels[^1];
    }

    void Admit(Channel channel, Session session, Role role)
    {
        Member? member = channel.Members.Find(member => member.Session == session);
        if (member == null)
        {
            // Sent before he is added, so only the others hear of the newcomer; he finds
            // everybody, himself included, in his grant.
            TellAll(channel, About(channel, Message.Added).Integer(role.Id, 4).LongText(role.Name, 1));
            channel.Members.Add(member = new Member(session, role, Secret(RandomNumberGenerator.GetHexString(24))));
        }

        // The number of members comes before their entries, so the newcomer must already be in the
        // list here.
        PacketWriter grant = About(channel, Message.Enter).Integer(Sid, 4).LongText(member.Password, 1)
            .Integer(1, 1).LongText("127.0.0.1", 1).Integer(Relay.TcpPort, 2).Integer(Relay.UdpPort, 2).Integer(channel.Members.Count, 2);
        foreach (Member other in channel.Members) grant.Integer(other.Role.Id, 4).LongText(other.Role.Name, 1);
        session.Send(grant);
    }

    void Invite(Session session, int friendId)
    {
        // Each test assumes that those before it have passed. A friend who is already invited gets
        // no second message, since Add then returns false, and the caller gets no refusal.
        if (ChannelOf(session) is not { Type: Friends } channel) Refuse(session, Result.NotInChannel);
        else if (_declined.TryGetValue((session.Role, friendId), out DateTimeOffset then) && Now - then < Peace) Refuse(session, Result.TooOften);
        else if (Game.Players.FirstOrDefault(player => player.Role == friendId) is not { } friend || ChannelOf(friend) != null) Refuse(session, Result.Failed);
        else if (channel.Invited.Add(friendId)) friend.Send(About(channel, Message.Invitation).LongText(channel.Members[0].Role.Name, 1));
    }

    /// <param name="state">0 when his line to the relay stands.</param>
    static void OnLineState(Channel channel, Member member, int state)
    {
        // Everybody in the channel learns the state, the member himself too; only he is asked to
        // reconnect, and only for a state other than 0.
        TellAll(channel, About(channel, Message.States).Integer(1, 2).Integer(member.Role.Id, 4).Integer(state, 1));
        if (state != 0) member.Session.Send(About(channel, Message.Reconnect));
    }

    static void TellMembers(Channel channel)
    {
        PacketWriter list = About(channel, Message.Members).Integer(channel.Members.Count, 2);
        foreach (Member member in channel.Members) list.Integer(member.Role.Id, 4).LongText(member.Role.Name, 1).Integer(member.AudioStatus, 1);
        TellAll(channel, list);
    }

    void Leave(Session session)
    {
        if (ChannelOf(session) is not { } channel) return;

        Member gone = channel.Members.Find(member => member.Session == session)!;
        // Taken out before the others are told, so he gets no Removed message himself.
        channel.Members.Remove(gone);
        Relay.Drop(channel.Id, gone.Role.Id);
        TellAll(channel, About(channel, Message.Removed).Integer(gone.Role.Id, 4).LongText(gone.Role.Name, 1));
        // A friends' channel ends with the first who leaves, the team's only with the last.
        if (channel.Type == Friends || channel.Members.Count == 0) End(channel);
    }

    void End(Channel channel)
    {
        // Taken out first, so that IsGranted refuses its tickets from here on; the object still
        // holds the members to be told and dropped.
        _channels.Remove(channel);
        TellAll(channel, About(channel, Message.Ended));
        foreach (Member member in channel.Members) Relay.Drop(channel.Id, member.Role.Id);
        // Those who have not answered their invitation learn that it is void, as far as they are
        // among the players.
        foreach (Session invited in Game.Players.Where(player => channel.Invited.Contains(player.Role))) invited.Send(About(channel, Message.Ended));
    }

    static PacketWriter Begin(Message message) => PacketWriter.Public(Told, (byte)message);

    /// <summary>
    /// Type in one byte, then id in four: the same order in which OnPacket reads them.
    /// </summary>
    static PacketWriter About(Channel channel, Message message) => Begin(message).Integer(channel.Type, 1).Integer(channel.Id, 4);

    static void Refuse(Session session, Result result) => session.Send(Begin(Message.Result).Integer((int)result, 1));

    static void TellAll(Channel channel, PacketWriter message)
    {
        foreach (Member member in channel.Members) member.Session.Send(message);
    }
}
