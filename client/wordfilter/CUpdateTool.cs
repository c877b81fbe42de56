using System.Globalization;

namespace VTPublic.WordsCheck;

/// <summary>Helpers of the filter. Here: what input fields let through.</summary>
public static partial class CUpdateTool
{
    /// <summary>Leaves out what players can't type: emoji, and symbols that the package's lists don't name.</summary>
    public static string ReplaceSymbol(string strText) => string.Concat(strText.Where(c => !IsEmoji(c) && (IsTyped(c) || c == '\u2006')));    // some keyboards put this blank between syllables

    /// <summary>A space for what players can't type.</summary>
    public static char ReplaceSymbol(char c) => IsTyped(c) ? c : ' ';

    public static string ReplaceEmoji(string strText) => string.Concat(strText.Where(c => !IsEmoji(c)));

    /// <summary>What needs two chars, private and unassigned characters, dingbats.</summary>
    static bool IsEmoji(char c) => c is >= '\u2702' and <= '\u27b0'
        || char.GetUnicodeCategory(c) is UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;

    static bool IsTyped(char c) => NameCheckInfo.Instance.IsValidCode(c) || NameCheckInfo.Instance.IsEnterWhiteCode(c);
}
