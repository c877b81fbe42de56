using System.Text.Json;
using System.Text.Json.Nodes;

namespace Peers;

/// <summary>Everything that the game talks to: a game server, a web server and the services on them, on free ports of this machine.</summary>
public sealed class Servers : IDisposable
{
    readonly Dictionary<Type, Service> _services = [];
    readonly JsonObject _settings = [];

    /// <param name="folder">Holds what they remember. Servers that start in it later go on from there.</param>
    public Servers(string folder, TimeProvider clock)
    {
        Folder = Directory.CreateDirectory(folder).FullName;
        Memory = new Memory(Path.Combine(Folder, "memory.json"));
        Game = new GameServer(Memory) { Clock = clock };
        Web = new WebSite(Memory);
        Tell("hosts.*", Web.Address);
        Memory.Change(() =>
        {
            foreach (Type type in typeof(Service).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Service)) && !type.IsAbstract)) Find(type);
        });

        WholeFile.Write(SettingsFile, _settings.ToJsonString());    // others wait for it
    }

    public string Folder { get; }

    /// <summary>Tells the game where the servers are; it takes the file with --settings.</summary>
    public string SettingsFile => Path.Combine(Folder, "settings.json");

    public Memory Memory { get; }

    public GameServer Game { get; }

    public WebSite Web { get; }

    /// <summary>A connection or a packet has arrived that is not answered yet.</summary>
    public bool IsBusy => _services.Values.Any(service => service.IsBusy) || Game.IsBusy;

    /// <summary>It has been started, also when another service asks from its own start.</summary>
    public T Get<T>() where T : Service => (T)Find(typeof(T));

    Service Find(Type type)
    {
        if (_services.TryGetValue(type, out Service? known)) return known;

        Service service = _services[type] = (Service)Activator.CreateInstance(type)!;
        service.Join(this);
        return service;
    }

    internal void Tell(string setting, object value)
    {
        string[] path = setting.Split('.');
        JsonNode owner = path[..^1].Aggregate((JsonNode)_settings, (outer, name) => outer[name] ??= new JsonObject());
        owner[path[^1]] = JsonSerializer.SerializeToNode(value);
    }

    /// <summary>A client gets this code, token or key, and must never log it.</summary>
    public event Action<string>? SecretGiven;

    internal string Secret(string secret)
    {
        SecretGiven?.Invoke(secret);
        return secret;
    }

    public void Dispose()
    {
        Memory.End();
        foreach (Service service in _services.Values) service.Stop();
        Game.Dispose();
        Web.Dispose();
    }
}
