using System.Text;
using System.Text.Json;

namespace Peers;

/// <summary>Publishes changes of the word lists, each as the next version of its type, and brings clients up to date.</summary>
public sealed class WordService : Service
{
    public const int OldMode = 1, NewMode = 2;
    const byte SubId = 97, Chunk = 1, AskVersions = 2, TellMode = 3;
    const int PostedVersions = 1, AskedMode = 2, VersionsInChunk = 5;

    /// <param name="Kind">"word", "blackchat" or "name".</param>
    public sealed record Change(string Kind, string Word, int Level = 1, bool Removes = false);

    sealed class State
    {
        public int Mode = NewMode;

        /// <summary>By type: what each version after the packaged one changes.</summary>
        public Dictionary<string, List<Change>> Changes = [];
    }

    /// <summary>As in the "_init" files of content/packages.</summary>
    static readonly Dictionary<string, int> Packaged = new() { ["pub_common"] = 12, ["pub_cn"] = 7, ["pub_tw"] = 5, ["pub_shenhe"] = 1 };

    State _state = null!;

    /// <summary>The types that each client has posted last.</summary>
    readonly Dictionary<Session, string[]> _listeners = [];

    protected override void Start()
    {
        _state = Remember<State>("words");
        Game.Features.Add(SubId, OnPacket);
        Game.Entered += session => session.Send(PacketWriter.Public(SubId, AskVersions));     // it may have missed some while its line was down
        Game.Left += session => _listeners.Remove(session);
        Game.Commands["ban"] = new("word|blackchat|name TEXT [LEVEL]: masks a word, blocks a line or forbids a name; & joins parts", (session, words) => Command(session, words, removes: false));
        Game.Commands["unban"] = new("word|blackchat|name TEXT: takes it off its list", (session, words) => Command(session, words, removes: true));
        Game.Commands["wordmode"] = new("1|2: plain word lists, or those with levels", (_, words) =>
        {
            if (words is not ["1" or "2"]) return "1 or 2";

            SetMode(words[0] == "1" ? OldMode : NewMode);
            return $"mode {words[0]}";
        });
    }

    string Command(Session session, string[] words, bool removes)
    {
        int level = 1;
        if (words is not ["word" or "blackchat" or "name", _, ..] || (words.Length > 2 && !int.TryParse(words[2], out level))) return "word, blackchat or name, then the text";

        string type = _listeners.GetValueOrDefault(session)?.LastOrDefault() ?? "pub_cn";
        return $"{type} has version {Publish(type, new Change(words[0], Normal(words[1]), level, removes))}";
    }

    static readonly Dictionary<char, char> _simplified = ReadForms();

    static Dictionary<char, char> ReadForms()
    {
        using var table = new StreamReader(typeof(WordService).Assembly.GetManifestResourceStream("simplified.txt")!);
        return table.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).ToDictionary(line => line[0], line => line[1]);
    }

    /// <summary>Clients compare texts in lower case, half width and simplified characters.</summary>
    static string Normal(string word) => string.Concat(word.Normalize(NormalizationForm.FormKC).ToLowerInvariant().Select(c => _simplified.GetValueOrDefault(c, c)));

    /// <param name="push">Otherwise clients learn of it when they next post their versions.</param>
    /// <returns>The version that it makes.</returns>
    public int Publish(string type, Change change, bool push = true) => Servers.Memory.Change(() =>
    {
        _state.Changes.TryAdd(type, []);
        _state.Changes[type].Add(change);
        foreach ((Session session, string[] types) in _listeners)
            if (push && types.Contains(type)) Send(session, type, [Latest(type)]);
        return Latest(type);
    });

    int Latest(string type) => Packaged[type] + (_state.Changes.GetValueOrDefault(type)?.Count ?? 0);

    public void SetMode(int mode) => Servers.Memory.Change(() =>
    {
        _state.Mode = mode;
        foreach (Session session in _listeners.Keys) SendMode(session);
    });

    void SendMode(Session session) => session.Send(PacketWriter.Public(SubId, TellMode).Integer(_state.Mode, 1));

    void OnPacket(Session session, PacketReader packet)
    {
        switch (packet.Integer(1))
        {
            case PostedVersions: Answer(session, JsonSerializer.Deserialize<Dictionary<string, int>>(packet.LongText(2)) ?? []); break;
            case AskedMode:
                _listeners.TryAdd(session, []);
                SendMode(session);
                break;
        }
    }

    void Answer(Session session, Dictionary<string, int> held)
    {
        string[] types = _listeners[session] = [.. held.Keys.Where(Packaged.ContainsKey)];
        var chunks = types.SelectMany(type => Enumerable.Range(Packaged[type] + 1, Latest(type) - Packaged[type]).Where(version => version > held[type])
            .Chunk(VersionsInChunk).Select(versions => (type, versions))).ToList();
        for (int i = 0; i < chunks.Count; i++) Send(session, chunks[i].type, chunks[i].versions, last: i == chunks.Count - 1);
    }

    /// <summary>One chunk, with any of the published versions in any order.</summary>
    public void Send(Session session, string type, int[] versions, bool last = true)
    {
        var contents = versions.ToDictionary(version => version, version => Content(_state.Changes[type][version - Packaged[type] - 1]));
        SendText(session, JsonSerializer.Serialize(new Dictionary<string, object> { [type] = contents }), last);
    }

    /// <summary>One chunk, whatever it holds.</summary>
    public static void SendText(Session session, string json, bool last = true) => session.Send(PacketWriter.Public(SubId, Chunk).Integer(last ? 1 : 0, 1).LongText(json, 4));

    Dictionary<string, object> Content(Change change)
    {
        string[] words = [change.Word];
        object entries = _state.Mode == NewMode ? new Dictionary<int, string[]> { [change.Level] = words } : words;
        return new() { [change.Kind] = new { add = change.Removes ? null : entries, del = change.Removes ? entries : null } };
    }
}
