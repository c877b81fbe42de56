using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>
/// The one web server of all services. It stands for every host, since the game's settings make it their proxy. A place is a path,
/// with or without a host in front: "/v3/ip", "reports.badminton.test/". One that ends in "*" takes all that begins so.
/// </summary>
public sealed class WebSite : IDisposable
{
    delegate Task Handler(HttpContext context, WebCall call, string? bad);

    readonly Memory _memory;
    readonly WebServer _server;
    readonly Dictionary<string, Handler> _places = [];

    internal WebSite(Memory memory)
    {
        _memory = memory;
        _server = new WebServer(Answer);
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address => _server.Address;

    /// <summary>Gets each request before it is answered, on any thread.</summary>
    public event Action<WebCall>? Asked;

    /// <summary>Names the <see cref="BadAnswer"/> for a request, or null.</summary>
    public Func<WebCall, string?>? Spoil { get; set; }

    /// <param name="answer">Runs under the servers' lock.</param>
    public void On(string place, Func<WebCall, WebAnswer> answer) => _places.Add(place, (context, call, bad) =>
        bad == null ? Send(context.Response, Work(answer, call)) : BadAnswer.Send(bad, context, call.Path, () => Work(answer, call).Body));

    /// <summary>For answers that take their time or come in parts.</summary>
    /// <param name="answer">Runs without the lock, and gets the name of the bad answer that it shall give, or null.</param>
    public void Stream(string place, Func<HttpContext, string?, Task> answer) => _places.Add(place, (context, _, bad) => answer(context, bad));

    async Task Answer(HttpContext context)
    {
        WebCall call = await WebCall.Read(context.Request);
        Asked?.Invoke(call);
        if ((Find(call.Host + call.Path) ?? Find(call.Path)) is { } handler) await handler(context, call, Spoil?.Invoke(call));
        else context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    Handler? Find(string asked) => _places.GetValueOrDefault(asked) ?? _places
        .Where(place => place.Key is [.. var start, '*'] && asked.StartsWith(start, StringComparison.Ordinal))
        .OrderByDescending(place => place.Key.Length).FirstOrDefault().Value;

    WebAnswer Work(Func<WebCall, WebAnswer> answer, WebCall call)
    {
        try
        {
            return _memory.Change(() => answer(call));
        }
        catch (Exception error)
        {
            // whatever a client sends, it must cost no more than its own request
            Console.WriteLine($"web: {call.Host}{call.Path} is refused: {error.GetType().Name}: {error.Message}");
            return WebAnswer.Empty(StatusCodes.Status400BadRequest);
        }
    }

    static async Task Send(HttpResponse response, WebAnswer answer)
    {
        (response.StatusCode, response.ContentType, response.ContentLength) = (answer.Status, answer.Type, answer.Body.Length);
        response.Headers.Location = answer.Location;
        if (response.HttpContext.Request.Method != "HEAD") await response.Body.WriteAsync(answer.Body);
    }

    public void Dispose() => _server.Dispose();
}
