namespace VTPublic.WordsCheck;

public enum NAME_ERROR
{
    NONE = 0,
    LENGTH_INVALID = 1,
    NEED_EN_OR_CN_CODE = 2,
    /// <summary>A listed word, a messenger's or a sensitive number, or a character that names don't hold.</summary>
    HANVE_INVLALID_CODE = 3,
    INVALID_BEIGIN = 4,
}

/// <summary>With bShow, the player is told when a name holds what is forbidden.</summary>
public interface INameCheck
{
    /// <summary>Comes before the first check. The name is that of a white file, or empty.</summary>
    void Init(string? strWhiteProtectName);

    /// <summary>It holds nothing that is forbidden; its length plays no part.</summary>
    bool IsNameValid(string strIn, bool bShow);

    /// <summary>The name with '*' at each forbidden place.</summary>
    string ShieldName(string strIn);

    /// <summary>All the rules for the name of a role.</summary>
    NAME_ERROR NormaNameCheck(string strIn, bool bShow);
}

/// <summary>The checker of the names of roles and devices.</summary>
public class NameCheck : Checker, INameCheck
{
    string? WhiteProtectName;
    PlainList listNameShield = new([]);
    List<string> listNameShieldWhite = [];
    DictStringList dicStrListName = new();

    public int MinNameLen = 2, MaxNameLen = 7;

    public void Init(string? strWhiteProtectName)
    {
        WhiteProtectName = strWhiteProtectName;
        ShieldInfo lists = ShieldInfo.Instance;

        SpecialCode.ResetProtectList();     // or the white files would add to the phrases of a chat checker
        (List<string> names, listNameShieldWhite) = Compose(ShieldInfo.IsReview ? lists.ShNameShield : lists.NameShield, Config.NameShiedPlusName, Config.NameShiedWhiteName, strWhiteProtectName);

        dicStrListName = new DictStringList();
        dicStrListName.Init(names, Config.NAMEDATA);
        listNameShield = new PlainList(Config.IsUseNewUpdate ? [] : names);
        lists.ReplayDeltas(this);
    }

    public override void Refresh() => Init(WhiteProtectName);

    public void SetNameLengthRange(int min, int max) => (MinNameLen, MaxNameLen) = (min, max);

    public NAME_ERROR NormaNameCheck(string strIn, bool bShow)
    {
        if (strIn.Length < MinNameLen || strIn.Length > MaxNameLen) return NAME_ERROR.LENGTH_INVALID;
        if (!NameCheckInfo.Instance.IsHaveEnOrCnCode(WordsConvert.ShieldConvet(strIn))) return NAME_ERROR.NEED_EN_OR_CN_CODE;
        if (!IsNameValid(strIn, bShow)) return NAME_ERROR.HANVE_INVLALID_CODE;
        return SpecialCode.IsBadBegin(strIn) ? NAME_ERROR.INVALID_BEIGIN : NAME_ERROR.NONE;
    }

    public bool IsNameValid(string strIn)
    {
        string text = WordsConvert.ShieldConvet(strIn);
        return !IsHaveShieldName(text) && !SpecialCode.IsHaveQyNum(text) && !CheckComon.IsHaveSpecialNum(text, null) && NameCheckInfo.Instance.IsValidCode(strIn);
    }

    public bool IsNameValid(string strIn, bool bShow)
    {
        bool valid = IsNameValid(strIn);
        if (!valid && bShow) Prompt("名字中包含敏感字符，请修改后再提交");
        return valid;
    }

    /// <param name="text">In its normal form.</param>
    public bool IsHaveShieldName(string text) => Config.IsUseNewUpdate
        ? CheckComon.IsNewContainListValue(text, dicStrListName, listNameShieldWhite)
        : CheckComon.IsContainListValue(text, listNameShield.CandidatesFor(text), listNameShieldWhite, true);

    public string ShieldName(string strIn)
    {
        string text = WordsConvert.ShieldConvet(strIn);
        List<int> banned = NothingBanned(text);
        CheckComon.ShieldWords(text, dicStrListName, null, banned, listNameShieldWhite);
        if (Config.IsUseNewUpdate) CheckComon.JumpFind(text, dicStrListName, null, banned, listNameShieldWhite);
        else CheckComon.SlideRegMatch(text, listNameShield.CandidatesFor(text), banned, listNameShieldWhite);
        CheckComon.ShieldSpecialNum(text, null, banned);
        return Mask(strIn, banned);
    }

    /// <summary>Words by their first character, each once.</summary>
    public Dictionary<char, List<string>> BuildDict(List<string> words) => CUpdateTool.BuildDict([.. words.Distinct()]);

    public override void AddToDict(ShieldType type, List<string> words)
    {
        if (type != ShieldType.NAME) return;

        dicStrListName.AddShildWord(CUpdateTool.BuildDict(words));
        listNameShield.Merge(words);
    }

    public override void DelToDict(ShieldType type, List<string> words)
    {
        if (type != ShieldType.NAME) return;

        dicStrListName.DelShildWord(words);
        listNameShield.Remove(words);
    }

    public override void NewAddToDict(ShieldType type, Dictionary<string, List<string>> words)
    {
        if (type == ShieldType.NAME) dicStrListName.NewAddShildWord(CUpdateTool.NewBuildDict(words, false), Config.NAMEDATA);
    }

    public override void NewDelToDict(ShieldType type, Dictionary<string, List<string>> words)
    {
        if (type == ShieldType.NAME) dicStrListName.NewDelShildWord(words, false);
    }
}
