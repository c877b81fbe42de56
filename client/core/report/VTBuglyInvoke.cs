/*
 * Forwards the reporter's calls to the hot-update class, with the arguments packed into one list
 * in parameter order. StartHandleCrashReports uses Ask and unpacks a dictionary into its two
 * results; the other methods use Tell and give nothing back to the caller.
 */
namespace VTPublic;

/// <summary>Hands the reporter's operations to the hot-update module's class of the same name.</summary>
public static class VTBuglyInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.VTBuglyInvoke");

    /// <summary>
    /// The list holds bare values, so their order alone tells the three flags apart.
    /// </summary>
    public static void Init(bool bConnectToTestServer, bool bInside, bool bEnableCrashCapture) =>
        HotFixClass.Tell([bConnectToTestServer, bInside, bEnableCrashCapture]);

    public static void Init(string LogType, string BuglyErrorHost, string CrashHost_n, string ServerId, string ScriptVersion, string EngineVersion,
        bool bInside, bool bEnableCrashCapture) =>
        HotFixClass.Tell([LogType, BuglyErrorHost, CrashHost_n, ServerId, ScriptVersion, EngineVersion, bInside, bEnableCrashCapture]);

    public static void EnableCrashCapture(bool bEnable) => HotFixClass.Tell([bEnable]);
    public static void UpdateInfo(string uid, string role_id, string crash_extension) => HotFixClass.Tell([uid, role_id, crash_extension]);
    public static void UpdateInfoExtension(string crash_extension) => HotFixClass.Tell([crash_extension]);
    public static void UploadErrorInfo(int error, string stack_content, Action<bool>? cbSendResult) => HotFixClass.Tell([error, stack_content, cbSendResult]);

    public static void StartVTMonitor(int game_id, bool is_debug, bool cancel_request_gray_config, string local_monitor_config) =>
        HotFixClass.Tell([game_id, is_debug, cancel_request_gray_config, local_monitor_config]);

    public static void UpdateApmFrame() => HotFixClass.Tell([]);
    public static void SetDebugState(bool bDebug) => HotFixClass.Tell([bDebug]);
    public static void MakeCrash() => HotFixClass.Tell([]);

    public static bool StartHandleCrashReports(out string guid)
    {
        var answer = HotFixClass.Ask<Dictionary<string, object?>?>([]);
        // A null answer, a missing entry and one that is no text all end as "", so guid is never
        // null.
        guid = answer?.GetValueOrDefault("guid") as string ?? "";
        // Only a bool that is true counts; a null answer, a missing entry or another type, such as
        // the number 1, gives false.
        return answer?.GetValueOrDefault("isSuccess") is true;
    }
}
