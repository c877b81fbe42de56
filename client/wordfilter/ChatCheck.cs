/*
 * Masks forbidden words in the chat of one channel and decides whether a line is blocked
 * altogether. InitChannel must run first: it composes the lists from ShieldInfo and the files,
 * builds the stores and replays the server's changes, which later arrive through the four Dict
 * methods. Prepare turns the typed text into the form that the lists are written in and gathers
 * the protected places. ShieldWord and IsSentenceShield both start from it, and IsShieldEx joins
 * their answers.
 */
namespace VTPublic.WordsCheck;

/// <summary>In all of these, strOutProtect names places that the caller wants left alone, first and last of each: "0,3|7,9".</summary>
public interface IChatCheck
{
    /// <summary>Comes before the first check. The names are those of the channel's white files, or empty.</summary>
    /// <param name="langShield">Has no effect.</param>
    void InitChannel(bool langShield, string? wordsWhiteProtectName, string? sentenceWhiteProtectName);

    /// <summary>The text with '*' at each forbidden place.</summary>
    string ShieldWord(string strIn, string? strOutProtect);

    /// <summary>The text must not be sent at all.</summary>
    /// <param name="bSerialNum">A long number is reason enough.</param>
    bool IsSentenceShield(string strIn, bool bSerialNum, string? strOutProtect);

    /// <summary>The text would be masked or blocked.</summary>
    /// <param name="bShow">Tells the player so.</param>
    bool IsShield(string strIn, bool bSerialNum, string? strOutProtect, bool bShow);
}

/// <summary>The checker of one channel of the chat.</summary>
public class ChatCheck : Checker, IChatCheck
{
    public delegate void CallBack(ShieldType type, List<string> words);
    public delegate void NewCallBack(ShieldType type, Dictionary<string, List<string>> words);

    DictStringList dicStrListWd = new(), dicStrListSc = new();
    PlainList listSentenceShield = new([]);
    List<string> listWordsShieldWhite = [], listSentenceShieldWhite = [], _protectedPhrases = [];

    /// <summary>
    /// Kept, like the names below, just so that Refresh can repeat InitChannel with them.
    /// </summary>
    bool NeedLangShield;
    string? WordsWhiteProtectName, SentenceWhiteProtectName;

    public void InitChannel(bool langShield, string? wordsWhiteProtectName, string? sentenceWhiteProtectName)
    {
        (NeedLangShield, WordsWhiteProtectName, SentenceWhiteProtectName) = (langShield, wordsWhiteProtectName, sentenceWhiteProtectName);
        ShieldInfo lists = ShieldInfo.Instance;
        bool review = ShieldInfo.IsReview;

        // Must come before Compose, whose white files add phrases to this static list; without a
        // fresh one they would land in another checker's list.
        SpecialCode.ResetProtectList();
        (List<string> words, listWordsShieldWhite) = Compose(review ? lists.ShPublicShield : lists.PublicShield, Config.WordsShieldPlusName, Config.WordsShieldWhiteName, wordsWhiteProtectName);
        (List<string> sentences, listSentenceShieldWhite) = Compose(review ? null : lists.SentenceShield, Config.SentenceShiedPlusName, Config.SentenceShiedWhiteName, sentenceWhiteProtectName);
        _protectedPhrases = SpecialCode.ListProtectCom;

        (dicStrListWd, dicStrListSc) = (new(), new());
        dicStrListWd.Init(words, Config.WORDDATA);
        if (Config.IsUseNewUpdate) dicStrListSc.Init(sentences, Config.SENTENCEDATA);
        // Sentences fill one store, chosen by the mode at this moment. The checks read the flag
        // again, so a change of mode needs a Refresh.
        listSentenceShield = new PlainList(Config.IsUseNewUpdate ? [] : sentences);
        // Comes last, since the changes go into the stores just built, and white files must not
        // strike them out.
        lists.ReplayDeltas(this);
    }

    public override void Refresh() => InitChannel(NeedLangShield, WordsWhiteProtectName, SentenceWhiteProtectName);

