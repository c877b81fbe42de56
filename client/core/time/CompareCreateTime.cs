namespace VTPublic;

/// <summary>Sorts records by their time, the newest first.</summary>
public class CompareCreateTime : IComparer<Dictionary<string, object>>
{
    public int Compare(Dictionary<string, object>? x, Dictionary<string, object>? y) => Time(y!).CompareTo(Time(x!));

    static long Time(Dictionary<string, object> record) => Convert.ToInt64(record["createTimeTS"]);
}
