using System.Text.Json;
using Engine;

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
        Disk.Replace(FilePath, file => JsonSerializer.Serialize(file, entries), UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    public static string LoadUserData(string key) => Load().GetValueOrDefault(key, "");

    static Dictionary<string, string> Load() => File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(FilePath))! : [];
}
