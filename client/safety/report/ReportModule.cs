using System.Globalization;
using Engine;
using VTPublic.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Report;

public struct ReportInfo
{
    public int iPlayerId, iReason;
    public string sArgs, sAudioUrl, sContent;
    public int iIsPublic, iSource;
}

/// <summary>A message as the report dialog lists it.</summary>
public class ReportItem(int iType, int time, string channelname, string rolename, string voiceurl, string text, string voicelen, string sTransText)
{
    public int iType = iType, time = time;
    public string channelname = channelname, rolename = rolename, voiceurl = voiceurl, text = text, voicelen = voicelen, sTransText = sTransText;
}

/// <summary>What a report of a player is made from. The game fills it before each one.</summary>
public class ReportModule : Singleton<ReportModule>
{
    internal const int Typed = 1, Spoken = 2, Transcribed = 3;

    /// <summary>A chat message that backs a report.</summary>
    public struct Evidence : IComparable<Evidence>
    {
        /// <summary>1 text, 2 voice, 3 voice with its text.</summary>
        public int iType;
        /// <summary>Unix seconds.</summary>
        public int iTime;
        public string? sChannelName;
        public string? sRoleName;
        public string? sVoiceUrl;
        /// <summary>Seconds.</summary>
        public string? sVoiceLen;
        public string? sText;
        public string? sTransText;

        /// <summary>The newest comes first.</summary>
        public readonly int CompareTo(Evidence other) => other.iTime.CompareTo(iTime);
    }

    // The dialog's entries, and what each of them shows
    public List<SceneObject> lReportEvidence = [];
    public List<ReportItem> lReportItem = [];

    public int iPlayerId;
    public string? sPlayerName;

    // These hold for one report.
    public List<Evidence> lEvidence = [];
    public List<string> lPublicChannel = [];
    public string sSelectReason = "";
    public int iIsPublic = 1, iSource;

    // These stay.
    public string? sArgs, sChannelName;
    public bool isRWService, isSetReportDlg;
    public int iMaxSelect = 10, iMaxEvidence = 100;

    /// <summary>Seconds after which a message is no evidence any more.</summary>
    public int iTimeInterval = 1800;

    // The library only keeps these two.
    public Action<ReportInfo>? PostReportEvidence;
    public Action<int, string>? ApplyOpenReportPanel;

    public override void Init() => RegisterPanel();

    static void RegisterPanel() => PanelManger.Instance.AddPanelPrefab(typeof(ReportPanel), "prefab/report", "", false);

    public void SetArgs(string sArgs) => this.sArgs = sArgs;
    public void SetChannelName(string sChannelName) => this.sChannelName = sChannelName;
    public void SetPublicChannel(List<string> lChannel) => lPublicChannel = lChannel;
    public void SetMaxSelect(int iMaxSelect) => this.iMaxSelect = iMaxSelect;
    public void SetMaxEvidence(int iMaxEvidence) => this.iMaxEvidence = iMaxEvidence;
    public void SetTimeInterval(int iTimeInterval) => this.iTimeInterval = iTimeInterval;
    public void SetSource(int iSource) => this.iSource = iSource;
    public void SetIsPublic(int iIsPublic) => this.iIsPublic = iIsPublic;
    public void SetService(bool isRWService) => this.isRWService = isRWService;

    /// <summary>The game shows a dialog of its own.</summary>
    public void SetReportDlg(bool isSetReportDlg) => this.isSetReportDlg = isSetReportDlg;

    /// <param name="sReason">Such as "Insult": it is ticked when the dialog opens.</param>
    public void SetSelectReason(string sReason) => sSelectReason = sReason;

    /// <summary>Sorts the list and keeps it.</summary>
    public void SetEvidence(List<Evidence> lEvidence)
    {
        lEvidence.Sort();
        this.lEvidence = lEvidence;
    }

    /// <summary>Without effect: every reason can be chosen.</summary>
    public void SetEnableReason() { }

    public void OpenReportDlg(int iPlayerId, string sPlayerName)
    {
        if (iPlayerId == 0 || string.IsNullOrEmpty(sPlayerName))
        {
            TipsManager.Instance.EasyShowPrompt(ScanToken("获取角色数据失败，请重试"));
            return;
        }
        RegisterPanel();    // the main object empties the registry after the module's entry
        ReportPanel? panel = PanelManger.Instance.OpenPanel<ReportPanel>();
        if (panel == null) return;

        (this.iPlayerId, this.sPlayerName) = (iPlayerId, sPlayerName);
        panel.SetPlayerInfo(iPlayerId, sPlayerName);
        panel.InitEvidence();
    }

    public void ClearData()
    {
        (lReportEvidence, lReportItem, lPublicChannel, lEvidence) = ([], [], [], []);
        (iIsPublic, iSource, sSelectReason) = (1, 0, "");
    }

    public string GetEvidence() => $"{Ticked(spoken: false)}&{Ticked(spoken: true)}";

    internal string Ticked(bool spoken) =>
        string.Join("#<", lReportItem.Where((item, place) => (item.iType != Typed) == spoken && lReportEvidence[place].Transform.Child<Toggle>("Toggle").On).Select(LineOf));

    string LineOf(ReportItem item) => $"[{timestampToString($"{item.time}")}]【{item.channelname}】[{sPlayerName}]" + item.iType switch
    {
        Typed => item.text,
        Spoken => item.voiceurl,
        _ => $"{item.voiceurl}#voicetext{item.text}voicetext#",
    };

    /// <summary>On a clock of twelve hours without a mark, as the operators' service reads it.</summary>
    public string timestampToString(string unixTimeStamp) => GetDateTime(unixTimeStamp).ToString("yyyy-MM-dd hh:mm:ss", CultureInfo.InvariantCulture);

    public DateTime GetDateTime(string timeStamp) => SyncTime.StampToDateTime(long.Parse(timeStamp, CultureInfo.InvariantCulture));
}
