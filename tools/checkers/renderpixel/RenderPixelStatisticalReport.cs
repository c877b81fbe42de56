/*
 * Holds, for each asset, the average and the peak of the render pixel percentage.
 * RuntimeCheckManager gathers FrameData samples, has Reduce condense them and adds the record to
 * the report.
 */
using GameTool;

namespace ResourceTool.RenderPixelStatistical;

public class RenderPixelStatisticalReport : XmlConfigBase
{
    public List<RenderPixelStatisticalData> StatisticalList = [];
}

public class RenderPixelStatisticalData
{
    public string? Name, AssetPath;
    public FrameStatisticalData StatisticalData = new();
}

public class FrameData
{
    public double RenderPixelPercent;
}

public class FrameStatisticalData
{
    public StatisticalValue<double> RenderPixelPercent = new();

    public void Reduce(List<FrameData> samples)
    {
        RenderPixelPercent.AverageValue = samples.Sum(sample => sample.RenderPixelPercent) / samples.Count;
        // The value already held joins the comparison: 5 held with samples 12 and 30 gives 30.
        RenderPixelPercent.ExtremeValue = samples.Select(sample => sample.RenderPixelPercent).Append(RenderPixelPercent.ExtremeValue).Max();
    }
}

public abstract class RenderPixelStatisticalReportTool : ReportStore<RenderPixelStatisticalReport>;
