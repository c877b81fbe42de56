/*
 * Collects memory samples in one list, which Save writes as a CSV table and GetPeakData condenses
 * to peaks per second. StartRecord empties the list and starts a task that adds an unnamed sample
 * after each gap; AddRecordPoint adds a named one in between. Both kinds go through AddRecord,
 * which reads the figures from AndroidProfiler. Clear stops the task and empties the list.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Utility;
using VTPublic;

namespace Q7B3.Profiler;

/// <summary>Records the process's memory, at intervals and at points that the logic names, for a table or a summary of the peaks.</summary>
public class PerformanceEngine : MonoSingleton<PerformanceEngine>
{
    const int UsualTimeGap = 5, MostPeaks = 10;

    /// <summary>While it is off, nothing is recorded or saved.</summary>
    public static bool enableRecord;

    /// <summary>
    /// Wall-clock time, used only to name the saved file; recordTime counts from m_StartTime, on
    /// the scale of Clock.RealTime.
    /// </summary>
    DateTime m_StartDateTime;
    double m_StartTime;
    readonly LinkedList<PerformanceDataBase> m_RecordData = [];
    SceneTask? m_RecordCo;

    public override void Init() => (m_StartDateTime, m_StartTime) = (Clock.Wall.GetLocalNow().DateTime, Clock.RealTime);

    /// <param name="timeGap">Seconds from sample to sample, and to the first one.</param>
    public static void StartRecord(int timeGap)
    {
        if (!enableRecord) return;

        // Stops a recording that is still running, so that two tasks never fill the list side by
        // side.
        Clear();
        Instance.m_RecordCo = Instance.StartTask(Instance.Record(new WaitSeconds(timeGap)));
        EngineLog.Log("开始记录内存信息");
    }

    IEnumerator Record(WaitSeconds gap)
    {
        while (true)
        {
            yield return gap;
            // Samples without a name show up as "-" in the saved table.
            AddRecord("");
        }
    }

    public static void AddRecordPoint(string recordPointName)
    {
        if (!enableRecord) return;

        // Must come before the sample is added: StartRecord empties the list and would drop the
        // new point.
        if (Instance.m_RecordCo == null) StartRecord(UsualTimeGap);
        Instance.AddRecord(recordPointName);
    }

    void AddRecord(string recordName)
    {
        AndroidProfiler memory = AndroidProfiler.Instance;
        memory.TakeSample();
        // The cast cuts recordTime to whole seconds, so 12.2 and 12.9 both become 12, and
        // GetPeakData puts the two samples into one group.
        m_RecordData.AddLast(new AndroidPerformanceData
        {
            recordName = recordName,
            recordTime = (int)(Clock.RealTime - m_StartTime),
            javaHeap = memory.GetJavaHeap(),
            nativeHeap = memory.GetNativeHeap(),
            code = memory.GetCode(),
            stack = memory.GetStack(),
            graphics = memory.GetGraphics(),
            privateOther = memory.GetPrivateOther(),
            system = memory.GetSystem(),
            totalPss = memory.GetTotalPSS(),
            totalSwap = memory.GetTotalSwap(),
        });
    }

    /// <summary>Stops and forgets. From now on times count from the program's start.</summary>
    public static void Clear()
    {
        PerformanceEngine recorder = Instance;
        if (recorder.m_RecordCo != null) recorder.StopTask(recorder.m_RecordCo);
        (recorder.m_StartDateTime, recorder.m_StartTime) = (Clock.Wall.GetLocalNow().DateTime, 0);
        recorder.m_RecordData.Clear();
    }

    /// <summary>
    /// The cast holds because AddRecord adds nothing but AndroidPerformanceData; a sample of
    /// another type in the list would make it throw.
    /// </summary>
    IEnumerable<AndroidPerformanceData> Samples => m_RecordData.Cast<AndroidPerformanceData>();

    public static void Save()
    {
        if (!enableRecord) return;

        DateTime start = Instance.m_StartDateTime;
        string folder = Directory.CreateDirectory(Path.Combine(App.Options.PersistentFolder, "PerformanceRecord")).FullName;
        // Named after the start, not the moment of saving, so a second Save before the next Clear
        // overwrites the same file with the longer list. Hour, minute and second have no leading
        // zeros: a start at 09:05:03 ends in _9-5-3.csv.
        string file = Path.Combine(folder, string.Format(CultureInfo.InvariantCulture, "{0:yyyy-MM-dd}_{1}-{2}-{3}.csv", start, start.Hour, start.Minute, start.Second));
        File.WriteAllLines(file, Instance.Samples.Select(LineOf)
            .Prepend("record_time,record_name" + ",java_heap,native_heap,code,stack,graphics,private_other,system,total_pss,total_swap"));
        EngineLog.Log("内存信息存盘：" + file);
    }

    /// <summary>
    /// The order of the fields must match the header line in Save.
    /// </summary>
    static string LineOf(AndroidPerformanceData sample) => string.Join(',', sample.recordTime, FieldOf(sample.recordName),
        sample.javaHeap, sample.nativeHeap, sample.code, sample.stack, sample.graphics, sample.privateOther, sample.system, sample.totalPss, sample.totalSwap);

    /// <summary>
    /// Quotes a name only where CSV needs it, doubling the quotes inside: a,"b" becomes "a,""b""".
    /// </summary>
    static string FieldOf(string? name) =>
        string.IsNullOrEmpty(name) ? "-" : name.AsSpan().ContainsAny(",\"\r\n") ? $"\"{name.Replace("\"", "\"\"")}\"" : name;

    /// <summary>The peaks of the last ten seconds that have samples, the oldest first.</summary>
    /// <param name="typeValue">An <see cref="AndroidPerformanceDataType"/>.</param>
    /// <param name="datas">Is emptied, and is the answer if there are no samples.</param>
    public List<SimplePerformanceData> GetPeakData(int typeValue, List<SimplePerformanceData> datas)
    {
        datas.Clear();
        EngineLog.LogFormat("--------记录的性能数据: {0}", m_RecordData.Count);
        if (m_RecordData.Count == 0) return datas;

        // Samples are appended in order of time and GroupBy keeps that order, so TakeLast gets the
        // latest seconds. With one sample every 5 seconds, ten groups reach back about 50 seconds.
        // The peaks go into a new list while datas stays empty, so callers must use the returned
        // list.
        List<SimplePerformanceData> peaks = [.. Samples.GroupBy(sample => sample.recordTime).TakeLast(MostPeaks).Select(second =>
        {
            AndroidPerformanceData peak = second.MaxBy(sample => ScoreOf(sample, typeValue))!;    // of equal ones the oldest
            int score = ScoreOf(peak, typeValue);
            return new SimplePerformanceData { recordTime = second.Key, maxScore = score, recordName = $"{peak.recordName} \n 开销: {score} MB \n 时间: {second.Key}秒" };
        })];
        EngineLog.LogFormat("--------m_ShowList: {0}", peaks.Count);
        return peaks;
    }

    /// <summary>
    /// A number outside the enum scores 0 for every sample; each second then has a peak of 0 under
    /// the name of its first sample.
    /// </summary>
    static int ScoreOf(AndroidPerformanceData sample, int type) => (AndroidPerformanceDataType)type switch
    {
        AndroidPerformanceDataType.Native_Heap => sample.nativeHeap,
        AndroidPerformanceDataType.Code => sample.code,
        AndroidPerformanceDataType.Graphics => sample.graphics,
        AndroidPerformanceDataType.Private_Other => sample.privateOther,
        AndroidPerformanceDataType.Total_Pss => sample.totalPss,
        _ => 0,
    };

    /// <summary>A message of the other phone's plugin.</summary>
    public void OnIOSNativeLog(string msg) => EngineLog.LogWarning("[PerformanceEngine] " + msg);
}
