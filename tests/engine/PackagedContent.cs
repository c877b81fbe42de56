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
        Assert.Empty(Packing.Build(Path.Combine(root, "content"), into, out _));
        return into;
    }
}
