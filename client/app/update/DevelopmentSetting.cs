using Engine;
using VTPublic;

namespace Utility;

/// <summary>
/// A file that testers put into the data folder, to switch the update off or take it from a development branch. Read
/// once; without it nothing is set.
/// </summary>
public class DevelopmentSetting : IniFile
{
    static DevelopmentSetting? m_Instance;

    public static DevelopmentSetting Instance
    {
        get
        {
            if (m_Instance == null) Reload();
            return m_Instance!;
        }
    }

    public static string savePath => Path.Combine(App.Options.PersistentFolder, "DevelopmentTest.ini");

    public static void Reload()
    {
        var read = new DevelopmentSetting();
        read.LoadIni();
        m_Instance = read;
    }

    public void LoadIni()
    {
        if (File.Exists(savePath)) Load(savePath);
    }

    public void SaveIni() => Save(savePath, FileMode.Create);

    public string? GetIniData(string section, string key) =>
        TryGetSection(section, out IniSection? values) && values.TryGetValue(key, out IniValue value) ? value.GetString() : null;

    // The key is the platform

    public string? GetUpdateInfoBranch(string key) => GetIniData("UpdateInfo", key);

    public string? GetVersionInfo(string key) => GetIniData("VersionInfo", key);

    public bool IsDisableUpdate(string key) => string.Equals(GetIniData("DisableUpdate", key)?.Trim(), "true", StringComparison.OrdinalIgnoreCase);
}
