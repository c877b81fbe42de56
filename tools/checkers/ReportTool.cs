using GameTool;

namespace ResourceTool;

/// <summary>Stores <see cref="CheckReport"/>s. What is not in the persistent folder is in the data folder.</summary>
public static class ReportTool
{
    const string Empty = "report file is empty";

    /// <returns>An empty report for a missing file, null for a damaged one.</returns>
    public static CheckReport? LoadReport_XML(string path) => Documents.LoadXml<CheckReport>(ToolFolders.InPersistent(path), Empty);

    public static void SaveReport_XML(CheckReport report, string path) => Documents.SaveXml(report, ToolFolders.InPersistent(path), Documents.SavesReport);

    /// <returns>Null for a missing file.</returns>
    public static CheckReport? LoadReport_Json(string path, bool isPersistentDataPath) => Documents.LoadJson<CheckReport>(Full(path, isPersistentDataPath), Empty);

    public static void SaveReport_Json(CheckReport report, string path, bool isPersistentDataPath) => Documents.SaveJson(report, Full(path, isPersistentDataPath), Documents.SavesReport);

    public static void ClearReport(string path, bool isPersistentDataPath) => FileUtils.DeleteFile(Full(path, isPersistentDataPath));

    static string Full(string path, bool persistent) => persistent ? ToolFolders.InPersistent(path) : ToolFolders.InData(path);

    public static bool CheckReportIsPass(CheckReport report) => report.ElementReportList.TrueForAll(element => element.IsPass);

    public static int GetReportPassCount(CheckReport report) => report.ElementReportList.Count(element => element.IsPass);
}
