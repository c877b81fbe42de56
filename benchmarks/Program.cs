using Benchmarks;
using Benchmarks.Assets;
using Benchmarks.Client;
using Benchmarks.Core;
using Benchmarks.Interpreter;
using Benchmarks.Render;

// Benches run by name, in Release form; without a name all of them run.
Dictionary<string, Action> benches = new()
{
    ["templates"] = TemplateBench.Run,
    ["frame"] = FrameBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["stages"] = StageBench.Run,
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

foreach (string name in args.Length > 0 ? args : [.. benches.Keys])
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
