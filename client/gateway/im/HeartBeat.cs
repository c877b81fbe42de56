namespace VTPublic.Vuzoz;

public static class Define
{
    /// <summary>Seconds between two beats.</summary>
    public const int HEART_BEAT_INTERNAL = 10;

    /// <summary>The highest number of a beat; 1 follows.</summary>
    public const uint LOCAL_LIMIT = 127;

    /// <summary>So many beats without an answer end the connection.</summary>
    public const uint OVERTIME_LIMIT = 3;
}

/// <summary>Finds out that the friends' connection is dead.</summary>
public static class HeartBeat
{
    static readonly PubLog m_Logger = new("Vuzoz");
    static PubTimer? m_oHeartBeatTimer;
    static uint m_iLocalSeq, m_iAnswerSeq;

    public static void StartBeat()
    {
        m_Logger.Info("云禾直连 心跳开始");
        if (TimerManager.Instance.RemoveTimer(m_oHeartBeatTimer)) m_iLocalSeq = m_iAnswerSeq = 0;    // what an earlier connection has missed does not count
        m_oHeartBeatTimer = TimerManager.Instance.AddTimer(Define.HEART_BEAT_INTERNAL, true, OnBeat);
    }

    public static void StopBeat()
    {
        m_Logger.Info("云禾直连 停止心跳");
        TimerManager.Instance.RemoveTimer(m_oHeartBeatTimer);
        m_iLocalSeq = m_iAnswerSeq = 0;
    }

    public static void SetAnswerSeq(uint iSeq) => m_iAnswerSeq = iSeq;

    public static void OnBeat()
    {
        if (m_iLocalSeq >= Define.LOCAL_LIMIT) m_iLocalSeq = 0;
        uint unanswered = m_iLocalSeq >= m_iAnswerSeq ? m_iLocalSeq - m_iAnswerSeq : m_iLocalSeq + Define.LOCAL_LIMIT + 1 - m_iAnswerSeq;
        if (unanswered >= Define.OVERTIME_LIMIT)
        {
            StopBeat();
            Net.OverTime();
            m_Logger.Info("云禾直连心跳超时");
            return;
        }
        NetDataMgr.Send(NetDataMgr.C2S_HEARTBEAT, (long)++m_iLocalSeq);
        m_Logger.Debug("云禾直连心跳发包: {0}", m_iLocalSeq);
    }
}
