/*
 * Checks what happens when script code fails, recurses without end, runs on several threads or is
 * unloaded. Tests call methods of the loaded modules by name and look at the exception, the stack
 * text or the returned value. The two nested classes run the same tests on a lasting and on a
 * collectible domain. xUnit makes a new instance for each test case, so a case gets its own
 * domain, which Dispose releases.
 */
using System.Runtime.CompilerServices;
using Interpreter;

namespace InterpreterTests;

/// <summary>Faults of script code reach the caller as errors that tell where they are, and the domain goes on.</summary>
public abstract class FaultTests(bool lasting) : IDisposable
{
    // The runtime compiles the two in different ways, which shows in stacks.
    public sealed class Lasting() : FaultTests(lasting: true);
    public sealed class Collectible() : FaultTests(lasting: false);

    const string Faults = "Border.Faults";

    readonly ScriptDomain _domain = Modules.LoadForeign(Modules.Release, lasting);

    public void Dispose()
    {
        _domain.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Gives the one-based number of the first line that holds the text. A text that is missing
    /// gives -1 + 1 = 0, so the assertion on the line fails. The path is taken from the compiler,
    /// so the sources must still lie there when the tests run.
    /// </summary>
    static int LineOf(string text) => Array.FindIndex(File.ReadAllLines(SourcePath()), l => l.Contains(text)) + 1;
    static string SourcePath([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "programs", "Border.cs");

    [Fact]
    public void An_error_carries_the_script_stack_with_source_lines()
    {
        // Throws accepts exactly this type, so an error wrapped in another one would fail here.
        var error = Assert.Throws<InvalidOperationException>(() => _domain.Invoke(Faults, "Outer", null));
        string text = error.ToString();
        Assert.Contains("Border.Faults", text);
        Assert.Contains($"Border.cs:line {LineOf("the stack names this line")}", text);
        Assert.Contains($"Border.cs:line {LineOf("void Outer()")}", text);
    }

    [Fact]
    public void A_running_script_can_ask_for_its_calls()
    {
        Registrations.Make(_domain);
        string[] lines = ((string)_domain.Invoke("Border.Calls", "Stack", null)!).Split("\r\n");
        // The innermost call comes first: the host method that was asked, then the script method
        // that asked, then the call instruction in its caller.
        Assert.Matches(@"^IL_[0-9a-f]{4}: call System\.String Host\.Journal::GetStack\(\)$", lines[0]);
        Assert.Contains("Inner", lines[1]);
        Assert.Contains($"Border.cs:{LineOf("? Inner()")}", lines[1]);
        Assert.Matches(@"^IL_[0-9a-f]{4}: call .*Inner", lines[2]);
        // A frame that stayed behind after the return would show as a count above zero.
        Assert.All(_domain.Interpreters.Values, i => Assert.Equal(0, i.FrameCount));
    }

    [Theory]
    [InlineData("Endless")]
    [InlineData("EndlessThroughTheHost")]
    [InlineData("EndlessThroughReflection")]
    [InlineData("EndlessThroughCallbacks")]
    [InlineData("EndlessInTailPosition")]
    [InlineData("EndlessWithFinally")]
    [InlineData("EndlessWithRethrow")]
    [InlineData("EndlessWithFilter")]
    [InlineData("EndlessWithThrowingHelper")]
    [InlineData("EndlessWithThrowingFinally")]
    [InlineData("EndlessWithFailingCleanUp")]
    [InlineData("EndlessThroughNewObjects")]
    [InlineData("EndlessThroughSorting")]
    [InlineData("EndlessThroughJson")]
    [InlineData("EndlessWithDispose")]
    [InlineData("EndlessInFinally")]
    [InlineData("EndlessWithLargeVariables", 1024)]     // a single call takes 512
    [InlineData("EndlessWithLargeBuffers", 1024)]
    [InlineData("EndlessInStaticConstructors")]
    public void Endless_recursion_is_an_error(string method, int smallStack = 256)
    {
        // Sizes are in kilobytes. Each thread adds three failures and the text from Recovered, so
        // the two threads leave eight entries.
        foreach (int stack in new[] { 1536, smallStack })
        {
            var thread = new Thread(Run, maxStackSize: stack * 1024);
            thread.Start();
            thread.Join();
        }
        // One distinct value means that all rounds failed alike and that Recovered returned this
        // same name. A call that ended without an error would add a null and fail the test.
        Assert.Equal(["InsufficientExecutionStackException"], _outcomes.Distinct());

        void Run()
        {
            // Later rounds show that the first overflow left the domain usable. GetBaseException
            // takes off wrappers, such as the one reflection puts around an error.
            for (int round = 0; round < 3; round++)
                _outcomes.Add(Record.Exception(() => _domain.Invoke(Faults, method, null))?.GetBaseException().GetType().Name);
            _outcomes.Add(_domain.Invoke(Faults, "Recovered", null) as string);
        }
    }

    /// <summary>
    /// Filled by Run on its own thread. It needs no lock, since a thread is joined before the next
    /// one starts and before the list is read.
    /// </summary>
    readonly List<string?> _outcomes = [];

    [Fact]
    public void Another_thread_sees_the_method_that_the_host_has_called()
    {
        // Both sides meet twice: first when the script is inside Wait, then to let it go on. The
        // stack is read in between, while the method cannot return. The script has to signal twice
        // too, or this test hangs.
        using var entered = new Barrier(2);
        var thread = new Thread(() => _domain.Invoke(Faults, "Wait", null, entered));
        thread.Start();
        entered.SignalAndWait();
        // Interpreters are found by the managed id of the thread they run on.
        string trace = _domain.DebugService.GetStackTrace(_domain.Interpreters[thread.ManagedThreadId]);
        entered.SignalAndWait();
        thread.Join();
        Assert.Contains("Faults::Wait", trace);
    }

    [Fact]
    public void Symbols_of_another_build_are_refused_and_the_module_loads_without_them()
    {
        using var domain = new ScriptDomain();
        using var module = new MemoryStream(File.ReadAllBytes(Modules.PathOf(Modules.Release)));
        var symbols = new MemoryStream(File.ReadAllBytes(Path.ChangeExtension(Modules.PathOf(Modules.Debug), "pdb")));
        Assert.Throws<SymbolsNotMatchingException>(() => domain.LoadAssembly(module, symbols, new PortableSymbolReader()));
        // The refused attempt may have moved the stream, so the second load starts again at the
        // beginning of the same module.
        module.Position = 0;
        domain.LoadAssembly(module);
        Assert.Equal("none", domain.Invoke("Border.Named", "Say", null));
    }

    [Fact]
    public void Many_threads_may_call_at_once()
    {
        string[] methods = ["Formulas", "Simulation", "PathFinding", "RecentlyUsed"];
        // The expected texts come from single calls on the other domain, so the fresh one has
        // translated none of these methods when the threads start.
        string[] expected = [.. methods.Select(m => (string)_domain.Invoke("Programs.Whole", m, null)!)];
        using ScriptDomain fresh = Modules.LoadForeign(Modules.Release);      // translation itself happens on many threads too
        // 200 calls over four methods make 50 for each, so the same method is also likely to run
        // on several threads at once.
        System.Threading.Tasks.Parallel.For(0, 200, i => Assert.Equal(expected[i % 4], fresh.Invoke("Programs.Whole", methods[i % 4], null)));
    }

    /// <summary>An error there would end the process.</summary>
    [Fact]
    public void Finalizers_end_with_their_domain()
    {
        Registrations.Make(_domain);
        _domain.Invoke(Faults, "LeaveBehind", null);
        // Dispose of the test class does this again, so a domain must bear being disposed twice.
        _domain.Dispose();
        GC.Collect();
        GC.WaitForPendingFinalizers();
    }

    [Fact]
    public void A_released_domain_is_collected_and_loading_works_again()
    {
        // The second round loads the same module after the first domain is disposed. Both are
        // collected together below.
        WeakReference[] first = Use(), second = Use();
        // Unloading may take several collections, as finalizers must run in between; twenty rounds
        // are the limit before the test fails.
        for (int i = 0; i < 20 && first.Concat(second).Any(r => r.IsAlive); i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.All(first.Concat(second), r => Assert.False(r.IsAlive));

        // Inlined, its locals could live on in the caller's frame and keep the domain alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference[] Use()
        {
            ScriptDomain domain = Modules.LoadForeign(Modules.Release);
            Registrations.Make(domain, new VectorBinder());
            foreach (string method in new[] { "Formulas", "Simulation" }) Assert.NotNull(domain.Invoke("Programs.Whole", method, null));
            Assert.NotNull(domain.Invoke("Programs.Asynchronous", "CatchAndFinally", null));
            Assert.NotNull(domain.Invoke("Border.Allowed", "Vectors", null));
            object made = domain.Instantiate("Border.Named")!;
            domain.Dispose();
            Assert.Throws<ObjectDisposedException>(() => domain.Invoke("Border.Named", "Say", null));
            // Weak references leave both free to be collected: the domain, and the assembly that
            // holds the class of the created object.
            return [new WeakReference(domain), new WeakReference(made.GetType().Assembly)];
        }
    }
}
