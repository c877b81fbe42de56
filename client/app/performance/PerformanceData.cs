/*
 * Holds the records that PerformanceEngine fills or returns, on a base with name and time, and the
 * enums that number their figures.
 */
namespace Q7B3.Profiler;

public class PerformanceDataBase
{
    public string? recordName;

    /// <summary>Seconds.</summary>
    public int recordTime;
}

public class AndroidPerformanceData : PerformanceDataBase
{
    public int javaHeap, nativeHeap, code, stack, graphics, privateOther, system, totalPss, totalSwap;
}

public class iOSPerformanceData : PerformanceDataBase
{
    public int @internal, external, reusable, residentSize, compressed, physFootprint;
    public float cpuUsage;
}

/// <summary>The peak of one second.</summary>
public class SimplePerformanceData : PerformanceDataBase
{
    public int maxScore;
}

/// <summary>
/// GetPeakData takes these as plain ints, so renumbering changes what its callers get: 4 picks
/// totalPss.
/// </summary>
public enum AndroidPerformanceDataType { Native_Heap = 0, Code = 1, Graphics = 2, Private_Other = 3, Total_Pss = 4 }

public enum IOSPerformanceDataType { @internal = 0, external = 1, reusable = 2, resident = 3, compressed = 4, physFootprint = 5, cpuUsage = 6 }
