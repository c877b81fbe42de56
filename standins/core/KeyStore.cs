using System.Text.Json;

namespace StandIns;

/// <summary>com.vantor.accountkit.VTKeychain: texts that stay when the game is removed. Only the owner can read the file.</summary>
public static class KeyStore
{
    static string FilePath => Path.Combine(PhoneStorage.Root, "keystore.json");

    public static void SaveUserData(string key, string value)
    {
        Dictionary<string, string> entries = Load();
        entries[key] = value;

        Directory.CreateDirectory(PhoneStorage.Root);
        string written = FilePath + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(written, options)) JsonSerializer.Serialize(file, entries);
        File.Move(written, FilePath, overwrite: true);
    }

    public static string LoadUserData(string key) => Load().GetValueOrDefault(key, "");

    static Dictionary<string, string> Load() => File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(FilePath))! : [];
}
