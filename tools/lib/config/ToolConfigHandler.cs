namespace GameTool;

/// <summary>Keeps one configuration of the data folder in memory.</summary>
/// <typeparam name="T">The document.</typeparam>
/// <typeparam name="K">The handler itself.</typeparam>
public abstract class ToolConfigHandler<T, K> : Singleton<K> where T : XmlConfigBase, new() where K : ToolConfigHandler<T, K>, new()
{
    protected T? m_Config;
    string m_strConfigPath = "";
    bool _unreadable;

    /// <summary>From the data folder on.</summary>
    public abstract string GetConfigPath();

    protected virtual void InitWithDefault() => m_Config = new T();

    public T GetConfig()
    {
        if (m_Config == null) LoadConfig();
        return m_Config!;
    }

    /// <summary>Takes the defaults where the file is missing or can't be read.</summary>
    public void LoadConfig()
    {
        m_strConfigPath = ToolFolders.InData(GetConfigPath());
        EngineLog.Log("tool config path " + m_strConfigPath);
        string text = FileUtils.ReadStringFile(m_strConfigPath);
        m_Config = text == "" ? null : XmlConfigBase.DeSerialize<T>(text);
        _unreadable = text != "" && m_Config == null;
        if (m_Config == null) InitWithDefault();
    }

    public void ReloadConfig() => LoadConfig();

    public void SaveConfig()
    {
        if (m_Config == null) return;

        if (_unreadable) FileUtils.SetAside(m_strConfigPath);
        _unreadable = false;
        FileUtils.WriteStringFile(m_strConfigPath, XmlConfigBase.Serialize(m_Config));
    }

    public void LocalSave(string key, string value) => Preferences.Set(key, value);

    public string LocalLoad(string key) => Preferences.GetText(key);
}
