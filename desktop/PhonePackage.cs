using System.IO.Compression;
using Engine;

namespace Desktop;

/// <summary>Puts the packaged files into one application package, as a phone has them.</summary>
static class PhonePackage
{
    /// <exception cref="IOException">There is no room for the package, and no earlier one.</exception>
    internal static void Install(AppOptions options)
    {
        string package = Path.Combine(options.PersistentFolder, "base.apk");
        try
        {
            Pack(options.PackagedFolder, package);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException && File.Exists(package))
        {
            Console.Error.WriteLine($"The phone keeps its last package: {error.Message}");
        }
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
