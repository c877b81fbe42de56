/*
 * Counts down the play time of accounts that a command has limited, and then keeps them from
 * logging in for a while. Impose stores a Limit by account name, Warn sends the notices, and
 * MayLogIn refuses during the rest. A session that is already running is only told, not ended
 * here.
 */
namespace Peers;

/// <summary>Treats an account as a minor's when a command says so. Its rest is short here, so that the account can be used again.</summary>
public sealed class MinorsService : Service
{
    const int OutsideHours = 102, TimeIsUp = 103;

    static readonly TimeSpan Rest = TimeSpan.FromMinutes(3), Tick = TimeSpan.FromMilliseconds(200);

    /// <summary>The minutes that are worth a notice.</summary>
    static readonly int[] Warnings = [0, 1, 5, 15];

    /// <param name="Refusal">What a login gets during the rest.</param>
    /// <param name="Told">The minutes of the last notice.</param>
    sealed record Limit(DateTimeOffset End, int Refusal, int Told);

    Dictionary<string, Limit> _limits = null!;
    Timer? _timer;

    protected override void Start()
    {
        _limits = Remember<Dictionary<string, Limit>>("minors");
        Game.AccountGates.Add(MayLogIn);
        Game.Entered += session => Warn(session, always: true);
        Game.Commands["minor"] = new("MINUTES: counts your play time down; then you rest for three minutes", (session, words) =>
            words is [var word] && byte.TryParse(word, out byte minutes) ? Impose(session, minutes, TimeIsUp) : "0 to 255 minutes, please");
        Game.Commands["curfew"] = new("starts the curfew for you, for three minutes", (session, _) => Impose(session, 0, OutsideHours));
    }

    protected internal override void Stop() => _timer?.Dispose();

    string Impose(Session session, int minutes, int refusal)
    {
        _limits[session.Account!.Name] = new Limit(Now + TimeSpan.FromMinutes(minutes), refusal, minutes);
        Warn(session, always: true);
        return $"{minutes} minutes are left";
    }

    bool MayLogIn(Session session, Account account)
    {
        if (!_limits.TryGetValue(account.Name, out Limit? limit) || Now < limit.End) return true;
        // A limit that ends at 12:00 refuses until 12:03. Remove returns true for the entry just
        // found, so this clears it and lets the login through.
        if (Now >= limit.End + Rest) return _limits.Remove(account.Name);

        Login.Refuse(session, limit.Refusal);
        return false;
    }

    void Warn(Session session, bool always)
    {
        if (!_limits.TryGetValue(session.Account!.Name, out Limit? limit)) return;

        // Started by the first notice and then kept. It ticks on a thread of its own, so CountDown
        // goes through Change.
        _timer ??= new Timer(_ => Servers.Memory.Change(CountDown), null, Tick, Tick);
        // Rounds up: 61 seconds are 2 minutes, and 0 comes only at the end.
        int minutes = Math.Max(0, (int)Math.Ceiling((limit.End - Now).TotalMinutes));
        // Tells each step once. With Told at 20, minute 15 gives a notice and sets Told to 15; the
        // next comes at 5.
        if (!always && !Array.Exists(Warnings, warning => minutes <= warning && warning < limit.Told)) return;

        _limits[session.Account.Name] = limit with { Told = minutes };
        session.Send(limit.Refusal == OutsideHours ? PacketWriter.Public(86, 9) : PacketWriter.Public(86, 8).Integer(minutes, 1));
    }

    void CountDown()
    {
        foreach (Session player in Game.Players) Warn(player, always: false);
    }
}
