using Engine;

namespace VTPublic;

/// <summary>Lists and prunes the files of the client's log folders.</summary>
public class LogController : Singleton<LogController>
{
    [Flags]
    public enum LogType { All = 0, VGW = 1, VTCall = 2, PubLog = 4, Log = 8, Count = 9 }

    public enum LogTime { Recently, Farthest }

    /// <summary>Folders by the name of their <see cref="LogType"/> and "Path". Empty ones and missing ones are passed over.</summary>
    readonly OrderedDictionary<string, string> _pathDic = new()
    {
        ["VGWPath"] = Path.Combine(App.Options.PersistentFolder, "Vgwlog"),
        ["VTCallPath"] = Path.Combine(App.Options.PersistentFolder, "VTCall/audiolib/log"),
        ["PubLogPath"] = Path.Combine(App.Options.PersistentFolder, "logfile"),
        ["LogPath"] = "",
    };

    public string VGWPath { get => _pathDic["VGWPath"]; set => _pathDic["VGWPath"] = value; }
    public string VTCallPath { get => _pathDic["VTCallPath"]; set => _pathDic["VTCallPath"] = value; }
    public string PubLogPath { get => _pathDic["PubLogPath"]; set => _pathDic["PubLogPath"] = value; }
    public string LogPath { get => _pathDic["LogPath"]; set => _pathDic["LogPath"] = value; }

    public Dictionary<string, List<string>> GetLogPath(int day, LogType type)
    {
        DateTime now = PubLog.NowDateTime;
        return GetLogPath(now.AddDays(-day), now, type);
    }

    public Dictionary<string, List<string>> GetLogPath(DateTime startTime, DateTime endTime, LogType type) =>
        List(type, file => file.LastWriteTime >= startTime && file.LastWriteTime <= endTime);

    public Dictionary<string, List<string>> GetAllLogPath(LogType type) => List(type, _ => true);

    Dictionary<string, List<string>> List(LogType type, Func<FileInfo, bool> filter)
    {
        var found = new Dictionary<string, List<string>>();
        foreach ((string key, DirectoryInfo folder) in Folders())
            if (type == LogType.All || type.HasFlag(Enum.Parse<LogType>(key[..^"Path".Length])))
                found[key] = [.. folder.GetFiles().Where(filter).Select(file => file.FullName)];
        return found;
    }

    IEnumerable<(string Key, DirectoryInfo Folder)> Folders()
    {
        foreach ((string key, string path) in _pathDic)
            if (Directory.Exists(path)) yield return (key, new DirectoryInfo(path));
    }

    /// <returns>Bytes.</returns>
    public long GetLogLength(List<string> files) => files.Sum(file => new FileInfo(file).Length);

    /// <summary>Leaves in each folder at most the <paramref name="length"/> newest files of the last days.</summary>
    public void CleanLog(int day, int length)
    {
        DateTime limit = PubLog.NowDateTime.AddDays(-day);
        foreach ((_, DirectoryInfo folder) in Folders())
        {
            FileInfo[] newestFirst = [.. folder.GetFiles().OrderBy(file => file.LastWriteTime).Reverse()];
            for (int i = 0; i < newestFirst.Length; i++)
                if (i >= length || newestFirst[i].LastWriteTime <= limit) newestFirst[i].Delete();
        }
    }
}
