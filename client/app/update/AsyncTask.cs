using System.Net.Http;
using System.Text;

namespace Q7B3;

public enum AsyncTaskState { None = 0, Prepare = 1, DownLoading = 2, Failed = 3, Complete = 4 }

/// <summary>How far one download is. Its transfer writes here, the main thread reads.</summary>
public class AsyncTask(int bufferSize)
{
    public string url = "";
    public bool isText;
    public long receivedBytes;
    public long totalBytes;
    public int bufferSize = bufferSize;
    public StringBuilder requestData = new();
    public byte[] bufferRead = new byte[bufferSize];
    public HttpRequestMessage? httpWebRequest;
    public HttpResponseMessage? httpWebResponse;
    public Stream? responseStream;
    public volatile AsyncTaskState asyncTaskState;
    public Exception? exception;
    public float idleTime;
    public int retryTime;

    readonly CancellationTokenSource _aborted = new();

    internal CancellationToken Aborted => _aborted.Token;

    public void Release()
    {
        _aborted.Cancel();
        responseStream?.Dispose();
        responseStream = null;
        httpWebRequest?.Dispose();
        httpWebRequest = null;
        httpWebResponse?.Dispose();
        httpWebResponse = null;
    }
}
