/*
 * Lets a player send a suggestion and look through earlier ones with their replies. Buttons are
 * told apart by the names of their objects; requests go out through NetAdvise, and the answers
 * come back as calls to IsSubmitSuccessful and OpenReplyPanel. The latter rebuilds the list, and a
 * click on a row fills the detail view and marks that suggestion read. m_dIsRead decides when the
 * red point goes out, and m_isOpenReplyPanel what the return button does.
 */
using Client;
using Engine;
using VTPublic.UI;

namespace VTPublic.XQ;

/// <summary>The page on which a player writes a suggestion; over it the list of his suggestions, or one of them with its replies.</summary>
public class AdvisePanel : PanelController
{
    const int Suggestion = 1, Accepted = 1, TooSoon = 4;

    static readonly string[] BtnNameArr = ["ButtonSubmit", "ButtonReply", "ButtonClose", "ButtonReturn"];

    SceneObject m_oPanelReply = null!, m_oSuggestionMessage = null!, m_oModuleSuggestion = null!, m_oVerticalScrollView = null!, m_oImageRedPoint = null!;
    PubText m_oNumText = null!;
    InputField m_oInputField = null!;
    Transform m_oContent = null!, m_oReplyContent = null!;
    /// <summary>
    /// Read state by suggestion id, for the list now shown; a suggestion without an id is kept
    /// under "".
    /// </summary>
    readonly Dictionary<string, bool> m_dIsRead = [];
    bool m_isOpenReplyPanel;

    SceneObject Part(string path) => Transform.Child<Transform>(path).Owner;

    public override void OnInitComponent()
    {
        m_oPanelReply = Part("PanelReply");
        m_oSuggestionMessage = Part("SuggestionMessage");
        m_oModuleSuggestion = Part("PanelReply/ModuleSuggestion");
        m_oVerticalScrollView = Part("PanelReply/VerticalScrollView");
        m_oImageRedPoint = Part("PanelSuggestion/ButtonReply/ImageRedPoint");
        m_oNumText = Transform.Child<PubText>("PanelSuggestion/TextNum");
        m_oInputField = Transform.Child<InputField>("PanelSuggestion/InputField");
        m_oContent = m_oVerticalScrollView.Transform.Child<Transform>("Content");
        m_oReplyContent = m_oModuleSuggestion.Transform.Child<Transform>("VerticalScrollView/Content");

        // Buttons on hidden parts are found too. A name outside BtnNameArr, such as the "Button"
        // inside a row, gets no handler here; AddItem connects that one for each row.
        foreach (Button button in Owner.FindAllBelow<Button>(inactive: true))
            if (BtnNameArr.Contains(button.Owner.Name)) button.Clicked.Add(() => OnButtonClick(button));
        m_oInputField.Changed.Add(Count);
        // Empties the field and hands the same "" to Count, so the counter starts at 0 whether or
        // not the assignment raises Changed.
        Count(m_oInputField.Text = "");
        m_oImageRedPoint.Active = AdviseMgr.Instance.g_IsAddRedPoint;
    }

    void Count(string text) => m_oNumText.SetKey("{0}/300", new() { ["{0}"] = $"{text.Length}" });

    public void AddRedPoint() => m_oImageRedPoint.Active = true;

    public void DelRedPoint() => m_oImageRedPoint.Active = false;

    public void OnButtonClick(Button button)
    {
        switch (button.Owner.Name)
        {
            case "ButtonSubmit": GetSubmitContent(); break;
            case "ButtonReply": NetAdvise.Instance.C2GSGetAdvice(); break;
            case "ButtonClose": ClosePanel(); break;
            // Return goes back one level at a time: from the detail view to the list, which clears
            // the flag, and on the next press from the list to the suggestion page.
            case "ButtonReturn" when m_isOpenReplyPanel: ShowDetailView(false); break;
            case "ButtonReturn": CloseList(); break;
        }
    }

    public void GetSubmitContent()
    {
        if (m_oInputField.Text == "") TipsManager.Instance.EasyShowPrompt("请输入您的建议");
        else NetAdvise.Instance.C2GSFeedBackAdvise(Suggestion, m_oInputField.Text, "{}");
    }

    public void IsSubmitSuccessful(int code)
    {
        TipsManager.Instance.EasyShowPrompt(code switch { Accepted => "感谢您的反馈", TooSoon => "3分钟内最多提交一条建议", _ => "当前网络繁忙，请稍后再试" });
        // After any other code the panel stays open with its text, so the player can submit again.
        if (code != Accepted) return;

        m_oInputField.Text = "";
        ClosePanel();
    }

