/*
 * Remembers the best line of a server in a file, so that it can lead the next list before anything
 * is measured again. SaveVgwInfo writes the file; PutBestFirst reads it through LoadFromFile,
 * moves the matching line to the front and has the file deleted. File and JSON errors end in the
 * log through Try, so a broken cache costs only the better order.
 */
using System.Globalization;
using Client;
using Engine;
using Newtonsoft.Json;

namespace VTPublic.VGW;

// The best line of each server is kept for a day, and comes first in the next token's list. Paths are below the persistent data folder.
public partial class VGWManager
{
    const int SecondsOfADay = 86400;

    static FileSystemManager Files => FileSystemManager.Instance;

    /// <summary>
    /// Server 12, port 8001 and game 5 give "1280015" before hashing; saving and loading must use
    /// the same values to meet at one file.
    /// </summary>
    static string CacheKey(int server, int port, int game) => PubCore.Instance.MD5(string.Create(CultureInfo.InvariantCulture, $"{server}{port}{game}"));

    static string CacheFile(string key) => Path.Combine(Facade.VgwInfoPath, key);

    void PutBestFirst(List<VgwServerInfo> lines, string key)
    {
        m_Logger.Info("加载本地缓存");
        string file = CacheFile(key);
        if (LoadFromFile(file) is not { } cached) return;    // one that is still being written serves the next token

        // The list's own entry is moved, not the cached copy, so old data from the file doesn't
        // get in: A, B, C with B cached becomes B, A, C.
        if (cached is [{ } best, ..] && lines.Find(line => line.Ip == best.Ip && line.Port == best.Port) is { } known)
        {
            lines.Remove(known);
            lines.Insert(0, known);
            m_Logger.Info("成功本地缓存");
        }
        // Deleted whether a line matched or not, so each saved result is used once.
        Disk.Later(() => DelVgwInfoFile(file));
    }

    public void SaveVgwInfo(string? path, VgwDelayInfo info)
    {
        if (path == null)
        {
            m_Logger.Info("请先设置测速链路数据存储路径");
            return;
        }
        Try("[vgwproxy] --> 保存本地文件失败", () =>
        {
            // A plain file in the folder's place would make CreateDirectory fail.
            if (Files.FileExists(Facade.VgwInfoPath, ReadMode.OnlyPersistentDataPath)) Files.DeleteFile(Facade.VgwInfoPath);
            Files.CreateDirectory(Facade.VgwInfoPath);
            // A list of one, because LoadFromFile reads a list. It reads another type than is
            // written here, so the JSON names of address and port must agree in both.
            Files.WriteAllText(path, JsonConvert.SerializeObject(new[] { info }));
        });
    }

    /// <returns>Null if the file is missing, stale or damaged.</returns>
    public List<VgwServerInfo>? LoadFromFile(string path)
    {
        if (!Files.FileExists(path, ReadMode.CheckALL))
        {
            m_Logger.Info("加载缓存测速链路路径不存在");
            return null;
        }
        // Fractions are cut off, so an age of 86400.9 seconds still passes. A file found only
        // outside the persistent folder counts as stale, since .NET reports a time centuries ago
        // for a missing path.
        if ((long)(Clock.Wall.GetUtcNow() - File.GetLastWriteTimeUtc(Path.Combine(App.Options.PersistentFolder, path))).TotalSeconds > SecondsOfADay)
        {
            m_Logger.Info("加载缓存测速链路文件失效");
            return null;
        }
        // Stays null if reading or parsing fails, because Try logs the error and returns.
        List<VgwServerInfo>? lines = null;
        Try("[vgwproxy] --> 打开本地文件失败", () =>
        {
            if (Files.ReadAllText(path, ReadMode.CheckALL) is { Length: > 0 } json) lines = JsonReply.Parse<List<VgwServerInfo>>(json);
            else m_Logger.Error("[vgwproxy] --> 缓存文件为空");
        });
        return lines;
    }

    public void DelVgwInfoFile(string path) => Try("[vgwproxy] --> 删除本地文件失败", () =>
    {
        if (Files.FileExists(path, ReadMode.OnlyPersistentDataPath)) Files.DeleteFile(path);
    });

    /// <summary>
    /// Other exceptions than these three kinds reach the caller.
    /// </summary>
    void Try(string failure, Action work)
    {
        try
        {
            work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            m_Logger.Error(failure);
            m_Logger.Error("{0}", error);
        }
    }
}
