namespace Engine;

/// <summary>
/// The read-only files that came with the application. <see cref="AppOptions.PackagedFolder"/> names a folder, as a path
/// or a file address, or, as on a phone, the place in an application package (jar:file:///base.apk!/assets). Paths are
/// relative and use '/'. Any thread may ask.
/// </summary>
public static class PackagedFiles
{
    static PackageReader? _reader;

    public static bool HasFile(string path) => Reader.HasFile(path);
    public static bool HasFolder(string path) => Reader.HasFolder(path);

    /// <summary>The files directly in a folder, as paths that can be asked for again. None in a missing one.</summary>
    public static string[] GetFiles(string folder) => Reader.GetFiles(folder);

    /// <summary>A stream that can seek.</summary>
    public static Stream OpenRead(string path) => Reader.OpenRead(path);

    public static byte[] ReadAllBytes(string path)
    {
        using Stream file = OpenRead(path);
        byte[] bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    public static string ReadAllText(string path)
    {
        using var reader = new StreamReader(OpenRead(path));
        return reader.ReadToEnd();
    }

    static PackageReader Reader
    {
        get
        {
            string root = App.Options.PackagedFolder;
            if (Split(root) is { } place) return Package(place.Package);

            if (root.StartsWith("file://", StringComparison.Ordinal)) root = new Uri(root).LocalPath;
            PackageReader? reader = _reader;
            if (reader?.Root != root) _reader = reader = new FolderPackageReader(root);
            return reader!;
        }
    }

    internal static ZipPackageReader Package(string path)
    {
        if (_reader is ZipPackageReader known && known.Root == path) return known;

        var reader = new ZipPackageReader(path);
        _reader = reader;
        return reader;
    }

    /// <summary>
    /// Takes apart the two forms in which phones name a packaged file: jar:file:///base.apk!/assets/a and
    /// /base.apk!assets/a. Other paths give null.
    /// </summary>
    internal static (string Package, string File)? Split(string path)
    {
        int mark = path.IndexOf("!/assets", StringComparison.Ordinal), length = "!/assets".Length;
        if (mark < 0) (mark, length) = (path.IndexOf("!assets", StringComparison.Ordinal), "!assets".Length);
        if (mark < 0) return null;

        string package = path[..mark];
        if (package.StartsWith("jar:file://", StringComparison.Ordinal)) package = package["jar:file://".Length..];
        return (package, path[(mark + length)..].TrimStart('/'));
    }
}
