using System.Text.Json.Serialization;
using GameTool;

namespace ResourceTool.AutoChecker;

/// <summary>The stages of the automatic check, in their order.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<AutoCheckStatus>))]
public enum AutoCheckStatus
{
    Idle, Prepare, Character_Begin, Character_End, Model_Begin, Model_End, Animation_Begin, Animation_End, Scene_Begin, Scene_End,
    Particle_Begin, Particle_During, Particle_End, Dynamic_Begin, Dynamic_End, Statistical_Begin, Statistical_End,
    RenderPixel_Begin, RenderPixel_End, CheckEnd,
}

public class CheckStatusInfo
{
    static long m_LastWriteFileTime;

    public AutoCheckStatus m_Status;

    static string FullPath => ToolFolders.InProject(AutoCheckerGlobalSetting.CheckStatusFilePath);

    public void ChangeStatus(AutoCheckStatus status)
    {
        m_Status = status;
        SaveStatus();
    }

    public void SaveStatus() => Documents.SaveJson(this, FullPath, Documents.SavesReport);

    /// <summary>Idle where the file is missing or can't be read.</summary>
    public static CheckStatusInfo LoadStatus()
    {
        try
        {
            return Documents.LoadJson<CheckStatusInfo>(FullPath, "status file is empty") ?? new();
        }
        catch (System.Text.Json.JsonException error)
        {
            EngineLog.LogWarningFormat("{0}: {1}", FullPath, error.Message);
            return new();
        }
    }

    /// <summary>True once for each time that the file was written.</summary>
    public static bool CheckAndRefreshStatusFile() => Documents.HasChanged(FullPath, ref m_LastWriteFileTime);
}
