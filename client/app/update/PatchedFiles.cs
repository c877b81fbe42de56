using Engine;

namespace VTPublic;

/// <summary>Tells which files of the data folder a patch may bring. The others are the client's own.</summary>
static class PatchedFiles
{
    /// <summary>A patch may make these anew. After a new package was installed, they are cleaned.</summary>
    internal static readonly string[] Folders = ["AssetBundles", "PubData", "Audio", "HotFixModules", "PythonRes"];

    /// <summary>What the client stores where patches go, too.</summary>
    static readonly string[] Own = ["update.ini", "PubData/ini/", "PubData/vgw/"];

    /// <summary>What else a patch brings has to have a place in the package, so that no list has to name all that the client stores.</summary>
    internal static bool MayBring(string path)
    {
        string[] parts = path.Split('/');
        if (parts.Any(IsUnsafe) || IsOwn(path)) return false;
        return Folders.Contains(parts[0]) || (parts.Length > 1 ? PackagedFiles.HasFolder(parts[0]) : PackagedFiles.HasFile(path));
    }

    internal static bool IsOwn(string path) => Own.Any(own => path.StartsWith(own, StringComparison.OrdinalIgnoreCase));

    /// <summary>Windows knows more separators, and ignores blanks and dots at the end.</summary>
    static bool IsUnsafe(string part) => part == "" || part[^1] is '.' or ' ' || part.Any(letter => letter is '\\' or ':' or < ' ');

    /// <exception cref="InvalidDataException">The document is no list of a patch's files, or names one that no patch may bring.</exception>
    internal static VTUpdateIni ReadList(byte[] text)
    {
        VTUpdateIni list = VTUpdateIni.Of(text);
        if (!list.HasFileList) throw new InvalidDataException("The patch list is incomplete");
        if (list.GetFiles().FirstOrDefault(path => !MayBring(path)) is { } refused) throw new InvalidDataException($"The patch list names \"{refused}\", which no patch may write");
        return list;
    }
}
