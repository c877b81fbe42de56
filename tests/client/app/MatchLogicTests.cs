/*
 * Runs matches on Python scripts written here and checks what passes between the main loop and the
 * logic's worker thread. The constructor packs the scripts into the archive that the logic loads
 * and sets receivers, which gather the answers in _heard. A test calls Begin to create a match and
 * Send to queue commands, then steps frames with PlayUntil, which also calls LogicGameMgr.Update,
 * until the expected answer is there. The scripts send their input back in a changed form, so an
 * answer shows which command was handled and with what data.
 */
using System.Globalization;
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using EngineTests;
using LogicGame;
using Q7B3;
using StandIns;

namespace ClientTests;

/// <summary>Matches with scripts of their own, which tell what is asked of them.</summary>
public sealed class MatchLogicTests : RunningClient
{
    /// <summary>
    /// Command 1 returns the data reversed with the number behind it, so "abc" with 5 gives "cba5".
    /// Command 2 is just counted, and update tells the count of its step and resets it. Command 99
    /// raises an error.
    /// </summary>
    const string Scripts = """
        import host, os
        host.log(3, 'develop ' + os.environ['IS_ENGINE_DEVELOP'])
        greeting = 'hello'
        taken = 0
        def game_init(hero, data, mode):
            host.send_l2s(b'began')
            host.send_l2c(('%s %d %d %d' % (greeting, hero, len(data), mode)).encode())
        def c2l(command, number, data):
            global taken
            if command == 2: taken += 1
            if command == 99: raise ValueError('no command 99')
            if command == 1: host.send_l2c(data[::-1] + str(number).encode())
        def s2l(data): host.send_l2s(data + b'!')
        def update(frame):
            global taken
            if taken: host.send_l2c(b'took %d' % taken)
            taken = 0
        def bridge_cmd(): host.send_l2c(b'at once')
        """;

    readonly List<string> _heard = [];

    public MatchLogicTests() : base(options => options.PackagedFolder = PackagedContent.Folder)
    {
        PyRecvL2CCmdJob.SetL2CCmdFunc(command => _heard.Add("client: " + Text(command)));
        PyRecvL2SCmdJob.SetL2SCmdFunc(command => _heard.Add("server: " + Text(command)));
        // An archive that is already in the persistent folder is not replaced by the packaged one,
        // so the matches run these scripts.
        Directory.CreateDirectory(Path.Combine(Persistent, "PythonRes"));
        using ZipArchive archive = ZipFile.Open(Archive, ZipArchiveMode.Create);
        // The os module is found under lib in the archive. Its environ starts empty, so the value
        // that main.py reads at once must have been put there by the host.
        foreach ((string name, string text) in new[] { ("main.py", Scripts), ("lib/os.py", "environ = {}") })
        {
            using Stream file = archive.CreateEntry(name).Open();
            file.Write(Encoding.UTF8.GetBytes(text));
        }
    }

    string Archive => Path.Combine(Persistent, "PythonRes/logic.fls");

    /// <summary>Commands come with the stream at its end.</summary>
    static string Text(MemoryStream command) => Encoding.UTF8.GetString(command.GetBuffer(), 0, (int)command.Position);

    /// <summary>
    /// The script prints hero, length of the data and mode, so these arguments appear in answers as
    /// "7 3 1".
    /// </summary>
    static void Begin(string? hotFix = null) => LogicGameMgr.CreateGame(7, 1, new byte[3], hotFix == null ? null : Encoding.UTF8.GetBytes(hotFix));

    /// <summary>
    /// "rest" lies behind the stated length and must not reach the script. The length counts
    /// characters, so data has to be ASCII.
    /// </summary>
    static void Send(int command, string data = "", int number = 0) =>
        LogicGameMgr.AddC2LFrameCmd(command, number, Encoding.UTF8.GetBytes(data + "rest"), data.Length);

    /// <summary>The main loop's frames, until this is so.</summary>
    static void PlayUntil(Func<bool> condition) => StepUntil(() =>
    {
        // These tests add no AppMain, so the manager's update is called here, once before each
        // look at the condition.
        LogicGameMgr.Update();
        return condition();
    });

    void PlayUntilHeard(string text) => PlayUntil(() => _heard.Contains(text));

