using System.Globalization;
using Client;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VTPublic.Notice;

/// <summary>The game's announcements. Each is a map, which <see cref="NoticeModel"/> turns into an object. Main thread only.</summary>
public partial class Notice
{
    public const int TYPE_NORMAL = 0, TYPE_QUEUE = 1, TYPE_UPDATENOTICE = 2, TYPE_SERVERSTATE = 3, TYPE_ALL = 99;
    const long NoTime = -1;

    /// <summary>After a failure it gets the earlier announcements. For <see cref="TYPE_ALL"/> the list holds one map, of the lists by type.</summary>
    public delegate void NoticeCallBack(bool isSuccess, List<object> noticeInfos);

    static Dictionary<string, string> PubNoticeUrl = [];
    static readonly NoticeMgr PubNoticeMgr = new();

    /// <param name="noticeUrl">Addresses by key. It is kept, not copied.</param>
    public static void SetUrlConfig(Dictionary<string, string> noticeUrl) => PubNoticeUrl = noticeUrl;

    /// <summary>For ten minutes after a request it answers at once, unless it is forced to ask again.</summary>
    /// <param name="urlType">The key of the address.</param>
    public static void GetNoticeInfo(int infoType, string urlType, NoticeCallBack? callbackFunc, bool isForce) => PubNoticeMgr.GetNoticeInfo(infoType, urlType, callbackFunc, isForce);

    /// <param name="curTime">Unix seconds; without it, now.</param>
    public static bool IsShowNotice(int? serverID, Dictionary<string, object> noticeInfo, long? curTime) =>
        IsPlatformValid(noticeInfo) && IsTimeValid(noticeInfo, curTime ?? GetNowTime()) && IsServerVaild(serverID, noticeInfo);

    static long GetNowTime() => Clock.Wall.GetUtcNow().ToUnixTimeSeconds();

    static bool IsPlatformValid(Dictionary<string, object> notice) =>
        (DictHelper<int>.GetValue(notice, "platform", 0) & App.Options.Platform switch { PlatformKind.IPhone => 1, PlatformKind.Android => 2, _ => 4 }) != 0;

    static bool IsTimeValid(Dictionary<string, object> notice, long now)
    {
        long start = DictHelper<long>.GetValue(notice, "startTime", NoTime), end = DictHelper<long>.GetValue(notice, "endTime", NoTime);
        if (start != NoTime && end != NoTime) return (start <= 0 || now >= start) && (end <= 0 || now <= end);

        EngineLog.Log(JsonConvert.SerializeObject(notice));
        return false;
    }

    static bool IsServerVaild(int? server, Dictionary<string, object> notice) =>
        server is null or 0 || DictHelper<List<int>?>.GetValue(notice, "serverIds", null) is not { } ids || ids.Contains(0) || ids.Contains(server.Value);

    public static class DictHelper<T>
    {
        public static T GetValue(Dictionary<string, object> dict, string key, T defaultValue) => dict.GetValueOrDefault(key) is { } value ? (T)value : defaultValue;
    }

    public static class ParseHelper
    {
        sealed record Reply(Page? ext_data);

        sealed record Page(List<JToken?>? items);

        sealed class Item
        {
            public long startDate = NoTime, endDate = NoTime;
            public string? serverIds = "", imgurl = "", summary = "", content = "", title = "";
            public int platform = 7, level = 0, type = TYPE_NORMAL;
            public bool roll = false;
        }

        /// <returns>A list for each of the four types; no list at all if the text can't be read.</returns>
        public static Dictionary<int, List<object>> ParseNotices(string jsonText)
        {
            if (JsonReply.Read<Reply>(jsonText) is not { } reply)
            {
                EngineLog.Log("解析公告内容失败，被解析的字符串为：" + jsonText);
                return [];
            }
            Dictionary<int, List<object>> lists = new() { [TYPE_NORMAL] = [], [TYPE_QUEUE] = [], [TYPE_UPDATENOTICE] = [], [TYPE_SERVERSTATE] = [] };
            foreach (JToken? written in reply.ext_data?.items ?? [])
            {
                if (JsonReply.Read<Item>(written?.ToString()) is { } item) lists.GetValueOrDefault(item.type)?.Add(MapOf(item));
                else EngineLog.LogWarning("解析公告内容失败，被解析的字符串为：" + written);
            }
            return lists;
        }

        static Dictionary<string, object> MapOf(Item item) => new()
        {
            ["startTime"] = item.startDate,
            ["endTime"] = item.endDate,
            ["serverIds"] = ParseServerID(item.serverIds),
            ["platform"] = item.platform,
            ["imgurl"] = item.imgurl ?? "",
            ["level"] = item.level,
            ["summary"] = item.summary ?? "",
            ["content"] = item.content ?? "",
            ["title"] = item.title ?? "",
            ["roll"] = item.roll,
        };

        /// <param name="allServerIDStr">Ids with "|" between; what is none is dropped.</param>
        public static List<int> ParseServerID(string? allServerIDStr) =>
            [.. (allServerIDStr ?? "").Split('|').Select(piece => int.TryParse(piece, CultureInfo.InvariantCulture, out int id) ? id : -1).Where(id => id >= 0)];
    }
}
