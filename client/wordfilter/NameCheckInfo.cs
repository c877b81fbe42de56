using System.Globalization;
using System.Text;

namespace VTPublic.WordsCheck;

/// <summary>The characters that names and texts may hold, read once from the package's files.</summary>
public class NameCheckInfo : Singleton<NameCheckInfo>
{
    readonly List<char> listWhite = [];
    readonly List<char> lListEnterWhite = [];
    readonly List<RangeU16> listUnicodeRange = [];

    public override void Init()
    {
        foreach (string line in ReadLines("whitelist.txt")) listWhite.AddRange(line);
        foreach (string line in ReadLines("com_enter_whitelist.txt")) lListEnterWhite.AddRange(line);
        foreach (string line in ReadLines("unicodezone.txt"))
            if (line.Split(',') is [var begin, var end, _, ..]) listUnicodeRange.Add(new RangeU16(ReadCode(begin), ReadCode(end)));
    }

    /// <summary>Each file's first line says what is in it.</summary>
    static IEnumerable<string> ReadLines(string file) => PubABManager.LoadTxtAllLines(CheckComon.ShieldPackageName, file).Skip(1);

    static ushort ReadCode(string text)
    {
        text = text.Trim();
        return ushort.Parse(text.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? text[2..] : text, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
    }

    public bool IsWhiteCode(char c) => listWhite.Contains(c);

    /// <summary>What may be typed, though names don't hold it.</summary>
    public bool IsEnterWhiteCode(char c) => c is '\n' or '\r' or '\t' or ' ' || lListEnterWhite.Contains(c);

    public bool IsInUnicodeZone(char c) => CheckComon.IsInRange(c, listUnicodeRange);

    public bool IsInUnicodeZone(string text) => text.All(IsInUnicodeZone);

    /// <summary>What names may hold.</summary>
    public bool IsValidCode(char c) => char.IsAsciiLetterOrDigit(c) || SpecialCode.IsAcceptNameCode(c) || IsWhiteCode(c) || IsInUnicodeZone(c);

    public bool IsValidCode(string text) => text.All(IsValidCode) && !text.Where((c, place) => IsVoicingMark(c) && (place == 0 || !TakesVoicingMark(text[place - 1]))).Any();

    static bool IsVoicingMark(char c) => c is '\u3099' or '\u309a';

    /// <summary>A plain kana does. On anything else the mark is not seen, and the name would look like another.</summary>
    static bool TakesVoicingMark(char c) => c is (>= 'ぁ' and <= 'ゖ') or (>= 'ゝ' and <= 'ヿ') && $"{c}".Normalize(NormalizationForm.FormD).Length == 1;

    public bool IsEnOrCnCode(char c) => SpecialCode.IsEnCode(c) || SpecialCode.IsCnCode(c);

    public bool IsHaveEnOrCnCode(string text) => text.Any(IsEnOrCnCode);
}