    /// <summary>
    /// Counts the live worker threads by the names that Linux lists for this process. Such a name
    /// holds 15 characters, and PyLogicThread has 13.
    /// </summary>
    static int Workers() => Directory.GetDirectories("/proc/self/task").Count(task =>
    {
        try { return File.ReadAllText(task + "/comm").StartsWith(nameof(PyLogicThread), StringComparison.Ordinal); }
        catch (IOException) { return false; }       // ended just now
    });

    [Fact]
    public void Match_answers_through_its_scripts()
    {
        Begin("greeting = 'fixed'");
        // A second match is not begun while one runs, so its fix has no effect.
        Begin("greeting = 'not while one runs'");
        PlayUntilHeard("server: began");
        // The script sends to the server first, yet the client's answer is delivered first.
        Assert.Equal(["client: fixed 7 3 1", "server: began"], _heard);

        LogicGameMgr.AddS2LFrameCmd([(byte)'s']);
        Send(1, "abc", 5);
        PlayUntilHeard("server: s!");
        PlayUntilHeard("client: cba5");
        // Level 3 of the script's log arrives as a warning.
        Assert.Contains("Warning: develop YES", Logged);
    }

    [Fact]
    public void Fix_that_comes_before_the_match_holds_in_it()
    {
        LogicGameMgr.CreateThread();
        // No match exists yet, just the thread. The fix is kept for the match and runs before the
        // match's own, which can therefore append to greeting.
        LogicGameMgr.HotFix("greeting = 'early'"u8.ToArray());
        Begin("greeting += ' and late'");
        PlayUntilHeard("client: early and late 7 3 1");
    }

    [Fact]
    public void Flood_of_commands_is_parted_by_steps()
    {
        Begin();
        PlayUntilHeard("server: began");
        // Every line that follows must be a "took" line, since the rest of it is parsed as a
        // number.
        _heard.Clear();
        for (int i = 0; i < 2500; i++) Send(2);
        int[] taken = [];
        PlayUntil(() => (taken = [.. _heard.Select(line => int.Parse(line["client: took ".Length..], CultureInfo.InvariantCulture))]).Sum() == 2500);
        // A step takes 1000 commands at most, so 2500 need at least three, and none may be lost on
        // the way.
        Assert.Equal(1000, taken.Max());
    }

    [Fact]
    public void Fault_of_a_script_is_told_and_the_match_goes_on()
    {
        // This fix is a syntax error and command 99 raises, yet the command after them is
        // answered: "on" reversed, with number 0.
        Begin("no python");
        Send(99);
        Send(1, "on");
        PlayUntilHeard("client: no0");
        foreach (string[] parts in new[] { new[] { "SyntaxError" }, ["Traceback", "in c2l", "no command 99"] })
            PlayUntil(() => Logged.Any(line => line.StartsWith("Error: ", StringComparison.Ordinal) && parts.All(line.Contains)));
    }

    [Fact]
    public void Receiver_may_fail_or_begin_the_next_match()
    {
        int failed = 0;
        PyRecvL2CCmdJob.SetL2CCmdFunc(command =>
        {
            // The fix's "one" arrives first and makes the receiver throw. The answer of game_init
            // comes second, and there the receiver ends its own match and begins another while
            // responses are still being delivered. The new receiver is set before Begin so that it
            // gets the next match's answers.
            if (failed++ == 0) throw new InvalidOperationException("first");
            LogicGameMgr.ExitGame();
            PyRecvL2CCmdJob.SetL2CCmdFunc(next => _heard.Add(Text(next)));
            Begin("greeting = 'next'");
        });
        Begin("host.send_l2c(b'one')");
        PlayUntilHeard("next 7 3 1");
        Assert.Contains(Logged, line => line.Contains("InvalidOperationException: first", StringComparison.Ordinal));
    }

    [Fact]
    public void Two_hundred_matches_leave_nothing_behind()
    {
        long memory = 0;
        for (int i = 0; i < 200; i++)
        {
            // The first hundred matches fill caches and are left out of the measurement.
            if (i == 100) memory = GC.GetTotalMemory(true);
            // One match in ten fails in game_init and one in five is played until it answers; the
            // two never coincide, as 3, 13, 23 are not multiples of 5. The others are ended at
            // whatever point they have reached.
            Begin(i % 10 == 3 ? "def game_init(hero, data, mode): raise ValueError()" : null);
            Send(1, "x", i);
            if (i % 5 == 0) PlayUntilHeard("client: x" + i);
            LogicGameMgr.ExitGame();
            Assert.False(LogicGameMgr.IsRunning());
        }
        Begin();
        PlayUntilHeard("server: began");
        LogicGameMgr.ExitGame();
        // ExitGame may return before the worker has ended, and a living worker would still hold
        // memory. Three interpreters left behind would exceed the limit below.
        StepUntil(() => Workers() == 0);
        Assert.InRange(GC.GetTotalMemory(true) - memory, long.MinValue, 10_000_000);    // an interpreter has 4 MB
    }

