namespace VTPublic.WordsCheck;

/// <summary>
/// The rules of matching, for texts that have been through <see cref="WordsConvert.ShieldConvet"/>. A masking pass sets
/// listBanBits to 1 at the places that it bans, and leaves out hits that touch listRgPtct. Here: single words and numbers.
/// </summary>
public static partial class CheckComon
{
    public static void ShieldWords(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite)
    {
        WordIndex words = Config.IsUseNewUpdate ? sdt.Words : sdt.Plain;
        if (Config.IsWordCheck && !SpecialCode.IsHaveCnCode(strIn)) BanTokens(strIn, words, listRgPtct, listBanBits, listWhite);
        else BanWords(strIn, words, listRgPtct, listBanBits, listWhite);
    }

    public static void DoShieldWord(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite) =>
        BanWords(strIn, sdt.Plain, listRgPtct, listBanBits, listWhite);

    public static void NewDoShieldWord(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite) =>
        BanWords(strIn, sdt.Words, listRgPtct, listBanBits, listWhite);

    public static void DoSplitShieldWord(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite) =>
        BanTokens(strIn, sdt.Plain, listRgPtct, listBanBits, listWhite);

    public static void NewDoSplitShieldWord(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite) =>
        BanTokens(strIn, sdt.Words, listRgPtct, listBanBits, listWhite);

    /// <summary>Words anywhere, also with spaces in them.</summary>
    static void BanWords(string text, WordIndex words, List<RangeU16>? ranges, List<int> banned, List<string>? white)
    {
        for (int place = 0; words.Next(text, ref place) is { Count: > 0 } candidates; place++)
        {
            string word = FirstNotExcused(candidates, white, text.AsSpan(place));
            if (word == "" || SpecialCode.ListBadNum.Contains(word)) continue;      // numbers have a rule of their own

            int last = LastPlace(text, place, word);
            if (Overlaps(place, last, ranges)) continue;

            Ban(text, place, last, banned);
            place = last;
        }
    }

    static string FirstNotExcused(List<CShieldLevel> candidates, List<string>? white, ReadOnlySpan<char> rest)
    {
        foreach (CShieldLevel candidate in candidates)
            if (!IsExcused(candidate.strShield, white, rest)) return candidate.strShield;
        return "";
    }

    /// <summary>Only words that stand between separators.</summary>
    static void BanTokens(string text, WordIndex words, List<RangeU16>? ranges, List<int> banned, List<string>? white)
    {
        for (int place = 0; words.Next(text, ref place) is { Count: > 0 } candidates; place++)
        {
            if (place > 0 && !Separates(text[place - 1])) continue;

            int end = place;
            while (end < text.Length && !Separates(text[end])) end++;
            foreach (CShieldLevel candidate in candidates)
            {
                string word = candidate.strShield;
                if (word.Length == end - place && !IsExcused(word, white, text.AsSpan(place)) && !Overlaps(place, end - 1, ranges)) Ban(text, place, end - 1, banned);
            }
        }

        static bool Separates(char c) => c == '*' || SpecialCode.IsContainsSplitCode(c);
    }

    /// <summary>Where a word ends that the text goes on with at a place, if spaces don't count; -1 if it doesn't.</summary>
    static int LastPlace(string text, int place, string word)
    {
        foreach (char c in word)
        {
            while (place < text.Length && text[place] == ' ') place++;
            if (place == text.Length || text[place++] != c) return -1;
        }
        return place - 1;
    }

    static void Ban(string text, int first, int last, List<int> banned)
    {
        for (int i = first; i <= last; i++)
            if (text[i] != ' ') banned[i] = 1;
    }

    /// <summary>The rest of the text begins with a white entry that holds the word.</summary>
    static bool IsExcused(string word, List<string>? white, ReadOnlySpan<char> rest)
    {
        if (white == null) return false;

        foreach (string phrase in white)
            if (rest.StartsWith(phrase) && phrase.Contains(word, StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>Asks the words of the old mode, without a white list.</summary>
    public static bool IsHaveShieldWord(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct)
    {
        string text = strIn.ToLowerInvariant();
        for (int place = 0; sdt.Plain.Next(text, ref place) is [var first, ..]; place++)
            if (!Overlaps(place, LastPlace(text, place, first.strShield), listRgPtct)) return true;
        return false;
    }

    // The steps of the passes, for callers with candidates of their own. Each gives "" where nothing fits.

    public static string GetShieldWord(string strIn, List<string> listIn) => listIn.Find(word => LastPlace(strIn, 0, word) >= 0) ?? "";

    public static string GetNewShieldWord(string strIn, List<CShieldLevel> listIn) => GetShieldWord(strIn, listIn.ConvertAll(entry => entry.strShield));

    public static string GetSplitShieldWord(string strIn, List<string> listIn) => listIn.Contains(strIn) ? strIn : "";

    public static string GetNewSplitShieldWord(string strIn, List<CShieldLevel> listIn) => listIn.Exists(entry => entry.strShield == strIn) ? strIn : "";

    public static List<string>? RemoveWhite(List<string>? listIn, List<string>? listWhite, string strSub) => listIn?.FindAll(word => !IsExcused(word, listWhite, strSub));

    public static List<CShieldLevel>? NewRemoveWhite(List<CShieldLevel>? listIn, List<string>? listWhite, string strSub) =>
        listIn?.FindAll(entry => !IsExcused(entry.strShield, listWhite, strSub));

    /// <summary>Bans the sensitive numbers, but not as part of a longer number.</summary>
    public static void ShieldSpecialNum(string strIn, List<RangeU16>? listRgPtct, List<int> listBanBits)
    {
        for (int place = 0; NextNumber(strIn, ref place, listRgPtct) is >= 0 and int last; place = last + 1) Ban(strIn, place, last, listBanBits);
    }

    public static bool IsHaveSpecialNum(string strIn, List<RangeU16>? listRgPtct)
    {
        int place = 0;
        return NextNumber(strIn, ref place, listRgPtct) >= 0;
    }

    /// <summary>Moves on to where a sensitive number begins, and gives its last place; -1 if none is left.</summary>
    static int NextNumber(string text, ref int place, List<RangeU16>? ranges)
    {
        for (; text.AsSpan(place).IndexOfAnyInRange('0', '9') is >= 0 and int ahead; place++)
        {
            place += ahead;
            if (place > 0 && char.IsAsciiDigit(text[place - 1]) && !IsInRange(place - 1, ranges)) continue;

            string number = NumberAt(text, place, SpecialCode.ListBadNum);
            int last = LastPlace(text, place, number);
            if (number != "" && !Overlaps(place, last, ranges)) return last;
        }
        return -1;
    }

    /// <summary>The number that the text begins with and that no further digit follows, if spaces don't count.</summary>
    public static string GetShieldNum(string strIn, List<string> listIn) => NumberAt(strIn, 0, listIn);

    static string NumberAt(string text, int place, List<string> numbers)
    {
        string found = "";
        foreach (string number in numbers)
            if (IsShorter(number, found) && LastPlace(text, place, number) is >= 0 and int last && text.AsSpan(last + 1).TrimStart(' ') is not [>= '0' and <= '9', ..]) found = number;
        return found;
    }
}
