namespace Q7B3;

/// <summary>The game's settings on this device. Setting one saves all of them.</summary>
public class GameSettingIni() : StoredIni(m_FilePath)
{
    const string m_FilePath = "setting.ini";
    const string m_UserSettingKey = "OTHER_SETTING";

    static GameSettingIni? m_Instance;

    public static GameSettingIni Instance
    {
        get
        {
            if (m_Instance != null) return m_Instance;

            m_Instance = new GameSettingIni();
            m_Instance.Load();
            return m_Instance;
        }
    }

    /// <summary>Reads the file again at the next use. What was not saved is lost.</summary>
    public static void ForceInit() => m_Instance = null;

    public string GetString(string key) => Read(m_UserSettingKey, key).Value ?? "";

    public void SetString(string key, string value)
    {
        this[m_UserSettingKey][key] = value;
        SaveFile();
    }

    public int GetInt(string key) => Read(m_UserSettingKey, key).ToInt(0);

    public void SetInt(string key, int value)
    {
        this[m_UserSettingKey][key] = value;
        SaveFile();
    }

    /// <summary>Removes one key, whatever the name says, and does not save.</summary>
    public bool RemoveFile(string section) => this[m_UserSettingKey].Remove(section);
}
