using System.Buffers;
using System.Text.RegularExpressions;
using Client;

namespace VTPublic.WordsCheck;

/// <summary>Classes of characters, and the small tests that need no list.</summary>
public static partial class SpecialCode
{
    /// <summary>What announces the number of a messenger.</summary>
    public const string QYCode = "Qq扣ＱYy外歪丫企鹅";

    /// <summary>What looks like a digit.</summary>
    public const string NumCode = "0123456789ⅰⅱⅲⅳⅴⅵⅶⅷⅸⅹ⒈⒉⒊⒋⒌⒍⒎⒏⒐⒑⒒⒓⒔⒕⒖⒗⒘⒙⒚⒛⑴⑵⑶⑷⑸⑹⑺⑻⑼⑽⑾⑿⒀⒁⒂⒃⒄⒅⒆⒇①②③④⑤⑥⑦⑧⑨❶❷❸❹❺❻❼❽❾㈠㈡㈢㈣㈤㈥㈦㈧㈨ⅠⅡⅢⅣⅤⅥⅦⅧⅨⅩⅪⅫ零一二三四五六七八九零壹贰叁肆伍陆柒捌玖➀➁➂➃➄➅➆➇➈➊➋➌➍➎➏➐➑➒lIO〇|БзЗбЧ";

    public const string NamBadBegin = "※＃";

    /// <summary>What stands between whole words.</summary>
    public const string SplitCode = " _:;'\"&?!,()[]<>\\^%#@`~+-/=";

    /// <summary>So many digits in a run make a messenger's number in a name, and block a sentence.</summary>
    public const int QyNumValue = 4, SENTENCE_SHIELD_SERIALNUM_COUNT = 6;

    /// <summary>So many other characters may stand between two digits of a run.</summary>
    public const int NumSeiralSpace = 5;

    /// <summary>A link in a line of chat.</summary>
    public const string pattern = @"#s\('([\s\S]+?)'\)";

    public const char CnBegin = '\u4e00', CnEnd = '\u9fbf';

    /// <summary>Names may hold these besides letters and digits.</summary>
    public const string AcceptNameCode = "０１２３４５６７８９ＡＢＣＤＥＦＧＨＩＪＫＬＭＮＯＰＱＲＳＴＵＶＷＸＹＺａｂｃｄｅｆｇｈｉｊｋｌｍｎｏｐｑｒｓｔｕｖｗｘｙｚ-_";

    static readonly SearchValues<char> _numCodes = SearchValues.Create(NumCode);

    public static List<string> ListBadNum { get; } = ["8964", "1989", "918", "512", "911"];

    /// <summary>Phrases that are never masked: our own sites, and what the white files of the checker at work add.</summary>
    public static List<string> ListProtectCom { get; set; } = OwnSites();

    public static void ResetProtectList() => ListProtectCom = OwnSites();

    static List<string> OwnSites() => BuildSettings.Read<List<string>>("addresses.neverMasked");

    /// <summary>A protected phrase may begin behind this.</summary>
    public static bool IsProtectComOkBf(char c) => c is '、' or '。' or '.' || IsCnCode(c);

    /// <summary>A protected phrase may end before this.</summary>
    public static bool IsProtectComOkAf(char c) => c is '、' or '。' or '/' || IsCnCode(c);

    /// <summary>With spaces in place of its links.</summary>
    public static string ProtectLink(string strIn) => Link().Replace(strIn, link => new string(' ', link.Length));

    [GeneratedRegex(pattern)]
    private static partial Regex Link();

    public static bool IsCnCode(char c) => c is >= CnBegin and <= CnEnd;
    public static bool IsHaveCnCode(string text) => text.AsSpan().ContainsAnyInRange(CnBegin, CnEnd);
    public static bool IsEnCode(char c) => char.IsAsciiLetter(c);
    public static bool IsArabicNum(char c) => char.IsAsciiDigit(c);

    /// <summary>The space and all behind it: no control character.</summary>
    public static bool IsSpace(char c) => c >= ' ';

    public static bool IsNumCode(char c) => _numCodes.Contains(c);
    public static bool IsQYCode(char c) => QYCode.Contains(c);
    public static bool IsContainsSplitCode(char c) => SplitCode.Contains(c);
    public static bool IsAcceptNameCode(char c) => AcceptNameCode.Contains(c);
    public static bool IsBadBegin(string text) => text != "" && NamBadBegin.Contains(text[0]);
    public static int GetQYCodeNum(string text) => text.Count(IsQYCode);

    /// <summary>The text advertises the number of a messenger.</summary>
    public static bool IsHaveQyNum(string text) => GetQYCodeNum(text) > 0 && GetSerialNumCodeNum(text.Replace(" ", "")) >= QyNumValue;

    /// <summary>How many digits, or what looks like them, the longest run has.</summary>
    public static int GetSerialNumCodeNum(string text)
    {
        int run = 0, gap = 0, longest = 0;
        foreach (char c in text)
        {
            if (IsNumCode(c)) (longest, gap) = (Math.Max(longest, ++run), 0);
            else if (++gap > NumSeiralSpace) run = 0;
        }
        return longest;
    }
}
