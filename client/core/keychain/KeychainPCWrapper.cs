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

    public static void SaveUserData(string key, string value)
    {
        KeychainAndroidWrapper.CheckEntry(key, value);
        Preferences.Set(key, value == "" ? "" : Util.Encrypt(value, Key));
        Preferences.Save();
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

        string value = Preferences.GetText(key);
        return value != "" ? Util.Decrypt(value, Key) : Ini().Load(key);
    }
}
