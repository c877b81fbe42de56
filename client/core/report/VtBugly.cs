/*
 * Builds a DicJs message for each report operation and passes its JSON to a Java plugin, which is
 * created at first use. Init sends the hosts and versions, then Identify makes the report id and
 * sends it through UpdateInfo. That id stays in _guid, where StartHandleCrashReports reads it.
 * Frames reach the plugin's monitor only after StartVTMonitor has set its flag.
 */
using System.Globalization;
using Client;
using Engine;

namespace VTPublic;

/// <summary>Starts the crash reporter, tells it who plays, and hands it errors. Each message is one JSON object of texts.</summary>
public static class VtBugly
{
    /// <summary>
    /// Sent as the role while the game's own role id is below 1.
    /// </summary>
    const int RoleWithoutId = 1001001;
    const string NoInterface = "IPubInterface not support yet";

    static readonly PubLog m_Logger = new("duvezev");
    static string _guid = "";
    /// <summary>
    /// Also tells Identify whether the plugin has been used yet, so it must stay null until then.
    /// </summary>
    static Java? jc;
    static Java? jcCrash;

    public static bool IsVTMonitorStarted;

    static Java Plugin => jc ??= Java.Class("com.vantor.buglysdk.BuglySDKProxy");

    static Java CrashPlugin => jcCrash ??= Java.Class("com.vantor.crashsdk.CrashProxy");

    /// <summary>
    /// Without a game interface this logs an error and returns before the plugin is touched. An
    /// address that comes back empty does not stop it: the message goes out with "" as that host.
    /// </summary>
    public static void Init(bool bConnectToTestServer, bool bInside, bool bEnableCrashCapture, Dictionary<string, string?>? dExtraInfo)
    {
        if (!TryGetGame(out IPubInterface? game)) return;

        string crashHost = VTBuglyUrl.GetBuglyUrl(bConnectToTestServer, true), errorHost = VTBuglyUrl.GetBuglyUrl(bConnectToTestServer, false);
        Init(game.GetGameGate(), errorHost, crashHost, Text(game.GetGSID()), game.GetScriptVersion(), App.EngineVersion, bInside, bEnableCrashCapture, dExtraInfo);
    }

    public static void Init(string LogType, string BuglyErrorHost, string CrashHost_n, string ServerId, string ScriptVersion, string EngineVersion,
        bool bInside, bool bEnableCrashCapture, Dictionary<string, string?>? dExtraInfo)
    {
        var message = new DicJs();
        message.Add("log_type", LogType);
        message.Add("bugly_crash_host", CrashHost_n);
        message.Add("bugly_error_host", BuglyErrorHost);
        message.Add("server", ServerId);
        message.Add("script_version", ScriptVersion);
        message.Add("engine_version", EngineVersion);
        message.Add("inside", Text(bInside));
        message.Add("enable_crash_capture", Text(bEnableCrashCapture));
        // An extra entry that repeats a name above with another value throws here, before the
        // plugin is called; an equal pair is skipped.
        message.Update(dExtraInfo);
        string json = message.GetJson();
        EngineLog.Log("Duvezev Init ddata:" + json);
        Plugin.Call("init", AndroidActivity.Current, json);

        // Must follow the call above: reading Plugin there sets jc, and without it Identify would
        // return at once.
        Identify();
    }

    /// <summary>Makes the report id. At the start it is the same on all devices, so the logic calls this again once account and role are known.</summary>
    public static void Identify()
    {
        // Reads the field, not Plugin, since the property would create the plugin and the test
        // could never hold.
        if (jc == null) return;    // inside the offices nothing is reported

        _guid = GenerateGuid();
        int role = PubInterfaceMgr.Instance.GetPubInterface()!.GetRoleID();
        // The empty uid is left out of the message, so only the role and the extension are sent.
        UpdateInfo("", Text(role < 1 ? RoleWithoutId : role), "guid:" + _guid, null);
    }

    /// <summary>
    /// Hashes device, account, role and server time, joined without separators. The time makes a
    /// later call give another id even for the same player; the same four values give the same id.
    /// </summary>
    static string GenerateGuid()
    {
        IPubInterface game = PubInterfaceMgr.Instance.GetPubInterface()!;
        return PubCore.Instance.MD5(game.GetDeviceUniqueID() + Text(game.GetAccountID()) + Text(game.GetRoleID()) + Text(game.GetServerTime()));
    }

