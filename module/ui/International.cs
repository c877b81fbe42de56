/*
 * Forwards calls and keeps no state of its own. GetPubLan and ScanToken go to Misc, the rest to
 * the one TranslatorManager, with arguments and results passed on unchanged. Rules on keys, null
 * dictionaries or the order of calls are therefore those of the two targets.
 */
using VTPublic.UI;
using VTPublic.XQ.International;

namespace VTHFPublic.XQ;

/// <summary>The client's translator, for library code that reaches it through the module.</summary>
public static class International
{
    /// <summary>
    /// Looked up anew at every call, so no reference is held here that could differ from the
    /// manager's current instance.
    /// </summary>
    static TranslatorManager Translator => TranslatorManager.Instance;

    public static string GetPubLan(string key) => Misc.GetPubLan(key);
    public static string ScanToken(string key) => Misc.ScanToken(key);
    public static void InitData(string languageStr, Dictionary<string, string>? dict) => Translator.InitData(languageStr, dict);
    public static void AddComList(ITranslatorUIControl com) => Translator.AddComList(com);
    public static void RemoveComList(ITranslatorUIControl com) => Translator.RemoveComList(com);
    public static Dictionary<string, string> GetNullDict() => Translator.GetNullDict();
    public static void RecycleDic(Dictionary<string, string> dic) => Translator.RecycleDic(dic);
    public static string GetCurLan() => Translator.GetCurLan();
    public static void ChangeLanguage(string languageStr, Dictionary<string, string>? dict) => Translator.ChangeLanguage(languageStr, dict);
    public static string GetTranslateTextByParam(string key, Dictionary<string, string>? valueDir) => Translator.GetTranslateTextByParam(key, valueDir);
    public static string LoadLanguageSprite(string key) => Translator.LoadLanguageSprite(key);
}
