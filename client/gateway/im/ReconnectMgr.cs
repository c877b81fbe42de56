/*
 * Repeats the way to a login by timer. StartReconnect sets a repeating timer, each tick closes the
 * old connection and asks for an address, and StopRecconect ends this after a login. The timer
 * field doubles as the state: while it is set, Imlogic starts no second round.
 */
using Engine;

namespace VTPublic.Vuzoz;

/// <summary>Asks for a new address until a login succeeds: three times soon, then seldom. The waits are random, so that players spread.</summary>
public static class ReconnectMgr
{
    public const int LMT_TIMES = 3, DIS_TIME1 = 30, DIS_TIME2 = 180;

    static readonly PubLog m_Logger = new("Vuzoz");
    static int m_iTimes;
    static PubTimer? m_oTimer;

    public static bool IsReconnecting() => m_oTimer != null;

    /// <returns>Seconds.</returns>
    public static float GetTime()
    {
        // Gives 30 to 59 seconds for the first three attempts and 180 to 359 after them.
        int least = m_iTimes < LMT_TIMES ? DIS_TIME1 : DIS_TIME2;
        return least + App.Random.Next(least);
    }

    public static void StartReconnect()
    {
        float seconds = GetTime();
        ReleaseTimer();
        m_oTimer = TimerManager.Instance.AddTimer(seconds, true, ReconnectLogic);
        m_Logger.Info("StartReconnect: 云禾直连开始重连，时间:{0}", seconds);
    }

    public static void ReconnectLogic()
    {
        // Net ignores a new address while it holds a connection, so the old one must go first.
        Net.Close();
        Imlogic.Connect();
        // The timer repeats with the wait it was made with, so it is replaced once, at the third
        // attempt, to get the longer one. Later ticks keep that wait.
        if (++m_iTimes == LMT_TIMES) StartReconnect();
    }

    public static void ReleaseTimer()
    {
        TimerManager.Instance.RemoveTimer(m_oTimer);
        m_oTimer = null;
    }

    public static void StopRecconect()
    {
        m_Logger.Info("云禾直连停止重连");
        m_iTimes = 0;
        ReleaseTimer();
    }
}
