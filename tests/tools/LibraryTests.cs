/*
 * Tests the parts of the library that need no picture: documents, configuration, status file,
 * statistics, paths, filters, states, events and type search. The constructor starts the engine
 * without video for each test, on the folders that ToolTest has prepared, so relative paths such
 * as "tmp/r.xml" end up below Out. Expected results are written out as literal values, and several
 * tests read the log through Logged. Handlers reached through Instance outlive a test, which is
 * why some tests end with UnInit.
 */
using ResourceTool;
using Dynamic = ResourceTool.Dynamic;
using Views = ResourceTool.SceneStatistical;

namespace ToolTests;

public sealed class LibraryTests : ToolTest
{
    /// <summary>
    /// The test runner creates a new object for each test, and the base constructor has run by now,
    /// so the engine finds the project folder filled and its first log lines are noted.
    /// </summary>
    public LibraryTests() => StartEngine();

    [Fact]
    public void Documents_have_the_form_that_other_programs_read()
    {
        ReportTool.SaveReport_XML(new CheckReport { ElementReportList = [new() { Reason = [new Reason("a", "b", "c", "d", 5)] }] }, "tmp/r.xml");

        // The file starts with the UTF-8 byte order mark.
        Assert.Equal([0xEF, 0xBB, 0xBF], File.ReadAllBytes(Out + "/tmp/r.xml")[..3]);
        string text = File.ReadAllText(Out + "/tmp/r.xml");
        Assert.Contains("\n  <ElementReportList>\n    <CheckElementReport>", text);
        Assert.Contains("<CurrentValue>5</CurrentValue>\n          <Name>a</Name>", text);
        // Tag was left null, and the XML serializer omits null strings instead of writing an empty
        // element.
        Assert.DoesNotContain("Tag", text);
        // A missing file gives a new, empty report as XML but null as JSON, so callers have to
        // treat the two differently.
        Assert.Empty(ReportTool.LoadReport_XML("none")!.ElementReportList);
        Assert.Null(ReportTool.LoadReport_Json("none", true));

        var edited = XmlConfigBase.DeSerialize<ResourceTool.Particle.DynamicCheckConfig>("<DynamicCheckConfig><m_MaxParticleCount><Value>300</Value></m_MaxParticleCount></DynamicCheckConfig>")!;
        // Elements absent from the text keep their defaults: only the first Value was given, so
        // the other limit stays at 100.
        Assert.Equal((false, 300, 100), (edited.m_MaxParticleCount.IsEnableFormat, edited.m_MaxParticleCount.Value, edited.m_MaxTransparentParticleCount.Value));

        string character = XmlConfigBase.Serialize(new ResourceTool.Character.CharacterCheckerConfig { ConfigElementList = [new()] });
        Assert.Equal(5, character.AsSpan().Count("<IsEnableFormat>true"));
    }

    [Fact]
    public void Configuration_that_cant_be_read_is_kept_when_the_defaults_are_saved()
    {
        string file = Data + "/GameToolConfig/SceneStatistical/Config.xml";
        // The broken text has to be in place before the handler reads its configuration.
        FileUtils.WriteStringFile(file, "<Scene");
        var handler = Views.SceneStatisticalViewPointHandler.Instance;
        Assert.Empty(handler.GetConfig().SceneConfigList);
        // Saving would overwrite what the user may still want to repair, so the old text has to
        // move to ".unreadable" first.
        handler.SaveConfig();
        // UnInit gives up the shared instance; the next use of Instance creates another, which
        // reads the configuration afresh.
        handler.UnInit();

        Assert.Equal("<Scene", File.ReadAllText(file + ".unreadable"));
        Assert.NotSame(handler, Views.SceneStatisticalViewPointHandler.Instance);
    }

