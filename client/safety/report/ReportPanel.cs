/*
 * Runs the dialog in which a player is reported, with ReportModule holding the data that it reads
 * and fills. After opening, ReportModule.OpenReportDlg calls SetPlayerInfo and then InitEvidence,
 * which turns the stored messages into entries that can be ticked. OnSubmit joins the ticked
 * entries, the reason and the typed words into a ReportInfo and sends it. Closing clears the
 * module's data for this report, so the game has to set the evidence again before the next one.
 */
using System.Collections;
using Engine;
using Q7B3.UI;
using VTPublic.UI;
using VTPublic.XQ.NetReport;
using VTPublic.YhSdk.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Report;

/// <summary>The player picks a reason, ticks the messages that back it, and may add his own words.</summary>
public class ReportPanel : PanelController, IPointerDown
{
    const string NameGroup = "PanelReport/BasicInfo/TextReportName/", Reasons = "PanelReport/ReportReason/ToggleGroup";
    /// <summary>
    /// The first number is a reason as GetSelectReason counts it, here ToggleIrregularities, the
    /// fifth in ReasonToggles.
    /// </summary>
    const int NeedsNoEvidence = 5, LongestName = 16;    // bytes
    const float TipSeconds = 5;

    /// <summary>In the order of their numbers, from 1.</summary>
    static readonly string[] ReasonToggles = ["ToggleIllegal", "ToggleOffline", "ToggleAd", "ToggleInsult", "ToggleIrregularities"];

    static ReportModule Report => ReportModule.Instance;

    PubText InputReportName = null!, InputReportID = null!;
    SceneObject Panel = null!, ImageTips = null!, _nameTips = null!;
    InputField _description = null!;
    /// <summary>
    /// Follows the ticks through OnClickToggle, so it must go back to 0 whenever the entries are
    /// destroyed.
    /// </summary>
    int iToggleTotal;
    /// <summary>
    /// Holds the full name only when the shown one was cut; empty means that OnClickName has
    /// nothing to add.
    /// </summary>
    string _wholeName = "";

    public override void OnInitComponent()
    {
        Transform.OnClick("PanelReport/ButtonSubmit", OnSubmit);
        Transform.OnClick("PanelReport/ButtonTips", OnShowTips);
        Transform.OnClick("PanelReport/ButtonClose", Close);
        Transform.OnClick(NameGroup + "ButtonName", OnClickName);
        InputReportName = Transform.Child<PubText>(NameGroup + "ButtonName/TextName");
        InputReportID = Transform.Child<PubText>("PanelReport/BasicInfo/TextReportID/ButtonID/TextID");
        Panel = Transform.Child<Transform>("PanelReport/ReportEvidence/Panel/Viewport/Content/Panel").Owner;
        ImageTips = Transform.Child<Transform>("PanelReport/ImageTips").Owner;
        _nameTips = Transform.Child<Transform>(NameGroup + "ImageTips").Owner;
        _description = Transform.Child<InputField>("PanelReport/ReportDesc/InputField");
    }

    public override void OnOpen()
    {
        Owner.Active = true;
        SetSelectReason();
    }

    public void SetSelectReason()
    {
        // "Insult" becomes "ToggleInsult", reason 4. An empty or unknown reason matches no toggle
        // and is passed over.
        if (ReasonToggles.Contains("Toggle" + Report.sSelectReason)) ReasonToggle("Toggle" + Report.sSelectReason).On = true;
    }

    Toggle ReasonToggle(string name) => Transform.Child<Toggle>($"{Reasons}/{name}");

    /// <summary>0 while none is chosen.</summary>
    public int GetSelectReason() => Array.FindLastIndex(ReasonToggles, name => ReasonToggle(name).On) + 1;

    /// <summary>Without effect: every reason can be chosen.</summary>
    public void SetEnableReason(int iReason) { }

    public override void OnClose()
    {
        // Must come before Report.ClearData, which swaps in new lists: the entries could then no
        // longer be found and destroyed.
        ClearEntries();
        HideTips();
        _description.Text = "";
        foreach (string name in ReasonToggles) ReasonToggle(name).On = false;
        Report.ClearData();
        Owner.Active = false;
    }

    public void SetPlayerInfo(int iPlayerId, string sPlayerName)
    {
        // Sixteen bytes hold five Chinese characters of three bytes each, so a name of six is
        // shown as its first five and "...".
        string beginning = GetSubString(sPlayerName, LongestName);
        _wholeName = beginning != sPlayerName ? sPlayerName : "";
        InputReportName.SetKey(beginning != sPlayerName ? beginning + "..." : sPlayerName);
        InputReportID.SetKey($"{iPlayerId}");
    }

    /// <summary>The longest beginning that has at most so many bytes in UTF-8.</summary>
    public string GetSubString(string? origstr, int endIndex)
    {
        int bytes = 0;
        // Counts whole runes, so a character is never split: the first that would pass the limit
        // ends the text. Null gives an empty string.
        return string.Concat((origstr ?? "").EnumerateRunes().TakeWhile(sign => (bytes += sign.Utf8SequenceLength) <= endIndex));
    }

    public void InitEvidence()
    {
        ClearEntries();    // else messages of the last player could be reported as this one's
        // Adding 500 ms before the division rounds to the nearest second: 10,600 ms gives 11, not
        // 10.
        long now = (Clock.Wall.GetUtcNow().ToUnixTimeMilliseconds() + 500) / 1000;
        // SetEvidence has sorted the newest first, so the cut drops the oldest. It comes before
        // the checks of age and type, so messages that fail those still use up places.
        foreach (ReportModule.Evidence message in Report.lEvidence.Take(Report.iMaxEvidence - 1))
            if (now - message.iTime < Report.iTimeInterval && message.iType is >= ReportModule.Typed and <= ReportModule.Transcribed) AddEntry(message);
    }

