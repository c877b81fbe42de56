using GameTool;

namespace ResourceTool.Dynamic;

public static class DynamicCheckGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/DynamicChecker/Config.xml";

    // In the persistent folder
    public const string ResourceListFilePath = "tmp/dynamic/ResourceList.xml";
    public const string CheckReportXMLFilePath = "tmp/dynamic/report.xml";
    public const string StatusConfigPath = "tmp/dynamic/Status.xml";

    /// <summary>In the project's folder.</summary>
    public const string CheckReportJsonFilePath = AutoChecker.AutoCheckerGlobalSetting.DynamicCheckReportDetailFilePath;
}

public class DynamicCheckConfig : XmlConfigBase
{
    public List<DynamicCheckElementConfig> ConfigElementList = [];
}

/// <summary>The limits for all assets of one tag. Those that the file leaves out are on, at 0.</summary>
public class DynamicCheckElementConfig
{
    public string? Tag;

    /// <summary>For the starter, which makes the list of a run from it.</summary>
    public List<string> ResourcePath = [];

    public DynamicCheckSettingData<int> Batches = new(), DrawCalls = new(), SetPassCalls = new(), Vertices = new(), Triangles = new(),
        UsedTextureCount = new(), UsedTextureMemorySize = new();

    internal DynamicCheckSettingData<int>[] Counters => [Batches, DrawCalls, SetPassCalls, Vertices, Triangles, UsedTextureCount, UsedTextureMemorySize];
}

public class DynamicCheckSettingData<T>
{
    public SettingData<T> AverageValue = new(isEnable: true), ExtremeValue = new(isEnable: true);
}