    [Fact]
    public async Task Poller_learns_of_each_write_once_and_never_reads_half_of_one()
    {
        Assert.False(Dynamic.ToolStatusInfo.CheckAndRefreshStatusFile());
        var running = new Dynamic.ToolStatusContent { Status = Dynamic.ToolStatus.CheckDynamicStuff };
        Dynamic.ToolStatusInfo.SaveStatus(running);
        // Tuple elements are evaluated from left to right: the first call notices the write, the
        // second finds nothing new.
        Assert.Equal((true, false), (Dynamic.ToolStatusInfo.CheckAndRefreshStatusFile(), Dynamic.ToolStatusInfo.CheckAndRefreshStatusFile()));

        var writer = Task.Run(() =>
        {
            // The same status is saved each time, so a reader that gets a different one has met a
            // file that was missing or half written.
            for (int i = 0; i < 1000; i++) Dynamic.ToolStatusInfo.SaveStatus(running);
        });
        while (!writer.IsCompleted) Assert.Equal(running.Status, Dynamic.ToolStatusInfo.LoadStatus().Status);
        // The loop also ends if the writer fails; awaiting it brings its exception into the test.
        await writer;
    }

    [Fact]
    public void Samples_are_reduced_to_average_and_worst()
    {
        var all = Views.FrameStatisticalData.Of([new() { Fps = 30, Batches = 1 }, new() { Fps = 60, Batches = 2 }, new() { Fps = 45, Batches = 2 }]);
        // Worst means lowest for the frame rate, highest for counters. Averages of counters drop
        // the fraction: (1 + 2 + 2) / 3 gives 1.
        Assert.Equal((45, 30, 1, 2), (all.Fps.AverageValue, all.Fps.ExtremeValue, all.Batches.AverageValue, all.Batches.ExtremeValue));
        // The worst rate starts from a ceiling of 120, so a single sample of 500 yields 120.
        Assert.Equal(120, Views.FrameStatisticalData.Of([new() { Fps = 500 }]).Fps.ExtremeValue);
    }

