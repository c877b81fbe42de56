using System.Net.Http;
using System.Text;
using Engine;

namespace Q7B3;

/// <summary>Loads a text, or a file that is continued if a part is there. The owner calls <see cref="Update"/> each frame.</summary>
/// <param name="timeOut">Milliseconds for the answer and for each read.</param>
public class Q7B3DownLoader(int bufferSize, int timeOut)
{
    /// <summary>Address, bytes there, bytes in all.</summary>
    public Action<string, long, long>? onDownloadProgress;

    /// <summary>The text of <see cref="m_AsyncTask"/> can be read now.</summary>
    public Action<string>? onDownloadCompleted;
    public Action<string, Exception>? onDownloadFailed;

    FileStream? m_FileStream;
    long m_DownloadedSize;

    public AsyncTask m_AsyncTask { get; private set; } = new(bufferSize);

    public int GetDownloadBufferSize() => bufferSize;

    public void DownLoadFileAsync(string url, string savePath) => DownloadAsync(url, false, savePath);

    public void DownLoadStringAsync(string url) => DownloadAsync(url, true, "");

    public void DownloadAsync(string url, bool isText, string savePath)
    {
        EngineLog.Log($"DownloadAsync url={url} isText={isText}");
        Release();
        m_DownloadedSize = 0;
        m_AsyncTask = new AsyncTask(bufferSize) { url = url, isText = isText, asyncTaskState = AsyncTaskState.Prepare };
        _ = Transfer(m_AsyncTask, savePath);
    }

    async Task Transfer(AsyncTask task, string savePath)
    {
        try
        {
            using var stop = CancellationTokenSource.CreateLinkedTokenSource(task.Aborted);
            stop.CancelAfter(timeOut);
            if (task.isText) await LoadText(task, stop).ConfigureAwait(false);
            else await LoadFile(task, savePath, stop).ConfigureAwait(false);
            task.asyncTaskState = AsyncTaskState.Complete;
        }
        catch (Exception error)    // somebody waits to hear of it, whatever it was
        {
            task.exception = error;
            task.asyncTaskState = AsyncTaskState.Failed;
        }
    }

    async Task LoadText(AsyncTask task, CancellationTokenSource stop)
    {
        task.httpWebRequest = new HttpRequestMessage(HttpMethod.Get, task.url);
        task.httpWebResponse = await ResumedDownload.SendForText(task.httpWebRequest, stop.Token).ConfigureAwait(false);

        // One decoder for all, since a letter may come in two pieces
        Decoder decoder = Encoding.UTF8.GetDecoder();
        char[] letters = new char[bufferSize + 1];
        await Receive(task, stop, bytes => task.requestData.Append(letters, 0, decoder.GetChars(bytes, letters, flush: false))).ConfigureAwait(false);
    }

    async Task LoadFile(AsyncTask task, string savePath, CancellationTokenSource stop)
    {
        FileStream file = m_FileStream = new FileStream(savePath, FileMode.OpenOrCreate, FileAccess.Write);
        file.Seek(0, SeekOrigin.End);
        task.httpWebRequest = ResumedDownload.RequestFor(task.url, file.Length);
        task.httpWebResponse = await ResumedDownload.Send(task.httpWebRequest, file, stop.Token).ConfigureAwait(false);
        m_DownloadedSize = file.Length;
        if (task.httpWebResponse != null) await Receive(task, stop, file.Write).ConfigureAwait(false);
    }

    async Task Receive(AsyncTask task, CancellationTokenSource stop, ResumedDownload.Taker take)
    {
        HttpResponseMessage response = task.httpWebResponse!;
        task.totalBytes = response.Content.Headers.ContentLength ?? 0;
        task.responseStream = await response.Content.ReadAsStreamAsync(stop.Token).ConfigureAwait(false);
        task.asyncTaskState = AsyncTaskState.DownLoading;
        await ResumedDownload.Receive(task.responseStream, task.bufferRead, bytes =>
        {
            take(bytes);
            task.receivedBytes += bytes.Length;
        }, stop, timeOut).ConfigureAwait(false);
    }

    public void Update()
    {
        AsyncTask task = m_AsyncTask;
        if (task.Aborted.IsCancellationRequested) return;    // who has given a download up does not hear that it failed

        switch (task.asyncTaskState)
        {
            case AsyncTaskState.DownLoading when task.totalBytes > 0:
                onDownloadProgress?.Invoke(task.url, task.receivedBytes + m_DownloadedSize, task.totalBytes + m_DownloadedSize);
                return;

            case AsyncTaskState.Complete:
                m_FileStream?.Dispose();    // whoever hears of it opens the file
                onDownloadCompleted?.Invoke(task.url);
                break;

            case AsyncTaskState.Failed:
                m_FileStream?.Dispose();
                onDownloadFailed?.Invoke(task.url, task.exception!);
                break;

            default: return;
        }
        task.asyncTaskState = AsyncTaskState.None;
        if (task == m_AsyncTask) Release();    // a callback may have started the next one
    }

    public void Release()
    {
        m_AsyncTask.Release();
        m_FileStream?.Dispose();
        m_FileStream = null;
    }
}
