/*
 * Gives a test a temporary folder with "content" as the packer's source and "packaged" as its
 * output. The With methods add files and return the folder for chaining, Open packs whatever is
 * there and opens one bundle, and Dispose cleans up both bundles and files.
 */
using Engine;
using Packer;

namespace EngineTests;

/// <summary>A content folder that lives as long as its test, and what the packer makes of it.</summary>
sealed class ContentFolder : IDisposable
{
    readonly string _root = Directory.CreateTempSubdirectory("content").FullName;

    readonly List<Bundle> _opened = [];

    internal string Source => Path.Combine(_root, "content");
    internal string Packaged => Path.Combine(_root, "packaged");

    internal ContentFolder With(string path, string text) => With(path, System.Text.Encoding.UTF8.GetBytes(text));

    internal ContentFolder With(string path, byte[] bytes)
    {
        // A path may climb out with "../", which still ends up under the root and is deleted with
        // it.
        path = Path.Combine(Source, path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        return this;
    }

    internal ContentFolder WithPicture(string path, int width, int height, Color color)
    {
        var picture = new Picture(width, height);
        // Row by row: at width 8, i = 9 is x 1, y 1.
        for (int i = 0; i < width * height; i++) picture.SetPixel(i % width, i / width, color);
        return With(path, picture.EncodePng());
    }

    /// <summary>The faults, as "path(line): text" from the content folder on.</summary>
    internal string[] Pack(out IReadOnlyList<string> written) =>
        [.. Packing.Build(Source, Packaged, out written).Select(f => f.Replace(Source + Path.DirectorySeparatorChar, ""))];

    internal Bundle Open(string bundle)
    {
        Assert.Empty(Pack(out _));
        Bundle opened = Bundle.Open(Path.Combine(Packaged, Q7B3.Res.ResUtility.GetABPath(Q7B3.Res.ResUtility.String2MD5(bundle) + ".assetbundle")))!;
        _opened.Add(opened);
        return opened;
    }

    public void Dispose()
    {
        // Bundles go before the files they were opened from.
        foreach (Bundle bundle in _opened) bundle.Unload(true);
        Directory.Delete(_root, recursive: true);
    }
}
