using Engine;

namespace EngineTests;

public sealed class PreferencesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("preferences").FullName;

    string StoredFile => Path.Combine(_folder, "preferences.json");

    public PreferencesTests() => Preferences.Start(_folder);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Values_survive_a_restart_with_their_kind()
    {
        Preferences.Set("count", 7);
        Preferences.Set("volume", 1f);
        Preferences.Set("名字", "小明 \"=\n");
        Preferences.Set("changed", 1);
        Preferences.Set("changed", "text");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Preferences.Save();
        Preferences.Set("unsaved", 1);
        Preferences.Start(_folder);

        Assert.Equal((7, 1f, "小明 \"=\n"), (Preferences.GetInt("count"), Preferences.GetFloat("volume"), Preferences.GetText("名字")));
        Assert.Equal((5, "text"), (Preferences.GetInt("changed", 5), Preferences.GetText("changed")));
        Assert.Equal((false, false, true), (Preferences.Has("gone"), Preferences.Has("unsaved"), Preferences.Has("count")));
        Assert.Equal([StoredFile], Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_damaged_file_is_told_and_kept_aside()
    {
        File.WriteAllText(StoredFile, "{ \"Ints\": { \"count\": 7");
        var told = new List<string>();
        void Listen(string text, string stack, LogKind kind) => told.Add(text);
        EngineLog.Received += Listen;
        Assert.Equal(0, Preferences.GetInt("count"));
        EngineLog.Received -= Listen;

        Assert.Contains("preferences.json.damaged", Assert.Single(told));
        Preferences.Set("count", 8);
        Preferences.Save();
        Assert.Equal("{ \"Ints\": { \"count\": 7", File.ReadAllText(StoredFile + ".damaged"));
    }
}