    /// <summary>
    /// Empty texts are left out, but extra entries go in as they are, even when empty. An extra
    /// "uid" is therefore accepted if the parameter was empty, and throws if the two differ.
    /// </summary>
    public static void UpdateInfo(string uid, string role_id, string crash_extension, Dictionary<string, string?>? dExtraInfo)
    {
        var message = new DicJs();
        AddIfSet(message, "uid", uid);
        AddIfSet(message, "role_id", role_id);
        AddIfSet(message, "crash_extension", crash_extension);
        message.Update(dExtraInfo);
        Plugin.Call("updateAccount", message.GetJson());
    }

    public static void UpdateInfoExtension(string crash_extension)
    {
        // Without this test an empty extension would still send a message, the bare object "{}".
        if (!string.IsNullOrEmpty(crash_extension)) UpdateInfo("", "", crash_extension, null);
    }

    /// <summary>Comes from whatever thread wrote the error.</summary>
    /// <param name="cbSendResult">Never called: the plugin does not tell.</param>
    public static void UploadErrorInfo(int error, string stack_content, Action<bool>? cbSendResult)
    {
        var message = new DicJs();
        message.Add("error_name", Text(error));
        message.Add("stack_content", stack_content);
        Plugin.Call("uploadError", message.GetJson());
    }

    /// <summary>Has the plugin send what earlier runs left; then the guid names this run's reports.</summary>
    public static bool StartHandleCrashReports(out string guid)
    {
        bool started = Plugin.Call<bool>("startHandleCrashReports");
        // This is the id from the latest Identify, or "" if none has been made, even when the
        // plugin has started.
        guid = started ? _guid : "";
        return started;
    }

    public static void StartVTMonitor(int game_id, bool is_debug, bool cancel_request_gray_config, string local_monitor_config)
    {
        if (!TryGetGame(out IPubInterface? game)) return;

        // Drops the dots and reads the rest as one number: "1.2.3" gives 123 and "0.9.1" gives 91.
        // Other characters or a number too large for an int throw before the plugin is called.
        int version = int.Parse(game.GetAppVersion().Replace(".", ""), CultureInfo.InvariantCulture);
        var message = new DicJs();
        message.Add("is_debug", Text(is_debug));
        // Only the inner network has its own address; the middle one takes the public one.
        message.Add("gray_config_host_address", BuildSettings.Text(game.IsInnerNet() ? "addresses.monitor.inner" : "addresses.monitor.public"));
        message.Add("game_id", Text(game_id));
        message.Add("game_version", Text(version));
        message.Add("cancel_request_gray_config", Text(cancel_request_gray_config));
        AddIfSet(message, "local_monitor_config", local_monitor_config);
        Plugin.Call("initApmConfig", AndroidActivity.Current, message.GetJson());
        // Set last, so that a call that throws does not let UpdateApmFrame through.
        IsVTMonitorStarted = true;
    }

    public static void UpdateApmFrame()
    {
        // The test also keeps a frame update from creating the plugin.
        if (IsVTMonitorStarted) Plugin.Call("updateApmFrame");
    }

    public static void EnableCrashCapture(bool bEnable) => Plugin.Call("crashCapture", bEnable);

    public static void SetDebugState(bool bDebug) => Plugin.Call("setDebug", bDebug);

    /// <summary>Crashes the game, to see whether the report arrives.</summary>
    public static void MakeCrash() => CrashPlugin.Call("testNativeCrash");

    /// <summary>For the other phones' plugin only.</summary>
    public static void SetIOSLogCallback(Action<string>? logCallback) { }

    /// <summary>
    /// Logs an error at each call that finds no interface, so callers just return; VTBuglyUrl
    /// relies on it too.
    /// </summary>
    internal static bool TryGetGame([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out IPubInterface? game)
    {
        game = PubInterfaceMgr.Instance.GetPubInterface();
        if (game == null) m_Logger.Error(NoInterface);
        return game != null;
    }

    static void AddIfSet(DicJs message, string name, string value)
    {
        if (!string.IsNullOrEmpty(value)) message.Add(name, value);
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static string Text(bool flag) => flag ? "1" : "0";
}
