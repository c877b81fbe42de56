/*
 * Checks the event log byte by byte. ELog turns each event into six bytes, a four-byte time and a
 * two-byte number, both little-endian, and holds them back until a flush, a passed second, a
 * twentieth event or the end of the client. The wall clock is fixed before any event is packed, so
 * the expected bytes can be worked out.
 */
using B3Log;
using Engine;

namespace ClientTests;

public class EventLogTests : RunningClient
{
    readonly FixedClock _clock = new("2026-12-26 01:00:00.250");

    public EventLogTests()
    {
        Clock.Wall = _clock;
        new SceneObject("UIRoot");
    }

    byte[] Written(string name = "202612261.elog") => File.ReadAllBytes(Path.Combine(Persistent, "logfile", name));

    [Fact]
    public void Event_is_stored_with_the_time_of_its_day()
    {
        ELog.CreateELog("log-20261226-1.xlog");
        ELog.PackLog(0x0102);
        ELog.FlushLogCash();
        // The time is seconds of the day times 4096 plus milliseconds: 3600 * 4096 + 250 is
        // 0x00E100FA, stored lowest byte first.
        Assert.Equal([0xFA, 0x00, 0xE1, 0x00, 0x02, 0x01], Written());

        ELog.CreateELog("log-20261227-1.xlog");    // once for the process
        Assert.Single(Directory.GetFiles(Path.Combine(Persistent, "logfile")));
    }

    [Fact]
    public void Events_are_written_each_second_and_by_twenties()
    {
        ELog.CreateELog("log-20261226-1.xlog");
        for (int i = 0; i < 19; i++) ELog.PackLog(1);
        Step(4, 0.25f);
        Assert.Empty(Written());
        // Four steps of 0.25 make exactly one second, which is not yet enough. These two pass it.
        Step(2, 0.25f);
        Assert.Equal(19 * 6, Written().Length);

        for (int i = 0; i < 20; i++) ELog.PackLog(1);
        Assert.Equal(39 * 6, Written().Length);
        ELog.PackLog(1);
        App.Stop();
        Assert.Equal(40 * 6, Written().Length);
    }

    [Fact]
    public void Early_events_keep_their_order_and_time()
    {
        for (ushort i = 0; i < 200; i++)
        {
            // Lets two seconds go by, so events from 100 on must be stamped 3602 instead of 3600.
            if (i == 100) Step(1, 2);
            ELog.PackLog(i);
        }
        Assert.Equal(["Warning: ELog执行扩容逻辑"], Logged);

        _clock.Now += TimeSpan.FromSeconds(2);
        ELog.CreateELog("log-20261226-1.xlog");
        ELog.FlushLogCash();
        byte[] file = Written();
        Assert.Equal(Enumerable.Range(0, 200), file.Chunk(6).Select(record => (int)BitConverter.ToUInt16(record, 4)));
        Assert.Equal([3600 * 4096 + 250, 3602 * 4096 + 250], file.Chunk(6).Select(record => BitConverter.ToInt32(record)).Distinct());
    }

    [Fact]
    public void Log_that_is_switched_off_keeps_nothing()
    {
        ELog.PackLog(1);
        ELog.CloseELog();
        // Packing 200 events before a file exists logs a growth warning, so silence after 1000
        // shows that nothing is being stored.
        for (int i = 0; i < 1000; i++) ELog.PackLog(2);
        Assert.Empty(Logged);
        Assert.Equal(1, Preferences.GetInt("Elog"));

        ELog.OpenELog();
        Assert.Equal(0, Preferences.GetInt("Elog"));
    }

    [Fact]
    public void Log_is_named_for_the_newest_text_log_and_mended_at_its_end()
    {
        string folder = Directory.CreateDirectory(Path.Combine(Persistent, "logfile")).FullName;
        foreach (string name in (string[])["log-20261225-3", "log_20261226_1", "log-20261226-10", "log-20261226-2"]) File.WriteAllText(Path.Combine(folder, name + ".xlog"), "");
        File.WriteAllBytes(Path.Combine(folder, "2026122610.elog"), [1, 2, 3, 4, 5, 6, 7, 8]);    // cut off by a crash

        // With no name given, the folder is searched. Run 10 beats run 2 of the same day, so runs
        // compare as numbers, not as text.
        ELog.CreateELog("");
        ELog.PackLog(0);
        ELog.FlushLogCash();
        // Of the eight bytes, six are a whole record. The two left over are cut, so the new record
        // starts at a multiple of six.
        Assert.Equal([1, 2, 3, 4, 5, 6, 0xFA, 0x00, 0xE1, 0x00, 0, 0], Written("2026122610.elog"));
        Assert.Contains(Logged, entry => entry.Contains("Error: ") && entry.Contains("2026122610.elog"));
    }
}
