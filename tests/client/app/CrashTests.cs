/*
 * Starts the desktop client as a process of its own and reads the reports it posts to a local
 * server. The first run carries a startup hook that brings about an error and, once a cue file
 * exists, a crash. The second run has no hook but the same data folder, and sends what the crash
 * left there. The server's handler puts reports into a blocking collection, and NextReport takes
 * them out in order with a time limit.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using EngineTests;
using Newtonsoft.Json.Linq;

namespace ClientTests;

/// <summary>Runs the real program, since no crash can be tried in the tests' own.</summary>
public sealed class CrashTests : IDisposable
{
    readonly string _data = Directory.CreateTempSubdirectory("crash-").FullName;
    readonly BlockingCollection<(string Path, JObject Body)> _reports = [];
    readonly LocalServer _server;
    Process _game = null!;

    public CrashTests()
    {
        _server = new LocalServer((request, line) =>
        {
            // The path is the second word of the request line. The body is cut from the blank line
            // on, since a JSON parser skips the leading line breaks.
            _reports.Add((request.Split(' ')[1], JObject.Parse(request[request.IndexOf("\r\n\r\n", StringComparison.Ordinal)..])));
            return line.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8.ToArray()).AsTask();
        });
        File.WriteAllText(Path.Combine(_data, "DevelopmentTest.ini"), "[DisableUpdate]\nAndroid=true\n");
        // The server has to exist first, because its address goes into this file, which directs
        // the reports to it.
        File.WriteAllText(Path.Combine(_data, "settings.json"), $$"""{ "addresses": { "reports": { "public": "{{_server.Address}}" } } }""");
    }

    [Fact]
    public void Errors_are_reported_at_once_and_a_crash_by_the_next_run()
    {
        Start(hook: typeof(StartupHook).Assembly.Location);
        (string path, JObject report) = NextReport();
        Assert.Equal("/", path);
        Assert.Equal("2", (string?)report["errors"]![0]!["error_name"]);
        Assert.Matches("^服务器：(.|\n)*\nThe net is torn\n", (string?)report["errors"]![0]!["stack_content"]);
        // The hook in the running process reacts to this file. The first run must be over before
        // the second starts on the same data folder.
        File.WriteAllText(Path.Combine(_data, StartupHook.Cue), "");
        Assert.True(_game.WaitForExit(OtherThreads.Hang));

        // With an empty hook nothing in this run fails by itself, so the report must come from
        // what the first run left in the data folder.
        Start(hook: "");
        (path, report) = NextReport();
        Assert.Equal("/upload/", path);
        Assert.Contains("The racket broke", (string?)report["stack"]);
        Assert.Equal("1001", (string?)report["about"]!["role_id"]);
        Assert.StartsWith("guid:0ef6c56853d8ce8764f1235caf8e3b6d\n", (string?)report["about"]!["crash_extension"]);
    }

    void Start(string hook)
    {
        // the tests' own lists of libraries, since the hook needs them as well
        string tests = Path.ChangeExtension(typeof(StartupHook).Assembly.Location, null), program = Path.Combine(AppContext.BaseDirectory, "desktop.dll");
        var start = new ProcessStartInfo("dotnet", ["exec", "--runtimeconfig", tests + ".runtimeconfig.json", "--depsfile", tests + ".deps.json", program,
            "--offscreen", "--package", PackagedContent.Folder, "--data", _data, "--settings", Path.Combine(_data, "settings.json")]);
        // The .NET runtime loads the assembly named here before the program's own Main runs.
        start.Environment["DOTNET_STARTUP_HOOKS"] = hook;
        _game = Process.Start(start)!;
    }

    (string Path, JObject Body) NextReport()
    {
        Assert.True(_reports.TryTake(out var report, OtherThreads.Hang), "No report came");
        return report;
    }

    public void Dispose()
    {
        // The process goes first, since it may still hold files in the data folder or send to the
        // server.
        _game.Kill();
        _game.WaitForExit();
        _server.Dispose();
        _reports.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
