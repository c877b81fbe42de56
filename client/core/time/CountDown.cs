/*
 * Takes one interval off the remaining time whenever its looping timer in TimerManager fires,
 * reports the rest, and removes the timer at 0 or below. Stopping keeps the remaining time, so a
 * later start goes on from there.
 */
namespace VTPublic;

/// <summary>Counts down in whole intervals. The last one may go below 0: 10 s by 3 gives 7, 4, 1, -2.</summary>
public class CountDown
{
    float m_iRemainCD;
    readonly float m_iInterval;
    readonly bool m_bOnlyFinishCallBack;
    readonly Action<float>? m_onCallback;
    PubTimer? m_oTimer;

    public CountDown(float iRemainCD, Action<float>? onCallback, float iInterval = 1, bool bOnlyFinishCallBack = false)
    {
        m_iRemainCD = iRemainCD;
        m_onCallback = onCallback;
        m_iInterval = iInterval;
        m_bOnlyFinishCallBack = bOnlyFinishCallBack;
    }

    public void StartCountDown() => m_oTimer = TimerManager.Instance.AddTimer(m_iInterval, true, OnTick);

    public void StopCountDown() => TimerManager.Instance.RemoveTimer(m_oTimer);

    void OnTick()
    {
        m_iRemainCD -= m_iInterval;
        // With the finish-only flag, just the tick that reaches 0 or less reports.
        if (!m_bOnlyFinishCallBack || m_iRemainCD <= 0) m_onCallback?.Invoke(m_iRemainCD);
        if (m_iRemainCD <= 0) StopCountDown();
    }
}
