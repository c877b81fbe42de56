using Engine;

namespace VTPublic;

/// <summary>The file system of every build: packaged files come through the reader of the application package.</summary>
public class AndroidFileSystem : SavingFileSystem
{
    public override bool FileExists(string path, ReadMode mode)
    {
        if (IsSaved(path, mode)) return true;
        return mode != ReadMode.OnlyPersistentDataPath && path != "" && PackagedFiles.HasFile(path);
    }

    public override bool DirectoryExists(string path, ReadMode mode)
    {
        if (mode != ReadMode.OnlyStreamingAssetsPath && Directory.Exists(Saved(path))) return true;
        return mode != ReadMode.OnlyPersistentDataPath && PackagedFiles.HasFolder(path);
    }

    public override Stream? OpenRead(string path, ReadMode mode)
    {
        if (IsSaved(path, mode)) return File.OpenRead(Saved(path));
        return mode == ReadMode.OnlyPersistentDataPath ? null : PackagedFiles.OpenRead(path);
    }

    /// <summary>A patched bundle that can't be opened gives way to the packaged one.</summary>
    public override Bundle? LoadFromFile(string path, ReadMode mode, int offset)
    {
        Bundle? patched = IsSaved(path, mode) ? Bundle.Open(Saved(path), offset) : null;
        if (patched != null) return patched;

        return mode == ReadMode.OnlyPersistentDataPath ? null : Bundle.Open(Path.Combine(App.Options.PackagedFolder, path), offset);
    }

    public override string[]? GetFiles(string path, ReadMode mode)
    {
        if (mode != ReadMode.OnlyStreamingAssetsPath && Directory.Exists(Saved(path)))
            return Relative(Directory.GetFiles(Saved(path)), App.Options.PersistentFolder);
        return mode == ReadMode.OnlyPersistentDataPath ? null : PackagedFiles.GetFiles(path);
    }

    /// <summary>Packaged folders are not listed.</summary>
    public override string[]? GetDirectories(string path, ReadMode mode) =>
        mode == ReadMode.OnlyStreamingAssetsPath ? null : Relative(Directory.GetDirectories(Saved(path)), App.Options.PersistentFolder);

    /// <summary>What the package has, too, comes from there, whatever a patch has brought.</summary>
    internal bool IgnoresPatches { get; init; }

    bool IsSaved(string path, ReadMode mode) => mode != ReadMode.OnlyStreamingAssetsPath && File.Exists(Saved(path))
        && !(IgnoresPatches && mode == ReadMode.CheckALL && PackagedFiles.HasFile(path) && !PatchedFiles.IsOwn(path));

    static string Saved(string path) => Path.Combine(App.Options.PersistentFolder, path);
}
