/*
 * Reads each word list from its files on first use and keeps it until the lists are cleared.
 * Changes reach the checkers in two ways. A change by the game alters a list, after which the
 * living checkers are rebuilt and the refresh actions run. A change by the server leaves the lists
 * alone: it is stored as a delta, applied at once to the living checkers and then passed to one
 * listener. A rebuilt checker needs the stored deltas replayed in their order, as the lists know
 * nothing of them.
 */
namespace VTPublic.WordsCheck;

/// <summary>Holds the word lists, and tells the checkers when they change.</summary>
public class ShieldInfo : Singleton<ShieldInfo>
{
    /// <summary>
    /// Null means not read yet. Mode and region are looked at only on that first read, so a later
    /// switch shows only after ClearAllWordsList, which also drops the temporary changes held in
    /// the lists and refreshes no checker itself.
    /// </summary>
    WordsList? _PublicShield, _SentenceShield, _NameShield, _ShNameShield, _ShPublicShield;

    public WordsList PublicShield => _PublicShield ??= Config.IsUseNewUpdate
        ? Load(Config.COMMON_CHATDATA_PATH, Config.CN_CHATDATA_PATH, Config.TW_CHATDATA_PATH)
        : Load(Config.COMMON_CHATDATA_PATH_OLD, Config.CN_CHATDATA_PATH_OLD, Config.TW_CHATDATA_PATH_OLD);

    public WordsList SentenceShield => _SentenceShield ??= Config.IsUseNewUpdate
        ? Load(Config.COMMON_BLACKCHATDATA_PATH, Config.CN_BLACKCHATCHATDATA_PATH, Config.TW_BLACKCHATCHATDATA_PATH)
        : Load(Config.COMMON_BLACKCHATDATA_PATH_OLD, Config.CN_BLACKCHATCHATDATA_PATH_OLD, Config.TW_BLACKCHATCHATDATA_PATH_OLD);

    public WordsList NameShield => _NameShield ??= Config.IsUseNewUpdate
        ? Load(Config.COMMON_NAMECHATDATA_PATH, Config.CN_NAMECHATDATA_PATH, Config.TW_NAMECHATDATA_PATH)
        : Load(Config.COMMON_NAMECHATDATA_PATH_OLD, Config.CN_NAMECHATDATA_PATH_OLD, Config.TW_NAMECHATDATA_PATH_OLD);

    public WordsList ShNameShield => _ShNameShield ??= Load(Config.IsUseNewUpdate ? Config.SHENHE_NAMECHATDATA_PATH : Config.SHENHE_NAMECHATDATA_PATH_OLD);

    public WordsList ShPublicShield => _ShPublicShield ??= Load(Config.IsUseNewUpdate ? Config.SHENHE_CHATDATA_PATH : Config.SHENHE_CHATDATA_PATH_OLD);

    /// <summary>
    /// An empty second name is skipped when reading, so the two audit lists come from one file in
    /// either region. Init has to run here: until it has, a list ignores temporary changes.
    /// </summary>
    static WordsList Load(string common, string mainland = "", string overseas = "")
    {
        var list = new WordsList(common, IsOverseas ? overseas : mainland);
        list.Init();
        return list;
    }

    /// <summary>
    /// Without a public interface the region counts as mainland.
    /// </summary>
    internal static bool IsOverseas => PubInterfaceMgr.Instance.GetPubInterface()?.IsOverseas() == true;

    internal static bool IsReview => XQ.CommonInteraction.CommonInteraction.Instance.IsAuditVersion();

    /// <summary>
    /// Reads all lists that are not loaded yet.
    /// </summary>
    public WordsList[] AllWordsList => [PublicShield, SentenceShield, NameShield, ShNameShield, ShPublicShield];

