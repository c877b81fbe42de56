/*
 * Fetches the package in steps that hand over through callbacks and events. A HEAD request first
 * tells the size, and the transfer starts only if the disk has room for the rest. The downloader's
 * callbacks then lead either to a checksum comparison or to a failure event. The package path is
 * fixed, so bytes left by an earlier transfer count towards the next one.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Q7B3;
using Utility;
using VTPublic.SystemUtil;

namespace VTPublic;

// Loads a new client package into the data folder. Installing it is up to whoever hears that it is there.
public partial class UpdaterHelper
{
    const string DownloaderName = "Downloader";

    FileAsyncDownloader? m_FileDownLoader;

    static string PackagePath => Path.Combine(App.Options.PersistentFolder, "q7b3.apk");

    public void DownloadAndInstallNewApk(string apkUrl) => StartTask(DownloadAndInstallNewApkCheckNetwork(apkUrl));

    IEnumerator DownloadAndInstallNewApkCheckNetwork(string apkUrl)
    {
        yield return WaitForNetwork();

        // Stays false when the request fails or there is no room. The answer is read inside the
        // callback because the request lives only that long.
        bool fits = false;
        yield return UrlRequestTools.RequestHead(apkUrl, request => fits = HasRoomFor(request, apkUrl), (_, request) =>
        {
            EngineLog.LogError(request.Error);
            FailDownload(apkUrl, PackagePath, new IOException(request.Error));
        }, "");
        if (fits) DownloadAPK(apkUrl, PackagePath);
    }

    /// <summary>Tells the player if there is too little for what is still missing.</summary>
    bool HasRoomFor(WebRequest answer, string apkUrl)
    {
        // NumberStyles.None takes digits alone, so a sign, a blank or a missing value ends in the
        // failure event.
        if (!long.TryParse(answer.GetHeader("Content-Length"), NumberStyles.None, CultureInfo.InvariantCulture, out long size))
        {
            FailDownload(apkUrl, PackagePath, new InvalidDataException($"{answer.Address} does not tell the package's size"));
            return false;
        }
        long there = File.Exists(PackagePath) ? new FileInfo(PackagePath).Length : 0;
        // The free space is multiplied by 1024 to compare it with bytes. With a package of 100 MB
        // and 30 MB already there, 70 MB are enough.
        if (Native.GetAvailableInternalMemorySize() * 1024 >= size - there) return true;

        OnDiskLeak?.Invoke(this, EventArgs.Empty);
        return false;
    }

    public void DownloadAPK(string apkUrl, string savePath)
    {
        DestroyNow(Scene.Find(DownloaderName));    // its transfer has the file open

        m_FileDownLoader = new SceneObject(DownloaderName).AddComponent<FileAsyncDownloader>();
        m_FileDownLoader.onDownloadProgress = (url, received, total) =>
            OnDownloadApkUpdate?.Invoke(this, new UpdateApkDownloadProgress { url = url, receivedBytes = received, totalBytes = total });
        // The callbacks are set before StartDownload, so that no report is missed. Completion only
        // starts the check; the finished event waits for its result.
        m_FileDownLoader.onDownloadCompleted = url => StartTask(DownloadApkFinished(url, savePath));
        m_FileDownLoader.onDownloadFailed = (url, error) => FailDownload(url, savePath, error);
        m_FileDownLoader.StartDownload(apkUrl, savePath);
    }

    void FailDownload(string url, string savePath, Exception error) =>
        OnDownloadApkFailed?.Invoke(this, new DownloadApkFailed { url = url, savePath = savePath, exception = error });

    IEnumerator DownloadApkFinished(string url, string apkSavePath)
    {
        OnVerifyingApk?.Invoke(this, EventArgs.Empty);
        // Gives listeners a frame to show that the check is running, because the next step blocks.
        yield return null;

        if (VerifyApkMD5(url, apkSavePath)) OnDownloadApkFinished?.Invoke(this, new DownloadApkFinished { url = url, savePath = apkSavePath });
        else OnVerifyApkFailed?.Invoke(this, new DownloadApkFailed { url = url, savePath = apkSavePath, exception = new InvalidDataException("Verify Apk MD5 Failed.") });
    }

    /// <summary>Compares it with the checksum that lies beside it on the server. Blocks.</summary>
    public bool VerifyApkMD5(string downloadUrl, string apkSavePath)
    {
        string found;
        try
        {
            // The file comes first: if it can't be read, no request is made.
            found = FileMD5.GetFileMD5(apkSavePath);
        }
        catch (IOException error)
        {
            EngineLog.LogError(error.Message);
            return false;
        }

        // The suffix has to go on the final address. If a link redirects to b3.apk, the checksum
        // is asked for at b3.apk.md5 there, not beside the link.
        string address = UrlRequestTools.RequestDestinationUrl(downloadUrl, "");
        EngineLog.LogWarning("[UpdaterHelper] Apk Url = " + address);
        if (address == "") return false;

        string expected = "";
        UrlRequestTools.RequestSync(address + ".md5", request => expected = request.Text.Trim().ToUpperInvariant(),
            error => EngineLog.LogError($"Request Apk MD5 Failed. ({error})"), "");
        // The expected text was trimmed and put in upper case, so a line end or small letters on
        // the server do no harm.
        return found == expected;
    }

    public void DeleteApkInNeed() => File.Delete(PackagePath);

    /// <summary>Ends a running download. What has come stays for the next one.</summary>
    public void Release()
    {
        // The scene object keeps its name, by which the next DownloadAPK finds and destroys it.
        if (m_FileDownLoader != null) Destroy(m_FileDownLoader);
    }
}
