using GameTool;

namespace ResourceTool.RenderPixelStatistical;

public static class RenderPixelStatisticalGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/RenderPixelStatistical/Config.xml";

    // In the persistent folder
    public const string CheckReportXMLFilePath = "tmp/renderPixelStatistical/report.xml";
    public const string StatusConfigPath = "tmp/renderPixelStatistical/Status.xml";

    /// <summary>In the project's folder.</summary>
    public const string CheckReportJsonFilePath = "gameTool/autoCheckRenderPixelStatisticalReport.json";
}

/// <summary>For whoever builds the tool scene.</summary>
public class RenderPixelStatisticalConfig : XmlConfigBase
{
    public List<string> ResourcePath = [];
}
