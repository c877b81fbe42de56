using System.Diagnostics;

namespace GameTool;

/// <summary>Times its own scope, and writes the result into the record when that ends.</summary>
public sealed class TimeStatisticalTool(TimeStatisticalTool.DuringTimeInfo time) : IDisposable
{
    public class DuringTimeInfo
    {
        /// <summary>Milliseconds.</summary>
        public double time;
    }

    readonly long m_StartTime = Stopwatch.GetTimestamp();

    public void Dispose() => time.time = Stopwatch.GetElapsedTime(m_StartTime).TotalMilliseconds;
}
