using System.Text;
using VTPublic.GamePlatform;
using VTPublic.Keychain.Utils;
using Store = System.Collections.Generic.Dictionary<string, System.Collections.Generic.Dictionary<string, object>>;

namespace VTPublic.WordsCheck;

/// <summary>Keeps versions on their way to the checkers, in stores with a document for each type of list, and in the cache.</summary>
public static class CSaveShieldTmpDataMgr
{
    static Store dServerPbzTmpData = [];
    static readonly Store dLocalPbzTmpData = [];

    /// <summary>While the server's store is being applied and saved, further chunks wait here.</summary>
    static Store? _late;

    /// <exception cref="InvalidDataException">This build has no such type of list.</exception>
    public static void UpdateServerPbzTmpData(string sType, Dictionary<string, object> dTmpData) => Keep(_late ?? dServerPbzTmpData, sType, dTmpData);

    /// <inheritdoc cref="UpdateServerPbzTmpData"/>
    public static void UpdateLocalPbzTmpData(string sType, Dictionary<string, object> dTmpData) => Keep(dLocalPbzTmpData, sType, dTmpData);

    /// <summary>The versions are read at once, so that a bad chunk never gets into a store.</summary>
    static void Keep(Store store, string type, Dictionary<string, object> chunk) =>
        store[Known(type)] = MergeDictionary(store.GetValueOrDefault(type), new() { [type] = PbzJson.Versions(chunk, type) });

    /// <summary>The server names the type, and it becomes part of a file's name.</summary>
    static string Known(string type) => CUpdateTool.GetPbzTypeList().Contains(type) ? type : throw new InvalidDataException($"There is no list \"{type}\"");

    /// <summary>Adds the versions that the first lacks.</summary>
    public static Dictionary<string, object> MergeDictionary(Dictionary<string, object>? dFirst, Dictionary<string, object>? dSecond)
    {
        dFirst ??= [];
        foreach ((string type, object more) in dSecond ?? [])
        {
            if (dFirst.TryAdd(type, more)) continue;

            Dictionary<string, object> versions = PbzJson.Map(dFirst[type]);
            foreach ((string version, object content) in PbzJson.Map(more)) versions.TryAdd(version, content);
            dFirst[type] = PbzJson.Write(versions);
        }
        return dFirst;
    }

    public static Store GetServerPbzTmpData() => dServerPbzTmpData;

    public static Store GetLocalPbzTmpData() => dLocalPbzTmpData;

    public static void ClearServerPbzTmpData() => dServerPbzTmpData.Clear();

    public static void ClearLocalPbzTmpData() => dLocalPbzTmpData.Clear();

    /// <summary>Leaves only news in the server's store. An answer to a post that crossed a batch repeats that batch.</summary>
    internal static void DropHeldVersions() => dServerPbzTmpData = Pick((version, held, _) => version > held);

    /// <summary>Leaves what can be applied, if there is any. What the answer to a post did not lead up to is no version of the server's.</summary>
    internal static bool DropBehindGaps()
    {
        Store next = Pick((version, held, place) => version == held + 1 + place);
        if (next.Count > 0) dServerPbzTmpData = next;
        return next.Count > 0;
    }

    /// <param name="isWanted">Gets a version, the one that the client holds, and the version's place among those stored.</param>
    static Store Pick(Func<int, int, int, bool> isWanted)
    {
        Store picked = [];
        foreach ((string type, Dictionary<string, object> document) in dServerPbzTmpData)
        {
            int held = CUpdateTool.GetMaxVersion(type);
            var versions = PbzJson.Versions(document, type).Where((version, place) => isWanted(version.Key, held, place)).ToDictionary();
            if (versions.Count > 0) picked[type] = new() { [type] = versions };
        }
        return picked;
    }

    internal static void BeginBatch() => _late ??= [];

    internal static void EndBatch() => (dServerPbzTmpData, _late) = (_late ?? [], null);

    /// <summary>Hands one version to the checkers. A kind of list that is unknown ends it.</summary>
    public static void DoUpdatePbzData(Dictionary<string, object> dBanData)
    {
        ShieldInfo lists = ShieldInfo.Instance;
        foreach ((string kind, object value) in dBanData)
        {
            ShieldType type = CUpdateTool.GetsTypeBysKey(kind);
            if (type == ShieldType.NULL) return;

            Dictionary<string, object> changes = PbzJson.Map(value);
            (object add, object del) = (changes["add"], changes["del"]);
            if (Config.IsUseNewUpdate)
            {
                if (PbzJson.Read<Dictionary<string, List<string>>>(add) is { Count: > 0 } added) lists.OnNewAddTmpShieldChanged(type, added);
                if (PbzJson.Read<Dictionary<string, List<string>>>(del) is { Count: > 0 } deleted) lists.OnNewDelTmpShieldChanged(type, deleted);
            }
            else
            {
                if (PbzJson.Read<List<string>>(add) is { Count: > 0 } added) lists.OnAddTmpShieldChanged(type, added);
                if (PbzJson.Read<List<string>>(del) is { Count: > 0 } deleted) lists.OnDelTmpShieldChanged(type, deleted);
            }
        }
    }

    /// <param name="sData">A document with this one version.</param>
    public static void SaveServerPbzFile(string sData, string sType, int iVersion)
    {
        try
        {
            string name = CUpdateTool.FileName(Known(sType), iVersion);
            string hex = CUpdateTool.DESEncrypt(sData, Config.desKey).ToLowerInvariant();
            Directory.CreateDirectory(CUpdateTool.CacheFolder);
            File.WriteAllText(Path.Combine(CUpdateTool.CacheFolder, name), hex, Encoding.UTF8);     // with a byte-order mark
            SaveMd5(hex, name);
            Config.m_Logger.Info("保存字库: {0} 成功!!!", name);
        }
        catch (Exception error)
        {
            Config.m_Logger.Error("保存字库失败!!!: {0} ", error.Message);
        }
    }

    /// <summary>"" if the file is missing or damaged.</summary>
    public static string GetLocalPbzFileContent(string sName)
    {
        try
        {
            string hex = File.ReadAllText(Path.Combine(CUpdateTool.CacheFolder, sName));
            if (IsMd5(sName, hex)) return CUpdateTool.DESDecrypt(hex, Config.desKey);

            Config.m_Logger.Warning("字库md5检测异常!!!: {0} ", sName);
        }
        catch (Exception error)
        {
            Config.m_Logger.Warning("获取文件内容失败!!!: {0}", error.Message);
        }
        return "";
    }

    public static void SaveMd5(string sData, string sTrueName)
    {
        CUpdateTool.InitPbzIniFile();
        ConfigHelper.SaveData(CUpdateTool.GetIniPath(), Config.MD5KEY, sTrueName, PlatformUtil.GetMD5(sData));
    }

    public static bool IsMd5(string sName, string sContent) => CUpdateTool.ReadIni(Config.MD5KEY, sName) == PlatformUtil.GetMD5(sContent);
}
