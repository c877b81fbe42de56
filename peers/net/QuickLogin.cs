/*
 * Issues a random key when a role enters, which the client can later show to enter again without
 * the account dialogue. Login.Enter calls Grant; Handle takes the key back, to quit or to enter,
 * and a successful entry passes through Login.Enter and so brings a fresh key. The server's
 * QuickKeys holds each key with its account and role.
 */
namespace Peers;

/// <summary>Entering the same role again after the connection was lost, with a key in place of all questions.</summary>
static class QuickLogin
{
    const byte Answers = 72;

    internal static void Handle(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1), key = packet.Integer(4);
        if (kind == 1) Quit(session, key);
        if (kind == 2) Enter(session, key, packet.Integer(4));
    }

    static void Quit(Session session, int key)
    {
        session.Server.QuickKeys.Remove(key);
        TellEnd(session);
    }

    /// <summary>The client is not to come back by itself.</summary>
    internal static void Withdraw(Session session)
    {
        foreach ((int key, var known) in session.Server.QuickKeys)
            if (known.Account == session.Account) session.Server.QuickKeys.Remove(key);
        TellEnd(session);
    }

    static void TellEnd(Session session) => session.Send(PacketWriter.Public(Answers, 2).Integer(1, 1));

    static void Enter(Session session, int key, int role)
    {
        if (session.Role == role) session.Send(PacketWriter.Public(Answers, 4));
        else if (session.Server.QuickKeys.Remove(key, out var known) && known.Role == role) Login.Enter(session, known.Account, role);
        else session.Send(PacketWriter.Public(Answers, 3));
    }

    internal static void Grant(Session session)
    {
        int key = Random.Shared.Next(1, int.MaxValue);
        session.Server.QuickKeys[key] = (session.Account!, session.Role);
        session.Send(PacketWriter.Public(Answers, 1).Integer(key, 4).Integer(1, 1));
    }
}
