/*
 * Times the scene check: State_Init waits, then State_Frame samples each tick and moves the
 * manager from one view point to the next.
 */
using GameTool;

namespace ResourceTool.SceneStatistical;

/// <summary>Lets the scene settle.</summary>
public class State_Init : CheckState
{
    public const float InitDuringTime = 3;

    float m_fCurrentDuringTime;

    protected override void OnInit() => m_fCurrentDuringTime = 0;

    protected override void OnEnter(StateBase? lastState) => m_fCurrentDuringTime = 0;

    protected override void OnTick()
    {
        m_fCurrentDuringTime += Clock.Delta;
        if (m_fCurrentDuringTime >= InitDuringTime) RuntimeCheckManager.Instance!.GetStateManager().ChagneState<State_Frame>();
    }
}

/// <summary>Stays the current state while the view points follow each other.</summary>
public class State_Frame : CheckState
{
    float m_fDuringTime;

    static RuntimeCheckManager Manager => RuntimeCheckManager.Instance!;

    /// <summary>
    /// The first move takes the manager's index from -1 to the first view point.
    /// </summary>
    protected override void OnEnter(StateBase? lastState) => MoveOn();

    protected override void OnTick()
    {
        m_fDuringTime += Clock.Delta;
        Manager.OnFrame(CountedFrame.Take<FrameData>());
        // Tested after sampling, so even a stay of 0 yields one sample. With a stay of 1 and ticks
        // of 0.4 the sums are 0.4, 0.8 and 1.2: three samples.
        if (m_fDuringTime >= Manager.GetCurrentViewPointConfig().StayTime) MoveOn();
    }

    void MoveOn()
    {
        Manager.MoveToNextViewPoint();
        m_fDuringTime = 0;
    }
}
