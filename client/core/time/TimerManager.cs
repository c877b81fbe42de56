using Engine;

namespace VTPublic;

/// <summary>Moves all timers on by the scaled time of each frame.</summary>
public class TimerManager : MonoSingleton<TimerManager>
{
    readonly List<PubTimer> TimerList = [];

    /// <summary>The timers of this frame, since handlers add and remove some. One removed here may still fire once.</summary>
    readonly List<PubTimer> curTimerList = [];

    public PubTimer AddTimer(float triggerTime, bool loop, TimerEventHandler? TimerFunc)
    {
        var timer = new PubTimer(triggerTime, loop);
        timer.Tick += TimerFunc;
        TimerList.Add(timer);
        timer.Start();
        return timer;
    }

    public bool RemoveTimer(PubTimer? curTimer) => curTimer != null && TimerList.Remove(curTimer);

    protected override void OnFrame()
    {
        curTimerList.Clear();
        curTimerList.AddRange(TimerList);
        foreach (PubTimer timer in curTimerList)
            if (!timer.Update(Clock.Delta)) TimerList.Remove(timer);
    }
}
