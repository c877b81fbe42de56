/*
 * Checks file access over two roots, the packaged files and the persistent folder, where ReadMode
 * says which may answer and a persistent file hides a packaged one of the same path. Save and
 * Package lay out files directly, without the code under test. Package can also build a zip and
 * start the client again on it, since the packaged folder is a start option. Writing and deleting
 * touch the persistent folder, and paths that lead out of it are refused.
 */
using System.IO.Compression;
using Engine;
using IOUtil;
using VTPublic;

namespace ClientTests;

public class FileTests : RunningClient
{
    /// <summary>
    /// Fetched on every use, so a test goes on with the current instance after Package has started
    /// the client again.
    /// </summary>
    static FileSystemManager Files => FileSystemManager.Instance;

    void Save(string path, string text)
    {
        path = Path.Combine(Persistent, path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Puts files into the packaged folder or, as on a phone, into an application package.</summary>
    void Package(bool zipped, params string[] files)
    {
        // In an application package the files lie below assets/, so that folder has to exist
        // before zipping.
        string assets = Path.Combine(Packaged, zipped ? "assets" : "");
        foreach (string file in files)
        {
            string path = Path.Combine(assets, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, "packaged");
        }
        if (!zipped) return;

        // The archive is made beside the folder, not inside it, where it would become part of its
        // own content.
        ZipFile.CreateFromDirectory(Packaged, Packaged + ".apk");
        Start(options => options.PackagedFolder = $"jar:file://{Packaged}.apk!/assets");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Saved_file_hides_the_packaged_one(bool zipped)
    {
        Package(zipped, "Ini/a.ini", "Ini/b.ini", "Ini/sub/c.ini");
        Save("Ini/a.ini", "saved");
        // Reads in the order of the enum: both places, packaged only, persistent only. The arrays
        // below follow that order.
        IEnumerable<string?> Read() => [.. Enum.GetValues<ReadMode>().Select(mode => Files.ReadAllText("Ini/a.ini", mode))];

        Assert.Equal(["saved", "packaged", "saved"], Read());
        Files.DeleteFile("Ini/a.ini");
        // With the saved copy gone, the packaged one shows through. Reading only the persistent
        // folder gives null, whereas a file missing from both places throws, as checked further
        // down.
        Assert.Equal(["packaged", "packaged", null], Read());
        Assert.Equal("packaged"u8.ToArray(), Files.ReadAllBytes("Ini/a.ini", ReadMode.CheckALL));

        Assert.True(Files.FileExists("Ini/sub/c.ini", ReadMode.CheckALL));
        Assert.False(Files.FileExists("Ini/sub/c.ini", ReadMode.OnlyPersistentDataPath));
        Assert.False(Files.FileExists("", ReadMode.CheckALL));
        Assert.True(Files.DirectoryExists("Ini/sub", ReadMode.OnlyStreamingAssetsPath));
        Assert.ThrowsAny<IOException>(() => Files.ReadAllText("Ini/none.ini", ReadMode.CheckALL));
        // Ini/sub/c.ini is absent because a listing does not enter subfolders. Paths come back
        // relative to the root.
        Assert.Equal(["Ini/a.ini", "Ini/b.ini"], Files.GetFiles("Ini", ReadMode.OnlyStreamingAssetsPath)!.Order());
    }

    [Fact]
    public void Development_file_system_answers_null_for_what_is_missing()
    {
        Package(false, "Ini/a.ini");
        Save("Cache/b.ini", "saved");
        var files = new NativeFileSystem();
        Assert.Equal("packaged", files.ReadAllText("Ini/a.ini", ReadMode.CheckALL));
        Assert.Null(files.ReadAllText("Ini/a.ini", ReadMode.OnlyPersistentDataPath));
        Assert.Null(files.ReadAllBytes("Ini/none.ini", ReadMode.CheckALL));
        Assert.Equal(["Ini/a.ini"], files.GetFiles("Ini", ReadMode.CheckALL)!);
        // The packaged Ini folder is not in the answer: the persistent root has the folder asked
        // for, and the two listings are not merged.
        Assert.Equal(["Cache"], files.GetDirectories("", ReadMode.CheckALL)!);
        Assert.Null(files.GetFiles("Cache", ReadMode.OnlyStreamingAssetsPath));
    }

    [Theory]
    [InlineData("*.txt", "Cache/a.txt Cache/a.txt.bak")]    // it may match anywhere
    [InlineData("a?.txt", "Cache/a.txt Cache/a.txt.bak")]
    [InlineData("b*", "Cache/a.txt.bak")]
    public void Listing_filters_by_pattern(string pattern, string found)
    {
        // "b*" finds a.txt.bak by the b in its ending, and "a?.txt" finds a.txt, so ? may stand
        // for no character. Cache/sub/b.txt is left out because it lies in a subfolder.
        foreach (string file in (string[])["Cache/a.txt", "Cache/a.txt.bak", "Cache/sub/b.txt"]) Save(file, "");
        Assert.Equal(found, string.Join(" ", Files.GetFiles("Cache", pattern, ReadMode.CheckALL)!.Order()));
    }

    [Fact]
    public void Writes_go_to_the_persistent_folder()
    {
        Files.CreateDirectory("Cache/new");
        Files.AppendFile("Cache/new/log", "x");
        Files.AppendFile("Cache/new/log", "y");
        // Each append ends its own line, so two calls give two lines.
        Assert.Equal(["x", "y"], File.ReadAllLines(Path.Combine(Persistent, "Cache/new/log")));

        // The stream must be closed before the file is read again. Only the beginning is compared,
        // not what follows the written byte.
        using (Stream file = Files.OpenWrite("Cache/new/log")) file.WriteByte((byte)'z');
        Assert.StartsWith("z", Files.ReadAllText("Cache/new/log", ReadMode.OnlyPersistentDataPath));

        Files.WriteFile("copy", new MemoryStream("新"u8.ToArray()));
        // Copying onto an existing file fails, and the next line shows that the target kept its
        // text.
        Assert.Throws<IOException>(() => Files.Copy("Cache/new/log", "copy"));
        Assert.Equal("新", Files.ReadAllText("copy", ReadMode.CheckALL));

        Assert.Throws<IOException>(() => Files.DeleteDirectory("Cache", false));
        Files.DeleteDirectory("Cache", true);
        // Deleting a folder that is already gone is accepted quietly. Without the recursive flag,
        // a folder with content throws instead.
        Files.DeleteDirectory("Cache", true);
        Assert.False(Files.DirectoryExists("Cache", ReadMode.CheckALL));
    }

    /// <summary>Patch servers name files.</summary>
    [Theory]
    [InlineData("../outside")]
    [InlineData("a/../../outside")]
    [InlineData("../persistent-2/outside")]
    public void Write_outside_the_persistent_folder_is_refused(string path)
    {
        // The path is judged after its dots are resolved, so a/../../outside is caught too. A bare
        // comparison of leading letters could mistake ../persistent-2 for the persistent folder.
        Assert.Throws<UnauthorizedAccessException>(() => Files.WriteAllText(path, ""));
        Assert.Throws<UnauthorizedAccessException>(() => Files.DeleteFile(path));
    }

    [Fact]
    public void Packaged_file_is_read_in_pieces_through_the_plugin()
    {
        Package(true, "video/a.mp4");
        Assert.True(AndroidStream.IsAssetExist("/data/app.apk!/assets/video/a.mp4"));
        // The part after assets/ names the file, with or without a slash behind the exclamation
        // mark.
        using (var video = new AndroidStream("/data/app.apk!assets/video/a.mp4"))
        {
            byte[] buffer = new byte[6];
            Assert.Equal(3, video.Seek(3, SeekOrigin.Begin));
            // From offset 2 the six-byte buffer has room for four, so "kage" is read and the
            // position moves from 3 to 7. One byte is left of the eight, and after it Read returns
            // 0.
            Assert.Equal(4, video.Read(buffer, 2, 100));    // as much as there is room for
            Assert.Equal("\0\0kage"u8.ToArray(), buffer);
            Assert.Equal((7, 8), (video.Position, video.Length));
            Assert.Equal(1, video.Read(buffer, 0, 6));
            Assert.Equal(0, video.Read(buffer, 0, 6));
        }
        Assert.Throws<FileNotFoundException>(() => new AndroidStream("video/b.mp4"));
        Assert.Contains("Log: file not exist video/b.mp4", Logged);
    }

    [Fact]
    public void Library_data_comes_from_the_persistent_folder_first()
    {
        Package(false, "PubData/names.txt");
        Assert.Equal("packaged", PubFileLoader.LoadStr("names.txt"));
        Save("PubData/names.txt", "a\r\nb\n");
        // Both kinds of line break split the text, and the last one leaves an empty line at the
        // end.
        Assert.Equal(["a", "b", ""], PubFileLoader.LoadLines("names.txt")!);

        Assert.Null(PubFileLoader.LoadBytes("none.txt"));
        Assert.Contains(Logged, entry => entry.Contains("Error: ReadByWww :file://") && entry.Contains("none.txt error = "));
    }

    [Fact]
    public void Tables_are_listed_by_the_names_that_read_them()
    {
        Package(false, "JsonData/ui.json/shop.json", "JsonData/a.JSON", "JsonData/a.json.meta", "JsonData/Editor/b.json");
        // Just the final .json is cut off, so a folder called ui.json keeps its name. a.JSON is
        // missing because the ending is compared with its case.
        Assert.Equal(["Editor/b", "ui.json/shop"], DefaultFileUtil.GetAllJsonFiles().Order());
        Assert.Equal("packaged", DefaultFileUtil.ReadJsonConfig("ui.json/shop"));
        Assert.Equal("", DefaultFileUtil.ReadJsonConfig("none"));
        Assert.Equal(["JsonData/a.JSON"], DefaultFileUtil.GetFiles("JsonData"));
        // The lists name endings and folders to leave out. ".JSON" drops a.JSON but not shop.json,
        // and "Editor" drops b.json.
        Assert.Equal(["shop.json"], DefaultFileUtil.GetFilesRecursively(Packaged, [".JSON", ".meta"], ["Editor"]).Select(Path.GetFileName));
    }

    [Fact]
    public void Build_information_survives_a_restart()
    {
        Assert.Equal("", VTBuildInfoIni.LoadBuildInfoIni().GetBundleVersion());
        VTBuildInfoIni.LoadBuildInfoIni().UpdateBuildInfoIni("1.2.3", 45, 6);
        // Loads the stored file anew, so the version numbers written by the call before must
        // survive this second update.
        VTBuildInfoIni.LoadBuildInfoIni().UpdateAppName("Badminton");

        var ini = VTBuildInfoIni.LoadBuildInfoIni();
        Assert.Equal(("1.2.3", "45", "Badminton"), (ini.GetBundleVersion(), ini.GetPatchVersion(), ini.GetAppName()));

        // A separate IniFile reads from disk, which shows that the values were really saved. ToInt
        // falls back to 0, so 6 cannot be the default.
        var again = new IniFile();
        again.LoadWithRelativePath("buildinfo.ini", ReadMode.CheckALL);
        Assert.Equal(6, again["BuildInfo"]["BuildVer"].ToInt(0));
    }
}
