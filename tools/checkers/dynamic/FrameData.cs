/*
 * Carries one frame's counts and render time, and reduces an asset's list of frames to the
 * averages and worst values for the report.
 */
namespace ResourceTool.Dynamic;

public class FrameData : CountedFrame
{
    /// <summary>Milliseconds.</summary>
    public float RenderTime;
}

public class FrameStatisticalData
{
    public StatisticalValue<float> Fps = new(), RenderTime = new();
    public StatisticalValue<int> Batches = new(), DrawCalls = new(), SetPassCalls = new(), Vertices = new(), Triangles = new(),
        UsedTextureCount = new(), UsedTextureMemorySize = new();

    /// <summary>Milliseconds; only their averages are filled.</summary>
    public StatisticalValue<double> LoadTime = new(), SetActiveTime = new(), InstanceTime = new();

    /// <summary>
    /// The order must match DynamicCheckElementConfig.Counters and CountedFrame.CounterNames,
    /// because the judging pairs the three by position.
    /// </summary>
    internal StatisticalValue<int>[] Counters => [Batches, DrawCalls, SetPassCalls, Vertices, Triangles, UsedTextureCount, UsedTextureMemorySize];

    public void Reduce(List<FrameData> samples)
    {
        CountedFrame.Reduce(samples, Fps, Counters);
        RenderTime.AverageValue = samples.Sum(sample => sample.RenderTime) / samples.Count;
        // Appending the value held so far keeps Max from throwing on an empty list. Frames of 4, 6
        // and 11 ms give 11 here, and an average of 7.
        RenderTime.ExtremeValue = samples.Select(sample => sample.RenderTime).Append(RenderTime.ExtremeValue).Max();
    }
}
