namespace Engine;

/// <summary>
/// The read-only files that came with the application. <see cref="AppOptions.PackagedFolder"/> names a folder or, as on
/// a phone, an application package, which has them below assets/. Paths are relative and use '/'. Any thread may ask.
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
        var bytes = new byte[file.Length];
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
            PackageReader? reader = _reader;
            if (reader?.Root != root) _reader = reader = File.Exists(root) ? new ZipPackageReader(root) : new FolderPackageReader(root);
            return reader!;
        }
    }
}

abstract class PackageReader(string root)
{
    public string Root => root;
    public abstract bool HasFile(string path);
    public abstract bool HasFolder(string path);
    public abstract string[] GetFiles(string folder);
    public abstract Stream OpenRead(string path);
}
