using System.Text.RegularExpressions;
using Engine;
using StandIns;
using VTPublic;
using VTPublic.XLog;
using LogLevel = VTPublic.XLog.LogLevel;

namespace ClientTests;

public class LogFileTests : RunningClient
{
    const string Today = "log-20261226-1.xlog";

    readonly List<string> _created = [];

    string LogFolder => Path.Combine(Persistent, "logfile");

    void Open(string utc = "2026-12-26 12:00:00.250", bool crypt = false)
    {
        Clock.Wall = new FixedClock(utc);
        Logger.Initialize(crypt, "log", null, true, _created.Add);
    }

    string[] Lines(string file = Today) => File.ReadAllLines(Path.Combine(LogFolder, file));

    sealed class Quitting : Component
    {
        protected override void OnQuit() => EngineLog.Log("Appmain::OnApplicationQuitDone!!!");
    }

    [Fact]
    public void Engine_log_reaches_the_file_down_to_its_last_line()
    {
        new SceneObject("first to join, so last to quit").AddComponent<Quitting>();
        Open();
        new PubLog("shop").Warning("from the main thread {0}", 1);
        var worker = new Thread(() => EngineLog.LogError("from a worker\nin two lines"));
        worker.Start();
        worker.Join();
        App.Quit();
        Step();

        string[] lines = Lines();
        Assert.All(lines, line => Assert.Matches(@"^\[[IWE]\]\[2026-12-26 \+0\.0 12:00:00\.250\] ", line));
        Assert.Matches(@"^\[W\].{31}\[..:00:00:25\]\[shop\]from the main thread 1$", lines[0]);
        Assert.Contains(lines, line => line.Contains("[E]") && line[34..] == "from a worker");
        Assert.Contains(lines, line => line.Contains("Appmain::OnApplicationQuitDone!!!"));
    }

    [Fact]
    public void Own_lines_are_written_and_told_on()
    {
        var told = new List<string>();
        void Tell(string log, string? stack, LogLevel level) => told.Add($"{(int)level}{log}{stack}");
        Logger.logMessageReceived += Tell;
        Logger.LogE("too early");
        Open();
        Logger.Initialize(true, "other", null, true, null);    // has no effect

        Logger.LogD("d");
        Logger.LogW("w");
        Logger.LogE(null);
        EngineLog.LogWarning("not told on");
        Logger.logMessageReceived -= Tell;
        Logger.Flush();

        Assert.Equal(["2d", "3w", "4Null"], told);
        Assert.Equal(["[I]d", "[W]w", "[E]Null", "[W]not told on"], Lines().Take(4).Select(line => line[..3] + line[34..]));
        Assert.Equal([Today], Directory.GetFiles(LogFolder).Select(Path.GetFileName));
    }

    [Fact]
    public void New_file_begins_with_each_date_and_start()
    {
        Open("2026-12-26 23:59:59");
        Logger.LogI("before");
        Logger.Flush();
        ((FixedClock)Clock.Wall).Now += TimeSpan.FromSeconds(2);
        Logger.LogI("after");
        Logger.Flush();

        Assert.Empty(_created);    // told on the main thread, one a frame
        Step();
        Assert.Equal([Today], _created);
        Step();
        Assert.Equal([Today, "log-20261227-1.xlog"], _created);
        Assert.EndsWith("before", Assert.Single(Lines()));
        Assert.EndsWith("after", Assert.Single(Lines("log-20261227-1.xlog")));

        Start();
        Open("2026-12-27 01:00:00");
        Logger.Flush();
        Step();
        Assert.Equal("log-20261227-2.xlog", _created[^1]);
    }

    [Fact]
    public void Encrypted_log_needs_the_key()
    {
        Open(crypt: true);
        Assert.Equal(["Error: xlog: The log has to be encrypted, but there is no key for it"], Logged);
        Assert.False(Directory.Exists(LogFolder));

        Start();
        LogPacking.Key = "a key for this test";
        Open(crypt: true);
        for (int i = 0; i < 1000; i++) Logger.LogI("line " + i);
        Logger.Flush();
        Logger.Release();
        Logger.LogI("late");

        string path = Path.Combine(LogFolder, Today);
        Assert.True(new FileInfo(path).Length < 20_000);
        Assert.DoesNotContain("line", File.ReadAllText(path));
        string[] lines = LogPacking.Read(path).Split('\n');
        Assert.Equal(["line 999", "late"], lines[^3..^1].Select(line => line[34..]));
        LogPacking.Key = "";
    }

    [Fact]
    public void Unwritable_log_is_told_once_and_does_not_stop_the_game()
    {
        File.WriteAllText(LogFolder, "a file where the folder should be");
        Open();
        for (int i = 0; i < 3; i++)
        {
            Logger.LogI("lost");
            Logger.Flush();
        }
        Assert.Contains(LogFolder, Assert.Single(Logged, entry => entry.Contains("Error: xlog: cannot write")));
    }

    [Fact]
    public void Coded_lines_are_expanded_offline()
    {
        Open();
        HashLog.Logger.WriteXlog(LogLevel.LevelInfo, 42, "ab", 7);
        HashLog.Logger.WriteXlog(LogLevel.LevelInfo, 54321);
        Logger.LogI("any other line");
        Logger.Flush();
        Assert.Equal("004202002ab0017", Lines()[0][34..]);

        string path = Path.Combine(LogFolder, Today);
        HashLog.Logger.ReadXlog(path);
        Assert.Equal("time:,hashCode:42,msg:ab,7,time:,hashCode:54321,msg:", Regex.Replace(File.ReadAllText(path + ".log"), @"\[.*?\] ", ""));
    }

    [Fact]
    public void Lines_that_come_faster_than_the_disk_takes_them_are_dropped_and_counted()
    {
        Open();
        string manyLines = string.Concat(Enumerable.Repeat("x\n", 5000));    // quick to hand over, slow to store
        Parallel.For(0, 4000, _ => Logger.LogI(manyLines));
        Logger.Flush();
        Assert.Contains(Directory.GetFiles(LogFolder).SelectMany(File.ReadLines), line => line.EndsWith("lines came too fast and were dropped", StringComparison.Ordinal));
    }
}
