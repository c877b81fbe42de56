using System.Globalization;

namespace VTPublic.WordsCheck;

public static class CUpdateTool
{
    /// <summary>Leaves out what players can't type: emoji, and symbols that the package's lists don't name.</summary>
    public static string ReplaceSymbol(string strText) => string.Concat(strText.Where(c => !IsEmoji(c) && (IsTyped(c) || c == '\u2006')));    // some keyboards put this blank between syllables

    /// <summary>What needs two chars, private and unassigned characters, dingbats.</summary>
    static bool IsEmoji(char c) => c is >= '\u2702' and <= '\u27b0'
        || char.GetUnicodeCategory(c) is UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;

    static bool IsTyped(char c)
    {
        NameCheckInfo info = NameCheckInfo.GetInstance();
        return char.IsAsciiLetterOrDigit(c) || SpecialCode.AcceptNameCode.Contains(c)
            || info.IsWhiteCode(c) || info.IsEnterWhiteCode(c) || info.IsInUnicodeZone(c);
    }
}
