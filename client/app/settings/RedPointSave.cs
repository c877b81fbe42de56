using VTPublic;

namespace Q7B3;

/// <summary>Which red dots each player of this device has seen: a section for each screen and player.</summary>
public class RedPointSave() : StoredIni(m_FilePath)
{
    const string m_FilePath = "redpointsave.ini";

    static RedPointSave? m_Instance;

    /// <summary>Set after the login.</summary>
    public static string? playerID;

    public static RedPointSave Instance
    {
        get
        {
            if (m_Instance != null) return m_Instance;

            m_Instance = new RedPointSave();
            m_Instance.Load();
            return m_Instance;
        }
    }

    static string Section(string dic, bool addPlayerId) => addPlayerId ? playerID + dic : dic;

    public string GetString(string dic, string key, bool addPlayerId = true) => Read(Section(dic, addPlayerId), key).Value ?? "";

    public void SetString(string dic, string key, string value, bool save = true, bool addPlayerId = true) => Set(dic, key, value, save, addPlayerId);

    public int GetInt(string dic, string key, bool addPlayerId = true) => Read(Section(dic, addPlayerId), key).ToInt(0);

    public void SetInt(string dic, string key, int value, bool save = true, bool addPlayerId = true) => Set(dic, key, value, save, addPlayerId);

    void Set(string dic, string key, IniValue value, bool save, bool addPlayerId)
    {
        this[Section(dic, addPlayerId)][key] = value;
        if (save) SaveFile();
    }

    public void RemoveKey(string dic, string key, bool addPlayerId = true)
    {
        IniSection? section = ReturnDic(dic, addPlayerId);
        if (section != null && section.Remove(key)) SaveFile();
    }

    public IniSection? ReturnDic(string dic, bool addPlayerId = true) => TryGetSection(Section(dic, addPlayerId), out IniSection? section) ? section : null;

    public int ReturnDicCount(string dic, bool addPlayerId = true) => ReturnDic(dic, addPlayerId)?.Count ?? 0;
}
