/*
 * Puts an interface between the web API and the request component, so that callers reach the
 * sender through one replaceable property. Both overloads pass their arguments on unchanged and
 * add only the resend limit.
 */
using Engine;

namespace VTPublic.YhSdk;

/// <summary>Runs the web requests. The callback gets the empty text if no address answers.</summary>
public interface IAsyncRequestStringWrapper
{
    void Request(string[] urls, string[] backupUrls, HttpMethod method, WebForm? query, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect);
    void Request(string[] urls, string[] backupUrls, HttpMethod method, Dictionary<string, string>? formData, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect);
}

public class AsyncRequestStringWrapper : IAsyncRequestStringWrapper
{
    /// <summary>
    /// Passed along even when enableReconnect is false; the flag travels beside it.
    /// </summary>
    const int Resends = 5;

    public void Request(string[] urls, string[] backupUrls, HttpMethod method, WebForm? query, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect) =>
        AsyncRequestString.Request(urls, backupUrls, method, query, callback, timeOut, enableReconnect, Resends);

    public void Request(string[] urls, string[] backupUrls, HttpMethod method, Dictionary<string, string>? formData, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect) =>
        AsyncRequestString.Request(urls, backupUrls, method, formData, callback, timeOut, enableReconnect, Resends);
}

public static class YHEngineUtility
{
    /// <summary>
    /// Made at the first read and kept from then on. Another implementation can be set at any time,
    /// and setting null makes the next read create the standard one again.
    /// </summary>
    public static IAsyncRequestStringWrapper AsyncRequestStringWrapper { get => field ??= new AsyncRequestStringWrapper(); set; }
}
