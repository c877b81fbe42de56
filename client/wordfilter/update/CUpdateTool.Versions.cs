namespace VTPublic.WordsCheck;

// Each type of list has a packaged version. The server's versions follow it one by one, and the cache holds all of those that have come.
public static partial class CUpdateTool
{
    static readonly List<string> lCNList = ["pub_common", "pub_cn"], lOAList = ["pub_common", "pub_tw"];

    public static List<string> GetPbzTypeList() => ShieldInfo.IsReview ? ["pub_shenhe"] : ShieldInfo.IsOverseas ? lOAList : lCNList;

    static int PackagedVersion(string type) => PbzJson.Number(CheckComon.GetPbzVersion($"{type}_textcheckdata/{type.Split('_', 2)[^1]}_init.txt"));

    /// <summary>The version that the client holds.</summary>
    public static int GetMaxVersion(string sType) =>
        Math.Max(CServerPbzTaskMgr.Instance.AppliedVersion(sType), Math.Max(PackagedVersion(sType), GetLocalPbzVersion(sType)));

    public static Dictionary<string, object> GetPbzVersionToPost() => GetPbzTypeList().ToDictionary(type => type, object (type) => GetMaxVersion(type));

    public static void PostPbzVer() => NetShield.Instance.C2GSShieldVer(PbzJson.Write(GetPbzVersionToPost()));

    /// <summary>The files that the cache must have.</summary>
    public static List<string> GetLocalPbzFileNameList() => [.. ExpectedFiles()];

    static IEnumerable<string> ExpectedFiles()
    {
        foreach (string type in GetPbzTypeList())
            for (int version = PackagedVersion(type), cached = GetLocalPbzVersion(type); version < cached;) yield return FileName(type, ++version);
    }

    public static bool IsLocalPbzFileFull() => ExpectedFiles().All(name => FileSystemManager.Instance.FileExists($"{GetFilePath()}/{name}", ReadMode.CheckALL));

    /// <summary>The package has all that the cache has.</summary>
    public static bool IsCodePbzVerGTLocalPbzVer() => !ExpectedFiles().Any();

    public static void SetCodeVersionToLocalVersion() => GetPbzTypeList().ForEach(type => SetLocalPbzVersion(type, PackagedVersion(type)));

    /// <summary>Drops a cache that is incomplete or of no more use.</summary>
    public static void DelUselessPbzFile()
    {
        if (IsLocalPbzFileFull() && !IsCodePbzVerGTLocalPbzVer()) return;

        SetCodeVersionToLocalVersion();
        DelLocalPbzFolder();
    }

    /// <summary>What has come from the server follows the held versions without a gap.</summary>
    public static bool IsPbzVerContinuous() => CSaveShieldTmpDataMgr.GetServerPbzTmpData().All(stored =>
    {
        int held = GetMaxVersion(stored.Key);
        int[] versions = [.. PbzJson.Versions(stored.Value, stored.Key).Keys];
        Config.m_Logger.Info("S2C_下发最大版本号: {0}, 本地最大版本号: {1}", versions.LastOrDefault(), held);
        return versions.LastOrDefault(held) <= held + versions.Count(version => version > held);
    });

    public static void SaveServerPbzMaxVersionToLocal()
    {
        foreach ((string type, Dictionary<string, object> document) in CSaveShieldTmpDataMgr.GetServerPbzTmpData())
            SetLocalPbzVersion(type, PbzJson.Versions(document, type).Keys.Last());
    }

    public static ShieldType GetsTypeBysKey(string sKey) => sKey switch
    {
        "word" => ShieldType.PUBLIC,
        "blackchat" => ShieldType.SENTENCE,
        "name" => ShieldType.NAME,
        _ => ShieldType.NULL,
    };

    /// <summary>The contents of a store in the order in which they are applied.</summary>
    public static List<object> GetAddPbzDataList(Dictionary<string, Dictionary<string, object>> dPbzTmpData) =>
        [.. dPbzTmpData.SelectMany(stored => PbzJson.Versions(stored.Value, stored.Key).Values)];

    public static List<object> GetAddServerPbzDataList() => GetAddPbzDataList(CSaveShieldTmpDataMgr.GetServerPbzTmpData());

    public static List<object> GetAddLocalPbzDataList() => GetAddPbzDataList(CSaveShieldTmpDataMgr.GetLocalPbzTmpData());

    /// <summary>A document for each version that has come.</summary>
    public static List<object> GetSaveServerPbzDataList() =>
    [
        .. from stored in CSaveShieldTmpDataMgr.GetServerPbzTmpData()
           from version in PbzJson.Map(stored.Value[stored.Key])
           select new Dictionary<string, object> { [stored.Key] = new Dictionary<string, object>([version]) },
    ];
}
