/*
 * Runs programs.dll both as an ordinary assembly, through reflection, and as a module inside a
 * ScriptDomain. CompareLoops checks that both give the same results before it compares their
 * times; MeasureBorder times single calls between host and script; MeasurePreWarming times loading
 * and preparing types. Each of them gets its own domain from Load and disposes of it, so nothing
 * loaded for one measurement serves the next. The module must lie in the folder of the running
 * program.
 */
using System.Diagnostics;
using System.Reflection;
using Host;
using Interpreter;
using InterpreterTests;

namespace Benchmarks.Interpreter;

/// <summary>Compares the module's code with the same code run natively, and measures what calls across the border cost.</summary>
static class InterpreterBench
{
    /// <summary>
    /// Each name is a method of Speed.Loops that takes one number. That number is also the divisor
    /// of the last two columns, so for Recursion they show the cost divided by 32, not by the
    /// number of calls.
    /// </summary>
    static readonly (string Method, int Count)[] Loops =
    [
        ("Integers", 20_000_000), ("Division", 20_000_000), ("Recursion", 32), ("Sieve", 5_000_000), ("Fields", 10_000_000), ("Virtuals", 10_000_000), ("Interfaces", 10_000_000),
        ("Closures", 10_000_000), ("Generics", 10_000_000), ("HostCalls", 10_000_000), ("Finally", 10_000_000), ("Lists", 2_000_000), ("Vectors", 5_000_000),
        ("NewClosures", 1_000_000), ("Pools", 2_000_000), ("SmallCalls", 500_000),
    ];

    static readonly string ModulePath = Path.Combine(AppContext.BaseDirectory, "programs.dll");

    public static void Run()
    {
        CompareLoops();
        MeasureBorder();
        MeasurePreWarming();
    }

    /// <summary>
    /// Reads the module's bytes anew for each domain and makes the registrations once the assembly
    /// is in. Without a binder, null is passed on to them.
    /// </summary>
    static ScriptDomain Load(VectorBinder? binder = null)
    {
        var domain = new ScriptDomain { IsLasting = true };
        domain.LoadAssembly(new MemoryStream(File.ReadAllBytes(ModulePath)));
        Registrations.Make(domain, binder);
        return domain;
    }

    static void CompareLoops()
    {
        using ScriptDomain domain = Load(new VectorBinder(forwards: true));
        Type native = Assembly.LoadFrom(ModulePath).GetType("Speed.Loops")!;
        Console.WriteLine($"{"",-14}{"times",12}{"native ms",12}{"module ms",12}{"ratio",8}{"ns each",10}{"bytes each",12}");
        foreach ((string name, int count) in Loops)
        {
            MethodInfo own = native.GetMethod(name)!;
            ScriptMethod method = domain.GetType("Speed.Loops")!.GetMethod(name, 1)!;
            // These first runs also warm both sides up before the timing. Equals compares boxed
            // values, so a result of another number type counts as different too.
            object? expected = own.Invoke(null, [count]), result = domain.Invoke(method, null, count);
            if (!Equals(result, expected)) throw new InvalidOperationException($"{name} gives {result}, natively {expected}");

            // Measured on a repeated call, so that what only the first one allocates is not
            // charged to the loop.
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            domain.Invoke(method, null, count);
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            (double natively, double inModule) = Timing.BestOfBoth(() => own.Invoke(null, [count]), () => domain.Invoke(method, null, count));
            // Milliseconds times 1e6 are nanoseconds: 50 ms for 10,000,000 turns are 5 ns each.
            // The bytes are divided as integers, so less than one byte a turn shows as 0.
            Console.WriteLine($"{name,-14}{count,12:N0}{natively,12:F1}{inModule,12:F1}{inModule / natively,8:F2}{inModule * 1e6 / count,10:F1}{bytes / count,12}");
        }
    }

    static void MeasureBorder()
    {
        using ScriptDomain domain = Load();
        ScriptType frames = domain.GetType("Speed.Frames")!;
        // The numbers match the arguments that the calls below push: none for Tick, one for Pause,
        // two for Add.
        ScriptMethod tick = frames.GetMethod("Tick", 0)!, pause = frames.GetMethod("Pause", 1)!, add = frames.GetMethod("Add", 2)!;
        Console.WriteLine();
        Timing.Call("kept handle", () => { using Invocation call = domain.BeginInvoke(tick); call.Invoke(); });
        Timing.Call("kept handle, one flag", () => { using Invocation call = domain.BeginInvoke(pause); call.Push(true); call.Invoke(); });
        // Arguments are pushed in order before Invoke, and the result can be read only after it,
        // while the invocation is not yet disposed.
        Timing.Call("kept handle, two numbers and a result", () => { using Invocation call = domain.BeginInvoke(add); call.Push(1); call.Push(2); call.Invoke(); call.Read<int>(); });
        // Made once outside the timed call, so that neither the array nor the boxed flag counts as
        // a cost of calling by name.
        object[] flag = [true];
        Timing.Call("by class and method name, one flag", () => domain.Invoke("Speed.Frames", "Pause", null, flag));

        // The script object's host side is cast to the host's own class, so that reading Worth
        // below is an ordinary virtual call for the host.
        var item = (Item)((IScriptObject)domain.Instantiate("Border.Sword", "blade")!).HostInstance!;
        Timing.Call("host virtual call through an adaptor", () => _ = item.Worth);
        var owner = new SceneObject("spinner");
        // Attach has to run before the timing, since it is what gives the owner something of the
        // script to run in its frame.
        domain.Invoke("Speed.Frames", "Attach", null, owner);
        Timing.Call("component frame through an adaptor", owner.Frame);

        ScriptMethod callback = frames.GetMethod("Callback", 1)!;
        // The argument asks for a million calls, so the total in milliseconds is also the
        // nanoseconds of one: 30 ms are 30 ns.
        Console.WriteLine($"{"script callback called by the host",-60}{Timing.Milliseconds(() => domain.Invoke(callback, null, 1_000_000)),8:F1} ns");
    }

    static void MeasurePreWarming()
    {
        Console.WriteLine();
        // Each round loads a new domain. The first one may also bear the JIT compilation of code
        // that has not run before, so compare it with the later ones.
        for (int round = 0; round < 3; round++)
        {
            long start = Stopwatch.GetTimestamp();
            using ScriptDomain domain = Load();
            double loaded = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            start = Stopwatch.GetTimestamp();
            // Copied into an array first, so that types which pre-warming adds to LoadedTypes
            // cannot disturb the loop. The selection counts as part of the pre-warming time.
            TypeRecord[] types = [.. domain.LoadedTypes.Values.Where(t => t is { IsScriptType: true, IsDelegate: false, HasOpenParameters: false })];
            foreach (TypeRecord type in types) domain.PreWarm(type.FullName, recursive: true);
            Console.WriteLine($"loading {loaded:F0} ms, pre-warming {types.Length} types {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");
        }
    }
}
