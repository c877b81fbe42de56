/*
 * Serves the files of a zip package by path, with the leading assets/ cut off. The constructor
 * finds the index at the end of the zip and fills the tables of files and folders, which answer
 * all lookups without touching the disk. OpenRead then goes to an entry's own header to find its
 * data: stored entries come back as a window on the package, the others unpacked in memory.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine;

/// <summary>
/// Reads an application package, which is a zip file with the packaged files below assets/. Bundles are read where they
/// lie, a place that the standard zip reader does not tell, so this one reads the package's index itself.
/// </summary>
sealed class ZipPackageReader : PackageReader
{
    const string Top = "assets/";
    const uint DirectoryHeader = 0x02014b50, EndHeader = 0x06054b50;
    const int EndLength = 22, LongestComment = ushort.MaxValue;

    readonly record struct Entry(long Header, int Packed, int Length, bool IsStored);

    readonly FileStream _zip;
    readonly Dictionary<string, Entry> _files = [];
    /// <summary>
    /// The root is there from the start; it also ends the loop in Add.
    /// </summary>
    readonly HashSet<string> _folders = [""];

    public ZipPackageReader(string path) : base(path)
    {
        _zip = File.OpenRead(path);
        ReadOnlySpan<byte> rest = ReadIndex();
        while (rest.Length >= 46 && BinaryPrimitives.ReadUInt32LittleEndian(rest) == DirectoryHeader)
        {
            int nameLength = Short(rest, 28);
            string name = System.Text.Encoding.UTF8.GetString(rest.Slice(46, nameLength));
            if (name.StartsWith(Top, StringComparison.Ordinal)) Add(name[Top.Length..], new Entry(Int(rest, 42), Int(rest, 20), Int(rest, 24), Short(rest, 10) == 0));
            // Name, extra field and comment follow the 46 fixed bytes, each with its own length,
            // and all must be skipped to reach the next entry.
            rest = rest[(46 + nameLength + Short(rest, 30) + Short(rest, 32))..];
        }
    }

    /// <summary>The index stands at the end, before a short record that tells where it begins.</summary>
    byte[] ReadIndex()
    {
        // A comment of up to 65535 bytes may follow the 22-byte end record, so the record begins
        // within the last 65557 bytes.
        byte[] tail = Read(Math.Max(0, _zip.Length - EndLength - LongestComment), (int)Math.Min(_zip.Length, EndLength + LongestComment));
        // Searches backwards from the last place where a whole record fits; a file under 22 bytes
        // skips the loop and is refused.
        for (int at = tail.Length - EndLength; at >= 0; at--)
            if (BinaryPrimitives.ReadUInt32LittleEndian(tail.AsSpan(at)) == EndHeader) return Read(Int(tail, at + 16), Int(tail, at + 12));
        throw new InvalidDataException($"{Root} is no application package");
    }

    byte[] Read(long offset, int length)
    {
        byte[] bytes = new byte[length];
        if (RandomAccess.Read(_zip.SafeFileHandle, bytes, offset) < length) throw new InvalidDataException($"The package {Root} breaks off");
        return bytes;
    }

    static int Short(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16LittleEndian(bytes[at..]);

    static int Int(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32LittleEndian(bytes[at..]);

    void Add(string name, Entry entry)
    {
        if (!name.EndsWith('/')) _files[name] = entry;
        // For "a/b/c.txt" this adds "a/b" and "a", then stops at the root. A folder already known
        // has its parents in the set, so the walk can end there.
        for (string folder = FolderOf(name); _folders.Add(folder);) folder = FolderOf(folder);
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
        if (!_files.TryGetValue(path, out Entry entry)) throw new FileNotFoundException($"'{path}' is not in the package '{Root}'", path);

        // The extra field here may differ in length from the one in the index, so both lengths are
        // read again. With the header at 1000, a name of 12 and an extra field of 4, the data
        // begins at 1046.
        byte[] header = Read(entry.Header, 30);
        var packed = new PartStream(File.OpenRead(Root), entry.Header + 30 + Short(header, 26) + Short(header, 28), entry.Packed) { Position = 0 };
        if (entry.IsStored) return packed;

        // unpacked at once, since callers seek
        var content = new MemoryStream(entry.Length);
        using (var unpacking = new DeflateStream(packed, CompressionMode.Decompress)) unpacking.CopyTo(content);
        content.Position = 0;
        return content;
    }

    /// <summary>
    /// Without a slash the index of -1 becomes 0, which gives the root, "".
    /// </summary>
    static string FolderOf(string path) => path[..Math.Max(path.LastIndexOf('/'), 0)];
}
