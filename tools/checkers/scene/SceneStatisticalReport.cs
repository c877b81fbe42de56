/*
 * Describes the saved report: runs of scenes, each with its view points and their reduced frame
 * counters. RuntimeCheckManager collects FrameData, calls FrameStatisticalData.Of for each view
 * point and saves the whole through SceneStatisticalReportTool.
 */
using GameTool;

namespace ResourceTool.SceneStatistical;

public class SceneStatisticalReport : XmlConfigBase
{
    /// <summary>One for each run, the oldest first.</summary>
    public List<SceneStatisticalData> SceneStatisticalList = [];
}

public class SceneStatisticalData
{
    public string? Name, AssetPath;
    public List<SceneViewPointStatisticalData> ViewPointDataList = [];
}

public class SceneViewPointStatisticalData
{
    public string? Name;
    public FrameStatisticalData StatisticalData = new();
}

public class FrameData : CountedFrame;

public class FrameStatisticalData
{
    public StatisticalValue<float> Fps = new();
    public StatisticalValue<int> Batches = new(), DrawCalls = new(), SetPassCalls = new(), Vertices = new(), Triangles = new(),
        UsedTextureCount = new(), UsedTextureMemorySize = new();

    public static FrameStatisticalData Of(List<FrameData> samples)
    {
        var all = new FrameStatisticalData();
        // Reduce puts its results into the objects passed here. The array carries no names, so its
        // order alone tells the counters apart.
        CountedFrame.Reduce(samples, all.Fps, [all.Batches, all.DrawCalls, all.SetPassCalls, all.Vertices, all.Triangles, all.UsedTextureCount, all.UsedTextureMemorySize]);
        return all;
    }
}

public abstract class SceneStatisticalReportTool : ReportStore<SceneStatisticalReport>;
