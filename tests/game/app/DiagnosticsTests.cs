/*
 * Checks the tools that show developers the state of the running game: the log overlay, the line
 * of figures, the memory recorder, the crash reporter and the reloading of the module. The tests
 * give console commands or call the game's code inside the player's process, then compare labels,
 * written files or returned values with what they have caused themselves. The overlay has to be
 * asked for before the start, which StartWithOverlay does.
 */
using System.Globalization;
using Q7B3;
using Q7B3.Profiler;
using VTPublic;

namespace GameTests;

/// <summary>What developers see of the running game.</summary>
public sealed class DiagnosticsTests : GameTest
{
    static string[] Rows() => [.. Scene.FindComponents<Label>().Where(label => label.Name == "Row").Select(label => label.Text)];

    Player StartWithOverlay()
    {
        Player player = NewPlayer();
        player.WithOverlay = true;
        return player.Start().EnterHall();
    }

    [Fact]
    public void First_error_opens_the_log_and_stays_its_last_line()
    {
        Player player = StartWithOverlay().Expect("the net is torn");
        Assert.False(player.Sees("LogPanel") || player.Sees("ShowLogBtn"));

        player.Do(() => Task.Run(() =>
        {
            for (int line = 1; line < 150; line++) EngineLog.Log($"line {line}");
            EngineLog.LogWarning("the wind rises");
            EngineLog.LogError("the net is torn");
            EngineLog.Log("too late");
        }).Wait());
        string[] rows = player.WaitFor("the net is torn").Picture("overlay").Ask(Rows);
        Assert.Equal((150, "line 2", "<color=yellow>the wind rises</color>", "<color=red>the net is torn\n</color>"), (rows.Length, rows[0], rows[^2], rows[^1]));

        // Once the panel has been closed and opened again by command, the list follows new lines
        // as before.
        player.Press("BtnSettings").WaitFor("GUI_Settings").Hit(Key.Escape).Press("ShowLogBtn").WaitUntilGone("LogPanel").Command("#log").Do(() => EngineLog.Log("going on"));
        rows = player.WaitFor("going on").Ask(Rows);
        Assert.Equal((150, "going on"), (rows.Length, rows[^1]));
    }

    [Fact]
    public void Line_of_figures_tells_the_servers_time_and_the_library_knows_it_too()
    {
        Player player = StartWithOverlay().Command("#fps").CloseConsole();
        Assert.False(player.Ask(() => Q7B3PubInterface.Instance.IsOffline()));

        // This time is 11 July 2030 in UTC. The text looked for ends after the first digit of the
        // day, so that a time zone in which it is the 10th or the 12th passes too.
        Servers.Game.Players.Single().Send(new Peers.PacketWriter(209, 95, 1).Integer(1_910_000_000, 4));
        // Frames of 0.002 seconds make 500 in a second, hence the three digits expected for FPS
        // below.
        player.Until(() => Q7B3PubInterface.Instance.GetServerTime() >= 1_910_000_000).Step(1830, 0.002f).WaitFor("GSTime:2030-07-1");
        Assert.Matches(@"FPS: \d{3} +totalMemory: [1-9]\d+\.\d\dm +mono: [1-9]\d*\.\d\dm", player.Picture("overlay-figures").Texts.Single(text => text.Contains("FPS")));

        Servers.Game.Dispose();
        player.Until(() => Q7B3PubInterface.Instance.IsOffline());
    }

    /// <summary>
    /// Static, so that the array is still reachable and not collected while the recorder measures.
    /// </summary>
    static byte[]? _ballast;

    [Fact]
    public void Recorder_writes_the_figures_of_the_process()
    {
        Player player = Start().EnterHall().Command("#record 2").Command("#mark before");
        // 200 MiB, filled with ones because memory that is only reserved need not count as used by
        // the process.
        player.Do(() => Array.Fill(_ballast = new byte[200 << 20], (byte)1)).Command("#mark with, ballast");
        Pass(25);
        player.Command("#peaks").WaitFor("开销").Command("#saverecord");

        string[] lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(player.Data, "*_*-*-*.csv", SearchOption.AllDirectories)));
        Assert.Equal("record_time,record_name,java_heap,native_heap,code,stack,graphics,private_other,system,total_pss,total_swap", lines[0]);
        // The last nine fields are counted from the end, because the comma within the quoted name
        // would shift a count from the front. Index 0 is then java_heap and 7 is total_pss.
        int[] Figures(string name) => [.. lines.First(line => line.Contains(name)).Split(',')[^9..].Select(figure => int.Parse(figure, CultureInfo.InvariantCulture))];
        (int[] before, int[] after) = (Figures(",before,"), Figures(",\"with, ballast\","));
        Assert.InRange(after[0] - before[0], 130, 260);
        Assert.InRange(after[7] - before[7], 130, 300);
        // The seven parts must add up to the total, with up to 8 left over.
        Assert.InRange(after[7] - after[..7].Sum(), 0, 8);
        Assert.InRange(lines.Count(line => line.Contains(",-,")), 12, 16);

        int[] times = player.Ask(() => PerformanceEngine.Instance.GetPeakData(4, []).Select(peak => peak.recordTime).ToArray());
        Assert.Equal(10, times.Length);
        Assert.Equal(times.Order(), times);
    }

    [Fact]
    public void Library_reaches_the_crash_reporter_through_the_module() => Start().Do(() =>
    {
        VTBuglyInvoke.Init(true, true, false);
        Assert.Equal(VtBugly.StartHandleCrashReports(out string expected), VTBuglyInvoke.StartHandleCrashReports(out string guid));
        Assert.Equal((32, expected), (guid.Length, guid));
    });

    [Fact]
    public void Module_is_loaded_anew_in_the_hall_and_the_game_begins_again()
    {
        Player player = Start().EnterHall();
        // Lists the fields that nobody has set, so that a failure names them.
        Assert.Equal("", player.Ask(() => string.Join(' ', typeof(Q7B3PubInterface).GetFields().Where(field => field.GetValue(Q7B3PubInterface.Instance) == null).Select(field => field.Name))));

        player.Do(HotFixReloader.Reload).WaitUntilGone("GUI_Hall").Step(10);

        // Of several handlers for a command or a packet the first stays, so the old module's must have gone.
        Assert.False(player.Ask(() => VTPublic.GM.GMDataMgr.Instance.ClientFuncDict.ContainsKey("ping")));
        player.Do(() =>
        {
            // The component must exist first, since AppMain.logic is used right after it.
            new SceneObject("AppMain").AddComponent<AppMain>();
            AppMain.logic!.OnInitGameFinished();
        });
        player.ReturnToHall().Press("BtnSettings").WaitFor("GUI_Settings");
        // A handler left over from the old module would show up here as a network event registered
        // twice. The logs are read after the quit, when they are complete.
        Assert.DoesNotMatch(@"重复的网络事件监听, id=\d", player.Quit().ReadLogs());
    }
}
