/*
 * Counts frames and, once more than half a second of real time has passed, stores their average
 * rate, rounded down: 31 frames in 0.52 seconds give 59.
 */
using Engine;

namespace Utility;

public class FPSCounter : Component
{
    const float fpsMeasurePeriod = 0.5f;

    [NotStored] public int currentFps;
    float m_Timer;
    int m_FpsAccumulator;

    protected override void OnFrame()
    {
        m_FpsAccumulator++;
        m_Timer += Clock.RealDelta;
        if (m_Timer <= fpsMeasurePeriod) return;

        currentFps = (int)(m_FpsAccumulator / m_Timer);
        (m_FpsAccumulator, m_Timer) = (0, 0);
    }
}
