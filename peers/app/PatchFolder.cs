using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>
/// Serves a folder of published patches, and whatever else lies in it, such as a client package. The name of a
/// <see cref="BadAnswer"/> in front of a path, as in /slow/7/patch.txt, shows how the game takes it.
/// </summary>
public sealed class PatchFolder(string folder)
{
    readonly string _folder = Path.GetFullPath(folder);

    /// <param name="bad">The name of a bad answer, or null.</param>
    internal async Task Answer(HttpContext context, string? bad)
    {
        string path = context.Request.Path.Value!;
        if (bad == null && path.Split('/', 3) is [_, var first, var rest] && BadAnswer.Has(first)) (bad, path) = (first, "/" + rest);

        byte[]? body = path == "/" + Patches.Descriptor ? Encoding.UTF8.GetBytes(Patches.ReadOffer(_folder, $"http://{context.Request.Host}")) : Find(path);
        if (bad != null) await BadAnswer.Send(bad, context, path, () => body ?? []);
        else if (body != null) await Send(context, body);
        else context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    byte[]? Find(string path)
    {
        if (path == "/zone") return """{"ip":"127.0.0.1","view":"公网"}"""u8.ToArray();

        string file = Path.GetFullPath(_folder + path);
        if (!file.StartsWith(_folder + '/', StringComparison.Ordinal)) return null;
        if (File.Exists(file)) return File.ReadAllBytes(file);

        // The game checks a client package against this.
        string package = Path.ChangeExtension(file, null);
        return file.EndsWith(".md5", StringComparison.Ordinal) && File.Exists(package) ? Encoding.ASCII.GetBytes(Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(package)))) : null;
    }

    /// <summary>Sends the body, or what the client still lacks of it.</summary>
    static async Task Send(HttpContext context, byte[] body)
    {
        HttpResponse response = context.Response;
        long from = RangeHeaderValue.TryParse(context.Request.Headers.Range, out RangeHeaderValue? range) ? range.Ranges.First().From ?? 0 : 0;
        if (range != null)
        {
            bool complete = from >= body.Length;
            response.StatusCode = complete ? StatusCodes.Status416RangeNotSatisfiable : StatusCodes.Status206PartialContent;
            response.Headers.ContentRange = complete ? $"bytes */{body.Length}" : $"bytes {from}-{body.Length - 1}/{body.Length}";
            if (complete) return;
        }
        response.ContentLength = body.Length - from;
        if (context.Request.Method != "HEAD") await response.Body.WriteAsync(body.AsMemory((int)from));
    }
}
