/*
 * Holds the result of a dynamic check, which RuntimeCheckManager fills: the measurements grouped
 * by tag, and beside them the failures with their reasons.
 */
using GameTool;

namespace ResourceTool.Dynamic;

public class DynamicCheckReport : XmlConfigBase
{
    /// <summary>All that was measured, by tag.</summary>
    public List<DynamicCheckGroupReport> CheckReportList = [];

    /// <summary>The assets that have failed.</summary>
    public List<CheckElementReport> ElementReportList = [];

    /// <summary>
    /// Set once the records are judged; their sum is the number of records in all groups.
    /// </summary>
    public int PassCount, ErrorCount;
}

public class DynamicCheckGroupReport
{
    public string? Tag;
    public List<ResourceElementFrameStatisticalData> GroupReportList = [];
}

public class ResourceElementFrameStatisticalData
{
    public string? Name, AssetPath;
    public FrameStatisticalData StatisticalData = new();
}

public class CheckElementReport
{
    public string? Tag, Name, AssetPath;
    public List<Reason> Reason = [];
}

public abstract class DynamicCheckReportTool : ReportStore<DynamicCheckReport>;