    /// <summary>
    /// NULL, LANG and ALL give null; Change handles ALL itself.
    /// </summary>
    public WordsList? GetByType(ShieldType type) => type switch
    {
        ShieldType.PUBLIC => PublicShield,
        ShieldType.SENTENCE => SentenceShield,
        ShieldType.NAME => NameShield,
        ShieldType.NAME_AUDIT => ShNameShield,
        ShieldType.PUBLIC_AUDIT => ShPublicShield,
        _ => null,
    };

    public string GetVersion(ShieldType type) => GetByType(type)?.VersionInf ?? "";

    /// <summary>They are read again when they are needed, for the mode and region of that time.</summary>
    public void ClearAllWordsList() => _PublicShield = _SentenceShield = _NameShield = _ShNameShield = _ShPublicShield = null;

    // Changes by the game. The checkers are built anew after each.

    public void UpdateFileInfo(ShieldType type, List<string>? listIn, string strVersion)
    {
        // The check also keeps ALL out, since one set of entries must not replace every list. An
        // empty list or the current version changes no entries, but the checkers are still
        // rebuilt.
        if (GetByType(type) != null) Change(type, list => list.UpdateFileInfo(listIn, strVersion));
    }

    public void AddTmp(ShieldType type, string strIn) => Change(type, list => list.AddTmp(strIn));

    /// <summary>
    /// A list subtracts its removals last, so adding the same entry afterwards does not bring it
    /// back; ClearTmp does.
    /// </summary>
    public void RemoveTmp(ShieldType type, string strIn) => Change(type, list => list.RemoveTmp(strIn));

    public void ClearTmp(ShieldType type) => Change(type, list => list.ClearTmp());

    public void AddTmp(ShieldType type, List<string>? listIn)
    {
        // One Change for the whole batch, so 50 entries cost one rebuild and not 50.
        if (listIn is { Count: > 0 }) Change(type, list => listIn.ForEach(list.AddTmp));
    }

    public void RemoveTmp(ShieldType type, List<string>? listIn)
    {
        if (listIn is { Count: > 0 }) Change(type, list => listIn.ForEach(list.RemoveTmp));
    }

    void Change(ShieldType type, Action<WordsList> change)
    {
        if (type == ShieldType.ALL) Array.ForEach(AllWordsList, change);
        else if (GetByType(type) is { } list) change(list);
        // Runs even if the type has no list or the entry was already there.
        OnTmpShieldChanged();
    }

    readonly List<Action?> listRefresh = [];

    public void AddRefresh(Action? act)
    {
        // Delegates are equal if target and method are, so registering a method twice still runs
        // it once.
        if (!listRefresh.Contains(act)) listRefresh.Add(act);
    }

    public void RemoveRefresh(Action? act) => listRefresh.Remove(act);

    /// <summary>Builds the checkers anew, then runs the refresh actions, the last one first.</summary>
    public void OnTmpShieldChanged()
    {
        foreach (Checker checker in LivingCheckers()) checker.Refresh();
        // Runs on a copy, so an action may add or remove actions meanwhile; one removed during the
        // run is still called. The static Reverse is needed because the list's own reverses it in
        // place.
        foreach (Action? refresh in Enumerable.Reverse(listRefresh).ToList()) refresh?.Invoke();
    }

    // Held weakly, since panels make checkers and just forget them
    readonly List<WeakReference<Checker>> _checkers = [];

    /// <summary>
    /// Neither looks for duplicates nor replays deltas: a checker that joined twice would get each
    /// later delta twice.
    /// </summary>
    internal void Join(Checker checker) => _checkers.Add(new(checker));

    internal void Leave(Checker checker) => _checkers.RemoveAll(held => !held.TryGetTarget(out Checker? living) || living == checker);

    List<Checker> LivingCheckers()
    {
        // The second TryGetTarget below is still needed, as a checker may be collected in between.
        // The result holds strong references, which keep the checkers alive while the caller works
        // through them.
        _checkers.RemoveAll(held => !held.TryGetTarget(out _));
        return [.. _checkers.Select(held => held.TryGetTarget(out Checker? checker) ? checker : null).OfType<Checker>()];
    }

