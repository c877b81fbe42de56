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
        string? value = File.Exists(FilePath) ? ConfigHelper.LoadData(FilePath, Encrypt(section), Encrypt(key)) : null;
        return string.IsNullOrEmpty(value) ? "" : Util.Decrypt(value, cipherKey);
    }

    internal void Save(string key, string value) =>
        ConfigHelper.SaveData(ExistingFile(), Encrypt(section), Encrypt(key), value == "" ? "" : Encrypt(value));

    string Encrypt(string text) => Util.Encrypt(text, cipherKey);

    string FilePath => Path.Combine(folder, fileName);

    string ExistingFile()
    {
        Directory.CreateDirectory(folder);
        if (!File.Exists(FilePath)) File.Create(FilePath).Dispose();
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(FilePath, OwnerOnly);
        return FilePath;
    }
}
