using System.Diagnostics;
using System.IO.Pipes;
using System.Text.Json;
using EngineTests;
using Q7B3;
using StandIns;

namespace GameTests;

// His device, and the game on it.
public sealed partial class Player
{
    static readonly TimeSpan LongestErrand = TimeSpan.FromSeconds(300);

    readonly GameTest _run;
    readonly string _folder;
    readonly PlatformKind _platform;
    readonly Random _luck;

    Process? _game;
    StreamReader _outcomes = null!;
    StreamWriter _errands = null!;

    internal Player(GameTest run, int number, PlatformKind platform, string settings)
    {
        _run = run;
        _folder = Path.Combine(run.Folder, $"player{number}");
        _platform = platform;
        _luck = new Random(number);
        Settings = settings;
        Directory.CreateDirectory(Data);
    }

    /// <summary>The game's data folder.</summary>
    public string Data => Path.Combine(_folder, "data");

    /// <summary>JSON, for the next start.</summary>
    public string Settings { get; set; }

    /// <summary>The packaged files, for the next start.</summary>
    public string Package { get; set; } = PackagedContent.Folder;

    /// <summary>Plays in a real window, on a virtual screen of its own.</summary>
    public bool InWindow { get; set; }

    /// <summary>Variables for the next start, such as the sound library's.</summary>
    public Dictionary<string, string> Environment { get; } = new()
    {
        // Several games share the cores, and most are killed or short-lived.
        ["LP_NUM_THREADS"] = "2",
        ["DOTNET_ThreadPool_UnfairSemaphoreSpinLimit"] = "0",
        ["DOTNET_EnableWriteXorExecute"] = "0",
        ["DOTNET_EnableDiagnostics"] = "0",
    };

    /// <summary>Keeps the developers' overlay. Other runs go without, since an error that they expect would put the log among the texts on their screen.</summary>
    public bool WithOverlay { get; set; }

    /// <summary>Meets the privacy prompt, which takes a browser. In other runs the player has agreed on an earlier day.</summary>
    public bool WithPrivacyPrompt { get; set; }

    public bool IsRunning => _game != null;

    string ConsoleFile => Path.Combine(_folder, "console.txt");

    /// <summary>Starts the game, or starts it again, and waits until the launch screen has gone.</summary>
    public Player Start() => Launch().PassLaunchScreen();

    /// <summary>Starts the game, which stands before its first frame then.</summary>
    /// <param name="options">Further ones of the desktop program.</param>
    public Player Launch(params string[] options)
    {
        Quit();
        string pipeName = Guid.NewGuid().ToString("N"), settings = Path.Combine(_folder, "settings.json");
        File.WriteAllText(settings, Settings);
        var pipe = new NamedPipeServerStream(pipeName, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous);
        string[] command = ["dotnet", typeof(Player).Assembly.Location, pipeName, "--package", Package, "--data", Data, "--platform", $"{_platform}",
            "--settings", _run.Servers.SettingsFile, "--settings", settings, .. options];
        command = InWindow ? ["xvfb-run", "--auto-servernum", "--server-args=-screen 0 2000x1300x24", .. command] : [.. command, "--offscreen"];

        var start = new ProcessStartInfo("sh", ["-c", "exec \"$@\" >>\"$0\" 2>&1", ConsoleFile, .. command]);
        foreach ((string name, string value) in Environment) start.Environment[name] = value;
        _game = Process.Start(start)!;
        Assert.True(pipe.WaitForConnectionAsync().Wait(LongestErrand), $"The game did not start, see {ConsoleFile}");
        (_outcomes, _errands) = (new StreamReader(pipe), new StreamWriter(pipe) { AutoFlush = true });

        if (!WithOverlay) Do(() => Scene.Loaded += _ => Utility.DebugInfoManager.DestroyInstance());
        if (!WithPrivacyPrompt) Do(() => Preferences.Set("PrivacyAgreed", 1));
        (double skipped, int seed) = (_run.Wall.Skipped, _luck.Next());
        return Do(() => (GameProcess.Wall.Skipped, App.Random) = (skipped, new Random(seed)));
    }

