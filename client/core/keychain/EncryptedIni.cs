using VTPublic.Keychain.Utils;

namespace VTPublic.Keychain;

/// <summary>
/// One section of encrypted keys and values in an ini file that only its owner may read. An empty value stays empty.
/// </summary>
sealed class EncryptedIni(string folder, string fileName, string section, string cipherKey)
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>The stored text, or the empty one.</summary>
    internal string Load(string key)
    {
        string? value = ConfigHelper.LoadData(ExistingFile(), Encrypt(section), Encrypt(key));
        return string.IsNullOrEmpty(value) ? "" : Util.Decrypt(value, cipherKey);
    }

    internal void Save(string key, string value) =>
        ConfigHelper.SaveData(ExistingFile(), Encrypt(section), Encrypt(key), value == "" ? "" : Encrypt(value));

    string Encrypt(string text) => Util.Encrypt(text, cipherKey);

    string ExistingFile()
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, fileName);
        if (!File.Exists(path)) File.Create(path).Dispose();
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, OwnerOnly);
        return path;
    }
}
