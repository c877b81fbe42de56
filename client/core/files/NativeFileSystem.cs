using Engine;

namespace VTPublic;

/// <summary>For development builds whose packaged files lie in a plain folder. A missing packaged file reads as null.</summary>
public class NativeFileSystem : SavingFileSystem
{
    public override bool FileExists(string path, ReadMode mode) => Find(path, mode, File.Exists) != null;

    public override bool DirectoryExists(string path, ReadMode mode) => Find(path, mode, Directory.Exists) != null;

    public override Stream? OpenRead(string path, ReadMode mode) =>
        Find(path, mode, File.Exists) is { } root ? File.OpenRead($"{root}/{path}") : null;

    public override Bundle? LoadFromFile(string path, ReadMode mode, int offset) =>
        Find(path, mode, File.Exists) is { } root ? Bundle.Open($"{root}/{path}", offset) : null;

    public override string[]? GetFiles(string path, ReadMode mode) =>
        Find(path, mode, Directory.Exists) is { } root ? Relative(Directory.GetFiles($"{root}/{path}"), root) : null;

    public override string[]? GetDirectories(string path, ReadMode mode) =>
        Find(path, mode, Directory.Exists) is { } root ? Relative(Directory.GetDirectories($"{root}/{path}"), root) : null;

    /// <summary>The root folder that has the path.</summary>
    static string? Find(string path, ReadMode mode, Predicate<string> exists)
    {
        string saved = App.Options.PersistentFolder, packaged = App.Options.PackagedFolder;
        if (mode != ReadMode.OnlyStreamingAssetsPath && exists($"{saved}/{path}")) return saved;
        return mode != ReadMode.OnlyPersistentDataPath && exists($"{packaged}/{path}") ? packaged : null;
    }
}
