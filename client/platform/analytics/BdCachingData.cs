using Engine;
using static VTPublic.GamePlatform.BigDataStatistics;

namespace VTPublic.GamePlatform;

/// <summary>Envelopes that wait in files, one in each, until they have been delivered. Another thread does the work on the files, in its order.</summary>
public class BdCachingData : Singleton<BdCachingData>
{
    public const string CACHING_PATH = "BdCachingData";

    /// <summary>Each envelope gets a file before its first try.</summary>
    public bool OpenCacheData;

    /// <summary>The oldest files give way to more.</summary>
    public int MaxCachingCount = 10;

    IFileSystem m_FSInstance = null!;

    public override void Init() => m_FSInstance = FileSystemManager.Instance;

    public override void UnInit() => Disk.Wait();

    /// <summary>A cache that fails keeps no record from being sent.</summary>
    static void Later(Action work) => Disk.Later(() =>
    {
        try { work(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Logger.Warning("The cache fails: {0}", error.Message); }
    });

    /// <returns>The file's path in the persistent folder, once it is written.</returns>
    public string CachingBdDataToFile(string data)
    {
        string path = Keep(data);
        Disk.Wait();
        return path;
    }

    long _lastTime;

    /// <summary>The same without waiting.</summary>
    internal string Keep(string data)
    {
        _lastTime = Math.Max(_lastTime + 1, Clock.Wall.GetUtcNow().ToFileTime());
        string path = $"{CACHING_PATH}/BdData_{_lastTime}";
        Later(() =>
        {
            m_FSInstance.CreateDirectory(CACHING_PATH);
            m_FSInstance.WriteAllText(path, data);
            Logger.Info("埋点数据{0}已缓存", path);
            foreach (string old in OldestFirst().SkipLast(MaxCachingCount)) m_FSInstance.DeleteFile(old);
        });
        return path;
    }

    internal void Drop(string path) => Later(() => m_FSInstance.DeleteFile(path));

    IEnumerable<string> Files() => m_FSInstance.GetFiles(CACHING_PATH, ReadMode.OnlyPersistentDataPath) ?? [];

    /// <summary>Names end in their time, but for a file that a crash has left half written.</summary>
    static bool IsWhole(string file) => char.IsAsciiDigit(file[^1]);

    IEnumerable<string> OldestFirst() => Files().Where(IsWhole).Order(StringComparer.Ordinal);

    bool _reading;

    /// <summary>Sends all that are not on their way already. Each file stays until its envelope has arrived.</summary>
    public void SendCachingData()
    {
        if (_reading) return;

        _reading = true;
        HashSet<string?> passedBy = BdConfirmSendMng.Instance.FilesOnTheirWay();    // as of now: one may arrive while its file is read
        List<(string File, string Envelope)> found = [];
        Later(() => Read(passedBy, found));
        Later(() => App.Post(() => Send(found)));
    }

    void Read(HashSet<string?> passedBy, List<(string, string)> found)
    {
        if (!m_FSInstance.DirectoryExists(CACHING_PATH, ReadMode.OnlyPersistentDataPath))
        {
            Logger.Info("no caching data");
            return;
        }
        foreach (string left in Files().Where(file => !IsWhole(file))) m_FSInstance.DeleteFile(left);
        foreach (string file in OldestFirst().Where(file => !passedBy.Contains(file)))
        {
            if (m_FSInstance.ReadAllText(file, ReadMode.OnlyPersistentDataPath) is ['[', .., ']'] envelope) found.Add((file, envelope));
            else m_FSInstance.DeleteFile(file);    // damaged; the collector would refuse it for ever
        }
    }

    void Send(List<(string File, string Envelope)> found)
    {
        _reading = false;
        foreach (var (file, envelope) in found)
            BdConfirmSendMng.Instance.Send(BigDataStatistics.Instance.BigdataUrl, envelope, PlatformUtil.BigdataSendInterval, PlatformUtil.BigdataMaxSendTimes, file);
        if (found.Count > 0) Logger.Info("缓存埋点数据发送完毕,共{0}条", found.Count);
    }
}