    public string ShieldWord(string strIn, string? strOutProtect)
    {
        (string text, List<RangeU16>? ranges) = Prepare(strIn, strOutProtect);
        List<int> banned = NothingBanned(text);
        CheckComon.ShieldWords(text, dicStrListWd, ranges, banned, listWordsShieldWhite);
        if (Config.IsUseNewUpdate) CheckComon.JumpFind(text, dicStrListWd, ranges, banned, listWordsShieldWhite);
        CheckComon.ShieldSpecialNum(text, ranges, banned);
        // The marks were set on the normal form but hold for the typed text, as no step changes
        // the length: "ABC" with 0, 1, 1 gives "A**".
        return Mask(strIn, banned);
    }

    public bool IsSentenceShield(string strIn, bool bSerialNum, string? strOutProtect)
    {
        // During review even a long number blocks nothing, so IsShield then depends on masking
        // alone.
        if (ShieldInfo.IsReview) return false;

        (string text, List<RangeU16>? ranges) = Prepare(strIn, strOutProtect);
        // Links are spaces by now, so "a b#s('x')c" becomes "abc". Places shift, which is harmless
        // for a yes or no.
        text = CheckComon.ConverListRangeToSpace(text, ranges).Replace(" ", "");
        // Six others in between end a run: "12abcdef3456" counts 4 and passes, "1a2b3c4d5e6"
        // counts 6 and is blocked.
        if (bSerialNum && SpecialCode.GetSerialNumCodeNum(text) >= SpecialCode.SENTENCE_SHIELD_SERIALNUM_COUNT) return true;

        return Config.IsUseNewUpdate
            ? CheckComon.IsNewContainListValue(text, dicStrListSc, listSentenceShieldWhite)
            : CheckComon.IsContainListValue(text, listSentenceShield.CandidatesFor(text), listSentenceShieldWhite, true);
    }

    /// <summary>The normal form without links, and all that is protected in it.</summary>
    (string Text, List<RangeU16>? Ranges) Prepare(string typed, string? callersRanges)
    {
        // Another checker's set-up replaces the static list, so this channel's own goes back
        // before each check.
        SpecialCode.ListProtectCom = _protectedPhrases;
        // Normalised first, so that "#S('x')" is found as a link too; it leaves seven spaces.
        string text = SpecialCode.ProtectLink(WordsConvert.ShieldConvet(typed));
        List<RangeU16>? ranges = CheckComon.GetProtectRange(text);
        if (CheckComon.ParseRange(callersRanges) is { } further) (ranges ??= []).AddRange(further);
        return (text, ranges);
    }

    /// <summary>
    /// The sentence check runs only if nothing was masked.
    /// </summary>
    public bool IsShieldEx(string strIn, bool bSerialNum, string? strOutProtect) =>
        ShieldWord(strIn, strOutProtect) != strIn || IsSentenceShield(strIn, bSerialNum, strOutProtect);

    public bool IsShield(string strIn, bool bSerialNum, string? strOutProtect, bool bShow)
    {
        bool forbidden = IsShieldEx(strIn, bSerialNum, strOutProtect);
        if (forbidden && bShow) Prompt("有敏感词汇，请修改后再提交");
        return forbidden;
    }

    public override void AddToDict(ShieldType type, List<string> words)
    {
        if (type == ShieldType.SENTENCE) listSentenceShield.Merge(words);
        if (type == ShieldType.PUBLIC) dicStrListWd.AddShildWord(CUpdateTool.BuildDict(words));
    }

    public override void DelToDict(ShieldType type, List<string> words)
    {
        if (type == ShieldType.SENTENCE) listSentenceShield.Remove(words);
        if (type == ShieldType.PUBLIC) dicStrListWd.DelShildWord(words);
    }

    public override void NewAddToDict(ShieldType type, Dictionary<string, List<string>> words)
    {
        // With true, even a sentence without '&' is filed under "Sc"; among words, "ab" goes to
        // "Wd" and "a&b" to "Sc".
        if (type == ShieldType.SENTENCE) dicStrListSc.NewAddShildWord(CUpdateTool.NewBuildDict(words, true), Config.SENTENCEDATA);
        if (type == ShieldType.PUBLIC) dicStrListWd.NewAddShildWord(CUpdateTool.NewBuildDict(words, false), Config.WORDDATA);
    }

    public override void NewDelToDict(ShieldType type, Dictionary<string, List<string>> words)
    {
        if (type == ShieldType.SENTENCE) dicStrListSc.NewDelShildWord(words, true);
        if (type == ShieldType.PUBLIC) dicStrListWd.NewDelShildWord(words, false);
    }
}
