using System.Text;
using Engine;

namespace StandIns;

/// <summary>Takes lines from any thread and saves them on its own.</summary>
sealed class LogWriter
{
    /// <summary>Lines that come faster than the disk takes them are dropped beyond this.</summary>
    const int MostWaitingBytes = 16 << 20;
    const int EntryBytes = 64, Warning = 3;

    readonly object _gate = new();    // guards what follows
    readonly LogFile _file;           // the thread's, until it has ended
    readonly bool _waits;
    readonly Thread _thread;
    List<LogEntry> _waiting = [];
    List<LogEntry> _saving = [];
    int _waitingBytes, _dropped;
    int _flushesWanted, _flushesDone;
    bool _closing, _ended;

    /// <param name="waits">Write returns when its line is on disk.</param>
    public LogWriter(LogFile file, bool waits)
    {
        _file = file;
        _waits = waits;
        _thread = new Thread(Run) { Name = "xlog", IsBackground = true };
        _thread.Start();
    }

    public void Write(int level, byte[] text)
    {
        var entry = new LogEntry(level, Clock.Wall.GetUtcNow().UtcDateTime, text);
        lock (_gate)
        {
            if (_ended)
            {
                // the last lines of a quitting game
                _file.Save([entry]);
                _file.Close();
                return;
            }
            if (_waitingBytes >= MostWaitingBytes)
            {
                _dropped++;
                return;
            }
            _waitingBytes += EntryBytes + text.Length;
            _waiting.Add(entry);
            if (_waiting.Count == 1) Monitor.PulseAll(_gate);
        }
        if (_waits) Flush();
    }

    /// <summary>Returns when all lines so far are on disk.</summary>
    public void Flush()
    {
        if (Thread.CurrentThread == _thread) return;    // the callback logs

        lock (_gate)
        {
            int flush = ++_flushesWanted;
            Monitor.PulseAll(_gate);
            while (_flushesDone < flush && !_ended) Monitor.Wait(_gate);
        }
    }

    /// <summary>Lines that come later are still saved, one by one.</summary>
    public void Close()
    {
        lock (_gate)
        {
            _closing = true;
            Monitor.PulseAll(_gate);
        }
        _thread.Join();
    }

    void Run()
    {
        _file.Open(Clock.Wall.GetUtcNow().UtcDateTime);
        while (Take(out int flushes))
        {
            _file.Save(_saving);
            _saving.Clear();
            if (flushes == _flushesDone) continue;

            _file.Flush();
            lock (_gate)
            {
                _flushesDone = flushes;
                Monitor.PulseAll(_gate);
            }
        }
    }

    /// <returns>False at the end.</returns>
    bool Take(out int flushes)
    {
        lock (_gate)
        {
            while (_waiting.Count == 0 && !InHurry) Monitor.Wait(_gate);
            if (!InHurry && _file.GatherTime > 0) Monitor.Wait(_gate, _file.GatherTime);

            if (_dropped > 0) _waiting.Add(new LogEntry(Warning, _waiting[^1].Time, Encoding.UTF8.GetBytes($"{_dropped} lines came too fast and were dropped")));
            _waitingBytes = _dropped = 0;
            flushes = _flushesWanted;
            (_waiting, _saving) = (_saving, _waiting);
            if (_saving.Count > 0 || !_closing) return true;

            _file.Close();
            _ended = true;
            Monitor.PulseAll(_gate);
            return false;
        }
    }

    bool InHurry => _closing || _flushesWanted > _flushesDone;
}
