using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q7B3.Res;
using Utility;
using VTPublic;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace Q7B3.UI;

/// <summary>Chooses the player's language and fills the client's table of texts with those of the game.</summary>
public class LanguageManager : Singleton<LanguageManager>
{
    /// <summary>A sprite path with this word leads to another picture in each language.</summary>
    public static readonly string spriteKeyword = "Language";

    /// <summary>The language that templates are written in.</summary>
    public const string initLanguagePath = "SimplifiedChinese";
    public const string gameSettingLanguageKey = "B3Language";

    /// <summary>Runs when everything on the screen has the new language.</summary>
    public Action? languageUpdateEvent;

    // The language follows, in lower case
    readonly string m_PrefabsJsPath = "JsonData/FormExport/prefablanguage";
    readonly string m_LanguageTextPath = "JsonData/FormExport/languagetext";
    readonly string m_LanguageCommonPath = "JsonData/FormExport/commonmultilingual";
    readonly string m_Guidelanguage = "JsonData/FormExport/guidelanguage";
    readonly string m_ChineseKeyLanguage = "JsonData/FormExport/chinesekeylanguage";

    public override void Init()
    {
        Input.Attached += SetPlatformName;
        Input.Detached += SetPlatformName;
        ReloadCache();    // last, since patched texts may fail, and are then read from the package
    }

    public override void UnInit()
    {
        Input.Attached -= SetPlatformName;
        Input.Detached -= SetPlatformName;
    }

    /// <summary>Reads the texts again, in the language that the player has chosen, else in the device's.</summary>
    public void ReloadCache()
    {
        string chosen = App.Options.BatchMode ? "" : GameSettingIni.Instance.GetString(gameSettingLanguageKey);
        SetGameAllLanguage(AppPublishConfig.config.HasLanguage(chosen) ? chosen : AppPublishConfig.config.GetDefaultLanguage());
    }

    public void SetGameAllLanguage(string language)
    {
        SetPlatformName(null);

        Dictionary<string, string> textDir = [];
        foreach (string table in (string[])[m_PrefabsJsPath, m_LanguageTextPath, m_LanguageCommonPath, m_Guidelanguage, m_ChineseKeyLanguage])
            InitMultiLanguage(textDir, table, language);
        if (!App.Options.BatchMode) Store(language);
        TranslatorManager.Instance.InitData(language, textDir);
        UpdateLanguage();
    }

    /// <summary>With a full disk the game has its texts all the same.</summary>
    static void Store(string language)
    {
        try { GameSettingIni.Instance.SetString(gameSettingLanguageKey, language); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { EngineLog.LogWarning(error); }
    }

    /// <summary>Adds one table to the texts. Of several with the same key the first counts; "&amp;" breaks the line.</summary>
    public void InitMultiLanguage(Dictionary<string, string> textDir, string jsonPath, string language)
    {
        foreach (JToken entry in ReadTable(jsonPath + language.ToLowerInvariant()))
        {
            string key = GetStringFromJson(entry, "key");
            if (!textDir.TryAdd(key, GetStringFromJson(entry, "value").Replace('&', '\n')))
                EngineLog.Log($"预制体文本多语言导表：key 重复，请仔细查看导表这个key:{key}");
        }
    }

    /// <summary>A table that is missing or broken takes nothing from the others. If a patch has brought it so, the packaged one serves.</summary>
    static JArray ReadTable(string path) => Try(JsonTools.DeserializeJsonByResPath, path) ?? Try(JsonTools.DeserializePackagedJson, path) ?? [];

    static JArray? Try(Func<string, JToken?> read, string path)
    {
        try
        {
            if (read(path) is JArray table) return table;

            EngineLog.LogError($"{path} holds no table of texts");
        }
        catch (Exception error) when (error is JsonException or FileNotFoundException)
        {
            EngineLog.LogErrorFormat("{0} can't be read: {1}", path, error.Message);
        }
        return null;
    }

    public string GetStringFromJson(JToken jsonData, string key) => jsonData is JObject entry && entry[key] is JValue { Value: string text } ? text : "";

    public void UpdateLanguage()
    {
        TranslatorManager.Instance.UpdateLanguage();
        languageUpdateEvent?.Invoke();
    }

    public string GetLanguage() => TranslatorManager.Instance.GetCurLan();

    /// <summary>Ends the keys of tutorial texts, which differ between fingers and gamepads: "_TOUCH".</summary>
    public static string? platformName { get; private set; }

    /// <summary>Texts on the screen keep the old one until they are refreshed.</summary>
    public void SetPlatformName(Gamepad? device) => platformName = "_" + GuideControlTypeTool.GetControlType();

    /// <summary>The text as it stands in the table. A missing one gives the key, or nothing.</summary>
    public static string GetText(string key, bool errorReturnKey)
    {
        if (!TranslatorManager.Instance.IsTextCacheLoaded()) CreateInstance();
        return TranslatorManager.Instance.GetTranslation(key, errorReturnKey);
    }

    /// <param name="valueDir">Values by placeholder.</param>
    /// <param name="showError">Has no effect.</param>
    public static string GetText(string key, Dictionary<string, string>? valueDir, bool showError) => TranslatorManager.Instance.GetTranslateTextByParam(key, valueDir);

    public void ClearTextCache() => TranslatorManager.Instance.Clear();

    /// <summary>An empty dictionary for placeholders; goes back with <see cref="RecycleDic"/>.</summary>
    public Dictionary<string, string> GetNullDict() => TranslatorManager.Instance.GetNullDict();

    public void RecycleDic(Dictionary<string, string> dictionary) => TranslatorManager.Instance.RecycleDic(dictionary);

    public Dictionary<string, string> GetDic(Dictionary<string, string> dictionary) => dictionary;

    public Dictionary<string, string> GetDic(string one, string two)
    {
        Dictionary<string, string> values = GetNullDict();
        values.Add(one, two);
        return values;
    }

    public Dictionary<string, string> GetDic(string one, string two, string one1, string two1)
    {
        Dictionary<string, string> values = GetDic(one, two);
        values.Add(one1, two1);
        return values;
    }

    public Dictionary<string, string> GetDic(string one, string two, string one1, string two1, string one2, string two2)
    {
        Dictionary<string, string> values = GetDic(one, two, one1, two1);
        values.Add(one2, two2);
        return values;
    }

    public Dictionary<string, string> GetDic(string one, string two, string one1, string two1, string one2, string two2, string one3, string two3)
    {
        Dictionary<string, string> values = GetDic(one, two, one1, two1, one2, two2);
        values.Add(one3, two3);
        return values;
    }

    public void AddCustomComponent(ITranslatorUIControl? com) => TranslatorManager.Instance.AddComList(com);

    public void RemoveCustomComponentt(ITranslatorUIControl? com) => TranslatorManager.Instance.RemoveComList(com);

    public Sprite? LoadLanguageSprite(string spritePath) => ResManager.Instance.atlasLoader.GetSprite(spritePath);
}
