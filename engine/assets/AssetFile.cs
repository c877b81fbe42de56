namespace Engine;

/// <summary>A file on its way to become an asset. The path has no ending.</summary>
sealed class AssetFile(string path, Func<byte[]> read, IAssetSource assets, Faults faults)
{
    byte[]? _bytes;
    TextNode? _tree;

    internal string Path { get; } = path;
    internal byte[] Bytes => _bytes ??= read();
    internal string Text => TextAsset.Decode(Bytes);

    /// <summary>What a file in the text form says.</summary>
    internal TextNode Tree
    {
        get => _tree ??= TextForm.Read(Path, Text, Faults);
        init => _tree = value;
    }

    /// <summary>Gives the assets that the file names.</summary>
    internal IAssetSource Assets { get; } = assets;

    internal Faults Faults { get; } = faults;
}