    [Fact]
    public void Scripts_come_out_of_the_package_once()
    {
        // Without the test's own archive, asking for the path copies the packaged one. A second
        // call must leave a present file alone, or a patch would be undone.
        File.Delete(Archive);
        Assert.Equal($"{Archive}:{Archive}/lib:{Archive}/thirdparty", LogicGameMgr.GetEnvPath());
        Assert.Equal(File.ReadAllBytes(Path.Combine(PackagedContent.Folder, "PythonRes/logic.fls")), File.ReadAllBytes(Archive));

        File.WriteAllText(Archive, "patched");
        LogicGameMgr.GetEnvPath();
        Assert.Equal("patched", File.ReadAllText(Archive));

        Directory.Delete(Path.GetDirectoryName(Archive)!, recursive: true);
        // A file in the folder's place makes the copy fail. The error must reach the caller of
        // CreateGame and leave no match marked as running.
        File.WriteAllText(Path.GetDirectoryName(Archive)!, "in the way");
        Assert.StartsWith("Copy Fls文件失败!!!!\n", Assert.Throws<IOException>(() => Begin()).Message, StringComparison.Ordinal);
        Assert.False(LogicGameMgr.IsRunning());
        File.Delete(Path.GetDirectoryName(Archive)!);
    }

    [Fact]
    public void Responses_that_wait_at_the_end_are_delivered()
    {
        Begin();
        PlayUntilHeard("server: began");
        for (int i = 0; i < 200; i++) Send(1, "x", i);
        const System.Reflection.BindingFlags Hidden = System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Static;
        // The private queue and worker are needed to watch answers pile up, since a call to Update
        // would deliver them.
        var jobs = (VThreadJobMgr)typeof(LogicGameMgr).GetField("ThreadJobMgr", Hidden)!.GetValue(null)!;
        var worker = (PyLogicThread)typeof(LogicGameMgr).GetField("PyLogicThread", Hidden)!.GetValue(null)!;
        StepUntil(() =>
        {
            // Update is not called here, so the worker is woken by hand to go on with its
            // commands.
            worker.Wake();
            return jobs.GetResponseJobCount() >= 200;
        });
        // The 200 answers are still in the queue, and ending the match has to hand them to the
        // receiver.
        LogicGameMgr.ExitGame();
        Assert.Equal(200, _heard.Count(line => line.StartsWith("client: x", StringComparison.Ordinal)));
    }

    [Fact]
    public void Bridge_answers_at_once_between_matches()
    {
        PyBridge.PyBridge.CreateInstance();    // the match takes its runtime away
        Begin();
        PlayUntilHeard("server: began");
        LogicGameMgr.ExitGame();

        Queue<MemoryStream> answers = new();
        PyBridge.PyBridge.GetInstance().SendCmd(1, 2, "ab"u8.ToArray());
        // No frame is stepped between sending and fetching: the answer to the command and that of
        // bridge_cmd are both there already.
        PyBridge.PyBridge.GetInstance().Touch(ref answers);
        Assert.Equal(["ba2", "at once"], answers.Select(Text));
        PyBridge.PyBridge.Rlease();

        _heard.Clear();
        // A match must still start after the bridge has used the logic and let it go.
        Begin();
        PlayUntilHeard("server: began");
    }

    /// <summary>
    /// Stands in for the logic's library with a single entry, the one that reads log lines. The
    /// first byte of a line is its type and the text follows; the returned length counts the text
    /// alone.
    /// </summary>
    static unsafe class Chatter
    {
        internal static readonly Queue<(byte Type, int Length)> Lines = new();

        [UnmanagedCallersOnly]
        static int GameReadLog(byte* line)
        {
            // Zero tells the reader that no line is left.
            if (!Lines.TryDequeue(out (byte Type, int Length) next)) return 0;

            // Keeps the writing within the buffer even when the length to be reported is negative
            // or too large.
            new Span<byte>(line + 1, Math.Clamp(next.Length, 0, 20479)).Fill((byte)'x');
            line[0] = next.Type;
            return next.Length;
        }
    }

