using VTPublic;

namespace VTHFPublic.WordsCheck;

/// <summary>As <see cref="VTPublic.WordsCheck.NAME_ERROR"/>.</summary>
public enum NAME_ERROR { NONE = 0, LENGTH_INVALID = 1, NEED_EN_OR_CN_CODE = 2, HANVE_INVLALID_CODE = 3, INVALID_BEIGIN = 4 }

/// <summary>The module's word filter.</summary>
public static class ShieldInvoke
{
    const string HotFixClass = "VTHFPublic.WordsCheck.ShieldInvoke";

    public static void NameCheckInit(string strWhiteProtectName) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "NameCheckInit", [strWhiteProtectName]);

    public static void ChatCheckInit(bool bLangShield, string strWhiteProtectName) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "ChatCheckInit", [bLangShield, strWhiteProtectName]);

    public static void InitUpdate() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "InitUpdate");

    public static void UnInit() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "UnInit");

    public static void SetInitCallBack(Action cb) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetInitCallBack", [cb]);

    public static void SetUnInitCallBack(Action cb) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetUnInitCallBack", [cb]);

    public static void C2GSShieldMode() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "C2GSShieldMode");

    public static bool IsNameValid(string strIn) => PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsNameValid", [strIn]);

    public static void SetNameLengthRange(int min, int max) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetNameLengthRange", [min, max]);

    public static NAME_ERROR NormaNameCheck(string strIn) => PubScriptHostManager.InvokeStaticMethod<NAME_ERROR>(HotFixClass, "NormaNameCheck", [strIn]);

    public static void Refresh() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "Refresh");

    public static string? ShieldWord(string strIn, string strOutProtect) =>
        PubScriptHostManager.InvokeStaticMethod<string?>(HotFixClass, "ShieldWord", [strIn, strOutProtect]);

    public static bool IsSentenceShield(string strIn, bool bSerialNum, string strOutProtect) =>
        PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsSentenceShield", [strIn, bSerialNum, strOutProtect]);

    public static bool IsShield(string strIn, bool bSerialNum, string strOutProtect, bool bShow) =>
        PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "IsShield", [strIn, bSerialNum, strOutProtect, bShow]);

    public static void UpdateServerPbzTmpData(string sType, Dictionary<string, object> dTmpData) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "UpdateServerPbzTmpData", [sType, dTmpData]);

    public static void DoServerTmpPbzTask() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "DoServerTmpPbzTask");

    public static void SetWordsShieldWhiteName(string wordsShieldWhiteName) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetWordsShieldWhiteName", [wordsShieldWhiteName]);

    public static void SetSentenceShiedWhiteName(string sentenceShiedWhiteName) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetSentenceShiedWhiteName", [sentenceShiedWhiteName]);

    public static void ClearPbzTmp() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "ClearPbzTmp");

    public static bool GetIsWordCheck() => PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, "GetIsWordCheck", []);

    public static void SetIsWordCheck(bool IsWordCheck) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetIsWordCheck", [IsWordCheck]);
}
