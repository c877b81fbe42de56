using System.Globalization;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>
/// What can go wrong with an answer. "status503" and the like answer with that status. The service does its work only for those that
/// ask for the body.
/// </summary>
static class BadAnswer
{
    const string Status = "status";

    static readonly Dictionary<string, Func<HttpContext, string, Func<byte[]>, Task>> Known = new()
    {
        ["down"] = (context, _, _) => Abort(context),
        ["lost"] = (context, _, body) =>    // the work is done, but the client never learns of it
        {
            body();
            return Abort(context);
        },
        ["silent"] = (context, _, _) => Task.Delay(Timeout.Infinite, context.RequestAborted),
        ["html"] = (context, _, _) => Send(context, "<html><body>Please sign in to use this network.</body></html>"u8.ToArray()),
        ["moved"] = (context, path, _) =>
        {
            context.Response.Redirect(path);
            return Task.CompletedTask;
        },
        ["signin"] = (context, _, _) =>     // a network that wants its users to sign in first
        {
            context.Response.Redirect("http://wifi.test/signin");
            return Task.CompletedTask;
        },
        ["whole"] = (context, _, body) => Send(context, body()),    // whatever part was asked for
        ["wrong"] = (context, _, body) => Send(context, Array.ConvertAll(body(), value => (byte)~value)),
        ["cut"] = async (context, _, work) =>
        {
            byte[] body = work();
            context.Response.ContentLength = body.Length;
            await context.Response.Body.WriteAsync(body.AsMemory(0, body.Length / 2));
            context.Abort();
        },
        ["huge"] = (context, _, _) =>    // more than any disk has room for
        {
            context.Response.ContentLength = long.MaxValue;
            return Task.CompletedTask;
        },
        ["slow"] = async (context, _, work) =>
        {
            byte[] body = work();
            context.Response.ContentLength = body.Length;
            foreach (byte[] piece in body.Chunk(body.Length / 20 + 1))
            {
                await context.Response.Body.WriteAsync(piece);
                await Task.Delay(500);
            }
        },
        ["endless"] = async (context, _, _) =>
        {
            byte[] piece = new byte[1 << 16];
            while (!context.RequestAborted.IsCancellationRequested) await context.Response.Body.WriteAsync(piece);
        },
    };

    internal static bool Has(string name) => Known.ContainsKey(name) || StatusOf(name) > 0;

    static int StatusOf(string name) =>
        name.StartsWith(Status, StringComparison.Ordinal) && int.TryParse(name[Status.Length..], NumberStyles.None, CultureInfo.InvariantCulture, out int status) ? status : 0;

    internal static Task Send(string name, HttpContext context, string path, Func<byte[]> body)
    {
        if (Known.TryGetValue(name, out var send)) return send(context, path, body);

        context.Response.StatusCode = StatusOf(name);
        return Task.CompletedTask;
    }

    static Task Abort(HttpContext context)
    {
        context.Abort();
        return Task.CompletedTask;
    }

    static Task Send(HttpContext context, byte[] body)
    {
        context.Response.ContentLength = body.Length;
        return context.Response.Body.WriteAsync(body).AsTask();
    }
}
