using Engine;
using static VTPublic.GamePlatform.BigDataStatistics;

namespace VTPublic.GamePlatform;

/// <summary>Envelopes that wait in files, one in each, until they have been delivered.</summary>
public class BdCachingData : Singleton<BdCachingData>
{
    public const string CACHING_PATH = "BdCachingData";

    /// <summary>Each envelope gets a file before its first try.</summary>
    public bool OpenCacheData;

    /// <summary>The oldest files give way to more.</summary>
    public int MaxCachingCount = 10;

    IFileSystem m_FSInstance = null!;

    public override void Init() => m_FSInstance = FileSystemManager.Instance;

    /// <returns>The file's path in the persistent folder.</returns>
    public string CachingBdDataToFile(string data)
    {
        m_FSInstance.CreateDirectory(CACHING_PATH);
        long time = Clock.Wall.GetUtcNow().ToFileTime();
        string path;
        do path = $"{CACHING_PATH}/BdData_{time++}";
        while (m_FSInstance.FileExists(path, ReadMode.OnlyPersistentDataPath));

        m_FSInstance.WriteAllText(path, data);
        Logger.Info("埋点数据{0}已缓存", path);
        foreach (string old in OldestFirst().SkipLast(MaxCachingCount)) m_FSInstance.DeleteFile(old);
        return path;
    }

    /// <summary>Names end in their time, but for a file that a crash has left half written.</summary>
    string[] OldestFirst() =>
        [.. (m_FSInstance.GetFiles(CACHING_PATH, ReadMode.OnlyPersistentDataPath) ?? []).Where(file => char.IsAsciiDigit(file[^1])).Order(StringComparer.Ordinal)];

    /// <summary>Sends all that are not on their way already. Each file stays until its envelope has arrived.</summary>
    public void SendCachingData()
    {
        if (!m_FSInstance.DirectoryExists(CACHING_PATH, ReadMode.OnlyPersistentDataPath))
        {
            Logger.Info("no caching data");
            return;
        }

        string[] files = Array.FindAll(OldestFirst(), file => !BdConfirmSendMng.Instance.IsSending(file));
        foreach (string file in files)
        {
            BdConfirmSendMng.Instance.Send(BigDataStatistics.Instance.BigdataUrl, m_FSInstance.ReadAllText(file, ReadMode.OnlyPersistentDataPath)!,
                PlatformUtil.BigdataSendInterval, PlatformUtil.BigdataMaxSendTimes, file);
        }
        if (files.Length > 0) Logger.Info("缓存埋点数据发送完毕,共{0}条", files.Length);
    }
}
