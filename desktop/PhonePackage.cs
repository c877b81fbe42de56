using System.IO.Compression;
using Engine;

namespace Desktop;

/// <summary>Puts the packaged files into one application package, as a phone has them.</summary>
static class PhonePackage
{
    internal static void Install(AppOptions options)
    {
        string package = Path.Combine(options.PersistentFolder, "base.apk");
        Pack(options.PackagedFolder, package);
        options.DataFolder = package;
        options.PackagedFolder = $"jar:file://{package}!/assets";
    }

    static void Pack(string folder, string package)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(package)!);
        Disk.Replace(package, stream =>
        {
            using var zip = new ZipArchive(stream, ZipArchiveMode.Create);
            foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
                // Not compressed, since bundles are read where they lie.
                zip.CreateEntryFromFile(file, "assets/" + Path.GetRelativePath(folder, file).Replace('\\', '/'), CompressionLevel.NoCompression);
        });
    }
}
