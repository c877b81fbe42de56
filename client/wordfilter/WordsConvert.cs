namespace VTPublic.WordsCheck;

/// <summary>Each of these turns one char into one, so places in the result are places in the text.</summary>
public static class WordsConvert
{
    const int ToFullWidth = 0xfee0;

    /// <summary>What all checks compare: lower case, simplified, half width. The lists are written like this.</summary>
    public static string ShieldConvet(string s) => string.Create(s.Length, s, static (normal, text) =>
    {
        for (int i = 0; i < normal.Length; i++) normal[i] = Normalise(text[i]);
    });

    static char Normalise(char c)
    {
        if (c is >= '\uff00' and <= '\uff5e') c -= (char)ToFullWidth;
        return char.IsAsciiLetterUpper(c) ? (char)(c + 0x20) : FormIn(Dict.Simplified, c);
    }

    static char FormIn(string table, char c) => c is >= Dict.FirstHan and <= Dict.LastHan ? table[c - Dict.FirstHan] : c;

    public static string ToSimplifiedChinese(string text) => Map(text, c => FormIn(Dict.Simplified, c));

    public static string ToTraditionalChinese(string text) => Map(text, c => FormIn(Dict.Traditional, c));

    /// <summary>To full width.</summary>
    public static string ToSBC(string input) => Map(input, c => c == ' ' ? '\u3000' : c <= '~' ? (char)(c + ToFullWidth) : c);

    /// <summary>To half width.</summary>
    public static string ToDBC(string input) => Map(input, c => c == '\u3000' ? ' ' : c is >= '\uff01' and <= '\uff5e' ? (char)(c - ToFullWidth) : c);

    /// <summary>Numerals to digits.</summary>
    public static string ConvrtNum(string s) => Map(s, c => Dict.nums1.IndexOf(c) is >= 0 and int place ? Dict.nums2[place] : c);

    static string Map(string text, Func<char, char> form) => string.Concat(text.Select(form));
}
