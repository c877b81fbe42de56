using VTPublic.UI;

namespace VTPublic.XQ;

/// <summary>Opens the feedback panel, and hands it the server's answers once it is there.</summary>
public class AdviseMgr : Singleton<AdviseMgr>
{
    public AdvisePanel? advisePanels;

    /// <summary>The panel begins with its red point.</summary>
    public bool g_IsAddRedPoint;

    public void IsAddRedPoint(bool isAdd) => g_IsAddRedPoint = isAdd;

    public void OpenAdvisePanel() => advisePanels = PanelManger.Instance.OpenPanel<AdvisePanel>("prefab/AdviceUI", "com.vantor.advise", false);

    public void CloseAdvisePanel()
    {
        if (advisePanels != null) advisePanels.ClosePanel();
    }

    public void AddMainRedPoint()
    {
        if (advisePanels != null) advisePanels.AddRedPoint();
    }

    public void OpenReplyPanel(string listJson)
    {
        if (advisePanels != null) advisePanels.OpenReplyPanel(listJson);
    }

    public void IsSubmitSuccessful(int code)
    {
        if (advisePanels != null) advisePanels.IsSubmitSuccessful(code);
    }
}

/// <summary>One suggestion, as the server writes it.</summary>
public class ContentJsonDic
{
    public string? id;
    public string? body;

    /// <summary>It begins with the date, in 10 characters.</summary>
    public string? time;

    /// <summary>The player has seen the last reply.</summary>
    public bool isRead;

    /// <summary>Each has "replyBody" and "replyTime".</summary>
    public List<Dictionary<string, string?>?>? replys;
}
