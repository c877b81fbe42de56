/*
 * Takes a connection through login by a dialogue of numbered packets. SayHello sends the seed, and
 * Handle dispatches what the client sends: hello, account, creation and choice of a role. Enter is
 * the common end, reached from OnRole, from OnArrival with a key that another server left here,
 * and from QuickLogin; it sets the session's Account and Role. A gate that returns false stops the
 * login without an answer from here, and QueueService calls OnRole again later.
 */
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Peers;

/// <summary>From the hello to the role that plays. The server speaks first.</summary>
static class Login
{
    const int WrongPassword = 1, InUse = 2, CreationFailed = 6, UnknownAccount = 23, Expired = 24, WrongRole = 28, WrongToken = 100;

    static PacketWriter Answer(byte kind) => PacketWriter.Public(224, kind);

    internal static void SayHello(Session session) => session.Send(Answer(1).Integer(session.Seed, 4));

    internal static void Handle(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1);
        switch (kind)
        {
            case 1: OnHelloAnswer(session, packet); break;
            case 2: OnAccount(session, packet); break;
            case 3: SendRole(session, packet.Integer(4)); break;
            case 4: AddRole(session, packet.LongText(2)); break;
            case 5: OnRole(session, packet.Integer(4)); break;
            case 6: OnArrival(session, packet); break;
            case 7: session.Close(); break;
        }
    }

    static void OnHelloAnswer(Session session, PacketReader packet)
    {
        int answer = packet.Integer(4);
        string token = packet.LongText(1);
        // The seed is the one that SayHello sent, so the expected answer is computed afresh and
        // not stored.
        if (answer != HelloAnswer.For(session.Seed))
        {
            Refuse(session, Expired);
            return;
        }
        if (!session.Server.TakesToken(token))
        {
            Refuse(session, WrongToken);
            return;
        }
        session.Server.Greet(session);
        session.Send(Answer(2).Integer(0, 4).Integer(0, 2));
    }

    static void OnAccount(Session session, PacketReader packet)
    {
        string name = packet.Text(53);
        byte[] password = packet.Bytes(22).ToArray();
        // A flag other than 1 means a plain password, which Digest brings to the 22-byte form used
        // for the comparison.
        if (packet.Integer(1) != 1) password = Digest(password);
        // the rest tells versions and the device

        var accounts = session.Server.Accounts;
        // An unknown name that MayJoin accepts gets an account with the password just sent, so the
        // check below passes. Otherwise account stays null, and the refusal is UnknownAccount.
        if (!accounts.TryGetValue(name, out Account? account) && session.Server.MayJoin(name)) accounts[name] = account = new Account(name, password);
        if (account?.IssuedPasswords.Append(account.Password).Any(known => known.AsSpan().SequenceEqual(password)) != true)
        {
            Refuse(session, account == null ? UnknownAccount : WrongPassword);
            return;
        }
        if (!session.Server.AccountGates.TrueForAll(lets => lets(session, account))) return;

        // Trouble.OnLogin reads the account from the session, so this must come first.
        session.Account = account;
        if (Trouble.OnLogin(session)) return;

        session.Server.SignIn(session);
        SendRoles(session);
    }

    /// <summary>The MD5 of a plain password with the halves of each byte swapped, as the other form of the field has it.</summary>
    internal static byte[] Digest(byte[] password)
    {
        byte[] digest = MD5.HashData(password.AsSpan().TrimEnd((byte)0));
        // Swaps the two hex digits: 0x1F becomes 0xF1.
        for (int i = 0; i < digest.Length; i++) digest[i] = byte.RotateLeft(digest[i], 4);
        // Zeros fill the 16 bytes of the MD5 up to the 22 of the packet's field, since passwords
        // are compared over their whole length.
        Array.Resize(ref digest, 22);
        return digest;
    }

    static void SendRoles(Session session)
    {
        List<Role> roles = session.Account!.Roles;
        PacketWriter list = Answer(3).Integer(roles.Count, 1);
        foreach (Role role in roles) list.Integer(role.Id, 4);
        session.Send(list.Integer(0, 2));
    }

    static void SendRole(Session session, int id)
    {
        if (session.Account?.Roles.Find(role => role.Id == id) is { } role)
            session.Send(Answer(4).Integer(id, 4).LongText(JsonSerializer.Serialize(new { name = role.Name }), 2));
        else Refuse(session, WrongRole);
    }

    static void AddRole(Session session, string json)
    {
        string? name = (string?)JsonNode.Parse(json)?["name"];
        if (session.Account == null || name == null || !Role.CanBeCalled(name))
        {
            Refuse(session, CreationFailed);
            return;
        }
        if (RenameService.IsTaken(session.Server, name))
        {
            RenameService.Answer(session, RenameService.Taken);
            return;
        }
        session.Account.Roles.Add(new Role(Random.Shared.Next(10_000_000, 100_000_000), name));
        SendRoles(session);
    }

    internal static void OnRole(Session session, int role)
    {
        // Gates are asked only about a role that the account owns; another id goes on and is
        // refused by Enter, here or at the neighbour.
        if (session.Account?.Roles.Find(known => known.Id == role) is { } chosen && !session.Server.Gates.TrueForAll(lets => lets(session, chosen))) return;

        if (Trouble.SendsAway(session)) SendAway(session, role);
        else Enter(session, session.Account, role);
    }

    internal static void Enter(Session session, Account? account, int role)
    {
        // A null account yields null, which is not true either, and so is refused as well.
        if (account?.Roles.Exists(known => known.Id == role) != true)
        {
            Refuse(session, WrongRole);
            return;
        }
        // The others go first: PutOut withdraws the account's quick keys, and would take the new
        // one too if Grant came before it.
        foreach (Session other in session.Server.PlayersOf(account))
            if (other != session) PutOut(other);
        (session.Account, session.Role) = (account, role);
        session.Send(Answer(5).Integer(role, 4));
        session.Send(PacketWriter.Public(95, 1).Integer((int)session.Server.Clock.GetUtcNow().ToUnixTimeSeconds(), 4));
        // The key is stored with the session's Account and Role, so both must be set by now.
        QuickLogin.Grant(session);
        session.Server.Enter(session);
        Trouble.OnEntered(session);
    }

    /// <summary>The account has come in elsewhere.</summary>
    static void PutOut(Session session)
    {
        QuickLogin.Withdraw(session);
        Refuse(session, InUse);
        session.Close();
    }

    /// <summary>Sends the player on to the neighbour, which lets the bearer of the key in.</summary>
    static void SendAway(Session session, int role)
    {
        GameServer target = session.Server.Neighbour;
        string key = Convert.ToHexString(RandomNumberGenerator.GetBytes(8));
        // The neighbour knows the key before the client does, so the arrival can't come too early.
        // Its 8 bytes make 16 hex digits, which fit the field of 20.
        target.Expected[key] = (session.Account!, role);
        session.Send(Answer(6).Integer(1, 4).Text(key, 20).LongText("127.0.0.1", 1).Integer(target.Port, 4).Integer(2, 4));
    }

    static void OnArrival(Session session, PacketReader packet)
    {
        packet.Integer(4);
        string key = packet.Text(20);
        // Remove makes the key good for one arrival.
        if (session.Server.Expected.Remove(key, out var known)) Enter(session, known.Account, known.Role);
        else Refuse(session, Expired);
    }

    internal static void Refuse(Session session, int code) => session.Send(Answer(7).Integer(code, 2));
}
