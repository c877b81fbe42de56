/*
 * Loads the announcements twice over: on entering, to light the door's dot, and on a press, to
 * open the dialog. Both answers go through Shown, and _seen carries the opened titles from one to
 * the other.
 */
using Client;
using VTPublic.Notice;

namespace Q7B3;

/// <summary>The door to the announcements. It has a red dot while there is one that the player has not opened in this run.</summary>
public class Notices : Feature
{
    /// <summary>
    /// A key, not an address: SetUrlConfig maps it to the configured one, and GetNoticeInfo must be
    /// given the same key.
    /// </summary>
    const string Address = "game";

    readonly HashSet<string> _seen = [];
    Door _door = null!;
    bool _opening, _failed;

    /// <summary>The type of announcements that the door shows.</summary>
    public static int Type { get; set; } = Notice.TYPE_NORMAL;

    public override void Init()
    {
        Notice.SetUrlConfig(new Dictionary<string, string> { [Address] = BuildSettings.Text("addresses.notices") });
        _door = Hall.Add(new Door("BtnNotices", "Icon/Notice", Open));
    }

    public override void OnEntered() => Notice.GetNoticeInfo(Type, Address, (_, all) =>
    {
        // Only ever lights the dot; Show puts it out. Titles are compared, so a new announcement
        // under an old title counts as seen.
        foreach (NoticeModel notice in Shown(all)) _door.HasNews |= !_seen.Contains(notice.Title);
    }, false);

    void Open()
    {
        if (_opening) return;

        _opening = true;
        // After a failed load, _failed makes the next press force a new request.
        Notice.GetNoticeInfo(Type, Address, Show, _failed);
    }

    void Show(bool succeeded, List<object> all)
    {
        _opening = false;
        _failed = !succeeded;
        // The player may have left the hall meanwhile. Nothing is marked as seen then, and the dot
        // stays.
        if (GameScreen.Current is not HallScreen) return;

        List<NoticeModel> notices = Shown(all);
        foreach (NoticeModel notice in notices) _seen.Add(notice.Title);
        _door.HasNews = false;
        if (notices.Count > 0) NoticesDialog.Open(notices);
        else Toast.Show(succeeded ? "暂无公告" : "当前网络繁忙，请稍后再试");
    }

    static List<NoticeModel> Shown(List<object> all)
    {
        var shown = new List<NoticeModel>();
        foreach (Dictionary<string, object> map in all)
            if (Notice.IsShowNotice(BuildSettings.Number("account.serverId"), map, null) && NoticeModel.Parse(map) is { } notice) shown.Add(notice);
        return shown;
    }
}
