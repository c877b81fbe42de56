using VTPublic;
using VTPublic.XQ;

namespace Q7B3;

/// <summary>The way to the library's feedback panel.</summary>
class Feedback : Feature
{
    public override void Init()
    {
        Settings.Add(SettingsPage.Help, new LinkSetting("Feedback_Title", "Icon/Edit", AdviseInvoke.OpenAdvisePanel));
        NetAdvise.Instance.OnUnreadReply = () => AdviseMgr.Instance.IsAddRedPoint(true);
    }

    /// <summary>The next role gets a fresh panel, without this one's draft and red point.</summary>
    public override void OnLeft()
    {
        AdviseMgr.Instance.IsAddRedPoint(false);
        AdvisePanel? panel = AdviseMgr.Instance.advisePanels;
        if (panel != null) Engine.EngineObject.Destroy(panel.Owner);
    }
}
