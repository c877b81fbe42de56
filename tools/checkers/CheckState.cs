using GameTool;

namespace ResourceTool;

/// <summary>A state that needs only some of the hooks.</summary>
public abstract class CheckState : StateBase
{
    protected override void OnInit() { }

    protected override void OnEnter(StateBase? lastState) { }

    protected override void OnExit(StateBase nextState) { }
}

/// <summary>Takes a sample each frame, for as long as an asset is watched.</summary>
public abstract class SamplingState : CheckState
{
    const int m_WaitFrame = 5;

    int m_CurrentWaitFrame;     // never set back: only the first asset of a run waits
    SampleSpan _span;

    protected override void OnEnter(StateBase? lastState) => _span = default;

    protected override void OnTick()
    {
        if (m_CurrentWaitFrame < m_WaitFrame)
        {
            m_CurrentWaitFrame++;
            return;
        }
        TakeSample();
        if (_span.CountFrame()) EndResource();
    }

    protected abstract void TakeSample();

    protected abstract void EndResource();
}

/// <summary>How long something is watched: in time and in frames, so that neither a slow nor a fast machine sees too little.</summary>
struct SampleSpan
{
    const float m_TotalSampletime = 5, m_TotalSampleFrame = 150;

    float m_SampleTime;
    int m_SampleFrame;

    /// <returns>True from the frame on that makes it long enough.</returns>
    internal bool CountFrame()
    {
        m_SampleTime += Clock.Delta;
        return ++m_SampleFrame >= m_TotalSampleFrame && m_SampleTime >= m_TotalSampletime;
    }
}
