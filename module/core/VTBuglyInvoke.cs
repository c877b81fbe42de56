/*
 * Passes calls on to VtBugly and keeps no state of its own. Where VtBugly takes one more argument
 * that callers here cannot give, as in both forms of Init and in UpdateInfo, null is passed in its
 * place; UploadErrorInfo hands on the caller's callback. StartHandleCrashReports turns its two
 * results into one dictionary.
 */
using VTPublic;

namespace VTHFPublic;

/// <summary>The client's crash reporter, for library code that reaches it through the module.</summary>
public static class VTBuglyInvoke
{
    public static void Init(bool bConnectToTestServer, bool bInside, bool bEnableCrashCapture) => VtBugly.Init(bConnectToTestServer, bInside, bEnableCrashCapture, null);

    public static void Init(string LogType, string BuglyErrorHost, string CrashHost_n, string ServerId, string ScriptVersion, string EngineVersion,
        bool bInside, bool bEnableCrashCapture) =>
        VtBugly.Init(LogType, BuglyErrorHost, CrashHost_n, ServerId, ScriptVersion, EngineVersion, bInside, bEnableCrashCapture, null);

    public static void EnableCrashCapture(bool bEnable) => VtBugly.EnableCrashCapture(bEnable);
    public static void UpdateInfo(string uid, string role_id, string crash_extension) => VtBugly.UpdateInfo(uid, role_id, crash_extension, null);
    public static void UpdateInfoExtension(string crash_extension) => VtBugly.UpdateInfoExtension(crash_extension);
    public static void UploadErrorInfo(int error, string stack_content, Action<bool>? cbSendResult) => VtBugly.UploadErrorInfo(error, stack_content, cbSendResult);
    public static void UpdateApmFrame() => VtBugly.UpdateApmFrame();
    public static void SetDebugState(bool bDebug) => VtBugly.SetDebugState(bDebug);
    public static void MakeCrash() => VtBugly.MakeCrash();

    public static void StartVTMonitor(int game_id, bool is_debug, bool cancel_request_gray_config, string local_monitor_config) =>
        VtBugly.StartVTMonitor(game_id, is_debug, cancel_request_gray_config, local_monitor_config);

    /// <summary>
    /// The entries are evaluated from top to bottom: the call under "isSuccess" fills guid, and
    /// only then does the "guid" entry read it. Swapping the two would not compile. Readers depend
    /// on these key names and must cast the values, a bool and a string.
    /// </summary>
    public static Dictionary<string, object?> StartHandleCrashReports() => new() { ["isSuccess"] = VtBugly.StartHandleCrashReports(out string guid), ["guid"] = guid };
}
