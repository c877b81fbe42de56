using GameTool;

namespace ResourceTool.AutoChecker;

public static class AutoCheckerGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/AutoChecker/Config.xml";

    // In the project's folder
    public const string CheckReportTitleFilePath = "gameTool/autoCheckReportTitle.json";
    public const string CheckReportDetailFilePath = "gameTool/autoCheckReportDetail.json";
    public const string CheckStatusFilePath = "gameTool/autoCheckStatus.json";
    public const string DynamicCheckReportDetailFilePath = "gameTool/autoCheckDynamicReport.json";
}

/// <summary>Which tools the automatic check runs. Its driver reads this.</summary>
public class AutoCheckerConfig : XmlConfigBase
{
    public List<AutoCheckToolState>? m_AutoCheckToolStates;
}

public class AutoCheckToolState
{
    public string? m_ToolName;
    public bool m_bIsSelected = true;
}
