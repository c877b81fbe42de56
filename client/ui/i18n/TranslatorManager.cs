using Engine;
using Newtonsoft.Json;
using VTPublic.UI;

namespace VTPublic.XQ.International;

/// <summary>
/// The client's one table from keys, which are the Chinese wording of the code, to texts in the player's language. It
/// joins the library's table with the game's, and tells the components on the screen when the language changes.
/// </summary>
public class TranslatorManager : Singleton<TranslatorManager>
{
    const string Package = "com.vantor.xq.international";

    static readonly PubLog m_logger = new("international");

    /// <summary>Has missing keys and bad tables logged.</summary>
    public bool warningOpen;

    readonly List<ITranslatorUIControl> m_PubList = [];
    readonly Dictionary<string, string> m_TextDir = [];
    readonly Queue<Dictionary<string, string>> m_PubTextDic = [];
    string language = "SimplifiedChinese";

    public string Language => language;

    public string GetCurLan() => language;

    public bool IsTextCacheLoaded() => m_TextDir.Count > 0;

    public void Clear()
    {
        m_TextDir.Clear();
        m_PubTextDic.Clear();
    }

    public void InitData(string languageStr, Dictionary<string, string>? dict) => ChangeLanguage(languageStr, dict);

    /// <param name="dict">The game's texts. Where the library has one for the same key, that stays.</param>
    public void ChangeLanguage(string languageStr, Dictionary<string, string>? dict)
    {
        if (string.IsNullOrEmpty(languageStr)) return;

        language = languageStr;
        m_TextDir.Clear();
        ImportJsonFile($"data/{language}.json");
        if (dict != null) SetDict(dict);
        UpdateLanguage();
    }

    /// <summary>Reads one of the library's tables: a JSON object of texts. A later entry replaces an earlier one.</summary>
    public void ImportJsonFile(string path)
    {
        foreach ((string key, string? text) in ReadTable(path))
        {
            if (key != "" && !string.IsNullOrEmpty(text)) m_TextDir[key] = text;
            else Warn("此处Key/Value值丢失！Key值：{0}；Value值：{1}", key, text);
        }
    }

    Dictionary<string, string?> ReadTable(string path)
    {
        try
        {
            TextAsset? table = PubABManager.Load<TextAsset>(Package, path);
            if (table != null && JsonConvert.DeserializeObject<Dictionary<string, string?>>(table.Text) is { } texts) return texts;
        }
        catch (JsonException) { }

        if (warningOpen) m_logger.Error("翻译表不存在,请确认Assets/StreamingAssets是否存在翻译表");
        return [];
    }

    /// <summary>Adds the game's texts, empty ones too.</summary>
    public void SetDict(Dictionary<string, string> dict)
    {
        foreach ((string key, string text) in dict) m_TextDir.TryAdd(key, text);
    }

    void Warn(string message, params object?[] args)
    {
        if (warningOpen) m_logger.Warning(message, args);
    }

    /// <summary>Looks a key up as it stands in the table, with its escapes.</summary>
    public string GetTranslation(string key, bool errorReturnKey)
    {
        if (m_TextDir.TryGetValue(key, out string? text)) return text;

        Warn("多语言所有的文本字典里面不包含这个key：{0}", key);
        return errorReturnKey ? key : "";
    }

    /// <summary>The text for a key as the code writes it, or the key itself.</summary>
    public string GetTranslateText(string key)
    {
        string text = Misc.GetPubLan(key);
        if (text != "") return text;

        Warn("多语言所有的文本字典里面不包含这个key：{0}", key);
        return key;
    }

    public string GetTranslateTextByParam(string key, Dictionary<string, string>? valueDir) => GetTranslateTextInDic(key, valueDir);

    /// <param name="valueDir">Values by placeholder: "{0}" and "$name" get theirs translated, "$$name" as it is.</param>
    public string GetTranslateTextInDic(string key, Dictionary<string, string>? valueDir)
    {
        string text = GetTranslateText(key);
        if (valueDir == null || valueDir.Count == 0) return text;

        text = FillIn(text, valueDir);
        return text.Contains("$$") ? FillIn(text, valueDir) : text;    // a translated value may bring in further names
    }

    string FillIn(string text, Dictionary<string, string> values)
    {
        foreach ((string name, string value) in values)
        {
            bool unchanged = name.Contains("$$");
            if ((name.Contains('{') && name.Contains('}')) || (name.Contains('$') && !unchanged)) text = text.Replace(name, GetTranslateText(value));
            else if (unchanged) text = text.Replace(name, value);
        }
        return text;
    }

    /// <summary>The path of a picture that differs between languages, or the key itself.</summary>
    public string LoadLanguageSprite(string key)
    {
        string path = Misc.GetPubLan(key);
        return string.IsNullOrEmpty(path) ? key : path;
    }

    public void AddComList(ITranslatorUIControl? com)
    {
        if (com != null) m_PubList.Add(com);
    }

    public void RemoveComList(ITranslatorUIControl? com)
    {
        if (com != null) m_PubList.Remove(com);
    }

    public void UpdateLanguage()
    {
        // Components come and go meanwhile
        foreach (ITranslatorUIControl com in m_PubList.ToArray())
            if (EngineObject.IsAlive(com)) com.UpdateByKey();
    }

    /// <summary>An empty dictionary for parameters; goes back with <see cref="RecycleDic"/>.</summary>
    public Dictionary<string, string> GetNullDict() => m_PubTextDic.TryDequeue(out Dictionary<string, string>? dic) ? dic : [];

    public void RecycleDic(Dictionary<string, string> dic)
    {
        if (m_PubTextDic.Contains(dic)) return;

        dic.Clear();
        m_PubTextDic.Enqueue(dic);
    }
}
