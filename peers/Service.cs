namespace Peers;

/// <summary>The servers' side of a feature. <see cref="Servers"/> makes one of each class that derives from this.</summary>
public abstract class Service
{
    protected Servers Servers { get; private set; } = null!;

    protected GameServer Game => Servers.Game;

    protected WebSite Web => Servers.Web;

    /// <summary>The servers' time, which whole-game runs move on with the game's.</summary>
    protected DateTimeOffset Now => Game.Clock.GetUtcNow();

    internal void Join(Servers servers)
    {
        Servers = servers;
        Start();
    }

    /// <summary>Runs once, before any client knows the servers: adds sub ids, paths, commands and settings.</summary>
    protected abstract void Start();

    /// <summary>Runs when the servers end: closes the ports that the service has opened itself.</summary>
    protected internal virtual void Stop() { }

    /// <summary>On those ports something has arrived that is not answered yet.</summary>
    internal virtual bool IsBusy => false;

    /// <summary>State that outlives the servers. It is stored after each packet and request that has changed it.</summary>
    protected T Remember<T>(string name) where T : class, new() => Servers.Memory.Of<T>(name);

    /// <summary>Gives the game a setting, such as "addresses.zoneProbe".</summary>
    protected void Tell(string setting, object value) => Servers.Tell(setting, value);

    /// <summary>Passes a code, token or key through that a client gets and must never log.</summary>
    protected string Secret(string secret) => Servers.Secret(secret);
}
