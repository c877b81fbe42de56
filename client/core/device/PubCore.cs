using System.Text;
using Engine;
using VTPublic.Keychain.Utils;

namespace VTPublic;

/// <summary>
/// Facts about the device and the running build, and small tools that every feature shares.
/// What reveals who the player is can only be asked while <see cref="canGetPrivateInformation"/> is set.
/// </summary>
public partial class PubCore : Singleton<PubCore>
{
    readonly PubLog m_Logger = new("baselogic");
    readonly string m_sPubDataPath = "PubData/ini/";
    readonly string m_sPubIniPath = "pub.ini";

    /// <summary>Whoever asks the player for consent clears and sets it; the next query obeys.</summary>
    public bool canGetPrivateInformation = true;

    // "gb2312" and other code pages are not among the encodings that .NET knows by itself.
    static PubCore() => Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);

    /// <summary>Runs the query, or gives a neutral value without touching the device.</summary>
    public T GetSystemInfo<T>(Func<T> query) => canGetPrivateInformation ? query() : Neutral<T>.Value;

    static class Neutral<T>
    {
        internal static readonly T Value = default(T) switch
        {
            int => (T)(object)1,
            float => (T)(object)1f,
            _ when typeof(T) == typeof(string) => (T)(object)"",
            _ => default!,
        };
    }

    public void SetInt(string key, int value) => Preferences.Set(key, value);

    public void SetFloat(string key, float value) => Preferences.Set(key, value);

    public void SetString(string key, string value) => Preferences.Set(key, value);

    public void SetBool(string key, bool value) => Preferences.Set(key, value ? 1 : 0);

    public int GetInt(string key, int defaultValue) => Preferences.GetInt(key, defaultValue);

    public float GetFloat(string key, float defaultValue) => Preferences.GetFloat(key, defaultValue);

    public string GetString(string key, string defaultValue) => Preferences.GetText(key, defaultValue);

    public bool GetBool(string key, bool defaultValue) => Preferences.GetInt(key, defaultValue ? 1 : 0) != 0;

    public bool HasKey(string key) => Preferences.Has(key);

    public bool DeleteKey(string key)
    {
        Preferences.Delete(key);
        return true;
    }

    public bool DeleteAllKeys()
    {
        Preferences.DeleteAll();
        return true;
    }

    /// <summary>False if they can't be stored.</summary>
    public bool GameSave() => Preferences.Save();

    /// <summary>The text as it is stored in the library's own ini, or none.</summary>
    public string? LoadPubIniData(string section, string key) => ConfigHelper.LoadData(PubIni(), section, key);

    public void SavePubIniData(string section, string key, string value) => ConfigHelper.SaveData(PubIni(), section, key, value);

    string PubIni()
    {
        FileSystemManager files = FileSystemManager.Instance;
        string path = m_sPubDataPath + m_sPubIniPath;
        files.CreateDirectory(m_sPubDataPath);
        if (!files.FileExists(path, ReadMode.OnlyPersistentDataPath)) files.CreateFile(path);
        return Path.Combine(files.GetSavePath(), path);
    }

    public bool IsEmptyFile(string path) =>
        !FileSystemManager.Instance.FileExists(path, ReadMode.CheckALL) || string.IsNullOrEmpty(FileSystemManager.Instance.ReadAllText(path, ReadMode.CheckALL));

    public void QuitGame() => App.Quit();
}
