using Engine;

namespace VTPublic;

/// <summary>Tells which files of the data folder a patch may bring. The others are the client's own.</summary>
static class PatchedFiles
{
    /// <summary>A patch may make these anew. After a new package was installed, they are cleaned.</summary>
    internal static readonly string[] Folders = ["AssetBundles", "PubData", "Audio", "HotFixModules", "PythonRes"];

    /// <summary>What the player has chosen and seen. A package may have some for the first start, and then the lists of its patches name them, too.</summary>
    static readonly string[] Settings = ["setting.ini", "redpointsave.ini"];

    /// <summary>What the client stores where patches go, too.</summary>
    static readonly string[] Own = ["update.ini", "PubData/ini/", "PubData/vgw/", .. Settings];

    /// <summary>What else a patch brings has to have a place in the package, so that no list has to name all that the client stores.</summary>
    internal static bool MayBring(string path)
    {
        string[] parts = path.Split('/');
        if (parts.Any(IsUnsafe) || IsOwn(path) || IsOwn(path + "/") || Folders.Contains(path)) return false;
        if (PackagedFiles.HasFolder(path) || Above(path).Any(PackagedFiles.HasFile)) return false;
        return Folders.Contains(parts[0]) || (parts.Length > 1 ? PackagedFiles.HasFolder(parts[0]) : PackagedFiles.HasFile(path));
    }

    /// <summary>The folders that a path leads through.</summary>
    static IEnumerable<string> Above(string path)
    {
        for (int slash = path.IndexOf('/'); slash > 0; slash = path.IndexOf('/', slash + 1)) yield return path[..slash];
    }

    /// <summary>Takes away what an earlier patch has left in a file's way: a folder in its place, or a file in the place of its folder.</summary>
    internal static void MakeRoom(string path)
    {
        string place = PersistentPath.Of(path), folder = Path.GetDirectoryName(place)!;
        if (Directory.Exists(place)) Directory.Delete(place, recursive: true);
        if (Directory.Exists(folder)) return;

        foreach (string file in Above(path).Select(PersistentPath.Of).Where(File.Exists)) File.Delete(file);
        Directory.CreateDirectory(folder);
    }

    /// <summary>Deletes files that stand where the client needs a folder.</summary>
    internal static void FreeFolders()
    {
        IEnumerable<string> folders = Folders.Concat(Own.Where(own => own.EndsWith('/')).Select(own => own.TrimEnd('/')));
        foreach (string file in folders.Select(PersistentPath.Of).Where(File.Exists))
        {
            try { File.Delete(file); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { EngineLog.LogWarning(error.Message); }
        }
    }

    internal static bool IsOwn(string path) => Own.Any(own => path.StartsWith(own, StringComparison.OrdinalIgnoreCase));

    /// <summary>Windows knows more separators, and ignores blanks and dots at the end.</summary>
    static bool IsUnsafe(string part) => part == "" || part[^1] is '.' or ' ' || part.Any(letter => letter is '\\' or ':' or < ' ');

    /// <exception cref="InvalidDataException">The document is no list of a patch's files, or names one that no patch may bring.</exception>
    internal static VTUpdateIni ReadList(byte[] text)
    {
        var list = VTUpdateIni.Of(text);
        if (!list.HasFileList) throw new InvalidDataException("The patch list is incomplete");

        foreach (string path in Settings) list.RemoveFile(path);
        HashSet<string> paths = [.. list.GetFiles()];
        if ((paths.FirstOrDefault(path => !MayBring(path)) ?? paths.FirstOrDefault(path => Above(path).Any(paths.Contains))) is { } refused)
            throw new InvalidDataException($"The patch list names \"{refused}\", which no patch may write");
        return list;
    }
}
