/*
 * Refreshes two public memory figures about every two seconds: OnStarted sets the first due time,
 * and OnFrame measures once it has passed.
 */
using Engine;

namespace Utility;

/// <summary>What the process and its managed heap take, for displays.</summary>
public class MemoryProfiler : Component
{
    const float measurePeriod = 2, Megabyte = 1024 * 1024;

    /// <summary>Megabytes.</summary>
    [NotStored] public float totalMemory, monoMemory;
    double m_NextPeriod;

    protected override void OnStarted() => m_NextPeriod = Clock.RealTime + measurePeriod;

    protected override void OnFrame()
    {
        if (Clock.RealTime <= m_NextPeriod) return;

        totalMemory = Environment.WorkingSet / Megabyte;
        monoMemory = GC.GetTotalMemory(forceFullCollection: false) / Megabyte;
        // Counts from the due time, not from now, so late frames do not shift the rhythm.
        m_NextPeriod += measurePeriod;
    }
}
