using Benchmarks;
using Benchmarks.Assets;
using Benchmarks.Client;
using Benchmarks.Core;
using Benchmarks.Interpreter;
using Benchmarks.Render;

// Benches run by name, in Release form. Without a name all of them run, each in a process of its own, since the client keeps state.
Dictionary<string, Action> benches = new()
{
    ["templates"] = TemplateBench.Run,
    ["frame"] = FrameBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["stages"] = StageBench.Run,
    ["window"] = WindowBench.Run,
    ["athletes"] = AthleteBench.Run,
    ["library"] = LibraryBench.Run,
    ["grid"] = GridBench.Run,
    ["patch"] = PatchBench.Run,
    ["account"] = AccountBench.Run,
    ["module"] = ModuleBench.Run,
    ["match"] = MatchBench.Run,
    ["interpreter"] = InterpreterBench.Run,
    ["board"] = BoardBench.Run,
    ["net"] = NetBench.Run,
    ["words"] = WordsBench.Run,
    ["voice"] = VoiceBench.Run,
};

if (args.Length == 0) return benches.Keys.Max(name =>
{
    using var bench = System.Diagnostics.Process.Start("dotnet", [typeof(Timing).Assembly.Location, name]);
    bench.WaitForExit();
    return bench.ExitCode;
});

foreach (string name in args)
{
    if (!benches.TryGetValue(name, out Action? run))
    {
        Console.Error.WriteLine($"There is no bench \"{name}\", only: {string.Join(", ", benches.Keys)}");
        return 1;
    }

    Timing.Title(name);
    run();
}

return 0;