    public void OpenReplyPanel(string listJson)
    {
        if (!IsOpened) return;    // the player did not wait for it

        if (JsonReply.Read<List<ContentJsonDic?>>(listJson) is not { } suggestions)
        {
            EngineLog.LogErrorFormat("The list of suggestions can't be read; it has {0} characters", listJson.Length);
            return;
        }
        // Drops the rows of an earlier list, so that a second answer does not add to the first. It
        // also hides the reply panel, so it must come before the line that shows it.
        CloseList();
        m_oPanelReply.Active = true;
        m_dIsRead.Clear();
        // OfType skips null entries in the server's array.
        foreach (ContentJsonDic suggestion in suggestions.OfType<ContentJsonDic>()) AddItem(suggestion);
    }

    void AddItem(ContentJsonDic suggestion)
    {
        Transform item = AddRow(m_oSuggestionMessage, m_oContent);
        // With no list of replies the comparison is null > 0, which is false, so the suggestion
        // shows as waiting.
        item.Child<PubText>("TextCondition").SetKey(suggestion.replys?.Count > 0 ? "已回复" : "待处理");
        item.Child<Label>("TextReply").Text = InOneLine(suggestion.replys?.FirstOrDefault()?.GetValueOrDefault("replyBody"), 10);
        item.Child<Label>("TextSuggest").Text = InOneLine(suggestion.body, 12);
        item.Child<Label>("TextTime").Text = Shorten(suggestion.time, 10);

        SceneObject redPoint = item.Child<Transform>("ImageRedPoint").Owner;
        redPoint.Active = !suggestion.isRead;
        m_dIsRead[suggestion.id ?? ""] = suggestion.isRead;
        // The handler keeps this row's own red point and suggestion, so the detail view needs no
        // further request to the server.
        item.Child<Button>("Button").Clicked.Add(() =>
        {
            redPoint.Active = false;
            ShowDetail(suggestion);
            MarkRead(suggestion.id ?? "");
        });
    }

    void ShowDetail(ContentJsonDic suggestion)
    {
        m_oReplyContent.Child<Label>("Suggertion/TextPlayer").Text = suggestion.body ?? "";
        // Removes the replies of the suggestion shown before; the first child stays.
        RemoveRows(m_oReplyContent, kept: 1);
        foreach (Dictionary<string, string?>? reply in suggestion.replys ?? [])
        {
            Transform row = AddRow(Part("Reply"), m_oReplyContent);
            row.Child<Label>("TextKeFu").Text = reply?.GetValueOrDefault("replyBody") ?? "";
            // Sixteen characters of a time written as yyyy-MM-ddTHH:mm:ss reach to the minutes,
            // and the T becomes a space.
            row.Child<PubText>("TextTitle").SetKey("客服回复   {0}", new() { ["{0}"] = Shorten(reply?.GetValueOrDefault("replyTime"), 16).Replace('T', ' ') });
        }
        ShowDetailView(true);
    }

    /// <summary>
    /// Tells the server only at the first opening, since the flag is true from then on. With a
    /// unread and b read, opening a sends one message, leaves no false entry and puts the red point
    /// out. The id must be in m_dIsRead, or the lookup throws; AddItem enters it.
    /// </summary>
    void MarkRead(string id)
    {
        if (!m_dIsRead[id]) NetAdvise.Instance.C2GSSetReplyReaded(id);
        m_dIsRead[id] = true;
        if (!m_dIsRead.ContainsValue(false)) DelRedPoint();
    }

    static string InOneLine(string? text, int longest) => Shorten(text?.ReplaceLineEndings(" "), longest, "...");

    /// <summary>
    /// Null gives "", because null &gt; longest is false. The sign comes on top of the limit: 12
    /// characters with a limit of 10 and "..." give 13.
    /// </summary>
    static string Shorten(string? text, int longest, string sign = "") => text?.Length > longest ? text[..longest] + sign : text ?? "";

    static Transform AddRow(SceneObject template, Transform list)
    {
        SceneObject row = Copy(template, list);
        row.Active = true;
        return row.Transform;
    }

    /// <summary>
    /// Relies on DestroyNow taking the row out of the list at once; if Count did not fall with each
    /// turn, the loop would not end.
    /// </summary>
    static void RemoveRows(Transform list, int kept = 0)
    {
        while (list.Count > kept) DestroyNow(list[kept].Owner);
    }

    /// <summary>
    /// The flag and both views change together here, so exactly one of list and detail view is
    /// switched on.
    /// </summary>
    void ShowDetailView(bool shown)
    {
        m_isOpenReplyPanel = m_oModuleSuggestion.Active = shown;
        m_oVerticalScrollView.Active = !shown;
    }

    void CloseList()
    {
        RemoveRows(m_oContent);
        m_oPanelReply.Active = false;
        ShowDetailView(false);
    }

    public void ClosePanel()
    {
        CloseList();
        PanelManger.Instance.ClosePanel<AdvisePanel>();
    }
}
