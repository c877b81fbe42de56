namespace VTPublic.WordsCheck;

// Combinations, whose parts must come in order and close enough, and the tests of whole sentences and names.
// Entries come from the server: they are never taken as patterns, and empty parts don't count.
public static partial class CheckComon
{
    /// <summary>How many Chinese characters may stand between two parts, by level. At a level that is not here nothing may.</summary>
    public static readonly Dictionary<int, int> dLevelShield = new() { [2] = 0, [3] = 3, [4] = 6 };

    /// <summary>The masking pass of the new mode: bans a combination with all between its parts.</summary>
    public static void JumpFind(string strIn, DictStringList sdt, List<RangeU16>? listRgPtct, List<int> listBanBits, List<string>? listWhite)
    {
        List<CShieldLevel> candidates = sdt.Combinations.Within(strIn);
        for (int i = candidates.Count - 1; i >= 0; i--)
            if (!Occurs(candidates[i], strIn)) candidates.RemoveAt(i);

        for (int place = 0; candidates.Count > 0 && place < strIn.Length; place++)
        {
            int last = -1;
            for (int i = 0; last < 0 && i < candidates.Count; i++)
                if (candidates[i].strShield[0] == strIn[place] && !IsExcused(candidates[i].strShield, listWhite, strIn.AsSpan(place))) last = Place(candidates[i], strIn, place);
            if (last < 0 || Overlaps(place, last, listRgPtct)) continue;

            Ban(strIn, place, last, listBanBits);
            place = last;
        }
    }

    static bool Occurs(CShieldLevel combination, string text)
    {
        char first = combination.strShield[0];
        for (int place = text.IndexOf(first); place >= 0; place = text.IndexOf(first, place + 1))
            if (Place(combination, text, place) >= 0) return true;
        return false;
    }

    /// <summary>Lays the parts on the text, each at the first place that it finds, and gives the last place; -1 if one does not fit.</summary>
    /// <param name="anchored">The first part must stand at the start, not only close to it.</param>
    static int Place(CShieldLevel combination, string text, int start, bool anchored = true)
    {
        ReadOnlySpan<char> parts = combination.strShield;
        int allowance = dLevelShield.GetValueOrDefault(combination.iLevel, -1), last = start;
        bool first = true, afterLong = false;
        foreach (Range range in parts.Split('&'))
        {
            ReadOnlySpan<char> part = parts[range];
            if (part.IsEmpty) continue;
            if (first && anchored && !text.AsSpan(start).StartsWith(part)) return -1;

            afterLong |= part.Length > 1;
            int from = first || afterLong ? last : last + 1;    // from a long part on, parts may share a character
            int ahead = text.AsSpan(from).IndexOf(part);
            if (ahead < 0 || !CheckIsFind(from + ahead, last, combination.iLevel, text, allowance)) return -1;

            (last, first) = (from + ahead + part.Length - 1, false);
        }
        return first ? -1 : last;
    }

    /// <summary>Whether a part may stand at iPos when the one before it ends at iStartPos.</summary>
    public static bool CheckIsFind(int iPos, int iStartPos, int iCheckLevel, string strIn, int iTargetCount) =>
        iPos >= iStartPos && (iCheckLevel == Config.HIGHLEVEL || CheckCountKeyWords(strIn, iStartPos, iPos, iTargetCount));

    /// <summary>At most iTargetCount Chinese characters stand between two places, fillers aside.</summary>
    public static bool CheckCountKeyWords(string strIn, int iStartPos, int iEndPos, int iTargetCount)
    {
        for (int i = iStartPos + 1, counted = 0; i < iEndPos; i++)
        {
            if (SpecialCode.IsCnCode(strIn[i]) && !Config.FILTRATION.Contains(strIn[i])) counted++;
            if (counted > iTargetCount) return false;
        }
        return true;
    }

    /// <summary>Adds the places of each character of a text.</summary>
    public static Dictionary<char, List<int>> GetCheckTextdData(string strIn, Dictionary<char, List<int>> dData)
    {
        for (int i = 0; i < strIn.Length; i++)
            if (!dData.TryAdd(strIn[i], [i])) dData[strIn[i]].Add(i);
        return dData;
    }

