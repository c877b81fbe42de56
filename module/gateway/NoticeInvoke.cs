using Board = VTPublic.Notice.Notice;

namespace VTHFPublic.Notice;

/// <summary>The client's announcements, for library code that reaches them through the module.</summary>
static class NoticeInvoke
{
    public static void SetUrlConfig(Dictionary<string, string> addresses) => Board.SetUrlConfig(addresses);

    public static void GetNoticeInfo(int type, string address, Action<bool, List<object>>? call, bool force) =>
        Board.GetNoticeInfo(type, address, (succeeded, notices) => call?.Invoke(succeeded, notices), force);

    public static bool IsShowNotice(int? server, Dictionary<string, object> notice, long now) => Board.IsShowNotice(server, notice, now);

    /// <summary>Chooses what the hall's door shows.</summary>
    public static int SetNoticeType(int type) => Q7B3.Notices.Type = type;
}
