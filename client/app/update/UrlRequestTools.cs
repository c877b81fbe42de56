using System.Collections;
using System.Net.Http;
using Engine;
using Q7B3;

namespace Utility;

public enum RequestError
{
    /// <summary>The address has no host, so there is no other way to it.</summary>
    DomainError = 0,
    AllRequestFailed = 1,
}

/// <summary>
/// Requests that go on to the fallback addresses of their host when the address itself fails. A request lives only while
/// its callbacks run. <c>urlAppend</c> is the path that a fallback address puts before the one asked for.
/// </summary>
public static class UrlRequestTools
{
    /// <summary>Without a new byte, so that a long list may take its time on a slow line. What blocks has to be whole by then.</summary>
    const int TimeLimitSeconds = 5;

    const int MostRedirects = 9;

    internal static WebRequest NewRequest(string method, string url) => new(method, url) { SilenceLimit = TimeLimitSeconds };

    public static IEnumerator Request(string url, Action<WebRequest>? onRequestSuccess, Action<RequestError>? onRequestFailed, string urlAppend) => new Attempts(url, urlAppend)
    {
        FirstFailed = "[UpdaterHelper] Request url failed. RequestUrl: {0}, Reason: {1}",
        FallbackFailed = "[UpdaterHelper] Request url failed. RequestUrl: {0}, Reason: {1}",
        Succeeded = onRequestSuccess,
        Failed = (error, _) => onRequestFailed?.Invoke(error),
    }.Run();

    /// <summary>Blocks until an address has answered. When all have failed, no callback comes.</summary>
    public static void RequestSync(string url, Action<WebRequest>? onRequestSuccess, Action<RequestError>? onRequestFailed, string urlAppend) =>
        Block(new Attempts(url, urlAppend)
        {
            FirstFailed = "[UpdaterHelper] Request url sync failed. RequestUrl: {0}, Reason: {1}",
            FallbackFailed = "[UpdaterHelper] Request url failed. RequestUrl: {0}, Reason: {1}",
            Make = address => new WebRequest("GET", address) { TimeLimit = TimeLimitSeconds },
            Succeeded = onRequestSuccess,
            Failed = (error, _) =>
            {
                if (error == RequestError.DomainError) onRequestFailed?.Invoke(error);
            },
        }.Run());

    /// <summary>Runs one of these requests to its end on the calling thread.</summary>
    internal static void Block(IEnumerator steps, CancellationToken stop = default)
    {
        using var ending = steps as IDisposable;
        while (steps.MoveNext())
        {
            stop.ThrowIfCancellationRequested();
            if (steps.Current is IEnumerator inner) Block(inner, stop);
            else ((Pause)steps.Current).Request.Wait(milliseconds: 16);
        }
    }

    /// <summary>A frame for a task; for a thread, at most as long as the request takes.</summary>
    sealed class Pause(WebRequest request) : IWait
    {
        readonly int _frame = Clock.Frame;

        internal WebRequest Request => request;

        public bool Done => Clock.Frame != _frame;
    }

    /// <param name="onDownload">Each frame, and once more at the end of each attempt.</param>
    /// <param name="saveTo">The file that takes the body.</param>
    /// <param name="sizeLimit">The body's most bytes.</param>
    public static IEnumerator DownloadFileRequest(string url, Action<WebRequest>? onDownload, Action? onStartDownload, Action<WebRequest>? onDownloadFinished,
        Action<RequestError>? onRequestFailed, string urlAppend, string? saveTo = null, long sizeLimit = WebRequest.UsualSizeLimit) => new Attempts(url, urlAppend)
        {
            FirstFailed = "Download failed, url: {0} error: {1}",
            FallbackFailed = "[UpdaterHelper] Request download url failed. RequestUrl: {0}, Reason: {1}",
            Make = address =>
            {
                onStartDownload?.Invoke();
                return new WebRequest("GET", address) { SilenceLimit = TimeLimitSeconds, SaveTo = saveTo, SizeLimit = sizeLimit };
            },
            Progress = onDownload,
            Succeeded = onDownloadFinished,
            Failed = (error, _) => onRequestFailed?.Invoke(error),
        }.Run();

