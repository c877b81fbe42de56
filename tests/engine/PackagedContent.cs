using System.Runtime.CompilerServices;
using Packer;

namespace EngineTests;

/// <summary>The game's own content, packed when the first test asks for it. Pass the folder on to the engine.</summary>
static class PackagedContent
{
    static readonly Lazy<string> Packed = new(() => Pack());

    internal static string Folder => Packed.Value;

    static string Pack([CallerFilePath] string here = "")
    {
        string root = Path.GetFullPath(Path.Combine(here, "../../.."));
        string into = Path.Combine(root, "build/packaged");

        // The test programs run side by side.
        using var turn = new Mutex(false, "packing" + root.Replace('/', '-'));
        turn.WaitOne();
        IReadOnlyList<string> faults = Packing.Build(Path.Combine(root, "content"), into, out _);
        turn.ReleaseMutex();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        return into;
    }
}
