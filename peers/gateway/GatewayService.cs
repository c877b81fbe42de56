/*
 * Admits clients to the game server through two lines. Start registers the web handlers for the
 * address file, access requests and reports. Admit issues a token, stores it in _tokens and tells
 * the ports of both lines; the game server asks TakesToken about the token that a client shows in
 * its hello. SetLine slows or cuts a line.
 */
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Peers;

/// <summary>The gateway: it gives out tokens and lines, and the game server greets nobody without such a token.</summary>
public sealed class GatewayService : Service
{
    public const string Host = "vgw.vantor.test";
    const int AllServers = 2;

    static readonly TimeSpan TokenLife = TimeSpan.FromDays(1);

    readonly Dictionary<string, DateTimeOffset> _tokens = [];

    public GatewayLine[] Lines { get; private set; } = [];

    /// <summary>The result code with which all requests are refused, or 0.</summary>
    public int Refusal { get; set; }

    /// <summary>May put another text in place of a token reply.</summary>
    public Func<string, string> Alter { get; set; } = reply => reply;

    /// <summary>What clients have told of their connections and routes.</summary>
    public System.Collections.Concurrent.ConcurrentQueue<JsonNode> Reports { get; } = new();

    protected override void Start()
    {
        Lines = [new(Game), new(Game)];
        // A check does not use the token up, so a client can show the same one again until a day
        // has passed.
        Game.TakesToken = token => _tokens.TryGetValue(token, out DateTimeOffset given) && Now - given < TokenLife;
        Web.On(Host + "/access", call => WebAnswer.Text(Alter(JsonSerializer.Serialize(Admit(call.Json)))));
        Web.On(Host + "/report", call =>
        {
            Reports.Enqueue(call.Json);
            return WebAnswer.Empty(204);
        });
        foreach (string files in (string[])["/vgw/*", "/test/vgw_*"])
            Web.On(files, call => WebAnswer.Text($"; {call.Path}\naccess=http://{Host}/access\nreport=http://{Host}/report\n"));
        Game.Commands["line"] = new("1|2 MILLISECONDS|down: slows a line of the gateway, or cuts it until it gets a delay again", SetLine);
    }

    internal override bool IsBusy => Array.Exists(Lines, line => line.IsBusy);

    protected internal override void Stop() => Array.ForEach(Lines, line => line.Dispose());

    object Admit(JsonNode request)
    {
        if (Refusal != 0) return new { result = Refusal };

        string token = Secret(RandomNumberGenerator.GetHexString(32));
        _tokens[token] = Now;
        // Serialising copies the request's nodes, which can't hang in two trees; a field that the
        // request lacks comes back as null.
        var reply = JsonSerializer.SerializeToNode(new { result = 0, bsid = request["bsid"], port = request["port"], proid = request["proid"], token })!;
        // With 2 the reply has raw_proxy, a string that itself holds JSON; another number or a
        // missing field gives servers as nested JSON.
        if ((int?)request["is_raw_proxy"] == AllServers)
            reply["raw_proxy"] = JsonSerializer.Serialize(new { local = Lines.Select(line => (object[])[$"127.0.0.1:{line.TcpPort}", line.Delay, 0, line.IsDown ? 1 : 0]) });
        else
            reply["servers"] = JsonSerializer.SerializeToNode(new[] { new { s = Lines.Select(line => new { normal = (object[])["127.0.0.1", line.TcpPort, line.UdpPort, 0] }) } });
        return reply;
    }

    string SetLine(Session session, string[] words)
    {
        if (words is not [var number and ("1" or "2"), var state] || !ushort.TryParse(state, out ushort delay) && state != "down") return "$line 1 200, or $line 1 down";

        GatewayLine line = Lines[number == "1" ? 0 : 1];
        (line.Delay, line.IsDown) = (delay, state == "down");
        return $"line {number}, port {line.TcpPort}: {state}";
    }
}
