using System.Text;
using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// com.vantor.buglysdk.BuglySDKProxy: gathers error logs and posts them together, and writes a file when the game crashes,
/// which the next run posts. Without an address nothing leaves the machine.
/// </summary>
public static class CrashReporter
{
    const string Extension = "crash_extension";

    static readonly Lock Guard = new();
    static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(10) };
    static readonly JsonObject About = [];
    static JsonArray _errors = [];
    static Timer? _timer;
    static bool _captures;

    static string CrashFolder => Path.Combine(App.Options.PersistentFolder, "crash");

    static string Text(string name, string otherwise = "") => (string?)About[name] ?? otherwise;

    public static void init(Activity activity, string json)
    {
        lock (Guard)
        {
            About.Clear();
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
            if (before != "" && Text(Extension) != before) About[Extension] = before + "\n" + Text(Extension);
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
            _errors.Add(JsonNode.Parse(json));
            enough = _errors.Count >= int.Parse(Text("error_report_min_count", "5"));
        }
        if (enough) ThreadPool.QueueUserWorkItem(_ => SendErrors());
    }

    static void SendErrors()
    {
        JsonObject report;
        string address;
        lock (Guard)
        {
            address = Text("bugly_error_host");
            if (_errors.Count == 0 || address == "") return;

            report = new JsonObject { ["about"] = About.DeepClone(), ["errors"] = _errors };
            _errors = [];
        }
        Post(address, report.ToJsonString());
    }

    static bool Post(string address, string json)
    {
        try
        {
            using HttpResponseMessage answer = Http.PostAsync(address, new StringContent(json, Encoding.UTF8, "application/json")).GetAwaiter().GetResult();
            return answer.IsSuccessStatusCode;
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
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
        Directory.CreateDirectory(CrashFolder);
        JsonNode about;
        lock (Guard) about = About.DeepClone();
        File.WriteAllText(Path.Combine(CrashFolder, Guid.NewGuid() + ".json"), new JsonObject { ["about"] = about, ["stack"] = cause }.ToJsonString());
    }

    /// <summary>Posts what earlier runs left. A report that does not arrive is kept.</summary>
    public static bool startHandleCrashReports()
    {
        string address;
        lock (Guard) address = Text("bugly_crash_host");
        string[] crashes = Directory.Exists(CrashFolder) ? Directory.GetFiles(CrashFolder) : [];
        if (address != "" && crashes.Length > 0) ThreadPool.QueueUserWorkItem(_ =>
        {
            foreach (string crash in crashes)
                if (Post(address, File.ReadAllText(crash))) File.Delete(crash);
        });
        return true;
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
