using Engine;
using VTPublic.WordsCheck;

namespace Q7B3;

/// <summary>The game's word filter: its checkers, which the server keeps up to date.</summary>
public static class Words
{
    const string LastMode = "WordListsHaveLevels";

    public static ChatCheck Chat { get; } = new();
    public static NameCheck Names { get; } = new();

    /// <summary>Run when the server has told the mode: before the lists are dropped, and when the update is under way again.</summary>
    internal static Action? Stopping, Restarted;

    /// <summary>Needs the packages, so it comes after their update. The cache of the mode that held last is the one worth loading.</summary>
    internal static void Start()
    {
        Config.IsUseNewUpdate = Preferences.GetInt(LastMode) == 1;
        Chat.InitChannel(false, "", "");
        Config.NameShiedWhiteName = "name_white.txt";
        Names.Init("");

        CServerPbzTaskMgr update = CServerPbzTaskMgr.Instance;
        update.SetUnInitCallBack(() => Stopping?.Invoke());
        update.SetInitCallBack(OnMode);
        update.InitUpdate();
    }

    /// <summary>Each server has its own mode, and the reviewers' one its own lists.</summary>
    internal static void AskMode() => NetShield.Instance.C2GSShieldMode();

    static void OnMode()
    {
        Preferences.Set(LastMode, Config.IsUseNewUpdate ? 1 : 0);
        CServerPbzTaskMgr.Instance.InitUpdate();
        Restarted?.Invoke();
    }

    /// <summary>A line as others may read it. Null if it must not be sent at all, which the player has been told then.</summary>
    /// <param name="group">Many will read it, so long numbers count as advertising.</param>
    public static string? Vet(string line, bool group)
    {
        if (!Chat.IsSentenceShield(line, group, "")) return Chat.ShieldWord(line, "");

        Toast.Show("有敏感词汇，请修改后再提交");
        return null;
    }
}
