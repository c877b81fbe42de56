/*
 * Checks how Preferences keeps values in one JSON file: by an explicit Save, or through the disk
 * queue after a frame in which something changed. The tests share one static folder, which is made
 * before and deleted after each of them. A restart is played by starting Preferences again on that
 * folder, so that what was only in memory is lost.
 */
using Engine;

namespace EngineTests;

public sealed class PreferencesTests : RunningEngine
{
    static readonly string Folder = Directory.CreateTempSubdirectory("preferences").FullName;

    static string StoredFile => Path.Combine(Folder, "preferences.json");

    /// <summary>
    /// Folder is static because arguments for the base constructor cannot use instance fields. It
    /// is created again here since Dispose has deleted it after the test before.
    /// </summary>
    public PreferencesTests() : base(new AppOptions { Video = Video.None, PersistentFolder = Directory.CreateDirectory(Folder).FullName }) { }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    static void RestartAfterKill() => Preferences.Start(Folder);

    static List<string> Told(Action action)
    {
        var told = new List<string>();
        void Listen(string text, string stack, LogKind kind) => told.Add(text);
        EngineLog.Received += Listen;
        action();
        EngineLog.Received -= Listen;
        return told;
    }

    [Fact]
    public void Values_survive_a_restart_with_their_kind()
    {
        Preferences.Set("count", 7);
        Preferences.Set("volume", 1f);
        Preferences.Set("名字", "小明 \"=\n");
        Preferences.Set("changed", 1);
        // The later kind replaces the earlier one, so after the restart GetInt finds no number and
        // gives its default of 5.
        Preferences.Set("changed", "text");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Assert.True(Preferences.Save());
        Preferences.Set("unsaved", 1);
        RestartAfterKill();

        Assert.Equal((7, 1f, "小明 \"=\n"), (Preferences.GetInt("count"), Preferences.GetFloat("volume"), Preferences.GetText("名字")));
        Assert.Equal((5, "text"), (Preferences.GetInt("changed", 5), Preferences.GetText("changed")));
        Assert.Equal((false, false, true), (Preferences.Has("gone"), Preferences.Has("unsaved"), Preferences.Has("count")));
        Assert.Equal([StoredFile], Directory.GetFiles(Folder));
    }

    [Fact]
    public void A_frames_changes_reach_the_disk_by_themselves_and_never_replace_newer_ones()
    {
        using var slow = new ManualResetEventSlim();
        // Holds back the writes of the three steps. Save stores 4 past the blocked queue, and when
        // the queue is released, the older values 1 to 3 must not overwrite it.
        Disk.Later(slow.Wait);
        for (int i = 1; i <= 3; i++)
        {
            Preferences.Set("count", i);
            Step();
        }
        bool waited = File.Exists(StoredFile);
        Preferences.Set("count", 4);
        Preferences.Save();
        slow.Set();
        Disk.Wait();
        RestartAfterKill();
        Assert.Equal((false, 4), (waited, Preferences.GetInt("count")));

        Preferences.Set("count", 5);
        Step();
        Disk.Wait();
        RestartAfterKill();
        Assert.Equal(5, Preferences.GetInt("count"));
    }

    [Fact]
    public void What_a_full_disk_refused_is_stored_with_the_next_change()
    {
        // A folder with the name of the file that is written first makes saving fail, much as a
        // full disk would.
        string full = Directory.CreateDirectory(StoredFile + ".new").FullName;
        Preferences.Set("first", 1);
        Assert.Contains("were not saved", Assert.Single(Told(() => Assert.False(Preferences.Save()))));

        Directory.Delete(full);
        Preferences.Set("second", 2);
        Step();
        Disk.Wait();
        RestartAfterKill();
        Assert.Equal((1, 2), (Preferences.GetInt("first"), Preferences.GetInt("second")));
    }

    [Fact]
    public void A_damaged_file_is_told_and_kept_aside()
    {
        File.WriteAllText(StoredFile, "{ \"Ints\": { \"count\": 7");
        // The file was damaged after the engine had started, so it is the first read of a value
        // that loads it and logs the one message.
        Assert.Contains("preferences.json.damaged", Assert.Single(Told(() => Preferences.GetInt("count"))));

        Preferences.Set("count", 8);
        Preferences.Save();
        Assert.Equal("{ \"Ints\": { \"count\": 7", File.ReadAllText(StoredFile + ".damaged"));
    }
}
