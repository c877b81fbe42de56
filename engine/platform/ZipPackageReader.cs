using System.IO.Compression;

namespace Engine;

sealed class ZipPackageReader : PackageReader
{
    const string Top = "assets/";

    readonly ZipArchive _zip;
    readonly Dictionary<string, ZipArchiveEntry> _files = [];
    readonly HashSet<string> _folders = [""];

    public ZipPackageReader(string path) : base(path)
    {
        _zip = ZipFile.OpenRead(path);
        foreach (ZipArchiveEntry entry in _zip.Entries)
        {
            if (!entry.FullName.StartsWith(Top, StringComparison.Ordinal)) continue;

            string name = entry.FullName[Top.Length..];
            if (!name.EndsWith('/')) _files[name] = entry;
            for (string folder = FolderOf(name); _folders.Add(folder);) folder = FolderOf(folder);
        }
    }

    public override bool HasFile(string path) => _files.ContainsKey(path);
    public override bool HasFolder(string path) => _folders.Contains(path.Trim('/'));

    public override string[] GetFiles(string folder)
    {
        folder = folder.Trim('/');
        return [.. _files.Keys.Where(file => FolderOf(file) == folder)];
    }

    public override Stream OpenRead(string path)
    {
        if (!_files.TryGetValue(path, out ZipArchiveEntry? entry)) throw new FileNotFoundException($"'{path}' is not in the package '{Root}'", path);

        // unpacked at once: callers seek, and the archive serves one reader at a time
        var content = new MemoryStream(new byte[entry.Length]);
        lock (_zip)
        {
            using Stream packed = entry.Open();
            packed.CopyTo(content);
        }
        content.Position = 0;
        return content;
    }

    static string FolderOf(string path) => path[..Math.Max(path.LastIndexOf('/'), 0)];
}
