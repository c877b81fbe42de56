namespace GameTool;

/// <summary>The three folders from which the tools' relative paths count.</summary>
public static class ToolFolders
{
    /// <summary>The project's assets, with the configurations.</summary>
    public static string InData(string path) => $"{App.Options.DataFolder}/{path}".Replace('\\', '/');

    /// <summary>The files of a run.</summary>
    public static string InPersistent(string path) => $"{App.Options.PersistentFolder}/{path}";

    /// <summary>The summaries of the automatic check.</summary>
    public static string InProject(string path) => $"{EngineAssetUtils.GetEngineDataPathWithOutAssets()}/{path}";
}
