namespace Engine;

/// <summary>Where a line may end. Between Chinese characters nearly everywhere, else between words.</summary>
static class LineBreaks
{
    const char NoBreakSpace = '\u00A0';

    const string NeverFirst = "，。！？、；：）》】」』〕〉”’…—·％～!?,.;:%)]}";
    const string NeverLast = "（《【「『〔〈“‘￥$([{";

    internal static bool IsBlank(char c) => c is ' ' or '\t' or '\u3000';

    internal static bool IsAllowed(char before, char after)
    {
        if (before == NoBreakSpace || after == NoBreakSpace || IsBlank(after)) return false;
        if (IsBlank(before)) return true;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before)) return false;

        return IsWide(before) || IsWide(after) || (before == '-' && char.IsLetter(after));
    }

    // Chinese signs, characters and full-width forms
    static bool IsWide(char c) => c >= '\u2E80';
}
