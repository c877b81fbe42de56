using Engine;
using Newtonsoft.Json;

namespace VTPublic.GM;

/// <summary>The console's commands by group, and those that were used last.</summary>
public class GMDataMgr : Singleton<GMDataMgr>
{
    const string HistoryFile = "cmd.his";

    public static readonly int MAX_COUNT = 20;
    public static readonly string RECENT = "最近";

    static readonly PubLog m_Logger = new("gm");

    OrderedDictionary<string, OrderedDictionary<string, string>> cmdDict = [];
    readonly Dictionary<string, Action<string[]>> clientFuncDict = [];
    List<string> historyList = [];

    /// <summary>By group, the descriptions by command. A command has its "#" or "$", and may have arguments.</summary>
    public OrderedDictionary<string, OrderedDictionary<string, string>> CmdDict => cmdDict;

    /// <summary>By the first word behind "#".</summary>
    public Dictionary<string, Action<string[]>> ClientFuncDict => clientFuncDict;

    /// <summary>The latest first.</summary>
    public List<string> HistoryList => historyList;

    public override void Init()
    {
        LoadCommand();
        LoadCmdRecord();
    }

    public void LoadCommand()
    {
        TextAsset? asset = Bundle.BuiltIn.Load<TextAsset>("cmd");
        var table = Parse<OrderedDictionary<string, OrderedDictionary<string, string>>>(asset.Living()?.Text);
        if (table == null) m_Logger.Error("加载GM指令失败，不存在cmd.json");
        cmdDict = table ?? [];
    }

    public void LoadCmdRecord()
    {
        FileSystemManager files = FileSystemManager.Instance;
        List<string>? stored = files.FileExists(HistoryFile, ReadMode.CheckALL) ? Parse<List<string>>(files.ReadAllText(HistoryFile, ReadMode.CheckALL)) : null;
        historyList = [.. (stored ?? []).Where(cmd => !string.IsNullOrEmpty(cmd)).Distinct().Take(MAX_COUNT)];
    }

    static TValue? Parse<TValue>(string? json) where TValue : class
    {
        try { return JsonConvert.DeserializeObject<TValue>(json ?? ""); }
        catch (JsonException) { return null; }
    }

    /// <summary>What follows a name behind one of these is a password, which is not stored.</summary>
    public HashSet<string> CommandsWithPassword { get; } = [];

    public void SaveCmdRecord() => FileSystemManager.Instance.WriteAllText(HistoryFile, JsonConvert.SerializeObject(historyList.Select(WithoutPassword).Distinct()));

    string WithoutPassword(string cmd) => cmd.Split(' ') is [var command, var name, _, ..] && CommandsWithPassword.Contains(command) ? $"{command} {name}" : cmd;

    public void RecordCmd(string cmd)
    {
        historyList.Remove(cmd);
        historyList.Insert(0, cmd);
        if (historyList.Count > MAX_COUNT) historyList.RemoveAt(MAX_COUNT);
    }

    public List<string> GetCmdGroup() => [RECENT, .. cmdDict.Keys];

    IEnumerable<KeyValuePair<string, string>> AllCommands => cmdDict.Values.SelectMany(group => group);

    /// <summary>Those whose command or description holds the text.</summary>
    public OrderedDictionary<string, string> GetSearchCmd(string text) => new(AllCommands
        .Where(entry => entry.Key.Contains(text, StringComparison.Ordinal) || entry.Value.Contains(text, StringComparison.Ordinal))
        .DistinctBy(entry => entry.Key));

    public string GetCmdDesc(string cmd) => AllCommands.FirstOrDefault(entry => entry.Key == cmd).Value ?? "";

    /// <summary>The first handler of a name stays.</summary>
    /// <param name="cmd">With or without "#"; arguments behind the name show how it is used.</param>
    public void AddClientTestCmd(string groupName, string cmd, string desc, Action<string[]> func)
    {
        if (!cmd.StartsWith('#')) cmd = "#" + cmd;

        cmdDict.TryAdd(groupName, []);
        cmdDict[groupName].TryAdd(cmd, desc);
        clientFuncDict.TryAdd(cmd[1..].Split(' ')[0], func);
    }
}
