using VTPublic;

namespace VTHFPublic.Notice;

/// <summary>The module's announcements. Its class has the name of this one; the script host looks only into the module.</summary>
public static class NoticeInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.Notice.NoticeInvoke");

    public static void SetUrlConfig(Dictionary<string, string> noticeUrl) => HotFixClass.Tell([noticeUrl]);

    public static void GetNoticeInfo(int infoType, string urlType, Action<bool, List<object>>? callbackFunc, bool isForce) =>
        HotFixClass.Tell([infoType, urlType, callbackFunc, isForce]);

    public static bool IsShowNotice(int? serverID, Dictionary<string, object> noticeInfo, long curTime) =>
        HotFixClass.Ask<bool>([serverID, noticeInfo, curTime]);

    public static int SetNoticeType(int iNoticeType) => HotFixClass.Ask<int>([iNoticeType]);
}
