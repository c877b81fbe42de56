/*
 * Forwards every call to a class that ModuleClass finds by name, so callers get typed methods
 * while the filter's work is done elsewhere. Tell serves the calls without a result and Ask those
 * that return one, converted to the type asked for. The arguments travel as a list in the order of
 * the parameters. No call here states which method it is for, so don't take renaming one as
 * harmless without looking at ModuleClass.
 */
using VTPublic;

namespace VTHFPublic.WordsCheck;

/// <summary>As <see cref="VTPublic.WordsCheck.NAME_ERROR"/>.</summary>
public enum NAME_ERROR { NONE = 0, LENGTH_INVALID = 1, NEED_EN_OR_CN_CODE = 2, HANVE_INVLALID_CODE = 3, INVALID_BEIGIN = 4 }

/// <summary>The module's word filter.</summary>
public static class ShieldInvoke
{
    /// <summary>
    /// The text equals this class's own full name, but the compiler doesn't tie the two together:
    /// renaming the class or the namespace leaves it as it is.
    /// </summary>
    static readonly ModuleClass HotFixClass = new("VTHFPublic.WordsCheck.ShieldInvoke");

    public static void NameCheckInit(string strWhiteProtectName) => HotFixClass.Tell([strWhiteProtectName]);
    public static void ChatCheckInit(bool bLangShield, string strWhiteProtectName) => HotFixClass.Tell([bLangShield, strWhiteProtectName]);
    public static void InitUpdate() => HotFixClass.Tell();
    public static void UnInit() => HotFixClass.Tell();
    public static void SetInitCallBack(Action cb) => HotFixClass.Tell([cb]);
    public static void SetUnInitCallBack(Action cb) => HotFixClass.Tell([cb]);
    public static void C2GSShieldMode() => HotFixClass.Tell();
    public static bool IsNameValid(string strIn) => HotFixClass.Ask<bool>([strIn]);
    public static void SetNameLengthRange(int min, int max) => HotFixClass.Tell([min, max]);
    /// <summary>
    /// The result is the enum of this namespace. The one in VTPublic.WordsCheck is another type to
    /// C#, so passing a value between them takes a cast.
    /// </summary>
    public static NAME_ERROR NormaNameCheck(string strIn) => HotFixClass.Ask<NAME_ERROR>([strIn]);
    public static void Refresh() => HotFixClass.Tell();
    public static string? ShieldWord(string strIn, string strOutProtect) => HotFixClass.Ask<string?>([strIn, strOutProtect]);
    public static bool IsSentenceShield(string strIn, bool bSerialNum, string strOutProtect) => HotFixClass.Ask<bool>([strIn, bSerialNum, strOutProtect]);

    /// <summary>
    /// Values are matched by position only. bSerialNum and bShow are both bool, so swapping them in
    /// the list would still compile.
    /// </summary>
    public static bool IsShield(string strIn, bool bSerialNum, string strOutProtect, bool bShow) =>
        HotFixClass.Ask<bool>([strIn, bSerialNum, strOutProtect, bShow]);

    /// <summary>
    /// The list carries a reference to the dictionary; no copy is made here.
    /// </summary>
    public static void UpdateServerPbzTmpData(string sType, Dictionary<string, object> dTmpData) => HotFixClass.Tell([sType, dTmpData]);
    public static void DoServerTmpPbzTask() => HotFixClass.Tell();
    public static void SetWordsShieldWhiteName(string wordsShieldWhiteName) => HotFixClass.Tell([wordsShieldWhiteName]);
    public static void SetSentenceShiedWhiteName(string sentenceShiedWhiteName) => HotFixClass.Tell([sentenceShiedWhiteName]);
    public static void ClearPbzTmp() => HotFixClass.Tell();
    public static bool GetIsWordCheck() => HotFixClass.Ask<bool>([]);
    public static void SetIsWordCheck(bool IsWordCheck) => HotFixClass.Tell([IsWordCheck]);
}
