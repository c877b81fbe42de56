using Engine;
using VTPublic.WebUtil;
using static VTPublic.GamePlatform.BigDataStatistics;

namespace VTPublic.GamePlatform;

/// <summary>The envelopes on their way.</summary>
public class BdConfirmSendMng : Singleton<BdConfirmSendMng>
{
    readonly List<BdMsg> m_listNotFinish = [];

    /// <param name="cacheData">The cache file that holds the envelope already, if there is one.</param>
    public void Send(List<string> url, string data, int interval, int maxSendTimes, string? cacheData = null) =>
        Send(new BdMsg(url, data, interval, maxSendTimes, OnSendFinish) { m_cacheData = cacheData });

    public void Send(BdMsg msg)
    {
        if (m_listNotFinish.Contains(msg))
        {
            Logger.Error("m_listNotFinish mutisend");
            return;
        }
        m_listNotFinish.Add(msg);
        msg.Send();
    }

    public void OnSendFinish(BdMsg msg) => m_listNotFinish.Remove(msg);

    internal HashSet<string?> FilesOnTheirWay() => [.. m_listNotFinish.Select(msg => msg.m_cacheData)];
}

/// <summary>One envelope and its tries: one for each address, then at the first until there have been enough.</summary>
public class BdMsg(List<string> m_url, string m_data, int m_sendInterval, int m_maxSendTimes, Action<BdMsg>? m_actFinish)
{
    int m_curTimes;

    /// <summary>Its file in the cache, which goes when it has been delivered.</summary>
    public string? m_cacheData;

    public void Send()
    {
        if (m_curTimes == 0 && BdCachingData.Instance.OpenCacheData) m_cacheData ??= BdCachingData.Instance.Keep(m_data);

        HttpClient.Post(m_url[m_curTimes < m_url.Count ? m_curTimes : 0], m_data, SendRet, 0, "application/json");
        m_curTimes++;
    }

    public void SendRet(WebRequest request)
    {
        if (request is { NetworkError: false, Status: 200, Diverted: false })
        {
            if (m_cacheData != null) BdCachingData.Instance.Drop(m_cacheData);
            m_actFinish?.Invoke(this);
            return;
        }

        if (request.NetworkError) Logger.Warning("BdMsg isNetworkError error={0}", request.Error);
        else Logger.Warning("BdMsg responseCode={0}", request.Status);

        if (m_curTimes < Math.Max(m_maxSendTimes, m_url.Count))
        {
            TimerManager.Instance.AddTimer(m_sendInterval, false, Send);
            return;
        }
        m_actFinish?.Invoke(this);
        Logger.Warning("发送失败");
        Logger.Warning("BdMsg send failed in the maxSendTimes m_data={0}", m_data);
    }
}
