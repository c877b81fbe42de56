/*
 * Lays out the same files in a plain folder and in a zip built like an application package, then
 * starts the engine on one of them and expects the same answers from PackagedFiles and Bundle. The
 * theory runs once for each way of writing the root: a path, a file address and a jar address.
 */
using System.IO.Compression;
using Engine;

namespace EngineTests;

public sealed class PackagedFilesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("packaged").FullName;

    public void Dispose()
    {
        // The engine's persistent folder is the one deleted next, so the engine has to end first.
        App.Stop();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("{0}/files")]
    [InlineData("file://{0}/files")]
    [InlineData("jar:file://{0}/base.apk!/assets")]
    public void They_are_the_same_in_a_folder_and_in_an_application_package(string root)
    {
        string files = Path.Combine(_folder, "files");
        Directory.CreateDirectory(Path.Combine(files, "ini", "服"));
        File.WriteAllText(Path.Combine(files, "ini", "a.ini"), "[A]");
        File.WriteAllText(Path.Combine(files, "ini", "服", "b.ini"), new string('b', 1000));
        using (ZipArchive zip = ZipFile.Open(Path.Combine(files, "some.assetbundle"), ZipArchiveMode.Create))
        using (var text = new StreamWriter(zip.CreateEntry("Hello.txt").Open()))
            text.Write("hello");
        using (ZipArchive zip = ZipFile.Open(Path.Combine(_folder, "base.apk"), ZipArchiveMode.Create))
        {
            // This entry is stored as it is and the next one is compressed, so reading has to
            // manage both.
            zip.CreateEntryFromFile(Path.Combine(files, "ini", "a.ini"), "assets/ini/a.ini", CompressionLevel.NoCompression);
            zip.CreateEntryFromFile(Path.Combine(files, "ini", "服", "b.ini"), "assets/ini/服/b.ini");
            zip.CreateEntryFromFile(Path.Combine(files, "some.assetbundle"), "assets/some.assetbundle", CompressionLevel.NoCompression);
            zip.CreateEntry("classes.dex");
            // A comment makes the end record of a zip longer, so it cannot be found at a fixed
            // distance from the end.
            zip.Comment = "signed";
        }
        root = string.Format(root, _folder);
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = root, PersistentFolder = _folder });

        // Names come with their path from the root, and b.ini is left out because it lies one
        // folder deeper.
        Assert.Equal(["ini/a.ini"], PackagedFiles.GetFiles("ini"));
        Assert.Equal((true, true, false, false), (PackagedFiles.HasFolder("ini/服"), PackagedFiles.HasFile("ini/a.ini"), PackagedFiles.HasFile("ini"), PackagedFiles.HasFile("b.ini")));
        Assert.Equal(("[A]", 1000), (PackagedFiles.ReadAllText("ini/a.ini"), PackagedFiles.ReadAllBytes("ini/服/b.ini").Length));
        Assert.Throws<FileNotFoundException>(() => PackagedFiles.OpenRead("c.ini"));
        Assert.Equal("hello", Bundle.Open(root + "/some.assetbundle")!.Load<TextAsset>("Hello")!.Text);
    }
}
