/*
 * Forwards language calls to the class VTHFPublic.XQ.International in the hot-update module and
 * keeps no texts or language state of its own. Each method wraps its arguments in declared order
 * and hands them to one shared ModuleClass, through Ask where a result comes back and Tell where
 * none does. The calls themselves state only arguments, no method name.
 */
using VTPublic.UI;

namespace VTPublic.XQ.International;

/// <summary>The translator of the library's half in the hot-update module.</summary>
public static class XQInternationalHFInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.XQ.International");

    public static string GetPubLan(string key) => HotFixClass.Ask<string>([key]);
    public static string ScanToken(string key) => HotFixClass.Ask<string>([key]);
    /// <summary>
    /// A null dict is passed on as it is; nothing here replaces it.
    /// </summary>
    public static void InitData(string languageStr, Dictionary<string, string>? dict) => HotFixClass.Tell([languageStr, dict]);
    public static void AddComList(ITranslatorUIControl com) => HotFixClass.Tell([com]);
    public static void RemoveComList(ITranslatorUIControl com) => HotFixClass.Tell([com]);
    public static Dictionary<string, string> GetNullDict() => HotFixClass.Ask<Dictionary<string, string>>([]);
    public static void RecycleDic(Dictionary<string, string> dic) => HotFixClass.Tell([dic]);
    public static string GetCurLan() => HotFixClass.Ask<string>([]);
    public static void ChangeLanguage(string languageStr, Dictionary<string, string>? dict) => HotFixClass.Tell([languageStr, dict]);
    public static string GetTranslateTextByParam(string key, Dictionary<string, string>? valueDir) => HotFixClass.Ask<string>([key, valueDir]);
    public static string LoadLanguageSprite(string key) => HotFixClass.Ask<string>([key]);
}
