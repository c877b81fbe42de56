/*
 * Gives roles new names, from within the game at the price offered or at the login when a role is
 * marked in Forced. MayEnter holds a forced role back and asks for the name. Both ways go through
 * Change, which reads, checks, stores and answers; afterwards OnRename takes the diamonds, while
 * the login's branch lifts the mark and goes on with the role.
 */
using System.Text;

namespace Peers;

/// <summary>Gives roles other names: the first time for nothing, later for diamonds, and by force before they may enter.</summary>
public sealed class RenameService : Service
{
    const byte SubId = 84, Ask = 1, Rename = 2, LoginRename = 4, Close = 6;
    const int Free = 1, ForDiamonds = 3, Price = 100;
    const int Refused = 0, Done = 1;
    internal const int Taken = 5;

    sealed class State
    {
        /// <summary>
        /// Role ids: those that have used their free change, and those that MayEnter holds back.
        /// </summary>
        public HashSet<int> Renamed = [], Forced = [];
    }

    State _state = null!;

    protected override void Start()
    {
        _state = Remember<State>("rename");
        Game.Features.Add(71, OnPacket);
        Game.Gates.Add(MayEnter);
        Game.Commands["forcerename"] = new("your role must take another name at its next login", (session, _) =>
        {
            Force(session.Role);
            return "log in again";
        });
    }

    public void Force(int role) => Servers.Memory.Change(() => _state.Forced.Add(role));

    bool MayEnter(Session session, Role role)
    {
        if (!_state.Forced.Contains(role.Id)) return true;

        session.Send(PacketWriter.Public(SubId, LoginRename).Integer(role.Id, 4).Bytes(Encoding.UTF8.GetBytes(role.Name)));
        return false;
    }

    (int Type, int Cost) OfferFor(int role) => _state.Renamed.Contains(role) ? (ForDiamonds, Price) : (Free, 0);

    void OnPacket(Session session, PacketReader packet)
    {
        switch (packet.Integer(1))
        {
            case Ask when session.Role != 0:
                (int type, int cost) = OfferFor(session.Role);
                session.Send(PacketWriter.Public(SubId, Ask).Integer(type, 1).Integer(cost, 2));
                break;
            case Rename:
                // Type and cost are read here, in this order, because Change expects the packet to
                // stand right behind them.
                OnRename(session, (packet.Integer(1), packet.Integer(2)), packet);
                break;
            case LoginRename:
                int role = packet.Integer(4);
                if (!Change(session, role, packet, _state.Forced.Contains(role))) break;

                // Lifted before the login goes on, as MayEnter refuses the role while it is
                // marked.
                _state.Forced.Remove(role);
                Login.OnRole(session, role);
                break;
            case Close:
                session.Send(PacketWriter.Public(SubId, Close));
                break;
        }
    }

    void OnRename(Session session, (int Type, int Cost) accepted, PacketReader packet)
    {
        ShopService shop = Servers.Get<ShopService>();
        // The client sends back the offer it accepted, and it must still be the current one: (1,
        // 0) fits once, then only (3, 100). Diamonds are counted before the change and taken only
        // after it has succeeded.
        if (!Change(session, session.Role, packet, accepted == OfferFor(session.Role) && shop.GemsOf(session.Role) >= accepted.Cost)) return;

        _state.Renamed.Add(session.Role);
        shop.AddGems(session.Role, -accepted.Cost);
    }

    /// <summary>Reads the name, which ends the packet, and answers.</summary>
    bool Change(Session session, int role, PacketReader packet, bool allowed)
    {
        // Has no effect here, but must be read so that the name starts at the right place.
        packet.Integer(1);      // 1 at the login
        string name = packet.Text(packet.Left);
        List<Role> own = session.Account?.Roles ?? [];
        // Only roles of the session's own account are found. For others, or without an account,
        // the place is -1 and the change is refused.
        int place = own.FindIndex(known => known.Id == role);
        int result = !allowed || place < 0 || !Role.CanBeCalled(name) ? Refused
            : IsTaken(Game, name) ? Taken
            : Done;
        if (result == Done) own[place] = own[place] with { Name = name };
        Answer(session, result);
        return result == Done;
    }

    /// <summary>
    /// Compares exactly and over all accounts, the role itself included, so its present name counts
    /// as taken.
    /// </summary>
    internal static bool IsTaken(GameServer game, string name) => game.Accounts.Values.Any(account => account.Roles.Exists(other => other.Name == name));

    /// <summary>Also to whoever wants to give a taken name to a new role: the login has no word for it.</summary>
    internal static void Answer(Session session, int result) => session.Send(PacketWriter.Public(SubId, Rename).Integer(result, 1));
}
