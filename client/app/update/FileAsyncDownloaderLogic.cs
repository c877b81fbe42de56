using System.Net.Http;

namespace Q7B3;

/// <summary>One download into a file, which goes on where an earlier one stopped. It runs beside the main thread, which only reads.</summary>
/// <param name="bufferSize">Bytes for each read.</param>
/// <param name="timeout">Milliseconds for the answer and for each read.</param>
public class FileAsyncDownloaderLogic(string url, string savePath, int bufferSize, int timeout) : IDisposable
{
    readonly CancellationTokenSource _stopped = new();
    Task? _worker;

    long _totalSize, _downloadedSize;
    volatile bool _isDone;

    public long totalSize => Volatile.Read(ref _totalSize);
    public long downloadedSize => Volatile.Read(ref _downloadedSize);

    /// <summary>The file is closed, and there will be no other exception.</summary>
    public bool isDone => _isDone;
    public Exception? downloadException { get; private set; }

    public void StartDownload()
    {
        if (File.Exists(savePath)) _downloadedSize = new FileInfo(savePath).Length;
        _worker = Task.Run(DownloadBreakPointFileAsync);
    }

    async Task DownloadBreakPointFileAsync()
    {
        try
        {
            await Transfer();
        }
        catch (Exception error)    // somebody waits to hear of it, whatever it was
        {
            downloadException = error;
        }
        _isDone = true;
    }

    async Task Transfer()
    {
        await using var file = new FileStream(savePath, FileMode.OpenOrCreate, FileAccess.Write);
        file.Seek(0, SeekOrigin.End);

        using var stop = CancellationTokenSource.CreateLinkedTokenSource(_stopped.Token);
        stop.CancelAfter(timeout);
        using HttpRequestMessage request = ResumedDownload.RequestFor(url, file.Length);
        using HttpResponseMessage? response = await ResumedDownload.Send(request, file, stop.Token);
        if (response == null) return;

        Volatile.Write(ref _downloadedSize, file.Length);
        Volatile.Write(ref _totalSize, file.Length + response.Content.Headers.ContentLength!.Value);
        await ResumedDownload.Receive(await response.Content.ReadAsStreamAsync(stop.Token), new byte[bufferSize], bytes =>
        {
            file.Write(bytes);
            Volatile.Write(ref _downloadedSize, downloadedSize + bytes.Length);
        }, stop, timeout);
    }

    /// <summary>Returns when the file is closed, so that the next download can open it.</summary>
    public void Dispose()
    {
        _stopped.Cancel();
        _worker?.Wait();
    }
}
