using GameTool;

namespace ResourceTool;

public abstract class StatusContent<TStatus> : XmlConfigBase where TStatus : struct, Enum
{
    public TStatus Status;

    /// <summary>From the persistent folder on.</summary>
    internal abstract string File { get; }
}

/// <summary>The file through which a checker and its starter tell each other how far a run is.</summary>
public abstract class StatusStore<TContent, TStatus> where TContent : StatusContent<TStatus>, new() where TStatus : struct, Enum
{
    static TContent? m_StatusContent;
    static long m_LastWriteFileTime;

    static string FullPath => ToolFolders.InPersistent(new TContent().File);

    /// <summary>Read once: what another process writes later is seen only by <see cref="LoadStatus"/>.</summary>
    public static TContent GetStatus() => m_StatusContent ??= LoadStatus();

    public static TContent LoadStatus() => Documents.LoadXml<TContent>(FullPath) ?? new TContent();

    public static bool IsInStatus(TStatus status) => GetStatus().Status.Equals(status);

    public static void ChangeSatus(TStatus status)
    {
        GetStatus().Status = status;
        SaveStatus();
    }

    public static void SaveStatus() => SaveStatus(GetStatus());

    public static void SaveStatus(TContent record) => FileUtils.WriteStringFile(FullPath, XmlConfigBase.Serialize(record));

    /// <summary>True once for each time that the file was written.</summary>
    public static bool CheckAndRefreshStatusFile() => Documents.HasChanged(FullPath, ref m_LastWriteFileTime);
}
