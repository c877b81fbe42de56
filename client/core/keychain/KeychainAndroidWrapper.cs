using Client;
using Engine;
using VTPublic.Keychain.Utils;
using VTPublic.XLog;

namespace VTPublic.Keychain.Android;

/// <summary>
/// The phone's store is a plugin. Up to Android 9 a second, encrypted copy lies in the storage that all apps share,
/// where it outlives the game's own files.
/// </summary>
public static class KeychainAndroidWrapper
{
    const int LastSdkWithSharedStorage = 28;

    public static string SaveSection = "game";
    public static string SaveKey = BuildSettings.Text("keys.sharedStore");
    public static string SavePath = "userdata";

    static Java Plugin => Java.Class("com.vantor.accountkit.VTKeychain");

    public static void SaveUserData(string key, string value)
    {
        CheckEntry(key, value);
        Plugin.Call("SaveUserData", key, value);
        if (SdkLevel > LastSdkWithSharedStorage) return;

        try
        {
            SharedIni().Save(key, value);
        }
        catch (Exception error)
        {
            Logger.LogW(error.Message);
        }
    }

    public static string LoadUserData(string key)
    {
        if (string.IsNullOrEmpty(key)) return "";

        string value = Plugin.Call<string?>("LoadUserData", key) ?? "";
        if (value != "" || SdkLevel > LastSdkWithSharedStorage) return value;

        try
        {
            return SharedIni().Load(key);
        }
        catch (Exception error)
        {
            Logger.LogW(error.Message);
            return value;
        }
    }

    internal static void CheckEntry(string key, string value)
    {
        if (string.IsNullOrEmpty(key)) throw new ArgumentException("key can not be null or empty");
        ArgumentNullException.ThrowIfNull(value);
    }

    static int SdkLevel => Java.Class("android.os.Build$VERSION").Get<int>("SDK_INT");

    static EncryptedIni SharedIni()
    {
        string storage = ExternalFilesFolder() + "/../../../../";       // from the app's own folder up to the storage's root
        string device = PubCore.Instance.GetSystemInfo(() => Device.Facts.UniqueId);
        return new EncryptedIni($"{storage}vantor/{App.Options.Identifier}/{SavePath}", Util.ToString(null, "pubuserdata" + device), SaveSection, SaveKey);
    }

    static string ExternalFilesFolder()
    {
        try
        {
            return AndroidActivity.Current.Call<Java>("getExternalFilesDir", "").Call<string>("getAbsolutePath");
        }
        catch (Exception error)
        {
            throw new IOException("Error fetching native Android external storage dir: " + error.Message, error);
        }
    }
}
