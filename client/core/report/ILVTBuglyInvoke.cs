using Engine;

namespace VTPublic;

/// <summary>Entry points of another phone's reporter, which do nothing here, and the crash test of the native library.</summary>
public static class ILVTBuglyInvoke
{
    public static void VtBuglyUpdateInfoIL(string info) { }

    public static void VtBuglyUploadErrorInfoIL(string info) { }

    public static void VtBuglyStartVTMonitorIL(string info) { }

    public static void VtBuglyMakeCrashIL() { }

    public static void VtBuglyEnableCaptureIL(bool bEnable) { }

    public static void VtBuglySetCrashCallbackIL() { }

    public static bool VtBuglyStartReportIL() => false;

    /// <exception cref="EntryPointNotFoundException">This build has no crash-test library.</exception>
    public static unsafe void TriggerCrashIL() => ((delegate* unmanaged<void>)NativeTable.Find("Crash", "TriggerCrash"))();
}
