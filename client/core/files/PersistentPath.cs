using Engine;

namespace VTPublic;

static class PersistentPath
{
    public static string Root => Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.Options.PersistentFolder));

    /// <summary>
    /// The full path of a file that may be written. Servers name some of these files, so a path that leads out of the
    /// persistent data folder is refused.
    /// </summary>
    public static string Of(string path)
    {
        string root = Root;
        string full = Path.GetFullPath($"{root}/{path}");
        if (full == root || full.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return full;

        throw new UnauthorizedAccessException($"'{path}' leads out of '{root}'");
    }
}
