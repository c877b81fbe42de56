using Engine;
using VTPublic;

namespace ClientTests;

public class LoggerTests : RunningClient
{
    readonly PubLog _log = new("shop");

    public LoggerTests() => Clock.Wall = new FixedClock("2026-12-26 12:05:09.378");

    [Fact]
    public void Line_has_time_and_module_and_only_texts_are_patterns()
    {
        _log.Info("x {0}");
        _log.Info("x {0:D2}", 7);
        _log.Info(42, "a");
        _log.Warning(null);
        _log.Debug("left out");
        _log.Error(Color.red, "m");
        Log.Warning("{0}", "plain");
        Assert.Equal(["Log: x {0}", "Log: x 07", "Log: 42", "Warning: "], Logged.Take(4).Select(entry => entry.Replace(Time + "[shop]", "")));
        Assert.Equal([$"Error: <color=#FF0000>{Time}[shop]m</color>", "Warning: plain"], Logged.Skip(4));
        Assert.Throws<FormatException>(() => _log.Info("{1}", 1));
    }

    static string Time => $"[{PubLog.NowDateTime.Hour:D2}:05:09:37]";

    [Fact]
    public void Failed_assertion_is_an_error_without_prefix()
    {
        _log.Assert(true, "m");
        _log.Assert(false);
        _log.Assert(false, "m");
        Log.Assert(false, "m", true);
        Assert.Equal(["Error: assert failed! ", "Error: assert failed! m", "Error: assert failed! m"], Logged);
    }

    [Fact]
    public void Old_log_files_are_pruned_by_age_and_number()
    {
        Clock.Wall = TimeProvider.System;
        LogController logs = LogController.Instance;
        logs.LogPath = Path.Combine(Persistent, "own");
        foreach (string folder in (string[])["Vgwlog", "logfile", "own"])
            for (int days = 0; days < 10; days++)
            {
                string file = Path.Combine(Directory.CreateDirectory(Path.Combine(Persistent, folder)).FullName, $"{days}");
                File.WriteAllText(file, "12345");
                File.SetLastWriteTime(file, DateTime.Now.AddDays(-days).AddMinutes(-1));
            }

        Assert.Equal(["VGWPath", "PubLogPath", "LogPath"], logs.GetAllLogPath(LogController.LogType.All).Keys);
        var chosen = logs.GetLogPath(3, LogController.LogType.PubLog | LogController.LogType.VTCall);
        Assert.Equal("PubLogPath", Assert.Single(chosen).Key);
        Assert.Equal(15, logs.GetLogLength(chosen["PubLogPath"]));

        logs.CleanLog(7, 4);
        Assert.All(logs.GetAllLogPath(LogController.LogType.All).Values, files => Assert.Equal(["0", "1", "2", "3"], files.Select(Path.GetFileName).Order()));
        logs.CleanLog(2, 4);
        Assert.All(logs.GetAllLogPath(LogController.LogType.All).Values, files => Assert.Equal(["0", "1"], files.Select(Path.GetFileName).Order()));
    }
}