    [Fact]
    public void Log_lines_are_checked_and_a_library_without_its_entries_ends_only_the_match()
    {
        NativeTable.Provide(PyEnv.LOGICDLL, typeof(Chatter));
        try
        {
            foreach ((byte, int) line in new[] { (2, 1), (1, 2), (3, 3), (7, 4), (2, -5), (4, 6), (2, 20480) }.Select(l => ((byte)l.Item1, l.Item2))) Chatter.Lines.Enqueue(line);
            Logged.Clear();
            PyEnv.ReadLog();
            // Types 2, 3 and 4 become log, warning and error, while 1 and 7 print nothing. A
            // length of -5 or 20480 is reported in place of the text, and reading goes on with the
            // next line.
            Assert.Equal(["Log: x", "Warning: xxx", "Error: PyEnv PrintLog size -5 oversize", "Error: xxxxxx", "Error: PyEnv PrintLog size 20480 oversize"], Logged);

            Begin();
            // The worker misses its other entries and ends with this exception. The command and
            // the exit that follow must still pass without one.
            StepUntil(() => Logged.Any(line => line.Contains("EntryPointNotFoundException", StringComparison.Ordinal)) && Workers() == 0);
            Send(1);
            LogicGameMgr.ExitGame();
        }
        finally
        {
            NativeTable.Provide(PyEnv.LOGICDLL, typeof(Provided).Assembly.GetType("StandIns.B3Logic")!);
        }
        Begin();
        PlayUntilHeard("server: began");
    }

    [Fact]
    public void Logic_may_close_its_streams_and_make_them_itself()
    {
        PyRecvL2CCmdJob.SetL2CCmdFunc(command =>
        {
            // The stream arrives at its end, so it is rewound before reading. The reader then
            // closes it, which must not disturb the next answer.
            command.Position = 0;
            using var reader = new BinaryReader(command);
            _heard.Add(Encoding.UTF8.GetString(reader.ReadBytes(20)));
        });
        Begin();
        // Four kinds of stream: one from the pool, an empty one, one around an array, and a window
        // that begins at the array's second byte, whose leading "-" must not be sent.
        MemoryStream[] streams = [B3NetUtil.GetMemoryStream(), new(), new("abc"u8.ToArray()), new("-abc"u8.ToArray(), 1, 3, true, true)];
        for (int i = 0; i < streams.Length; i++)
        {
            using MemoryStream stream = streams[i];
            // The first two end up with their position at the end, the others stay at the
            // beginning, and all four must send "abc".
            if (i < 2) stream.Write("abc"u8);
            // The stream is closed right after this call, perhaps before the worker gets to the
            // command, and the answer must still be right.
            LogicGameMgr.AddC2LFrameCmd(1, i, stream);
        }
        Send(1, "more than three", 4);
        foreach (string answer in new[] { "cba0", "cba1", "cba2", "cba3", "eerht naht erom4" }) PlayUntilHeard(answer);
    }

    [Fact]
    public void Vectors_come_back_from_their_bytes()
    {
        byte[] packed = CLangEnv.PackVec3(new Vector3(1, -2.5f, 3));
        // Three floats of four bytes each. The values have exact binary forms, so they can be
        // compared without a tolerance.
        Assert.Equal(12, packed.Length);
        Assert.Equal(new Vector3(1, -2.5f, 3), CLangEnv.UnpackVec3(packed));
    }

    [Fact]
    public void Stream_returned_twice_stays_one()
    {
        // Empties the pool, so that the stream returned below is the one it hands out next.
        B3NetUtil.ClearCache();
        MemoryStream stream = B3NetUtil.GetMemoryStream();
        stream.WriteByte(1);
        B3NetUtil.RecycleMemoryStream(stream);
        // The second return is reported and ignored. Were the stream kept twice, two later users
        // would write into the same one.
        B3NetUtil.RecycleMemoryStream(stream);
        Assert.Contains("Error: B3NetUtil::重复释放!!!", Logged);
        Assert.Same(stream, B3NetUtil.GetMemoryStream());
        // A returned stream comes back empty, without the byte written before.
        Assert.Equal((0, 0), (stream.Length, stream.Position));
        Assert.NotSame(stream, B3NetUtil.GetMemoryStream());
    }

    public override void Dispose()
    {
        // The match is ended while the client is still there, since its worker uses the folders
        // that the base class deletes.
        LogicGameMgr.ExitGame();
        base.Dispose();
    }
}
