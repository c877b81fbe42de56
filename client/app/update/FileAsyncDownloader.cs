using System.Collections;
using Engine;

namespace Q7B3;

/// <summary>Loads one large file at a time and reports on the main thread. A partial file is continued.</summary>
public class FileAsyncDownloader : Component
{
    const int BufferSize = 4096;
    const int Timeout = 10000;    // milliseconds

    /// <summary>Address, bytes there, bytes in all.</summary>
    public Action<string, long, long>? onDownloadProgress;
    public Action<string>? onDownloadCompleted;
    public Action<string, Exception>? onDownloadFailed;

    string m_DownloadUrl = "";
    FileAsyncDownloaderLogic? m_DownloaderLogic;
    SceneTask? m_DownloadCo;

    public void StartDownload(string downloadUrl, string savePath)
    {
        Clear();
        m_DownloadUrl = downloadUrl;
        m_DownloaderLogic = new FileAsyncDownloaderLogic(downloadUrl, savePath, BufferSize, Timeout);
        m_DownloaderLogic.StartDownload();
        m_DownloadCo = StartTask(UpdateDownloadState(m_DownloaderLogic));
    }

    IEnumerator UpdateDownloadState(FileAsyncDownloaderLogic transfer)
    {
        while (!transfer.isDone)
        {
            onDownloadProgress?.Invoke(m_DownloadUrl, transfer.downloadedSize, transfer.totalSize);
            yield return null;
        }
        if (transfer.downloadException is { } error) onDownloadFailed?.Invoke(m_DownloadUrl, error);
        else onDownloadCompleted?.Invoke(m_DownloadUrl);
        if (m_DownloaderLogic == transfer) Clear();    // a callback may have started the next one
    }

    public void Clear()
    {
        m_DownloaderLogic?.Dispose();
        m_DownloaderLogic = null;
        if (m_DownloadCo != null) StopTask(m_DownloadCo);
        m_DownloadCo = null;
    }

    protected override void OnDestroyed() => Clear();
}
