using Microsoft.AspNetCore.Http.Extensions;

namespace Peers;

/// <summary>A web server for nothing but a folder of patches.</summary>
public sealed class PatchServer : IDisposable
{
    readonly WebServer _web;

    public PatchServer(string folder)
    {
        var patches = new PatchFolder(folder);
        _web = new WebServer(context =>
        {
            Asked?.Invoke($"{context.Request.Method} {context.Request.GetEncodedPathAndQuery()}");
            return patches.Answer(context, Spoil?.Invoke(context.Request.Path.Value!));
        });
    }

    public string Address => _web.Address;

    /// <summary>Gets each request as "GET /7/patch.txt", before it is answered, on any thread.</summary>
    public event Action<string>? Asked;

    /// <summary>Gets a path, and names the bad answer for it or null.</summary>
    public Func<string, string?>? Spoil { get; set; }

    public void Dispose() => _web.Dispose();
}
