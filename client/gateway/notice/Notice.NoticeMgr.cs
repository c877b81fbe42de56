/*
 * Answers requests for announcements from memory, and asks the server only when the last request
 * is old enough or the caller insists. GetNoticeInfo queues the caller; then either RequestNotice
 * leads through OnReceiveNotice to OnReceiveCB, or OnReceiveCB answers at once. Callers that come
 * during a request wait for its reply, whichever address they named.
 */
using Engine;
using VTPublic.WebUtil;

namespace VTPublic.Notice;

public partial class Notice
{
    /// <summary>Keeps the last announcements, and has at most one request on its way.</summary>
    public class NoticeMgr
    {
        /// <summary>Seconds.</summary>
        public const int INTERVAL_TIME = 600;
        const int SecondsToAnswer = 10;

        readonly record struct NoticeRequest(NoticeCallBack callbackFunc, int infoType);

        Dictionary<int, List<object>> AllNotice = [];
        readonly List<NoticeRequest> ReceiveCallbacks = [];
        /// <summary>
        /// Unix seconds at which the last request started, so a failed one counts too; the initial
        /// 0 makes the first call ask.
        /// </summary>
        long LastTime;
        bool IsRequest, IsRequestSuccess = true;

        public void GetNoticeInfo(int infoType, string urlType, NoticeCallBack? callbackFunc, bool isForce)
        {
            if (callbackFunc != null) ReceiveCallbacks.Add(new(callbackFunc, infoType));
            if (IsRequest) return;

            if (isForce || GetNowTime() - LastTime >= INTERVAL_TIME) RequestNotice(urlType);
            else OnReceiveCB();
        }

        void RequestNotice(string urlType)
        {
            if (!PubNoticeUrl.TryGetValue(urlType, out string? address))
            {
                EngineLog.Log("请给出请求的链接: " + urlType);
                return;
            }
            (IsRequest, LastTime) = (true, GetNowTime());
            HttpClient.Get(address, OnReceiveNotice, SecondsToAnswer);
        }

        void OnReceiveNotice(WebRequest reply)
        {
            // A readable reply gives four lists even without items, so Count is 4 and the old
            // announcements are replaced; an error or an unreadable text gives 0 and keeps them.
            Dictionary<int, List<object>> lists = reply.Error == "" && reply.Text != "" ? ParseHelper.ParseNotices(reply.Text) : [];
            (IsRequest, IsRequestSuccess) = (false, lists.Count > 0);
            if (IsRequestSuccess) AllNotice = lists;
            else EngineLog.LogWarning("请求公告失败");
            OnReceiveCB();
        }

        void OnReceiveCB()
        {
            NoticeRequest[] waiting = [.. ReceiveCallbacks];    // a callback may ask again
            ReceiveCallbacks.Clear();
            foreach ((NoticeCallBack callback, int type) in waiting)
            {
                // The lists are handed over uncopied; a later reply replaces AllNotice and leaves
                // them as they are.
                try { callback(IsRequestSuccess, type == TYPE_ALL ? [AllNotice] : AllNotice.GetValueOrDefault(type) ?? []); }
                catch (Exception error) { EngineLog.LogException(error); }
            }
        }
    }
}
