namespace Peers;

/// <summary>Tells clients which environment these servers are. Whichever it is, its domains lead here.</summary>
public sealed class EnvironmentService : Service
{
    sealed class State
    {
        public string Tag { get; set; } = "PUB";
    }

    State _state = null!;

    /// <summary>Such as "PUB", "INNER", "TEST" or "SHENHE_NEW". Counts for who connects from now on.</summary>
    public string Tag
    {
        get => _state.Tag;
        set => Servers.Memory.Change(() => _state.Tag = value);
    }

    protected override void Start()
    {
        _state = Remember<State>("environment");
        Tell("plainTestHosts", true);
        Game.Greeted += Push;
        Game.Commands["tag"] = new("TAG: makes this the environment PUB, TW, INNER, TEST, HWTEST or SHENHE_NEW", (_, words) =>
        {
            if (words is [var tag]) Tag = tag;
            foreach (Session session in Game.Sessions) Push(session);
            return "the environment is " + Tag;
        });
    }

    void Push(Session session) => session.Send(PacketWriter.Public(95, 5).LongText(Tag, 1));
}