    public Player PassLaunchScreen()
    {
        Until(() => Scene.FindComponent<AppMain>() != null);

        // From here on it only shows itself for some seconds.
        return Until(() =>
        {
            for (int i = 0; i < 60 && Scene.FindComponent<GameStart>() != null; i++) GameProcess.Step(seconds: 0.1f);
            return Scene.FindComponent<GameStart>() == null;
        });
    }

    /// <summary>
    /// Runs inside the game, between two frames, to look at what no eye can see. Of what the lambda captures, only numbers, texts,
    /// maths values and lists of them arrive. The answer travels as JSON.
    /// </summary>
    public T Ask<T>(Func<T> question) => Send(question).Value.Deserialize<T>(Errand.Form)!;

    /// <inheritdoc cref="Ask"/>
    public Player Do(Action errand)
    {
        Send(errand);
        return this;
    }

    Outcome Send(Delegate call)
    {
        Assert.True(IsRunning, "The game does not run");
        string? line = Exchange(JsonSerializer.Serialize(Errand.Of(call)));
        if (line == null)
        {
            Kill();
            if (_killedAmid) throw new EndOfStreamException("The game was killed");

            Assert.Fail($"The game has crashed or hangs:\n{string.Join('\n', File.ReadLines(ConsoleFile).TakeLast(30))}");
        }
        Outcome outcome = JsonSerializer.Deserialize<Outcome>(line)!;
        Errors.AddRange(outcome.Errors);
        if (!outcome.Running) Forget();
        if (outcome.Failure != null) Assert.Fail(outcome.Failure);
        return outcome;
    }

    string? Exchange(string errand)
    {
        Process game = _game!;
        using var watch = new Timer(_ => game.Kill(entireProcessTree: true), null, LongestErrand, Timeout.InfiniteTimeSpan);
        try
        {
            _errands.WriteLine(errand);
            string? line;
            while ((line = _outcomes.ReadLine()) == GameProcess.AskingAfterServers) _errands.WriteLine(_run.Servers.IsBusy);
            return line;
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>As if its window were closed.</summary>
    public Player Quit() => IsRunning ? Do(() => App.Stop()) : this;

    /// <summary>Without a chance to store anything.</summary>
    public Player Kill()
    {
        _game?.Kill(entireProcessTree: InWindow);
        Forget();
        return this;
    }

    bool _killedAmid;

    /// <summary>Kills the game while he plays, whatever it does at that moment.</summary>
    /// <param name="milliseconds">Until then.</param>
    public Player KillAmid(int milliseconds, Action play)
    {
        Process game = _game!;
        _killedAmid = true;
        Task killed = Task.Delay(milliseconds).ContinueWith(_ => game.Kill());
        try
        {
            play();
        }
        catch (EndOfStreamException)
        {
            // What he has seen until now must be true at the next start.
        }
        killed.Wait();
        _killedAmid = false;
        return Kill();
    }

    void Forget()
    {
        if (_game == null) return;

        using Process game = _game;
        _game = null;
        _outcomes.Dispose();
        if (game.WaitForExit(LongestErrand)) return;

        game.Kill(entireProcessTree: true);
        Assert.Fail("The game has quit, but its process does not end");
    }

    internal void End(bool withPicture)
    {
        string picture = Path.Combine(_folder, "last.png");
        if (withPicture && IsRunning) Do(() => File.WriteAllBytes(picture, GameProcess.Draw().EncodePng()));
        Quit();
    }

    readonly List<string> _expected = [];

    /// <summary>The error lines of all his starts.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Error lines that hold one of these texts don't fail the run.</summary>
    public Player Expect(params string[] errors)
    {
        _expected.AddRange(errors);
        return this;
    }

    internal IEnumerable<string> UnexpectedErrors => Errors.Where(error => !_expected.Exists(part => error.Contains(part, StringComparison.Ordinal)));

    /// <summary>The log files and the console. The files are whole only after the game has quit.</summary>
    public string ReadLogs()
    {
        var logs = new DirectoryInfo(Path.Combine(Data, "logfile"));
        IEnumerable<string> files = logs.Exists ? logs.EnumerateFiles("*", SearchOption.AllDirectories).Select(file => file.FullName) : [];
        return string.Join('\n', files.Append(ConsoleFile).Where(File.Exists).Select(LogPacking.Read));
    }
}