    /// <param name="onRequestFailed">Gets the request that went to the address itself.</param>
    public static IEnumerator RequestHead(string url, Action<WebRequest>? onRequestSuccess, Action<RequestError, WebRequest>? onRequestFailed, string urlAppend) => new Attempts(url, urlAppend)
    {
        FirstFailed = "Request head, url: {0} error: {1}",
        FallbackFailed = "[UpdaterHelper] Request head failed. RequestUrl: {0}, Reason: {1}",
        Make = address => NewRequest("HEAD", address),
        Succeeded = onRequestSuccess,
        Failed = onRequestFailed,
    }.Run();

    /// <summary>One request after the other, until an address answers.</summary>
    sealed class Attempts(string url, string urlAppend)
    {
        /// <summary>Patterns for the address and the reason.</summary>
        internal required string FirstFailed, FallbackFailed;

        internal Func<string, WebRequest> Make = address => NewRequest("GET", address);
        internal Action<WebRequest>? Progress, Succeeded;
        internal Action<RequestError, WebRequest>? Failed;

        internal IEnumerator Run()
        {
            using WebRequest first = Make(url);
            yield return Finish(first);
            if (Ends(first, FirstFailed)) yield break;

            string? host = B3ConfigIpAddress.ParseUrlDomain(url);
            if (string.IsNullOrEmpty(host))
            {
                Failed?.Invoke(RequestError.DomainError, first);
                yield break;
            }
            foreach (string address in Fallbacks(url, host, urlAppend))
            {
                using WebRequest next = Make(address);
                yield return Finish(next);
                if (Ends(next, FallbackFailed)) yield break;
            }
            Failed?.Invoke(RequestError.AllRequestFailed, first);
        }

        IEnumerator Finish(WebRequest request)
        {
            EngineLog.Log("Start Request: " + request.Address);
            request.Send();
            while (!request.Done)
            {
                Progress?.Invoke(request);
                yield return new Pause(request);
            }
            Progress?.Invoke(request);
        }

        bool Ends(WebRequest request, string failed)
        {
            if (request.Error != "")
            {
                EngineLog.LogWarningFormat(failed, request.Address, request.Error);
                return false;
            }
            Succeeded?.Invoke(request);
            return true;
        }
    }

    /// <summary>They have no certificates, so they are asked without encryption. Whoever loads files from them checks the content.</summary>
    static IEnumerable<string> Fallbacks(string url, string host, string urlAppend)
    {
        foreach (string address in B3ConfigIpAddress.GetIpAddresses(host))
        {
            string fallback = url.Replace(host, address + urlAppend);
            yield return fallback.StartsWith("https", StringComparison.Ordinal) ? "http" + fallback["https".Length..] : fallback;
        }
    }

    /// <summary>Follows redirects to where a file really is. Blocks. Empty if the address can't be used.</summary>
    public static string RequestDestinationUrl(string url, string urlAppend)
    {
        string found = RequestDestinationUrl_Internal(url);
        string? host = B3ConfigIpAddress.ParseUrlDomain(url);
        if (found != "" || string.IsNullOrEmpty(host)) return found;

        foreach (string address in Fallbacks(url, host, urlAppend))
        {
            found = RequestDestinationUrl_Internal(address);
            if (found != "") break;
        }
        return found;
    }

    static string RequestDestinationUrl_Internal(string url)
    {
        if (url == "") return url;

        using var client = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false });
        for (int i = 0; i < MostRedirects; i++)
        {
            if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address)) return "";

            string? next;
            try
            {
                using var request = new HttpRequestMessage(HttpMethod.Head, address);
                using HttpResponseMessage response = client.Send(request);
                next = NextAddress(response);
            }
            catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
            {
                return url;
            }
            catch (NotSupportedException)    // neither http nor https
            {
                return "";
            }
            if (next == null) return url;

            if (next.Contains("://", StringComparison.Ordinal)) url = next;
            else if (Uri.TryCreate(address, next, out Uri? below)) url = below.AbsoluteUri;
            else return "";
        }
        return url;
    }

    static string? NextAddress(HttpResponseMessage response)
    {
        bool moved = (int)response.StatusCode is 301 or 302 or 303 or 307;
        return moved && response.Headers.Location?.OriginalString is { Length: > 0 } next ? next : null;
    }
}
