using System.Globalization;
using System.Text;
using Engine;

namespace StandIns;

record struct LogEntry(int Level, DateTime Time, byte[] Text);

/// <summary>
/// FOLDER/PREFIX-yyyyMMdd-INDEX.xlog, a new one for each start and date. All times are UTC. Each line begins with 34
/// characters like "[E][2021-11-12 +0.0 12:28:39.332] ".
/// </summary>
sealed class LogFile(string folder, string prefix, LogPacking packing, Action<string> onCreated)
{
    const string Levels = "ADIWEFN";

    readonly MemoryStream _text = new();
    FileStream? _file;
    string _path = "";
    DateTime _date;
    bool _failed;

    /// <summary>Milliseconds to wait for more lines: packed one by one they would take more room than plain.</summary>
    public int GatherTime => packing.IsPlain ? 0 : 1000;

    public void Open(DateTime time) => Try(() => Ready(time.Date));

    public void Save(List<LogEntry> entries)
    {
        foreach (IGrouping<DateTime, LogEntry> day in entries.GroupBy(entry => entry.Time.Date))
        {
            _text.SetLength(0);
            foreach (LogEntry entry in day) AddLines(entry);
            byte[] packed = packing.Pack(_text.GetBuffer().AsSpan(0, (int)_text.Length));
            Try(() => Write(day.Key, packed));
        }
    }

    public void Flush()
    {
        if (_file != null) Try(() => _file.Flush(flushToDisk: true));
    }

    void AddLines(LogEntry entry)
    {
        char level = entry.Level >= 0 && entry.Level < Levels.Length ? Levels[entry.Level] : '?';
        byte[] start = Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"[{level}][{entry.Time:yyyy-MM-dd} +0.0 {entry.Time:HH:mm:ss.fff}] "));
        ReadOnlySpan<byte> text = entry.Text;
        if (text.EndsWith("\n"u8)) text = text[..^1];
        foreach (Range line in text.Split((byte)'\n'))
        {
            _text.Write(start);
            _text.Write(text[line]);
            _text.WriteByte((byte)'\n');
        }
    }

    void Write(DateTime date, byte[] packed)
    {
        FileStream file = Ready(date);
        long end = file.Length;
        try
        {
            file.Write(packed);
        }
        catch
        {
            file.SetLength(end);    // half a line would garble the next one
            throw;
        }
    }

    FileStream Ready(DateTime date)
    {
        if (_file != null && date == _date) return _file;

        Close();
        bool isNew = date != _date;
        if (isNew) _path = NewPath(date);
        _file = new FileStream(_path, isNew ? FileMode.CreateNew : FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        _date = date;
        if (isNew) onCreated(_path);
        return _file;
    }

    string NewPath(DateTime date)
    {
        Directory.CreateDirectory(folder);
        string start = $"{prefix}-{date.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}-";
        int last = Directory.GetFiles(folder, start + "*.xlog")
            .Select(file => int.TryParse(Path.GetFileNameWithoutExtension(file)[start.Length..], out int index) ? index : 0)
            .DefaultIfEmpty().Max();
        return Path.Combine(folder, $"{start}{last + 1}.xlog");
    }

    /// <summary>The game goes on without its log. One line for each outage, since it comes back here, too.</summary>
    void Try(Action save)
    {
        try
        {
            save();
            _failed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (_failed) return;

            _failed = true;
            EngineLog.LogError($"xlog: cannot write {(_path == "" ? folder : _path)}: {error.Message}");
        }
    }

    public void Close()
    {
        _file?.Dispose();
        _file = null;
    }
}
