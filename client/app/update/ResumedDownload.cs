using System.Net.Http;
using System.Net.Http.Headers;

namespace Q7B3;

/// <summary>Asks for what a file still lacks, so that a download that broke off goes on.</summary>
static class ResumedDownload
{
    static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    internal static HttpRequestMessage RequestFor(string url, long from) => new(HttpMethod.Get, url) { Headers = { Range = new RangeHeaderValue(from, null) } };

    /// <summary>The file then ends where the body begins. Null if it is complete.</summary>
    /// <exception cref="HttpRequestException">The server refuses, or does not tell how much is to come.</exception>
    internal static async Task<HttpResponseMessage?> Send(HttpRequestMessage request, FileStream file, CancellationToken stop)
    {
        HttpResponseMessage response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop).ConfigureAwait(false);
        int status = (int)response.StatusCode;
        if (status is 200 or 206 && response.Content.Headers.ContentLength != null)
        {
            if (status == 200) file.SetLength(0);    // the whole comes, whatever was asked for
            return response;
        }
        response.Dispose();
        return status == 416 ? null : throw new HttpRequestException($"{request.RequestUri} answers {status} and no length", null, response.StatusCode);
    }

    internal static async Task<HttpResponseMessage> SendForText(HttpRequestMessage request, CancellationToken stop) =>
        (await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop).ConfigureAwait(false)).EnsureSuccessStatusCode();

    internal delegate void Taker(ReadOnlySpan<byte> bytes);

    /// <summary>Ends with the body. One that breaks off throws.</summary>
    /// <param name="timeout">Milliseconds for each read.</param>
    internal static async Task Receive(Stream body, byte[] buffer, Taker take, CancellationTokenSource stop, int timeout)
    {
        while (true)
        {
            stop.CancelAfter(timeout);
            int count = await body.ReadAsync(buffer, stop.Token).ConfigureAwait(false);
            if (count == 0) return;

            take(buffer.AsSpan(0, count));
        }
    }
}