    void ClearEntries()
    {
        // Entries and items are matched by their place in the two lists, as ReportModule.Ticked
        // does, so both are emptied together.
        foreach (SceneObject entry in Report.lReportEvidence) DestroyNow(entry);
        (Report.lReportEvidence, Report.lReportItem, iToggleTotal) = ([], [], 0);
    }

    void AddEntry(ReportModule.Evidence message)
    {
        bool spoken = message.iType != ReportModule.Typed;
        // Keeps only what belongs to the type: typed messages have no recording, spoken ones no
        // text, transcribed ones have both. GetEvidence and OnSubmit read these items, not the
        // labels.
        var item = new ReportItem(message.iType, message.iTime, message.sChannelName ?? "", Report.sPlayerName!, spoken ? message.sVoiceUrl ?? "" : "",
            message.iType != ReportModule.Spoken ? message.sText ?? "" : "", spoken ? message.sVoiceLen ?? "" : "", "");
        string head = $"{item.channelname}[{item.rolename}]";

        SceneObject entry = Copy(Panel, Panel.Transform.Parent);
        Toggle tick = entry.Transform.Child<Toggle>("Toggle");
        tick.Changed.Add(isOn => OnClickToggle(isOn, tick));
        Write("TextEvidence", !spoken, head + item.text);
        Write("VoiceEvidence", spoken, head);
        Write("VoiceEvidence/ButtonPlayvoice/VoiceLenText", spoken, item.voicelen + "s");
        Write("TextTranslate", message.iType == ReportModule.Transcribed, message.sTransText ?? "");
        tick.Transform.OnClick("VoiceEvidence/ButtonPlayvoice", () => OnPlayVoice(item.voiceurl));
        entry.Active = true;
        Report.lReportEvidence.Add(entry);
        Report.lReportItem.Add(item);

        void Write(string part, bool shown, string text)
        {
            // Markup is removed only from what is shown; the item keeps the text as it came.
            Label label = tick.Transform.Child<Label>(part);
            (label.Text, label.Owner.Active) = (label is RichText ? RichText.WithoutMarkUp(text) : text, shown);
            if (label is RichText words && words.ContainsEmoteImg()) words.LineSpacing = 2;
        }
    }

    /// <summary>Without effect: the dialog plays no recordings.</summary>
    public void OnPlayVoice(string sVoiceUrl) { }

    public void OnClickToggle(bool isOn, Toggle t)
    {
        // With a limit of 10, the eleventh tick makes 11; unticking it calls this method again,
        // which takes the total back to 10 and returns before the prompt.
        iToggleTotal += isOn ? 1 : -1;
        if (iToggleTotal <= Report.iMaxSelect) return;

        t.On = false;    // which comes back here
        TipsManager.Instance.EasyShowPrompt(ScanToken("最多选择{0}条举报原因"), new() { ["{0}"] = $"{Report.iMaxSelect}" });
    }

    public void OnSubmit()
    {
        // Everything is checked and gathered before Close, since closing empties the lists, the
        // description and the toggles. A missing reason is reported before missing evidence.
        int reason = GetSelectReason();
        string typed = Report.Ticked(spoken: false), spoken = Report.Ticked(spoken: true);
        if (reason == 0 || (typed + spoken == "" && reason != NeedsNoEvidence))
        {
            TipsManager.Instance.EasyShowPrompt(reason == 0 ? ScanToken("请先选择举报原因") : ScanToken("举报证据不能为空,请勾选被举报人的不良发言证据"));
            return;
        }
        // The fifth reason always gives 0, even in a public channel. With isRWService on, this
        // flag is left out of sArgs and iIsPublic carries the value instead.
        string flag = reason != NeedsNoEvidence && Report.lPublicChannel.Contains(Report.sChannelName!) ? "ispublic=1" : "ispublic=0";
        var info = new ReportInfo
        {
            iPlayerId = Report.iPlayerId,
            iReason = reason,
            sArgs = (Report.isRWService ? "" : flag) + Report.sArgs,
            sAudioUrl = "",
            sContent = $"#<{typed}#<{spoken}" + (_description.Text != "" ? "#>" + _description.Text : ""),
            iIsPublic = Report.isRWService ? Report.iIsPublic : 0,
            iSource = Report.isRWService ? Report.iSource : 0,
        };
        // If sending fails, the dialog stays open with its ticks and text, so the player can try
        // again.
        if (!NetReport.C2SReportEvidence(info)) return;

        Close();
        TipsManager.Instance.EasyShowPrompt(ScanToken("感谢您的反馈"));
    }

    public void OnShowTips() => ShowForAWhile(ImageTips);

    public void OnClickName()
    {
        if (_wholeName == "") return;

        EngineLog.Log("OnClickName!!!!");
        _nameTips.Transform.Child<Label>("Text").Text = _wholeName;
        ShowForAWhile(_nameTips);
    }

    void ShowForAWhile(SceneObject tip)
    {
        // Also ends the earlier timer. Otherwise a tip shown at 0 s and again at 4 s would vanish
        // at 5 s, after only one second.
        HideTips();
        tip.Active = true;
        StartTask(HideLater());

        IEnumerator HideLater()
        {
            yield return new WaitSeconds(TipSeconds);
            tip.Active = false;
        }
    }

    public void OnPointerDown(PointerEvent? e) => HideTips();

    void HideTips()
    {
        StopTasks();
        ImageTips.Active = _nameTips.Active = false;
    }
}
