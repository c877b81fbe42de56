using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;
using System.Reflection;
using System.Runtime.ExceptionServices;
using System.Text.RegularExpressions;
using EngineTests;
using Newtonsoft.Json.Linq;
using Packer;
using Peers;

namespace GameTests;

/// <summary>A run of the whole game: servers of its own, and players whose games are processes of their own. See README.md.</summary>
public abstract class GameTest : IDisposable
{
    /// <summary>Seconds.</summary>
    internal const float Frame = 0.02f;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(120);
    static readonly ConcurrentDictionary<string, int> RunsByName = new();

    readonly List<Player> _players = [];
    readonly ConcurrentBag<string> _secrets = [];

    internal static string BuildFolder => Path.GetDirectoryName(PackagedContent.Folder)!;

    internal SkippingClock Wall { get; } = new();

    protected GameTest() => AppDomain.CurrentDomain.FirstChanceException += NoteFailure;

    string? _folder;

    /// <summary>Holds the servers' and the players' files. It is left behind if the run fails.</summary>
    protected internal string Folder => _folder ??= NewFolder();

    string NewFolder()
    {
        MethodBase? test = new StackTrace().GetFrames().Select(frame => frame.GetMethod()).FirstOrDefault(method => method?.IsDefined(typeof(FactAttribute)) == true);
        string name = $"{GetType().Name}.{test?.Name}";
        string folder = Path.Combine(BuildFolder, "runs", $"{name}-{RunsByName.AddOrUpdate(name, 1, (_, runs) => runs + 1)}");
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>Packs the content with a change in one of its files.</summary>
    /// <returns>The folder of the package.</returns>
    protected string Pack(string file, string old, string now)
    {
        foreach (string part in (string[])["content", "matchlogic", "build/module"])
        {
            string own = Path.Combine(BuildFolder, "..", part);
            DamagedFolderTest.CopyFiles(own, Path.Combine(Folder, part), DamagedFolderTest.FilesOf(own));
        }

        string content = Path.Combine(Folder, "content"), package = Path.Combine(Folder, "package"), path = Path.Combine(content, file), text = File.ReadAllText(path);
        Assert.Contains(old, text);
        File.WriteAllText(path, text.Replace(old, now));
        Assert.Empty(Packing.Build(content, package, out _));
        return package;
    }

    Servers? _servers;

    protected internal Servers Servers => _servers ??= StartServers();

    /// <summary>What the game server has got from all clients, in lower-case hex: "d15c02".</summary>
    protected ConcurrentQueue<string> Packets { get; } = new();

    /// <summary>What the web server has got.</summary>
    protected ConcurrentQueue<WebCall> Requests { get; } = new();

    Servers StartServers()
    {
        var servers = new Servers(Path.Combine(Folder, "servers"), Wall);
        Directory.CreateDirectory(servers.Get<PatchService>().Folder);
        string packaged = Path.Combine(servers.Get<PatchService>().Folder, "0");
        if (!Path.Exists(packaged)) Directory.CreateSymbolicLink(packaged, PackagedContent.Folder);
        servers.SecretGiven += Secret;
        servers.Game.Heard += (_, packet) => Packets.Enqueue(Convert.ToHexStringLower(packet));
        servers.Web.Asked += Requests.Enqueue;
        return servers;
    }

    /// <summary>They come back on other ports, which a game learns when it starts.</summary>
    protected void RestartServers()
    {
        Servers.Dispose();
        _servers = StartServers();
    }

    /// <summary>A player with a device of his own, whose game has not been started yet.</summary>
    /// <param name="settings">JSON, as in a settings file; it wins over what the servers tell.</param>
    protected Player NewPlayer(PlatformKind platform = PlatformKind.Windows, string settings = "{}")
    {
        var player = new Player(this, _players.Count + 1, platform, settings);
        _players.Add(player);
        return player;
    }

    /// <summary>One whose game has passed the launch screen.</summary>
    protected Player Start(PlatformKind platform = PlatformKind.Windows, string settings = "{}") => NewPlayer(platform, settings).Start();

    IEnumerable<Player> Playing => _players.Where(player => player.IsRunning);

    /// <summary>Runs all games until it holds. After the first frames they go no faster than real time, so that no time limit in them ends early.</summary>
    /// <param name="failure">What to say if it never does.</param>
    protected internal void Until(Func<bool> condition, Func<string>? failure = null)
    {
        const int QuickFrames = 25, LeastFrames = 1000;

        var waited = Stopwatch.StartNew();
        for (int frames = 0; !condition(); frames++)
        {
            if (waited.Elapsed > Patience && frames > LeastFrames) Assert.Fail(failure?.Invoke() ?? "What the run waits for never came");

            foreach (Player player in Playing) player.Do(() => GameProcess.Step());
            Thread.Sleep(frames < QuickFrames ? 1 : (int)(Frame * 1000));
        }
    }

    /// <summary>Lets time pass for all games and the servers, as fast as it can.</summary>
    protected internal void Pass(double seconds)
    {
        float frame = seconds <= 10 ? Frame : seconds <= 120 ? 0.1f : 0.5f;
        for (double left = seconds; left > 0; left -= 1)
        {
            double part = Math.Min(left, 1), skipped = Wall.Skipped += part;
            int frames = (int)Math.Ceiling(part / frame - 0.001);
            foreach (Player player in Playing)
            {
                player.Do(() =>
                {
                    GameProcess.Wall.Skipped = skipped;
                    GameProcess.Step(frames, (float)(part / frames));
                });
            }
        }
    }

    /// <summary>Cuts the only player's line. He reaches the server again, but his role does not get in until <see cref="LetBackIn"/>.</summary>
    protected Session KeepOut()
    {
        Session lost = Servers.Game.Players.Single();
        Servers.Game.Ignore = (_, packet) => packet is [GameServer.PublicCommand, 66, ..];
        lost.Cut();
        Until(() => Servers.Game.Sessions.Any(session => session != lost));
        return lost;
    }

    protected void LetBackIn(Session lost)
    {
        Servers.Game.Ignore = null;
        foreach (Session session in Servers.Game.Sessions) session.Cut();    // what it has asked is never answered
        Until(() => Servers.Game.Players.Any(session => session != lost));
    }

    /// <summary>The run fails if this is found in a log. Typed passwords, the settings' keys and the servers' secrets count by themselves.</summary>
    protected internal void Secret(string secret) => _secrets.Add(secret);

    readonly int _thread = Environment.CurrentManagedThreadId;
    bool _failed;

    /// <summary>The runner does not tell a test how it has ended. The pipe to a game that ends may break.</summary>
    void NoteFailure(object? sender, FirstChanceExceptionEventArgs thrown) => _failed |= Environment.CurrentManagedThreadId == _thread && thrown.Exception is not (IOException or SocketException or ObjectDisposedException);

    public virtual void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= NoteFailure;
        GC.SuppressFinalize(this);
        foreach (Player player in _players) player.End(withPicture: _failed || player.UnexpectedErrors.Any());
        _servers?.Dispose();

        string[] faults = [.. _players.SelectMany(player => player.UnexpectedErrors.Distinct().Take(5).Concat(LoggedSecrets(player)))];
        Assert.True(faults.Length == 0, $"In the logs of {_folder}:\n{string.Join('\n', faults)}");
        if (!_failed && _folder != null) Directory.Delete(_folder, recursive: true);
    }

    IEnumerable<string> LoggedSecrets(Player player)
    {
        string log = player.ReadLogs();
        IEnumerable<string> keys = Client.BuildSettings.Read<JObject>("keys").Descendants().OfType<JValue>().Select(key => $"{key}").Where(key => key.Length >= 8);
        return _secrets.Concat(keys).Distinct().Where(secret => secret != "" && log.Contains(secret, StringComparison.Ordinal))
            .Select(secret => Regex.Match(log, $"^.*(?<![0-9A-Za-z.]){Regex.Escape(secret)}(?![0-9A-Za-z]).*$", RegexOptions.Multiline))
            .Where(line => line.Success).Select(line => $"A secret: {line.Value}");
    }
}
