/*
 * Clears old logs at Init and registers console commands under one group. Each command gets the
 * words typed after its name and returns the text to answer with, empty for none. The recorder
 * commands share the static state of PerformanceEngine: #record and #mark switch it on, #peaks and
 * #saverecord read what it holds.
 */
using Q7B3.Profiler;
using Utility;

namespace Q7B3;

/// <summary>Old logs go; the console has commands for the developers' overlay and the memory recorder.</summary>
class Diagnostics : Feature
{
    const string Group = "诊断";
    const int DaysOfLogs = 30, LogsInAFolder = 20;

    public override void Init()
    {
        VTPublic.LogController.Instance.CleanLog(DaysOfLogs, LogsInAFolder);
        GameConsole.Add(Group, "#fps", "显示或隐藏帧率", _ =>
        {
            DebugInfoManager.Instance.ToggleFigures();
            return "";
        });
        GameConsole.Add(Group, "#log", "打开日志，出错后也继续记录", _ =>
        {
            GameConsole.Close();
            // Set before the panel opens, so that the log goes on after an error, as the command's
            // text promises.
            LogPanelCtrl.ErrorInterdict = false;
            DebugInfoManager.Instance.ShowLogPanel();
            return "";
        });
        GameConsole.Add(Group, "#memory", "此刻的内存（MB）", _ => AndroidProfiler.Instance.GetMemoryFormatMsg());
        GameConsole.Add(Group, "#record 5", "开始记录内存：间隔秒数", Record);
        GameConsole.Add(Group, "#mark 比赛", "在内存记录里加一个点", Mark);
        GameConsole.Add(Group, "#peaks", "内存记录的峰值", Peaks);
        GameConsole.Add(Group, "#saverecord", "把内存记录存为表格", Save);
    }

    /// <summary>
    /// Marks the moment of entering, but unlike #mark does not switch recording on.
    /// </summary>
    public override void OnEntered() => PerformanceEngine.AddRecordPoint("entered");

    static string Record(string[] words)
    {
        // Takes exactly one whole number from 1 up: "5" records every 5 seconds, while "0", "abc"
        // or no word gets the usage line and changes nothing.
        if (words.Length != 1 || !int.TryParse(words[0], out int seconds) || seconds < 1) return "#record 间隔秒数";

        PerformanceEngine.enableRecord = true;
        PerformanceEngine.StartRecord(seconds);
        return "开始记录内存信息";
    }

    static string Mark(string[] words)
    {
        // Switches recording on by itself, so a mark needs no #record before it. Words are joined
        // again, since a name may contain spaces.
        PerformanceEngine.enableRecord = true;
        PerformanceEngine.AddRecordPoint(string.Join(' ', words));
        return "";
    }

    static string Peaks(string[] words)
    {
        // Each peak is printed as it is read, without the line breaks in its name, so the command
        // itself answers with nothing.
        foreach (SimplePerformanceData peak in PerformanceEngine.Instance.GetPeakData((int)AndroidPerformanceDataType.Total_Pss, []))
            GameConsole.Say(peak.recordName!.Replace("\n", ""));
        return "";
    }

    static string Save(string[] words)
    {
        PerformanceEngine.Save();
        // The answer depends on whether recording was switched on, by #record or #mark, and not on
        // the outcome of the save.
        return PerformanceEngine.enableRecord ? "已存入 PerformanceRecord" : "还没有记录，请先 #record";
    }
}
