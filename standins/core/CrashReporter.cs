using System.Text;
using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// com.vantor.buglysdk.BuglySDKProxy: gathers error logs and posts them together, and writes a file when the game crashes,
/// which the next run posts. So it does with errors that wait when the game ends. Without an address nothing leaves the machine.
/// </summary>
public static class CrashReporter
{
    const string Extension = "crash_extension", ReportId = "guid:", ErrorFile = "errors-";
    const int MostErrors = 200;    // that wait; the oldest give way

    static readonly Lock Guard = new();
    static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(10) };
    static readonly JsonObject About = [];
    static readonly List<JsonNode> Errors = [];
    static bool _posting, _lastFailed;
    static string _dataFolder = "";
    static Timer? _timer;
    static bool _captures;

    static string CrashFolder => Path.Combine(_dataFolder != "" ? _dataFolder : App.Options.PersistentFolder, "crash");

    static string Text(string name, string otherwise = "") => (string?)About[name] ?? otherwise;

    public static void init(Activity activity, string json)
    {
        lock (Guard)
        {
            About.Clear();
            Errors.Clear();
            (_dataFolder, _lastFailed) = (App.Options.PersistentFolder, false);
            AppDomain.CurrentDomain.ProcessExit -= KeepErrors;
            AppDomain.CurrentDomain.ProcessExit += KeepErrors;
            Remember(json);
            crashCapture(Text("enable_crash_capture") == "1");
            var interval = TimeSpan.FromSeconds(int.Parse(Text("error_report_interval", "60")));
            _timer?.Dispose();
            _timer = new Timer(_ => SendErrors(), null, interval, interval);
        }
    }

    /// <summary>The report id and the server's text come one after the other under one name, and a report needs both.</summary>
    public static void updateAccount(string json)
    {
        lock (Guard)
        {
            string before = Text(Extension);
            Remember(json);
            string now = Text(Extension);
            if (before == "" || now == before) return;

            bool newId = now.StartsWith(ReportId, StringComparison.Ordinal) && before.StartsWith(ReportId, StringComparison.Ordinal);
            About[Extension] = newId ? string.Join('\n', before.Split('\n').Skip(1).Prepend(now)) : before + "\n" + now;
        }
    }

    static void Remember(string json)
    {
        foreach ((string name, JsonNode? value) in JsonNode.Parse(json)!.AsObject()) About[name] = value?.DeepClone();
    }

    public static void uploadError(string json)
    {
        bool enough;
        lock (Guard)
        {
            if (Text("bugly_error_host") == "") return;

            if (Errors.Count == MostErrors) Errors.RemoveAt(0);
            Errors.Add(JsonNode.Parse(json)!);
            enough = !_posting && !_lastFailed && Errors.Count >= int.Parse(Text("error_report_min_count", "5"));
        }
        if (enough) ThreadPool.QueueUserWorkItem(_ => SendErrors());
    }

    /// <summary>Errors wait until they have arrived. After a failure only the timer tries again.</summary>
    static void SendErrors()
    {
        JsonNode[] sent;
        string address, report;
        lock (Guard)
        {
            if (Errors.Count == 0 || _posting) return;

            (_posting, sent, address, report) = (true, [.. Errors], Text("bugly_error_host"), ErrorReport());
        }
        bool arrived = Post(address, report);
        lock (Guard)
        {
            (_posting, _lastFailed) = (false, !arrived);
            if (arrived) Errors.RemoveAll(sent.Contains);
        }
    }

    static string ErrorReport() =>
        new JsonObject { ["about"] = About.DeepClone(), ["errors"] = new JsonArray([.. Errors.Select(error => error.DeepClone())]) }.ToJsonString();

    static void KeepErrors(object? sender, EventArgs e)
    {
        lock (Guard)
            if (Errors.Count > 0 && Directory.Exists(_dataFolder)) Keep(ErrorFile, ErrorReport());
    }

    static void Keep(string kind, string report)
    {
        try
        {
            Directory.CreateDirectory(CrashFolder);
            File.WriteAllText(Path.Combine(CrashFolder, $"{kind}{Guid.NewGuid()}.json"), report);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The report can't be kept: {error.Message}");
        }
    }

    static bool Post(string address, string json)
    {
        try
        {
            using HttpResponseMessage answer = Http.PostAsync(address, new StringContent(json, Encoding.UTF8, "application/json")).GetAwaiter().GetResult();
            return answer.IsSuccessStatusCode;
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException or InvalidOperationException or UriFormatException or NotSupportedException)
        {
            return false;       // an error entry would only be reported again
        }
    }

    public static void crashCapture(bool enable)
    {
        if (enable == _captures) return;

        _captures = enable;
        if (enable) AppDomain.CurrentDomain.UnhandledException += OnCrash;
        else AppDomain.CurrentDomain.UnhandledException -= OnCrash;
    }

    static void OnCrash(object sender, UnhandledExceptionEventArgs crash) => WriteCrash(crash.ExceptionObject.ToString()!);

    internal static void WriteCrash(string cause)
    {
        lock (Guard) Keep("", new JsonObject { ["about"] = About.DeepClone(), ["stack"] = cause }.ToJsonString());
    }

    /// <summary>Posts what earlier runs left. A report that does not arrive is kept. False if there is nobody to post to.</summary>
    public static bool startHandleCrashReports()
    {
        string crashHost, errorHost;
        lock (Guard) (crashHost, errorHost) = (Text("bugly_crash_host"), Text("bugly_error_host"));
        if (crashHost == "") return false;

        string[] reports = Directory.Exists(CrashFolder) ? Directory.GetFiles(CrashFolder) : [];
        ThreadPool.QueueUserWorkItem(_ =>
        {
            foreach (string report in reports) PostFile(Path.GetFileName(report).StartsWith(ErrorFile, StringComparison.Ordinal) ? errorHost : crashHost, report);
        });
        return true;
    }

    static void PostFile(string address, string path)
    {
        try
        {
            if (Post(address, File.ReadAllText(path))) File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogWarning(error.Message);
        }
    }

    public static void initApmConfig(Activity activity, string json)
    {
        lock (Guard) Remember(json);
    }

    /// <summary>Performance is not watched here.</summary>
    public static void updateApmFrame() { }

    public static void setDebug(bool debug) { }
}

/// <summary>com.vantor.crashsdk.CrashProxy</summary>
public static class CrashTest
{
    public static void testNativeCrash()
    {
        CrashReporter.WriteCrash("testNativeCrash");
        Environment.FailFast("A crash was asked for");
    }
}
