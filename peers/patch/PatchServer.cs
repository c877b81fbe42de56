/*
 * Answers web requests with the files of one folder, with a fixed reply for /zone, and with 404
 * for the rest.
 */
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>Serves a folder of published patches.</summary>
public sealed class PatchServer : IPeer
{
    readonly string _folder;
    readonly WebServer _web;

    public PatchServer(string folder)
    {
        _folder = Path.GetFullPath(folder);
        _web = new WebServer(Answer);
    }

    public IReadOnlyDictionary<string, string> Addresses => new Dictionary<string, string> { ["zoneProbe"] = $"{_web.Address}/zone" };

    Task Answer(HttpContext context)
    {
        if (context.Request.Path == "/zone") return context.Response.WriteAsync("""{"ip":"127.0.0.1","view":"公网"}""");

        // The request's path starts with a slash, so it is appended as text. GetFullPath resolves
        // each ".." in it, and the slash in the test below keeps /srv/patches2 from matching a
        // folder /srv/patches.
        string file = Path.GetFullPath(_folder + context.Request.Path);
        if (file.StartsWith(_folder + '/', StringComparison.Ordinal) && File.Exists(file)) return context.Response.SendFileAsync(file);

        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    public void Dispose() => _web.Dispose();
}