    // Changes by the server. They are not in the lists: each checker takes them in, and again whenever it is built anew.

    readonly List<Action<Checker>> _deltas = [];

    /// <summary>
    /// Oldest first, so that an entry added and later deleted passes through in that order again. A
    /// delta must not cause another Spread here, because ForEach throws if its list changes.
    /// </summary>
    internal void ReplayDeltas(Checker checker) => _deltas.ForEach(delta => delta(checker));

    /// <returns>Whether the checkers hold any, and so need a refresh.</returns>
    internal bool ForgetDeltas() => _deltas.RemoveAll(_ => true) > 0;

    void Spread(Action<Checker> delta)
    {
        _deltas.Add(delta);
        LivingCheckers().ForEach(delta);
    }

    // Besides the checkers, one listener for each kind of them hears of the changes
    readonly Dictionary<int, ChatCheck.CallBack?> _added = [], _deleted = [];
    /// <summary>
    /// Registering again for a kind replaces its listener, and null silences it.
    /// </summary>
    readonly Dictionary<int, ChatCheck.NewCallBack?> _newAdded = [], _newDeleted = [];

    /// <param name="iType"><see cref="Config.iWord"/> or <see cref="Config.iName"/>.</param>
    public void AddCallBack(int iType, ChatCheck.CallBack? oFunction) => _added[iType] = oFunction;
    public void DelCallBack(int iType, ChatCheck.CallBack? oFunction) => _deleted[iType] = oFunction;
    public void NewAddCallBack(int iType, ChatCheck.NewCallBack? oFunction) => _newAdded[iType] = oFunction;
    public void NewDelCallBack(int iType, ChatCheck.NewCallBack? oFunction) => _newDeleted[iType] = oFunction;

    /// <summary>
    /// All types but NAME go to the word listener, NAME_AUDIT included.
    /// </summary>
    static int KindOf(ShieldType type) => type == ShieldType.NAME ? Config.iName : Config.iWord;

    public void OnAddTmpShieldChanged(ShieldType type, List<string> listIn)
    {
        // The stored delta keeps this very list and reads it at each replay, so the caller must
        // not alter or reuse it afterwards. The same holds for the three methods below.
        Spread(checker => checker.AddToDict(type, listIn));
        _added.GetValueOrDefault(KindOf(type))?.Invoke(type, listIn);
    }

    public void OnDelTmpShieldChanged(ShieldType type, List<string> listIn)
    {
        Spread(checker => checker.DelToDict(type, listIn));
        _deleted.GetValueOrDefault(KindOf(type))?.Invoke(type, listIn);
    }

    /// <param name="dictIn">Entries by level.</param>
    public void OnNewAddTmpShieldChanged(ShieldType type, Dictionary<string, List<string>> dictIn)
    {
        Spread(checker => checker.NewAddToDict(type, dictIn));
        _newAdded.GetValueOrDefault(KindOf(type))?.Invoke(type, dictIn);
    }

    public void OnNewDelTmpShieldChanged(ShieldType type, Dictionary<string, List<string>> dictIn)
    {
        Spread(checker => checker.NewDelToDict(type, dictIn));
        _newDeleted.GetValueOrDefault(KindOf(type))?.Invoke(type, dictIn);
    }

    /// <summary>
    /// Unlike AddTmp and RemoveTmp, these four change no list and rebuild nothing, and ClearTmp
    /// does not undo them; only ForgetDeltas drops what they stored.
    /// </summary>
    public void AddTmpShild(ShieldType type, List<string> listIn) => OnAddTmpShieldChanged(type, listIn);
    public void DelTmpShild(ShieldType type, List<string> listIn) => OnDelTmpShieldChanged(type, listIn);
    public void NewAddTmpShild(ShieldType type, Dictionary<string, List<string>> dictIn) => OnNewAddTmpShieldChanged(type, dictIn);
    public void NewDelTmpShild(ShieldType type, Dictionary<string, List<string>> dictIn) => OnNewDelTmpShieldChanged(type, dictIn);
}