    /// <summary>What the first combination covers that matches from a place on, or "".</summary>
    /// <param name="dData">Not needed: the text itself is searched faster.</param>
    public static string DoJumpFindWd(int iNowPos, string strIn, List<CShieldLevel> listString, Dictionary<char, List<int>>? dData) =>
        strIn[iNowPos..(listString.Select(entry => Place(entry, strIn, iNowPos)).FirstOrDefault(last => last >= 0, iNowPos - 1) + 1)];

    /// <inheritdoc cref="DoJumpFindWd" path="/param"/>
    public static bool DoJumpFindSc(int iNowPos, string strIn, CShieldLevel myList, Dictionary<char, List<int>>? dData) => Place(myList, strIn, iNowPos, anchored: false) >= 0;

    /// <summary>Whether a text holds an entry of the new mode that no white entry excuses.</summary>
    public static bool IsNewContainListValue(string strIn, DictStringList? std, List<string>? listWhite)
    {
        return std != null && (AnyRefuses(std.Combinations) || AnyRefuses(std.Words));

        bool AnyRefuses(WordIndex index)
        {
            foreach (CShieldLevel entry in index.Within(strIn))
            {
                string key = entry.strShield;
                if (HoldsWord(strIn, key, listWhite) || (key.Contains('&') && Occurs(entry, strIn) && !IsWhiteProtectMatch(strIn, key, listWhite))) return true;
            }
            return false;
        }
    }

    /// <summary>The same for the old mode, where parts may stand any distance apart.</summary>
    /// <param name="bReg">Without it '&amp;' is a character like any other.</param>
    public static bool IsContainListValue(string strIn, List<string>? listIn, List<string>? listWhite, bool bReg)
    {
        if (listIn == null) return false;

        foreach (string key in listIn.Select(WordOf))
            if (HoldsWord(strIn, key, listWhite) || (bReg && HoldsCombination(strIn, key, listWhite))) return true;
        return false;
    }

    static bool HoldsWord(string text, string key, List<string>? white) => key != "" && text.Contains(key, StringComparison.Ordinal) && !IsWhiteProtect(text, key, white);

    static bool HoldsCombination(string text, string key, List<string>? white) => key.Length > 2 && key.Contains('&') && RegMatch(text, key) && !IsWhiteProtectMatch(text, key, white);

    /// <summary>The word occurs only inside one white entry.</summary>
    public static bool IsWhiteProtect(string strIn, string strKey, List<string>? listWhite) =>
        IsOnlyInside(strIn, listWhite?.Select(WordsConvert.ShieldConvet), text => text.Contains(strKey, StringComparison.Ordinal));

    /// <summary>The combination occurs only inside one white entry.</summary>
    public static bool IsWhiteProtectMatch(string strIn, string strKey, List<string>? listWhite) => IsOnlyInside(strIn, listWhite, text => RegMatch(text, strKey));

    static bool IsOnlyInside(string text, IEnumerable<string>? phrases, Func<string, bool> hits) =>
        phrases?.Any(phrase => phrase != "" && hits(phrase) && !hits(text.Replace(phrase, ""))) == true;

    /// <summary>The text holds the parts in their order.</summary>
    public static bool RegMatch(string strIn, string strKey) => FindInOrder(strIn, strKey, 0) != null;

    /// <summary>The masking pass of the old mode, for names.</summary>
    public static void SlideRegMatch(string strIn, List<string>? listIn, List<int> listBanBits, List<string>? listWhite)
    {
        foreach (string key in listIn ?? [])
            if (HoldsCombination(strIn, key, listWhite)) RagReplace(strIn, key, listBanBits);
    }

    /// <summary>Bans each stretch from a first part to a last one.</summary>
    public static void RagReplace(string strIn, string strKey, List<int> listBanBits)
    {
        for (int from = 0; FindInOrder(strIn, strKey, from) is var (begin, end); from = end)
            for (int i = begin; i < end; i++) listBanBits[i] = 1;
    }

    static (int Begin, int End)? FindInOrder(string text, ReadOnlySpan<char> parts, int from)
    {
        int begin = -1;
        foreach (Range range in parts.Split('&'))
        {
            ReadOnlySpan<char> part = parts[range];
            if (part.IsEmpty) continue;

            int ahead = text.AsSpan(from).IndexOf(part);
            if (ahead < 0) return null;

            if (begin < 0) begin = from + ahead;
            from += ahead + part.Length;
        }
        return begin < 0 ? null : (begin, from);
    }
}
