using VTPublic;

namespace VTHFPublic.Notice;

/// <summary>The module's announcements. Its class has the name of this one; the script host looks only into the module.</summary>
public static class NoticeInvoke
{
    const string HotFixClass = "VTHFPublic.Notice.NoticeInvoke";

    public static void SetUrlConfig(Dictionary<string, string> noticeUrl) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, nameof(SetUrlConfig), [noticeUrl]);

    public static void GetNoticeInfo(int infoType, string urlType, Action<bool, List<object>>? callbackFunc, bool isForce) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, nameof(GetNoticeInfo), [infoType, urlType, callbackFunc, isForce]);

    public static bool IsShowNotice(int? serverID, Dictionary<string, object> noticeInfo, long curTime) =>
        PubScriptHostManager.InvokeStaticMethod<bool>(HotFixClass, nameof(IsShowNotice), [serverID, noticeInfo, curTime]);

    public static int SetNoticeType(int iNoticeType) => PubScriptHostManager.InvokeStaticMethod<int>(HotFixClass, nameof(SetNoticeType), [iNoticeType]);
}
