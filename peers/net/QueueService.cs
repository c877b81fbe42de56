/*
 * Holds roles back at the game's Gates while a queue is set. MayEnter puts the session into
 * _waiting and returns false; a timer runs MoveUp every 200 ms, which tells progress and admits
 * whoever has waited long enough. Admit notes the session in _admitted and calls Login.OnRole
 * again, which asks MayEnter once more and now gets true.
 */
namespace Peers;

/// <summary>While the server counts as full, each role that wants to enter waits in a queue that moves up every ten seconds.</summary>
public sealed class QueueService : Service
{
    const byte SubId = 92, Place = 1, Leave = 2, Ping = 4;
    const int Cancel = 1, Admitted = 0, Cancelled = 1, SecondsOfAStep = 10;

    sealed record Waiter(int Role, DateTimeOffset Since)
    {
        /// <summary>
        /// Lets MoveUp send only when the step has changed. The time left is above 0 for those who
        /// still wait, so the first place is told at once.
        /// </summary>
        public int SecondsTold { get; set; }
    }

    readonly Dictionary<Session, Waiter> _waiting = [];
    readonly HashSet<Session> _admitted = [];
    (int Length, int Seconds) _queue;
    Timer? _timer;

    protected override void Start()
    {
        Game.Gates.Add(MayEnter);
        Game.Features.Add(SubId, (session, packet) =>
        {
            if (packet.Integer(1) == Cancel && _waiting.Remove(session)) session.Send(PacketWriter.Public(SubId, Leave, Cancelled));
        });
        Game.Left += session =>
        {
            _waiting.Remove(session);
            _admitted.Remove(session);
        };
        Game.Commands["queue"] = new("PLACE SECONDS: each login waits in a queue; 0 0 ends that", (_, words) =>
        {
            if (words.Length != 2 || !ushort.TryParse(words[0], out ushort length) || !byte.TryParse(words[1], out byte seconds)) return "$queue 1234 60; at most 255 seconds";

            Fill(length, seconds);
            return "log in again";
        });
    }

    protected internal override void Stop() => _timer?.Dispose();

    public void Fill(int length, int seconds) => Servers.Memory.Change(() =>
    {
        _queue = (length, seconds);
        _timer ??= new Timer(_ => Servers.Memory.Change(MoveUp), null, 0, 200);
    });

    bool MayEnter(Session session, Role role)
    {
        // With 0 seconds newcomers pass here, and those still waiting are admitted at the next
        // tick.
        if (_queue.Seconds == 0 || _admitted.Contains(session)) return true;

        // Asking again replaces the waiter, so the wait starts anew.
        _waiting[session] = new Waiter(role.Id, Now);
        MoveUp();
        return false;
    }

    void MoveUp()
    {
        foreach ((Session session, Waiter waiter) in _waiting.ToArray())
        {
            // The time left falls in steps of ten: with a queue of 1234 and 60 seconds, 25 seconds
            // waited leave 60 - 20 = 40, and the place is 1234 * 40 / 60 = 822.
            int waited = (int)(Now - waiter.Since).TotalSeconds, left = _queue.Seconds - waited / SecondsOfAStep * SecondsOfAStep;
            if (waited >= _queue.Seconds) Admit(session, waiter.Role);
            else if (left != waiter.SecondsTold)
            {
                waiter.SecondsTold = left;
                session.Send(PacketWriter.Public(SubId, Place, 1).Integer(Math.Max(1, _queue.Length * left / _queue.Seconds), 2).Integer(left, 1).LongText("S1", 1));
                session.Send(PacketWriter.Public(SubId, Ping));
            }
        }
    }

    void Admit(Session session, int role)
    {
        _waiting.Remove(session);
        // Must come before OnRole, or MayEnter would queue the session again.
        _admitted.Add(session);
        session.Send(PacketWriter.Public(SubId, Leave, Admitted));
        Login.OnRole(session, role);
    }
}
