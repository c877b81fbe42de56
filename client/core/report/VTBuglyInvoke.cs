namespace VTPublic;

/// <summary>Hands the reporter's operations to the hot-update module's class of the same name.</summary>
public static class VTBuglyInvoke
{
    const string HotFixClass = "VTHFPublic.VTBuglyInvoke";

    static void Call(string method, params object?[] arguments) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, method, arguments);

    public static void Init(bool bConnectToTestServer, bool bInside, bool bEnableCrashCapture) =>
        Call("Init", bConnectToTestServer, bInside, bEnableCrashCapture);

    public static void Init(string LogType, string BuglyErrorHost, string CrashHost_n, string ServerId, string ScriptVersion, string EngineVersion,
        bool bInside, bool bEnableCrashCapture) =>
        Call("Init", LogType, BuglyErrorHost, CrashHost_n, ServerId, ScriptVersion, EngineVersion, bInside, bEnableCrashCapture);

    public static void EnableCrashCapture(bool bEnable) => Call("EnableCrashCapture", bEnable);

    public static void UpdateInfo(string uid, string role_id, string crash_extension) => Call("UpdateInfo", uid, role_id, crash_extension);

    public static void UpdateInfoExtension(string crash_extension) => Call("UpdateInfoExtension", crash_extension);

    public static void UploadErrorInfo(int error, string stack_content, Action<bool>? cbSendResult) => Call("UploadErrorInfo", error, stack_content, cbSendResult);

    public static void StartVTMonitor(int game_id, bool is_debug, bool cancel_request_gray_config, string local_monitor_config) =>
        Call("StartVTMonitor", game_id, is_debug, cancel_request_gray_config, local_monitor_config);

    public static void UpdateApmFrame() => Call("UpdateApmFrame");

    public static void SetDebugState(bool bDebug) => Call("SetDebugState", bDebug);

    public static void MakeCrash() => Call("MakeCrash");

    public static bool StartHandleCrashReports(out string guid)
    {
        var answer = PubScriptHostManager.InvokeStaticMethod<Dictionary<string, object?>?>(HotFixClass, "StartHandleCrashReports", []);
        guid = answer?.GetValueOrDefault("guid") as string ?? "";
        return answer?.GetValueOrDefault("isSuccess") is true;
    }
}
