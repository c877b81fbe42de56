/*
 * Takes in analytics by three ways and keeps them in one remembered State. Collect decrypts the
 * records posted to the hosts, Attribute accepts queries with a valid signature, and NoteDevice
 * stores what a phone tells of itself over the game connection. Keep caps records and reports,
 * while devices have one entry for each role, replaced by the next note.
 */
using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>Where analytics go: the collector of records, the attribution service, and the game server's note of devices. Each keeps the newest.</summary>
public sealed class CollectorService : Service
{
    const string RecordKey = "kx47pqzm";
    const int MostKept = 500;

    static readonly string[] Hosts =
    [
        "collector.vantor.test", "collector-test.vantor.test", "collector-inner.vantor.test",
        "collector1.vantor.test", "collector2.vantor.test", "collector3.vantor.test", "collector4.vantor.test", "collector5.vantor.test",
    ];

    sealed class State
    {
        public string AttributionKey { get; set; } = RandomNumberGenerator.GetHexString(16);
        public List<string> Records { get; set; } = [];
        public List<string> Reports { get; set; } = [];
        public Dictionary<int, string[]> Devices { get; set; } = [];
    }

    State _state = null!;

    /// <summary>Each as its fields.</summary>
    public string[][] Records => Servers.Memory.Change(() => _state.Records.Select(record => record.Split('\t')).ToArray());

    /// <summary>The queries whose signature was right.</summary>
    public string[] Reports => Servers.Memory.Change(() => _state.Reports.ToArray());

    /// <summary>Network, system, model, IMEI, advertising id, screen and channel, by role.</summary>
    public Dictionary<int, string[]> Devices => _state.Devices;

    public string AttributionKey { get => _state.AttributionKey; set => _state.AttributionKey = value; }

    protected override void Start()
    {
        _state = Remember<State>("analytics");
        Tell("keys.attribution", AttributionKey);
        foreach (string host in Hosts) Web.On(host + "/", Collect);
        Web.On("/callback/log", Attribute);
        Game.Features.Add(53, NoteDevice);
        Game.Commands["records"] = new(": the last analytics records", (_, _) => string.Join('\n', _state.Records.TakeLast(5)).Replace('\t', '|'));
    }

    WebAnswer Collect(WebCall call)
    {
        // The array is complete before the loop starts, so an item that can't be decrypted throws
        // before anything of its batch is kept.
        string[] records = [.. call.Json.AsArray().Select(item => SharedDes.Decrypt((string)item!["body"]!, RecordKey))];
        foreach (string record in records) Keep(_state.Records, record);
        return WebAnswer.Empty(200);
    }

    WebAnswer Attribute(WebCall call)
    {
        Secret(AttributionKey);
        // The signature depends on this order: keys sorted by ordinal value, but "brand" last,
        // since false sorts before true. The query c=2&brand=x&a=1 is signed as the key,
        // "a1c2brandx", and the key again, hashed to lower-case hex.
        IEnumerable<string> keys = call.Query.Keys.Where(key => key != "signature").OrderBy(key => key == "brand").ThenBy(key => key, StringComparer.Ordinal);
        string signed = AttributionKey + string.Concat(keys.Select(key => key + call[key])) + AttributionKey;
        if (call["signature"] != Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signed)))) return WebAnswer.Empty(403);

        Keep(_state.Reports, call.QueryText);
        return WebAnswer.Text("ok");
    }

    static void Keep(List<string> kept, string item)
    {
        kept.Add(item);
        // Items come one at a time, so dropping one is enough: the 501st pushes out the oldest.
        if (kept.Count > MostKept) kept.RemoveAt(0);
    }

    void NoteDevice(Session session, PacketReader packet)
    {
        // The spread runs the seven reads at once and in order, so the array follows the packet's
        // layout. Other kinds of packet are ignored.
        if (packet.Integer(1) == 1) _state.Devices[session.Role] = [.. Enumerable.Range(0, 7).Select(_ => packet.LongText(1))];
    }
}