    /// <summary>
    /// Notable cases: a separator at the end doesn't count as an empty name; Data contains
    /// "AssetsWork" before the real "Assets", so a search for the first match would cut too early;
    /// CBF43926 is the standard check value of CRC-32; numbers are scaled by 1000 and cut towards
    /// zero, so -0.0019 becomes -1.
    /// </summary>
    [Fact]
    public void Paths_and_names_are_taken_apart()
    {
        (string Found, string Wanted)[] cases =
        [
            (StringUtils.ParserDirNameByPath(@"a\b\c\"), "c"),
            (StringUtils.ParserDirRootByPath("a/b/c/"), "a/b/"),
            (StringUtils.ParserFileNameWithOutSuffixByPath("a/b.c.d"), "b.c"),
            (StringUtils.ParserFileTypeByPath("a/b"), "a/b"),
            (StringUtils.ConvertFileSystemPathToEnginePath(Data + @"\X/y.png", true), "Assets/X/y.png"),
            (StringUtils.ConvertPathToConfigPath("Assets/X/y.png", true), "X"),
            (StringUtils.ConvertPathToConfigPath("Assets/y.png", true), ""),
            (StringUtils.CheckFileName("球?"), "名称包含汉字;包含特殊字符"),
            (StringUtils.CheckFileName("a?b"), ""),
            (EngineAssetUtils.GetAssetRealPathByRelativePathAndName("CopyTexture.compute", @"PixelSumTool\Shader/"), "Assets/Tools/PixelSumTool/Shader/CopyTexture.compute"),
            (EngineAssetUtils.GetAssetRealPathByRelativePathAndName("CopyTexture.compute", "Other/"), ""),
            (EngineAssetUtils.GetDirectoryRealPathByRelativePathAndName("Shader", "PixelSumTool/Shader"), Data + "/Tools/PixelSumTool/Shader"),
            (CRC32.GetCRC32byteFormate("123456789"u8.ToArray()), "CBF43926"),
            (CRC32.GetCRC32byteFormate([]), "0"),
            (FileUtils.GetMD5Str("球"), FileUtils.GetByteMD5("?"u8.ToArray())),
            ($"{CommonUtils.ConvertFloatToLong(1.2345f)} {CommonUtils.ConvertFloatToInt(-0.0019f)}", "1234 -1"),
        ];
        // Assert.All goes through the whole table and reports the failing cases together.
        Assert.All(cases, each => Assert.Equal(each.Wanted, each.Found));
    }

    [Fact]
    public void Filter_lists_folders_before_their_files()
    {
        foreach (string file in new[] { "a.xml", "b.txt", "c.txt", "in.xml/d.xml", "in.xml/e.xml" }) FileUtils.WriteStringFile($"{Data}/List/{file}", ["line"]);
        var filter = new FilterConfig { SuffixList = [".xml"], BlackList = ["a.xml", "e.xml"], WhiteList = ["a.xml", "b.txt"], IsRecursive = true, FilterType = FilterOptionType.All };

        // The black list beats the white list (a.xml), and the white list beats the suffix
        // (b.txt). The folder in.xml is matched by its own name and precedes d.xml, the file in
        // it.
        Assert.Equal(["b.txt", "in.xml", "in.xml/d.xml"], FilterUtils.GetFiles("List", filter).Select(path => Path.GetRelativePath(Data + "/List", path)));
    }

    class Idle : CheckState
    {
        protected override void OnTick() { }
    }

    sealed class Passing : Idle
    {
        internal StateMachineManager Machine = null!;

        /// <summary>
        /// Changes the state again while the machine is still busy with the change to this one.
        /// </summary>
        protected override void OnEnter(StateBase? lastState) => Machine.ChagneState<Idle>();
    }

    [Fact]
    public void State_may_lead_on_while_it_is_entered()
    {
        var machine = new StateMachineManager();
        ((Passing)machine.GetState<Passing>()).Machine = machine;
        // Returns the state entered; asking for the current state again returns null and logs
        // nothing.
        Idle? first = machine.ChagneState<Idle>();

        Assert.Null(machine.ChagneState<Idle>());
        Assert.Null(machine.ChagneState<Passing>());
        Assert.Same(first, machine.GetCurrentState());
        // "enter" is logged after OnEnter and names the state that is current by then. So Passing
        // has an exit but no enter line, and the last line belongs to the outer change.
        Assert.Equal(["enter Idle", "exit Idle", "exit Passing", "enter Idle", "enter Idle"], Logged.Select(line => line.Replace("state ToolTests.LibraryTests+", "")));
    }

    [Fact]
    public void Handlers_run_once_each_until_one_throws()
    {
        var events = new EventDispatcher();
        List<string> calls = [];
        // Removes itself while the event is being dispatched, which must not make the dispatcher
        // skip the handler after it.
        void Once(string name, object?[] values)
        {
            calls.Add($"once {values[0]}");
            events.UnRegisterEvent(name, Once);
        }
        foreach (EventDispatcher.EventAction handler in new EventDispatcher.EventAction[] { Once, Once, (_, values) => calls.Add($"then {10 / (int)values[0]!}"), (_, _) => calls.Add("last") })
            events.RegisterEvent(EventNameDefinitions.EndFrameEvent, handler);

        // With 0 the division throws before anything is added to calls; the error is logged and
        // "last" is not reached. With 5 the remaining two run.
        events.DispatchEvent("EndFrame", 0);
        events.DispatchEvent("EndFrame", 5);
        Assert.Equal(["once 0", "then 2", "last"], calls);
        Assert.StartsWith("error:System.DivideByZeroException", Logged[0]);
    }

    [Fact]
    public void Types_are_found_by_name_base_and_interface()
    {
        ReflectionManager types = ReflectionManager.Instance;
        Assert.IsType<FilterConfig>(types.GetInstanceOfActionName("FilterConfig"));
        // Passing belongs to the test assembly, which is not searched until AddSearchAssembly is
        // called below.
        Assert.Null(types.GetInstanceOfActionName("Passing"));
        Assert.Equal([typeof(Views.CustomVector3)], types.GetTypeByBase(typeof(ICustomVector3)));
        // Only direct heirs count: SamplingState derives from StateBase too, but by way of
        // CheckState.
        Assert.Equal([typeof(CheckState)], types.GetTypeByBase(typeof(StateBase)));

        types.AddSearchAssembly(typeof(LibraryTests));
        // The beginning of a name is enough here.
        Assert.Equal([typeof(Passing)], types.GetTypeOfAction("Passi"));
        types.UnInit();
    }
}
