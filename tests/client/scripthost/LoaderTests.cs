/*
 * Follows the script module through its life in the client: loading from bundles or loose files,
 * being driven by ILLogic, being reloaded and being released. A test first prepares the Packaged
 * or Persistent folder where it needs to, then loads, and judges the outcome by the module's
 * answers and by the lines in Logged. HotfixMiddleware is the module's side of this, and its
 * counters and messages show which calls got through. ScriptHostManager is static, so its
 * appdomain and isLoadFinished are what the steps of a test share.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Engine;
using Interpreter;
using Q7B3;
using Q7B3.Res;
using ScriptHost;
using VTHFPublic;
using VTPublic;
using VTPublic.WebUtil;

namespace ClientTests;

/// <summary>How the module comes, works within the main loop, and goes.</summary>
public sealed class LoaderTests : ScriptTest
{
    const string Entry = "Q7B3.Middleware.HotfixMiddleware";

    /// <summary>
    /// Asks the domain that is loaded at the moment, so after a reload it reads the counters of the
    /// new module.
    /// </summary>
    static string Counted => (string)Call(Entry, "Counted")!;

    [Fact]
    public void Release_loads_from_the_bundles_in_a_fixed_order()
    {
        // The client starts again with the packed content, and the log is cleared after that, so
        // that the lines of the start don't count.
        StartRelease();
        Logged.Clear();
        ScriptHostManager.Init();
        ScriptHostManager.InvokeStaticMethod(Entry, "HotFixInit");

        string[] expected =
        [
            "Warning: 未加载到Pdb! ModuleName:Game", "Log: Q7B3 ScriptHost Init...", "Pub ILMgr Create", "Log: ScriptHost Init...", "Log: ScriptHost PreWarm...",
            "Log: ScriptHost PreWarm Time: ", "Log: Load ScriptHost finished.", $"Log: IL Invoke Static Method: {Entry}::HotFixInit",
        ];
        // A line that contains one of the expected texts is replaced by that text, which drops
        // changing ends such as the measured time. A line that contains none stays as it is and
        // makes the comparison fail. What comes before the first expected line is skipped.
        Assert.Equal(expected, Logged.SkipWhile(line => line != expected[0]).Select(line => Array.Find(expected, line.Contains) ?? line));

        ScriptDomain domain = ScriptHostManager.appdomain!;
        // A second Init must keep the loaded domain and only warn, or the module would lose its
        // state.
        ScriptHostManager.Init();
        Assert.Same(domain, ScriptHostManager.appdomain);
        Assert.Equal("Warning: ScriptHost has been loaded. Don't need load again.", Logged.Last());
    }

    [Fact]
    public void Logic_is_driven_by_the_main_loop_and_answers()
    {
        var logic = new ILLogic();
        // Before Init the getters have no module to ask and must give default values, not throw.
        Assert.Equal((0, null, null, 0f, Vector3.zero), (logic.GetNetLatency(), logic.GetGSTime(), logic.GetRichTextItem(default, []), logic.GetMePropValue(1), logic.GetMePos()));

        logic.Init();
        logic.EngineUpdate();
        logic.EngineUpdate();
        logic.LogicUpdate();
        logic.FixedUpdate();
        logic.OnApplicationPause(true);
        // The two receivers weigh the length differently: 2 bytes here add 2, and 1 byte in the
        // next call adds 100, so 102 proves that each stream reached its own method.
        logic.RecvL2CCmd(new MemoryStream([1, 2]));
        logic.RecvL2SCmd(new MemoryStream([1]));
        Assert.Equal("engine 2, logic 1, fixed 1, received 102, paused True", Counted);
        Assert.Equal((28, "08:00", null, 7f, new Vector3(1, 2)), (logic.GetNetLatency(), logic.GetGSTime(), logic.GetRichTextItem(default, []), logic.GetMePropValue(6), logic.GetMePos()));

        // The module counts a frame before it throws, so the failed one is included: two before
        // it, the failed one and one after give "engine 4".
        Call(Entry, "Fail", true);
        string error = Assert.Throws<InvalidOperationException>(logic.EngineUpdate).ToString();
        // File and line can be named only if the symbols were loaded along with the module.
        Assert.Matches("HotfixMiddleware.cs:line [0-9]+", error);
        Call(Entry, "Fail", false);
        logic.EngineUpdate();
        Assert.StartsWith("engine 4", Counted);
    }

    [Fact]
    public void Frame_calls_allocate_nothing()
    {
        var logic = new ILLogic();
        logic.Init();
        void Frame()
        {
            logic.EngineUpdate();
            logic.LogicUpdate();
            logic.FixedUpdate();
        }

        // The first frame may allocate what is made once, so it runs before the measurement. The
        // counter covers this thread alone, and even one small object in a hundred frames would
        // break the equality.
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Library_says_what_it_could_not_call_before_the_module_is_there()
    {
        // Picks the single character that follows the marker text in each such line, and keeps the
        // order in which the lines were logged.
        static string Numbers(IEnumerable<string> lines) => string.Join(' ', lines.Where(line => line.Contains("尚未加载完成")).Select(line => line.Split("尚未加载完成")[1][0]));

        Assert.Equal(0, SyncTimeInvoke.GetServerTime());
        Assert.Equal(0, PushServiceInvoke.Instance.AddLocalPush("", "", default, false, default));
        PushServiceInvoke.Instance.Push();
        Assert.Equal("3 3 5 2 4 2", Numbers(Logged));
        // The generic call and the request for an instance also give default and null while there
        // is no module.
        Assert.Equal(Vector3.zero, ScriptHostManager.InvokeStaticMethod<Vector3>(Entry, "GetMePos", []));
        Assert.Null(ScriptHostManager.GetModuleInstance(Entry, []));
    }

    // ---- damaged files

    public enum Damage { Missing, CutOff, Foreign, Changed, OtherSymbols }

    /// <summary>An update has brought a module that is worth nothing. The packaged one still plays.</summary>
    [Theory]
    [InlineData(Damage.CutOff, "The patched files can't be used")]
    [InlineData(Damage.Foreign, "It has no " + Entry)]
    [InlineData(Damage.Changed, "is not what the update has brought")]
    [InlineData(Damage.OtherSymbols, "Symbols file not match, release symbols stream!")]
    public void Packaged_module_takes_the_place_of_a_damaged_update(Damage damage, string told)
    {
        // The harm is done in the Persistent folder and the package stays whole. The answer 7 for
        // property 6 shows that a working module was loaded in spite of it.
        Harm(Persistent, damage);
        ScriptHostManager.Init();
        Assert.Single(Logged, line => line.Contains(told));
        Assert.Equal(7, Call(Entry, "GetMePropValueByScriptHost", 6));
    }

    [Fact]
    public void Release_falls_back_to_its_packaged_bundle()
    {
        StartRelease();
        // The bundle's file name is the MD5 text of its logical name with the common suffix. Half
        // of the packaged bundle then goes into the Persistent folder under that same name.
        string bundle = ResUtility.GetABPath(ResUtility.String2MD5("HotFixModules") + ResDefine.abSuffix);
        byte[] packaged = File.ReadAllBytes(Path.Combine(App.Options.PackagedFolder, bundle));
        Put(Persistent, bundle, packaged[..(packaged.Length / 2)]);
        ScriptHostManager.Init();
        Assert.Single(Logged, line => line.Contains("The patched files can't be used"));
        Assert.Equal(7, Call(Entry, "GetMePropValueByScriptHost", 6));
    }

    [Theory]
    [InlineData(Damage.Missing)]
    [InlineData(Damage.CutOff)]
    public void Damaged_package_is_an_error_and_leaves_nothing_half_loaded(Damage damage)
    {
        Harm(Packaged, damage);
        Assert.Throws<BadImageFormatException>(ScriptHostManager.Init);
        // After a failure the loader must not count as loaded, or the Init that follows the repair
        // would be turned away as a second load.
        Assert.False(ScriptHostManager.isLoadFinished);
        Assert.Equal(damage == Damage.Missing, Logged.Contains("Error: 未加载到Dll! ModuleName:Game"));

        Put(Packaged, Dll, Module);
        ScriptHostManager.Init();
        Assert.True(ScriptHostManager.isLoadFinished);
    }

    /// <summary>
    /// Spoils the module in one folder in the given way. The first four cases exclude each other
    /// and end at the return; Changed needs the further steps.
    /// </summary>
    static void Harm(string folder, Damage damage)
    {
        if (damage == Damage.Missing) File.Delete(Path.Combine(folder, Dll));
        if (damage == Damage.CutOff) Put(folder, Dll, Module[..(Module.Length / 2)]);
        // A readable assembly that lacks the entry class, so that the fault shows later than with
        // a file that is cut off.
        if (damage == Damage.Foreign) Put(folder, Dll, File.ReadAllBytes(typeof(ScriptDomain).Assembly.Location));
        if (damage == Damage.OtherSymbols) Put(folder, Pdb, File.ReadAllBytes(PathOf("interpreter.pdb")));
        if (damage != Damage.Changed) return;

        byte[] changed = [.. Module];
        // The length stays the same and update.ini names the true size, so the MD5 value is what
        // gives the change away.
        changed[^1]++;
        Put(folder, Dll, changed);
        File.WriteAllText(Path.Combine(folder, "update.ini"), $"[MD5|Size]\n{Dll}={Convert.ToHexString(MD5.HashData(Module))}|{Module.Length}\n");
    }

    /// <summary>
    /// Implements ILogicMain anew, so a call through the interface comes here and not to the Init
    /// of ILLogic. The module is already loaded when it throws, which leaves something to take
    /// back.
    /// </summary>
    sealed class FailingLogic : ILLogic, ILogicMain
    {
        void ILogicMain.Init()
        {
            ScriptHostManager.Init();
            throw new InvalidOperationException("It can't start");
        }
    }

    [Fact]
    public void Module_that_fails_at_its_start_takes_back_what_it_has_made()
    {
        HttpClient.Establish();
        AppMain.gameStarterHandler = () => new FailingLogic();
        new SceneObject("AppMain").AddComponent<AppMain>();
        // The handler is static and would otherwise hand the failing logic to whatever starts an
        // AppMain later.
        AppMain.gameStarterHandler = null;
        string[] steps = ["Log: Load ScriptHost finished.", "Log: module goes"];
        // The module is loaded, told to go, and then loaded once more, while no logic is left
        // behind.
        Assert.Equal([.. steps, steps[0]], Logged.Where(steps.Contains));
        Assert.Null(AppMain.logic);
    }

    // ---- the end

    [Fact]
    public void Module_stores_its_things_after_the_main_object_has_released_it()
    {
        ScriptHostManager.Init();
        ScriptHostManager.InvokeStaticMethod(Entry, "HotFixInit");
        ScriptHostManager.ReleaseAssembly();
        // A second release must be harmless. The handler that HotFixInit registered has to outlive
        // both and run when the client stops.
        ScriptHostManager.ReleaseAssembly();
        App.Stop();
        Assert.Contains("Log: saved at the end", Logged);
        Assert.Null(ScriptHostManager.appdomain);
    }

    [Fact]
    public void Reload_replaces_the_module_and_frees_the_old_one()
    {
        // Only a weak reference is held, so that the test itself doesn't keep the old domain
        // alive.
        WeakReference old = Load();
        ScriptHostManager.ReloadScriptHost();
        Assert.Contains("Log: module goes", Logged);
        // No collection is requested here, so the old domain has to be gone by the time the reload
        // returns.
        Assert.False(old.IsAlive);
        // Load had counted one engine frame; zero shows that the static fields are those of a new
        // module.
        Assert.Equal("engine 0, logic 0, fixed 0, received 0, paused False", Counted);
        Call("TestModule.Probes", "Timers");
        Call("TestModule.Probes", "Components");
        Step(2);
        // The leading 2 comes from Timers, the rest from Components and the two frames after it.
        Assert.Matches("^2; created made; .*; started on Pitch; .*frame", (string)Call("TestModule.Probes", "Seen")!);

        ScriptHostManager.InvokeStaticMethod(Entry, "HotFixInit");
        App.Stop();
        // Load had registered the same handler in the old module. One line means that the old one
        // doesn't run as well.
        Assert.Single(Logged, line => line == "Log: saved at the end");
    }

    /// <summary>
    /// Must not be inlined: references to the domain that sit in this method's frame would then
    /// live on in the caller and keep the old domain from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Load()
    {
        ScriptHostManager.Init();
        ScriptHostManager.ReleaseAssembly();    // the first module of a process stays
        ScriptHostManager.Init();
        ScriptHostManager.InvokeStaticMethod(Entry, "HotFixInit");
        Call(Entry, "OnEngineUpdate");
        return new WeakReference(ScriptHostManager.appdomain);
    }
}
