/*
 * Works on up to four folders, whose paths are plain properties and can be changed while the game
 * runs. Table pairs each path with its flag and property name, and Folders drops the rows whose
 * directory does not exist, so neither listing nor pruning fails on a missing one. The queries end
 * in List, which differs between them just by its filter. CleanLog goes through the same folders
 * but takes no type, so it prunes them all.
 */
using Engine;

namespace VTPublic;

/// <summary>Lists and prunes the files of the client's log folders.</summary>
public class LogController : Singleton<LogController>
{
    /// <summary>
    /// All is 0, a value without bits, so List has to test for it separately: HasFlag would match
    /// none of the folders.
    /// </summary>
    [Flags]
    public enum LogType { All = 0, VGW = 1, VTCall = 2, PubLog = 4, Log = 8, Count = 9 }

    public enum LogTime { Recently, Farthest }

    public string VGWPath { get; set; } = Path.Combine(App.Options.PersistentFolder, "Vgwlog");
    public string VTCallPath { get; set; } = Path.Combine(App.Options.PersistentFolder, "VTCall/audiolib/log");
    public string PubLogPath { get; set; } = Path.Combine(App.Options.PersistentFolder, "logfile");
    /// <summary>
    /// Empty until someone sets it, and an empty path counts as not existing, so this folder is
    /// skipped until then.
    /// </summary>
    public string LogPath { get; set; } = "";

    (LogType Type, string Key, string Path)[] Table =>
    [
        (LogType.VGW, nameof(VGWPath), VGWPath),
        (LogType.VTCall, nameof(VTCallPath), VTCallPath),
        (LogType.PubLog, nameof(PubLogPath), PubLogPath),
        (LogType.Log, nameof(LogPath), LogPath),
    ];

    /// <summary>Those that are there.</summary>
    IEnumerable<(LogType Type, string Key, DirectoryInfo Folder)> Folders() =>
        Table.Where(row => Directory.Exists(row.Path)).Select(row => (row.Type, row.Key, new DirectoryInfo(row.Path)));

    public Dictionary<string, List<string>> GetLogPath(int day, LogType type)
    {
        // The span is counted back from this moment, not from midnight: 1 means the last 24 hours.
        DateTime now = PubLog.NowDateTime;
        return GetLogPath(now.AddDays(-day), now, type);
    }

    public Dictionary<string, List<string>> GetLogPath(DateTime startTime, DateTime endTime, LogType type) =>
        List(type, file => file.LastWriteTime >= startTime && file.LastWriteTime <= endTime);

    public Dictionary<string, List<string>> GetAllLogPath(LogType type) => List(type, _ => true);

    Dictionary<string, List<string>> List(LogType type, Func<FileInfo, bool> filter)
    {
        // A folder that exists but has no matching file gets an empty list; a missing folder gets
        // no key.
        var found = new Dictionary<string, List<string>>();
        foreach ((LogType own, string key, DirectoryInfo folder) in Folders())
            if (type == LogType.All || type.HasFlag(own))
                found[key] = [.. folder.GetFiles().Where(filter).Select(file => file.FullName)];
        return found;
    }

    /// <returns>Bytes.</returns>
    public long GetLogLength(List<string> files) => files.Sum(file => new FileInfo(file).Length);

    /// <summary>Leaves in each folder at most the <paramref name="length"/> newest files of the last days.</summary>
    public void CleanLog(int day, int length)
    {
        DateTime limit = PubLog.NowDateTime.AddDays(-day);
        foreach ((_, _, DirectoryInfo folder) in Folders())
        {
            FileInfo[] newestFirst = [.. folder.GetFiles().OrderBy(file => file.LastWriteTime).Reverse()];
            // A file must pass both tests to stay. With day 3 and length 10, the eleventh newest
            // goes even if written today, and the second newest goes if it is four days old. A
            // length of 0 empties the folder.
            for (int i = 0; i < newestFirst.Length; i++)
                if (i >= length || newestFirst[i].LastWriteTime <= limit) newestFirst[i].Delete();
        }
    }
}
