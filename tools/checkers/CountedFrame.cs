/*
 * Turns the renderer's counters into one sample per frame and many samples into averages and worst
 * values. Take fills a sample of the derived type that the caller names; Reduce writes into result
 * objects that the caller owns.
 */
namespace ResourceTool;

/// <summary>What one frame has drawn.</summary>
public abstract class CountedFrame
{
    const float HighestRate = 120;

    public float Fps;
    public int Batches, DrawCalls, SetPassCalls, Vertices, Triangles, UsedTextureCount, UsedTextureMemorySize;

    /// <summary>Whoever lists the counters does so in this order.</summary>
    public static IReadOnlyList<string> CounterNames { get; } =
        [nameof(Batches), nameof(DrawCalls), nameof(SetPassCalls), nameof(Vertices), nameof(Triangles), nameof(UsedTextureCount), nameof(UsedTextureMemorySize)];

    /// <summary>
    /// Must keep the order of CounterNames, as Reduce pairs values and results by index alone.
    /// </summary>
    int[] Counters => [Batches, DrawCalls, SetPassCalls, Vertices, Triangles, UsedTextureCount, UsedTextureMemorySize];

    /// <summary>Of the last finished frame.</summary>
    internal static T Take<T>() where T : CountedFrame, new()
    {
        RenderCounters drawn = Rendering.Counters;
        return new T
        {
            Fps = (float)(1 / drawn.FrameTime.TotalSeconds),
            Batches = drawn.Batches,
            DrawCalls = drawn.DrawCalls,
            SetPassCalls = drawn.ShaderChanges,
            Vertices = drawn.Vertices,
            Triangles = drawn.Triangles,
            UsedTextureCount = drawn.Textures,
            UsedTextureMemorySize = int.CreateSaturating(drawn.TextureBytes),
        };
    }

    /// <summary>Without samples the frame rate's average is not a number, and those of the counters are 0.</summary>
    internal static void Reduce(IReadOnlyList<CountedFrame> samples, StatisticalValue<float> fps, StatisticalValue<int>[] counters)
    {
        fps.AverageValue = samples.Sum(sample => sample.Fps) / samples.Count;
        // The lowest rate is the worst. The appended ceiling turns 500 into 120 and is the result
        // without samples.
        fps.ExtremeValue = samples.Select(sample => sample.Fps).Append(HighestRate).Min();
        for (int i = 0; i < counters.Length; i++)
        {
            int[] values = [.. samples.Select(sample => sample.Counters[i])];
            // Adding as long prevents an overflow with large memory sizes; the division drops the
            // fraction.
            counters[i].AverageValue = (int)(values.Sum(value => (long)value) / Math.Max(1, values.Length));
            // Includes the value already there, so the maximum can only rise.
            counters[i].ExtremeValue = values.Append(counters[i].ExtremeValue).Max();
        }
    }
}
