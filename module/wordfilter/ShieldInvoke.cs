/*
 * Passes static calls on to the chat and name checkers that Words holds, to the settings in Config
 * and to the managers that bring word lists from the server. It keeps no state of its own, so its
 * callers share the same checkers and settings as the rest of the client.
 */
using Q7B3;
using VTPublic.WordsCheck;

namespace VTHFPublic.WordsCheck;

/// <summary>The game's word filter, as the client calls it by name.</summary>
public static class ShieldInvoke
{
    public static void NameCheckInit(string whiteFile) => Words.Names.Init(whiteFile);
    public static void ChatCheckInit(bool langShield, string whiteFile) => Words.Chat.InitChannel(langShield, whiteFile, "");
    public static void Refresh() => ShieldInfo.Instance.OnTmpShieldChanged();

    public static bool IsNameValid(string name) => Words.Names.IsNameValid(name);
    public static void SetNameLengthRange(int min, int max) => Words.Names.SetNameLengthRange(min, max);
    /// <summary>
    /// The cast checks nothing: a result without a member in NAME_ERROR comes out as a bare number,
    /// so the two have to stay in step.
    /// </summary>
    public static NAME_ERROR NormaNameCheck(string name) => (NAME_ERROR)Words.Names.NormaNameCheck(name, false);
    public static string ShieldWord(string text, string protect) => Words.Chat.ShieldWord(text, protect);
    public static bool IsSentenceShield(string text, bool serialNumbers, string protect) => Words.Chat.IsSentenceShield(text, serialNumbers, protect);
    public static bool IsShield(string text, bool serialNumbers, string protect, bool show) => Words.Chat.IsShield(text, serialNumbers, protect, show);

    public static void SetWordsShieldWhiteName(string file) => Config.WordsShieldWhiteName = file;
    public static void SetSentenceShiedWhiteName(string file) => Config.SentenceShiedWhiteName = file;
    public static bool GetIsWordCheck() => Config.IsWordCheck;
    public static void SetIsWordCheck(bool wholeWords) => Config.IsWordCheck = wholeWords;

    public static void InitUpdate() => CServerPbzTaskMgr.Instance.InitUpdate();

    public static void UnInit()
    {
        CServerPbzTaskMgr.Instance.StopPostVersionsTimer();
        CServerPbzTaskMgr.Instance.SetInit(false);
    }

    /// <summary>
    /// Assigns rather than adds, so a second caller replaces the first. Words.OnMode runs it, after
    /// InitUpdate; the task manager's own callback slot is taken by Words.Start.
    /// </summary>
    public static void SetInitCallBack(Action call) => Words.Restarted = call;
    /// <summary>
    /// Held in one slot as well. Words.Start hands over a lambda that reads the slot only when it
    /// runs, so this may be set before or after Start.
    /// </summary>
    public static void SetUnInitCallBack(Action call) => Words.Stopping = call;
    public static void C2GSShieldMode() => Words.AskMode();
    public static void UpdateServerPbzTmpData(string type, Dictionary<string, object> chunk) => CSaveShieldTmpDataMgr.UpdateServerPbzTmpData(type, chunk);
    public static void DoServerTmpPbzTask() => CServerPbzTaskMgr.Instance.DoServerTmpPbzTask();
    public static void ClearPbzTmp() => CUpdateTool.ClearPbzTmp();
}
