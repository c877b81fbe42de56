using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// A request to the gateway's service. Its addresses are "access" and "report": lines "name=address" of the file "conf",
/// then members of "conf_data". The first that answers is enough.
/// </summary>
sealed class GatewayAccess(JsonObject param)
{
    public const int NoAnswer = 4, BadReply = 7, BadParameters = 10;
    const int LargestReply = 1 << 16;

    /// <returns>Null if the text is no JSON object.</returns>
    public static JsonObject? Read(string json)
    {
        try
        {
            return JsonNode.Parse(json, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static int? Number(JsonNode? value) => int.TryParse($"{value}", out int number) ? number : null;

    /// <summary>Blocks until the service has answered.</summary>
    public (int Code, string Reply) AskToken()
    {
        string[] addresses = AddressesOf("access");
        int code = BadParameters;
        var question = (JsonObject)param.DeepClone();
        question.Remove("conf");    // a path on this device is none of the service's business
        foreach (string address in addresses)
        {
            using WebRequest request = Post(address, Encoding.UTF8.GetBytes(question.ToJsonString()), addresses.Length);
            if (request.Error == "" && Number(Read(request.Text)?["result"]) is { } result) return (result, result == 0 ? request.Text : "");

            code = request.Error != "" ? NoAnswer : BadReply;
        }
        return (code, "");
    }

    /// <summary>Blocks too.</summary>
    /// <returns>Empty, or what went wrong.</returns>
    public string Report(byte[] report)
    {
        string[] addresses = AddressesOf("report");
        string error = "no address";
        foreach (string address in addresses)
        {
            using WebRequest request = Post(address, report, addresses.Length);
            error = request.Error;
            if (error == "") break;
        }
        return error;
    }

    /// <param name="tries">They share the time that the caller gives.</param>
    WebRequest Post(string address, byte[] json, int tries)
    {
        var request = new WebRequest("POST", address)
        {
            Body = json,
            TimeLimit = Math.Clamp((Number(param["timeout"]) ?? 5000) / 1000 / tries, 1, 60),
            SizeLimit = LargestReply,
        };
        request.SetHeader("Content-Type", "application/json");
        request.Send();
        request.Wait(Timeout.Infinite);
        return request;
    }

    /// <summary>The file may be old, and its service gone.</summary>
    string[] AddressesOf(string name) => [.. ReadConfiguration().Select(line => line.Split('=', 2, StringSplitOptions.TrimEntries))
        .Where(entry => entry.Length == 2 && entry[0] == name).Select(entry => entry[1])
        .Append($"{(param["conf_data"] as JsonObject)?[name]}").Where(WebPage.IsWeb).Distinct()];

    /// <summary>A last line without its end may have been cut off, and does not count.</summary>
    string[] ReadConfiguration()
    {
        try
        {
            return File.ReadAllText($"{param["conf"]}").Split('\n')[..^1];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return [];
        }
    }

    /// <summary>Those of a token reply; damaged ones are left out.</summary>
    public static GatewayLine[] LinesOf(string reply) => Lines(Items(Read(reply), "servers").SelectMany(server => Items(server, "s"))
        .Select(entry => Items(entry, "normal").ToArray()).Where(line => line.Length >= 4).Select(line => ($"{line[0]}", $"{line[1]}", $"{line[2]}")));

    /// <summary>Those of all servers, which have no UDP port.</summary>
    public static GatewayLine[] LinesOf(JsonObject groups) => Lines(groups.SelectMany(group => Items(groups, group.Key)).OfType<JsonArray>()
        .Select(entry => $"{entry.FirstOrDefault()}".Split(':')).Where(address => address.Length == 2).Select(address => (address[0], address[1], "0")));

    static GatewayLine[] Lines(IEnumerable<(string Host, string Tcp, string Udp)> named)
    {
        const int MostLines = 16;

        return [.. named.Select(line => Uri.CheckHostName(line.Host) != UriHostNameType.Unknown && ushort.TryParse(line.Tcp, out ushort tcp) && ushort.TryParse(line.Udp, out ushort udp)
            ? new GatewayLine(line.Host, tcp, udp) : null).OfType<GatewayLine>().Take(MostLines)];
    }

    static JsonArray Items(JsonNode? owner, string name) => (owner as JsonObject)?[name] as JsonArray ?? [];
}
