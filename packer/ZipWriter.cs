/*
 * Packs named byte arrays into a zip in memory, with fixed times and sorted names, so that neither
 * the clock nor the order of the input shows in the result.
 */
using System.IO.Compression;
using System.Text;

namespace Packer;

/// <summary>Writes zip files that depend on nothing but what is in them.</summary>
static class ZipWriter
{
    /// <summary>
    /// Times in a zip start with 1980, so this is the earliest.
    /// </summary>
    static readonly DateTimeOffset NoTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
    static readonly string[] Compressed = [".png", ".jpg", ".ogg"];

    internal static byte[] Write(string comment, IEnumerable<KeyValuePair<string, byte[]>> files, bool compress = true)
    {
        var bytes = new MemoryStream();
        // Must be disposed before the bytes are taken, since that writes the zip's directory.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true, Encoding.UTF8))
        {
            zip.Comment = comment;
            foreach ((string name, byte[] file) in files.OrderBy(f => f.Key, StringComparer.Ordinal))
            {
                // Case counts: .png is stored as it is, .PNG is compressed.
                bool smaller = compress && !Compressed.Contains(Path.GetExtension(name));
                ZipArchiveEntry entry = zip.CreateEntry(name, smaller ? CompressionLevel.Optimal : CompressionLevel.NoCompression);
                entry.LastWriteTime = NoTime;
                using Stream stream = entry.Open();
                stream.Write(file);
            }
        }

        return bytes.ToArray();
    }
}
