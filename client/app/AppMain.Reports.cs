using System.Collections;
using System.Globalization;
using Engine;
using Q7B3.Res;
using Utility;
using VTPublic;
using VTPublic.XLog;
using LogLevel = VTPublic.XLog.LogLevel;

namespace Q7B3;

// Crashes and errors go to the crash reporter, but not from inside the offices.
public partial class AppMain
{
    const int ErrorLog = 2;

    /// <summary>What the reports say about the game server.</summary>
    public static string? serverInfo;

    /// <summary>Hears of each error that was reported; the logic sets it.</summary>
    public static Action<string>? onErrorLogMsg;

    void InitVTBugly()
    {
        if (NetZoneUtility.Instance.curNetZone is NetZone.XQInner or NetZone.XQMid or NetZone.RWInner or NetZone.RWMid or NetZone.QZInner or NetZone.QZMid) return;

        EngineLog.LogWarning("Init VTBugly.");
        MarketingType edition = AppPublishConfig.config.marketingType;
        string scripts = VTUpdateIni.LocalUpdateIni().GetResVersion().ToString(CultureInfo.InvariantCulture);
        string errorHost = VTBuglyUrl.GetBuglyUrl(false, false), crashHost = VTBuglyUrl.GetBuglyUrl(false, true);
        EngineLog.Log("BuglyUrl: " + errorHost);
        EngineLog.Log("CrashUrl: " + crashHost);
        VtBugly.Init(edition == MarketingType.CN ? "q7b3" : "q8b3tw", errorHost, crashHost, "0", scripts, App.EngineVersion, false, true,
            new() { ["error_report_interval"] = "60", ["error_report_min_count"] = "5" });

        const string Server = "Ini/default_server.ini";
        IFileSystem files = ResManager.Instance.fileLoader;
        serverInfo = files.FileExists(Server, ReadMode.CheckALL) ? files.ReadAllText(Server, ReadMode.CheckALL) : "";
        VtBugly.UpdateInfoExtension(serverInfo!);
        VtBugly.StartVTMonitor((int)edition, false, true, "");

        Logger.logMessageReceived += OnLogMessage;
        StartTask(DelayHandleCrashReports());
    }

    static IEnumerator DelayHandleCrashReports()
    {
        yield return new WaitSeconds(1);

        if (VtBugly.StartHandleCrashReports(out string guid)) EngineLog.LogWarning("崩溃日志上传成功！奔溃文件GUID：" + guid);
        else EngineLog.LogWarning("崩溃日志上传失败！");
    }

    /// <summary>Runs on the thread that wrote the line; reporter and logic belong to the main one.</summary>
    static void OnLogMessage(string log, string? stackTrace, LogLevel level)
    {
        if (level is LogLevel.LevelError or LogLevel.LevelFatal) App.Post(() => Report(log, stackTrace));
    }

    static void Report(string log, string? stackTrace)
    {
        try
        {
            EngineLog.Log($"上报报错日志: log = {log}, stack = {stackTrace}");
            VtBugly.UploadErrorInfo(ErrorLog, $"服务器：{serverInfo}\n{log}\n{stackTrace}", null);
            onErrorLogMsg?.Invoke(log);
        }
        catch (Exception error)
        {
            EngineLog.LogWarning(error);    // as an error it would be reported in turn, without an end
        }
    }

    protected override void OnDestroyed() => Logger.logMessageReceived -= OnLogMessage;

    /// <summary>Returns when the log file is on disk.</summary>
    public static void FlushLogFile() => Logger.Flush();

    public static void ColorLog(LogColor color, string message) => EngineLog.Log($"<color={color.ToString().ToLowerInvariant()}>{message}</color>");
}

/// <summary>RGB.</summary>
public enum LogColor
{
    Aqua = 0x00FFFF, Blue = 0x0000FF, Brown = 0xA52A2A, Green = 0x008000, Fuchsia = 0xFF00FF, Yellow = 0xFFFF00,
}
