using System.Security.Cryptography;
using Client;
using Engine;
using VTPublic.Keychain.Android;
using VTPublic.Keychain.Utils;

namespace VTPublic.Keychain.PC;

/// <summary>On a desktop both copies are ours, the preferences and an ini file; neither holds a value in the clear.</summary>
public static class KeychainPCWrapper
{
    static readonly string Key = BuildSettings.Text("keys.desktopStore");

    static EncryptedIni Ini() => new(App.Options.PersistentFolder + "/user/common", Util.ToString(null, "pubuserdata"), "game", Key);

    /// <exception cref="IOException">It can't be stored, and holds for this run of the game only.</exception>
    public static void SaveUserData(string key, string value)
    {
        KeychainAndroidWrapper.CheckEntry(key, value);
        Preferences.Set(key, value == "" ? "" : Util.Encrypt(value, Key));
        if (!Preferences.Save()) throw new IOException("The key store can't be written");

        try
        {
            Ini().Save(key, value);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The preferences have it.
        }
    }

    public static string LoadUserData(string key)
    {
        if (string.IsNullOrEmpty(key)) return "";

        return Sound(() => Preferences.GetText(key) is [_, ..] value ? Util.Decrypt(value, Key) : null) ?? Sound(() => Ini().Load(key)) ?? "";
    }

    /// <summary>None for a copy that is damaged: that is what the other one is for.</summary>
    static string? Sound(Func<string?> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is ArgumentException or FormatException or CryptographicException)
        {
            EngineLog.LogWarning("A value in the key store is damaged");
            return null;
        }
    }
}
