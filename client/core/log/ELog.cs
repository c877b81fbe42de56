using System.Buffers.Binary;
using System.Globalization;
using Engine;

namespace B3Log;

/// <summary>
/// Game events as records of 6 bytes in a file beside the text log: the time (seconds since midnight UTC of the file's
/// date, times 4096, plus milliseconds) in 4 bytes and the event's code in 2, low bytes first. Main thread only.
/// </summary>
public static class ELog
{
    const int RecordSize = 6, MostWaiting = 20;
    const string Preference = "Elog";    // 0 or missing: on

    public static string FilePath => App.Options.Platform == PlatformKind.Editor
        ? Path.GetFullPath(Path.Combine(App.Options.DataFolder, "../XLogFiles"))
        : Path.Combine(App.Options.PersistentFolder, "logfile");

    /// <summary>Whether events are recorded before the file is there. The start-up reads the preference into it.</summary>
    public static bool isOpen = true;

    /// <summary>From then on records go to the file.</summary>
    public static bool isFinishInit;

    static string fileName = "";
    static FileStream? fileStream;

    static int curDate;
    static double startTime;    // real time when the log was readied
    static long startMillisecond;    // the same moment, since midnight of the log's date

    static readonly byte[] logCash = new byte[MostWaiting * RecordSize];
    static int vernier;    // records in it

    static readonly List<(ushort Code, double Time)> unFinishInitCash = new(128);

    /// <summary>On again from the next start.</summary>
    public static void OpenELog() => Preferences.Set(Preference, 0);

    public static void CloseELog()
    {
        Preferences.Set(Preference, 1);
        isOpen = false;
    }

    /// <summary>Readies the log, once. It is named for the given text log, or for the newest one.</summary>
    public static void CreateELog(string logname)
    {
        if (isFinishInit) return;

        Directory.CreateDirectory(FilePath);
        if (logname == "") logname = NewestLog();
        if (logname == "")
        {
            EngineLog.LogWarning("elog创建异常");
            return;
        }

        (curDate, int index) = DateAndIndex(logname);
        fileName = $"{curDate}{index}.elog";
        EngineLog.LogWarning("log名：" + fileName);
        OpenStream();
        Ready();
    }

    static string NewestLog() => Directory.GetFiles(FilePath)
        .Select(file => Path.GetFileName(file).Replace('_', '-'))
        .Where(name => name.Contains(".xlog"))
        .MaxBy(DateAndIndex) ?? "";

    /// <summary>Of a name like log-20211112-1.xlog.</summary>
    static (int Date, int Index) DateAndIndex(string logname)
    {
        string[] parts = logname.Replace(".xlog", "").Split('-');
        return (int.Parse(parts[1], CultureInfo.InvariantCulture), int.Parse(parts[2], CultureInfo.InvariantCulture));
    }

    static void Ready()
    {
        var midnight = DateTime.ParseExact(curDate.ToString(), "yyyyMMdd", CultureInfo.InvariantCulture);
        startMillisecond = (long)(Clock.Wall.GetUtcNow().UtcDateTime - midnight).TotalMilliseconds;
        startTime = Clock.RealTime;
        isFinishInit = true;

        foreach ((ushort code, double time) in unFinishInitCash) Record(code, time);
        unFinishInitCash.Clear();
    }

    public static void PackLog(ushort code)
    {
        if (isFinishInit) Record(code, Clock.RealTime);
        else if (isOpen) Stage(code);
        else unFinishInitCash.Clear();    // switched off: no file will ever take them
    }

    static void Stage(ushort code)
    {
        unFinishInitCash.Add((code, Clock.RealTime));
        if (unFinishInitCash.Count < unFinishInitCash.Capacity) return;

        EngineLog.LogWarning("ELog执行扩容逻辑");
        unFinishInitCash.Capacity *= 2;
    }

    static void Record(ushort code, double time)
    {
        Span<byte> record = logCash.AsSpan(vernier * RecordSize, RecordSize);
        BinaryPrimitives.WriteUInt32LittleEndian(record, TimeCode(time));
        BinaryPrimitives.WriteUInt16LittleEndian(record[4..], code);
        if (++vernier == MostWaiting) FlushLogCash();
    }

    static uint TimeCode(double time)
    {
        // what happened before midnight counts as midnight
        long milliseconds = Math.Max(0, startMillisecond + (long)Math.Floor((time - startTime) * 1000));
        return (uint)(milliseconds / 1000 * 4096 + milliseconds % 1000);
    }

    /// <summary>Returns when the waiting records are on the device.</summary>
    public static void FlushLogCash()
    {
        int length = vernier * RecordSize;
        vernier = 0;    // also if the disk is full: the next records need the place
        if (length == 0 || fileStream == null) return;

        fileStream.Write(logCash, 0, length);
        fileStream.Flush(flushToDisk: true);
    }

    public static void OpenStream()
    {
        if (fileName == "") return;

        fileStream?.Dispose();
        fileStream = new FileStream(Path.Combine(FilePath, fileName), FileMode.OpenOrCreate, FileAccess.Write, FileShare.ReadWrite);
        CutBrokenRecord(fileStream);
        SetFlusher(true);
    }

    /// <summary>A crash may leave a part of a record, behind which all others would be misread.</summary>
    static void CutBrokenRecord(FileStream file)
    {
        long rest = file.Length % RecordSize;
        if (rest > 0)
        {
            EngineLog.LogError($"{file.Name}: the last record is incomplete and was removed");
            file.SetLength(file.Length - rest);
        }
        file.Seek(0, SeekOrigin.End);
    }

    public static void CloseStream()
    {
        if (fileStream == null) return;

        fileStream.Dispose();
        fileStream = null;
        SetFlusher(false);
    }

    static B3LogBehavior? _flusher;

    /// <summary>On an object of its own, since the log outlives the launch scene.</summary>
    static void SetFlusher(bool on)
    {
        if (on && _flusher == null) _flusher = new SceneObject("ELog") { KeepOverLoads = true }.AddComponent<B3LogBehavior>();
        if (_flusher != null) _flusher.Enabled = on;
    }
}
