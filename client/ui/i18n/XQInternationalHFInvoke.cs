using VTPublic.UI;

namespace VTPublic.XQ.International;

/// <summary>The translator of the library's half in the hot-update module.</summary>
public static class XQInternationalHFInvoke
{
    const string clsName = "VTHFPublic.XQ.International";

    public static string GetPubLan(string key) => Ask<string>("GetPubLan", key);
    public static string ScanToken(string key) => Ask<string>("ScanToken", key);
    public static void InitData(string languageStr, Dictionary<string, string>? dict) => Tell("InitData", languageStr, dict);
    public static void AddComList(ITranslatorUIControl com) => Tell("AddComList", com);
    public static void RemoveComList(ITranslatorUIControl com) => Tell("RemoveComList", com);
    public static Dictionary<string, string> GetNullDict() => Ask<Dictionary<string, string>>("GetNullDict");
    public static void RecycleDic(Dictionary<string, string> dic) => Tell("RecycleDic", dic);
    public static string GetCurLan() => Ask<string>("GetCurLan");
    public static void ChangeLanguage(string languageStr, Dictionary<string, string>? dict) => Tell("ChangeLanguage", languageStr, dict);
    public static string GetTranslateTextByParam(string key, Dictionary<string, string>? valueDir) => Ask<string>("GetTranslateTextByParam", key, valueDir);
    public static string LoadLanguageSprite(string key) => Ask<string>("LoadLanguageSprite", key);

    static void Tell(string method, params object?[] args) => PubScriptHostManager.InvokeStaticMethod(clsName, method, args);
    static T Ask<T>(string method, params object?[] args) => PubScriptHostManager.InvokeStaticMethod<T>(clsName, method, args);
}
