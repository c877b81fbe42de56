/*
 * Runs the asset replacement over files seeded as "new" in the packaged folder and "old" in the
 * persistent one. Replace writes the files, the stored version and the offered list, then steps
 * the client until the task is done. Now reads the outcome back as one word per file.
 */
using Engine;
using Utility;
using VTPublic;

namespace ClientTests;

/// <summary>A newer package was installed over one whose files had been patched.</summary>
public sealed class UpgradeTests : UpdateTest
{
    const string Listed = "AssetBundles/listed", Missing = "PythonRes/missing", Old = "Audio/deep/old", Own = "PubData/ini/pub.ini", Outside = "notes/old";

    readonly List<string> _errors = [];

    void Replace(string installed)
    {
        // Listed alone gets a packaged copy. Missing is on the offered list too, but nothing can
        // take its place, so it keeps its old text.
        Write(Packaged, Listed, "new");
        foreach (string file in (string[])[Listed, Missing, Old, Own, Outside]) Write(Persistent, file, "old");
        Write(Persistent, "update.ini", $"[Setting]\nAppVersion={installed}\nPatchVersion=6\nUpdateInfoUrl={Server.Address}/update.txt\n");
        Offer(Entry(Listed, "patched") + Entry(Missing, "patched"));
        var helper = new NewBundleAssetsHelper { onUpdateAssetError = error => _errors.Add(error.msg) };
        SceneTask task = Updater.StartTask(helper.StartReplace());
        StepUntil(() => task.Done);
    }

    /// <summary>
    /// "-" stands for a file that is gone. In "new old - old old" the third word is Old, which is
    /// deleted, while Own and Outside survive.
    /// </summary>
    string Now => string.Join(' ', new[] { Listed, Missing, Old, Own, Outside }.Select(file => File.Exists(Path.Combine(Persistent, file)) ? Patched(file) : "-"));

    [Theory]
    [InlineData("1.5.2", "new old - old old")]
    [InlineData("1.5.3", "old old old old old")]
    [InlineData("1.6", "old old old old old")]
    [InlineData("", "old old old old old")]
    public void Its_files_take_the_place_of_patched_ones(string installed, string files)
    {
        Replace(installed);
        Assert.Equal(files, Now);
        Assert.Empty(_errors);
        var stored = VTUpdateIni.LocalUpdateIni();
        // An 'n' marks the replaced case, where the stored MD5 must be that of the packaged bytes.
        Assert.Equal((6, files[0] == 'n' ? FileMD5.GetFileMD5("new"u8.ToArray()) : ""), (stored.GetResVersion(), stored.GetFileMD5(Listed)));
    }

    [Theory]
    [InlineData("/update.txt", "status503")]
    [InlineData("/7/patch.txt", "status503")]
    [InlineData("/7/patch.txt", "wrong")]
    public void Without_a_good_list_nothing_changes(string path, string bad)
    {
        Server.Spoil = now => now == path ? bad : null;
        Replace("1.5.2");
        Assert.Equal("old old old old old", Now);
        Assert.Single(_errors);
    }
}
