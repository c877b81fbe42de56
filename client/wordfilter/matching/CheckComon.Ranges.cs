/*
 * Finds the places of a text that masking must leave alone, as ranges whose ends both count.
 * GetProtectRange looks for protected phrases first, then blanks them out and searches what
 * remains for emoticons, so that both kinds end up in one list of indexes into the same text. The
 * masking passes take that list and skip hits that overlap it; a null list protects nothing. The
 * same range type and lookup also serve to tell which emoticon numbers exist.
 */
using System.Globalization;

namespace VTPublic.WordsCheck;

// The parts of a text that are never masked
public static partial class CheckComon
{
    /// <summary>
    /// Parsed at the first IsFace call and then kept, so a later change of Config.FaceRanges has no
    /// effect. Without a setting it becomes an empty list, not null, which spares parsing again.
    /// </summary>
    static List<RangeU16>? lstFaceRange;

    /// <summary>Reads "0,3|7,9". Null for no text.</summary>
    public static List<RangeU16>? ParseRange(string? strRange)
    {
        if (string.IsNullOrEmpty(strRange)) return null;

        List<RangeU16> ranges = [];
        foreach (string piece in strRange.Split('|'))
        {
            // A piece without exactly one comma is skipped, but a part that is no number from 0 to
            // 65535 makes Parse throw.
            if (piece.Split(',') is not [var begin, var end]) continue;

            var range = new RangeU16(ushort.Parse(begin, CultureInfo.InvariantCulture), ushort.Parse(end, CultureInfo.InvariantCulture));
            if (range.End >= range.Begin) ranges.Add(range);
        }
        return ranges;
    }

    public static bool IsInRange(int iIn, List<RangeU16>? listRange) => Overlaps(iIn, iIn, listRange);

    /// <summary>
    /// True if a whole range lies within begin to end, not the reverse: 2 to 8 contains the range 3
    /// to 5.
    /// </summary>
    public static bool IsContainsRange(int begin, int end, List<RangeU16>? listRange) => listRange?.Exists(range => begin <= range.Begin && range.End <= end) == true;

    static bool Overlaps(int first, int last, List<RangeU16>? ranges)
    {
        if (ranges == null) return false;

        foreach (RangeU16 range in ranges)
            if (first <= range.End && range.Begin <= last) return true;
        return false;
    }

    /// <summary>Protected phrases, then emoticons; null if there are none.</summary>
    public static List<RangeU16>? GetProtectRange(string strIn) => GetProtectFaceRange(strIn, GetProtectComRange(strIn));

    public static List<RangeU16>? GetProtectComRange(string strIn)
    {
        List<string> phrases = SpecialCode.ListProtectCom;
        if (!HoldsAny(strIn, phrases)) return null;

        List<RangeU16>? ranges = null;
        for (int place = 0; place < strIn.Length; place++)
        {
            if (place > 0 && !SpecialCode.IsProtectComOkBf(strIn[place - 1])) continue;

            int length = PhraseAtStart(strIn.AsSpan(place), phrases).Length;
            if (length == 0) continue;

            AddRange(ref ranges, place, place + length - 1);
            // Stops on the phrase's last character, as the loop adds one: a phrase of 3 at place 4
            // gives 4 to 6, and the search goes on at 7.
            place += length - 1;
        }
        return ranges;
    }

    static bool HoldsAny(string text, List<string> phrases)
    {
        foreach (string phrase in phrases)
            if (text.Contains(phrase, StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>What lies beyond the reach of a range stays unprotected.</summary>
    static void AddRange(ref List<RangeU16>? ranges, int first, int last)
    {
        // Checking the last place is enough for both casts, since first is never greater.
        if (last <= ushort.MaxValue) (ranges ??= []).Add(new RangeU16((ushort)first, (ushort)last));
    }

    /// <summary>The shortest phrase that the text begins with and that may end there, or "".</summary>
    public static string GetProcteCom(string strIn, List<string> listIn) => PhraseAtStart(strIn, listIn);

    static string PhraseAtStart(ReadOnlySpan<char> text, List<string> phrases)
    {
        string found = "";
        foreach (string phrase in phrases)
            if (IsShorter(phrase, found) && text.StartsWith(phrase) && (phrase.Length == text.Length || SpecialCode.IsProtectComOkAf(text[phrase.Length]))) found = phrase;
        return found;
    }

    /// <summary>
    /// An empty found means none yet. With equal lengths the earlier entry stays.
    /// </summary>
    static bool IsShorter(string candidate, string found) => candidate != "" && (found == "" || candidate.Length < found.Length);

    /// <summary>Adds each '#' before a digit from 1 to 9, with as many digits as make an emoticon.</summary>
    public static List<RangeU16>? GetProtectFaceRange(string strIn, List<RangeU16>? listRange)
    {
        // Blanking keeps the length, so places found here also hold for strIn.
        string text = ConverListRangeToSpace(strIn, listRange);
        for (int sign = text.IndexOf('#'); sign >= 0; sign = text.IndexOf('#', sign + 1))
        {
            if (text.AsSpan(sign + 1) is not [>= '1' and <= '9', ..]) continue;

            // Without a known number, the range covers just the '#'.
            int last = sign;
            for (int place = sign + 1, number = 0; place <= sign + 3 && place < text.Length && char.IsAsciiDigit(text[place]); place++)
            {
                // The longest known number wins: if only 1 to 20 are emoticons, "#123" passes 1
                // and 12 but not 123, so "#12" is protected.
                number = number * 10 + text[place] - '0';
                if (IsFace(number)) last = place;
            }
            AddRange(ref listRange, sign, last);
        }
        return listRange;
    }

    public static bool IsFace(int faceIdx) => IsInRange(faceIdx, lstFaceRange ??= ParseRange(Config.FaceRanges) ?? []);

    public static string ConverListRangeToSpace(string strIn, List<RangeU16>? listRg) => listRg is not { Count: > 0 }
        ? strIn
        : string.Create(strIn.Length, (strIn, listRg), static (blanked, given) =>
        {
            for (int i = 0; i < blanked.Length; i++) blanked[i] = IsInRange(i, given.listRg) ? ' ' : given.strIn[i];
        });
}
