using GameTool;

namespace ResourceTool;

/// <summary>Stores a checker's own kind of report: XML in the persistent folder, JSON in the project's.</summary>
public abstract class ReportStore<T> where T : XmlConfigBase, new()
{
    /// <returns>An empty report for a missing file, null for a damaged one.</returns>
    public static T? LoadReport(string path) => Documents.LoadXml<T>(ToolFolders.InPersistent(path));

    public static void SaveReport_XML(T report, string path) => Documents.SaveXml(report, ToolFolders.InPersistent(path), Documents.SavesList);

    public static void SaveReport_Json(T report, string path) => Documents.SaveJson(report, ToolFolders.InProject(path), Documents.SavesList);

    public static void ClearReport(string path, bool isPersistentDataPath) =>
        FileUtils.DeleteFile(isPersistentDataPath ? ToolFolders.InPersistent(path) : ToolFolders.InProject(path));
}
