using System.Collections.Concurrent;
using Engine;
using Wire;

namespace StandIns;

/// <summary>How a transfer has ended: the clip's address or file, or an error below 0.</summary>
public sealed class TransferResult(int type, int request, int error, string text)
{
    public int getType() => type;
    public int getRid() => request;
    public int getPerrCode() => error;
    public string getStr() => text;
}

/// <summary>Moves clips to and from the file service in the background. The game polls for the results; one with channels is told them too.</summary>
static class ClipTransfers
{
    const int Downloaded = 1, Uploaded = 2, Failed = -3;
    const int TimeLimit = 20, SizeLimit = 1 << 20;

    internal static ConcurrentQueue<TransferResult> Results { get; } = [];

    internal static void Upload(int request, string file, string server, string pathType, int user) => Run(Uploaded, request, async () =>
    {
        using var post = new WebRequest("POST", $"{AddressOf(server)}{pathType}?uid={user}") { Body = await File.ReadAllBytesAsync(file) };
        await Transfer(post);
        return WebPage.IsWeb(post.Text.Trim()) ? post.Text : throw new IOException("The answer is no address");
    });

    /// <summary>Without a scheme it is plain HTTP. So it is for the local servers, which have no certificates.</summary>
    static Uri AddressOf(string server)
    {
        var address = new UriBuilder(server.Contains("://") ? server : "http://" + server);     // else the host before its port passes for a scheme
        if (address.Host.EndsWith(".test", StringComparison.Ordinal)) address.Scheme = Uri.UriSchemeHttp;
        return address.Uri;
    }

    /// <summary>The address comes from another player, so it has no say in the file's name.</summary>
    internal static void Download(int request, string address, string folder) => Run(Downloaded, request, async () =>
    {
        if (!WebPage.IsWeb(address)) throw new IOException("The address is none of the web");

        using var get = new WebRequest("GET", address);
        await Transfer(get);
        string file = NewFile(folder);
        await File.WriteAllBytesAsync(file, get.Bytes);
        return file;
    });

    /// <summary>A name never used before: the game tells clips apart by their paths.</summary>
    internal static string NewFile(string folder) => Path.Combine(folder, Guid.NewGuid().ToString("N") + VoiceClip.Ending);

    static async Task Transfer(WebRequest request)
    {
        (request.TimeLimit, request.SizeLimit) = (TimeLimit, SizeLimit);
        request.Send();
        while (!request.Done) await Task.Delay(10);
        if (request.Error != "") throw new IOException(request.Error);
    }

    static void Run(int type, int request, Func<Task<string>> transfer) => Task.Run(async () =>
    {
        try
        {
            End(type, request, 0, await transfer());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or UriFormatException)
        {
            VoiceLog.Write($"transfer {request}: {error.Message}");
            End(type, request, Failed, "");
        }
    });

    static void End(int type, int rid, int errCode, string str)
    {
        Results.Enqueue(new TransferResult(type, rid, errCode, str));
        if (VoicePlugin.HasChannels) VoiceEvents.Tell("RequestStatusCB", new { type, rid, errCode, str });
    }
}
