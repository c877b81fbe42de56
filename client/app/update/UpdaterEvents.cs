/*
 * Holds what listeners of the updater are told, and the choice about mobile data that
 * WaitForNetwork reads while it waits. The classes check nothing, so whoever raises an event fills
 * them in; texts left unset are empty, numbers zero.
 */
namespace VTPublic;

/// <summary>Whether downloads may use mobile data.</summary>
public enum DownloadNetworkAllowType
{
    /// <summary>Not decided.</summary>
    None = 0,
    /// <summary>
    /// Has the same effect as None in WaitForNetwork: only BothAllow ends the wait without Wi-Fi.
    /// </summary>
    WifiOnly = 1,
    BothAllow = 2,
}

public class UpdaterOnError : EventArgs
{
    public UpdaterError error { get; set; }
    public string msg { get; set; } = "";
}

/// <summary>Sizes are in bytes.</summary>
public class UpdaterOnChange : EventArgs
{
    public ulong curResSize { get; set; }
    public ulong totalResSize { get; set; }
    public int totalCount { get; set; }
    /// <summary>Counts attempts, too: it grows with every further address that a file needs.</summary>
    public int finishedCount { get; set; }
}

public class UpdaterOnNewBundle : EventArgs
{
    public string newBundleVer { get; set; } = "";
    public string appDownloadUrl { get; set; } = "";
}

public class UpdaterOnNewPatch : EventArgs
{
    public string bundleVersion { get; set; } = "";
    public int newPatchVer { get; set; }
    public int oldPatchVer { get; set; }
}

public class UpdateApkDownloadProgress : EventArgs
{
    public string url = "";
    public long receivedBytes;
    public long totalBytes;
}

public class DownloadApkFinished : EventArgs
{
    public string url = "";
    public string savePath = "";
}

public class DownloadApkFailed : EventArgs
{
    public string url = "";
    public string savePath = "";
    /// <summary>
    /// Has to be set by whoever raises the event, since null! only quiets the compiler and the
    /// field starts as null.
    /// </summary>
    public Exception exception = null!;
}
