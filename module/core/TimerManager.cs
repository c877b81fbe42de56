using Engine;
using VTPublic;

namespace VTHFPublic;

/// <summary>The module's timers. They go with it, unlike those of the client.</summary>
public static class TimerManager
{
    static readonly List<PubTimer> s_timers = [];
    static readonly List<PubTimer> s_thisFrame = [];    // since handlers add and remove some

    public static PubTimer AddTimer(float seconds, bool loop, TimerEventHandler handler)
    {
        var timer = new PubTimer(seconds, loop);
        timer.Tick += handler;
        timer.Start();
        s_timers.Add(timer);
        return timer;
    }

    public static void RemoveTimer(PubTimer timer) => s_timers.Remove(timer);

    public static void Update()
    {
        if (s_timers.Count == 0) return;

        s_thisFrame.Clear();
        s_thisFrame.AddRange(s_timers);
        foreach (PubTimer timer in s_thisFrame)
            if (!timer.Update(Clock.Delta)) s_timers.Remove(timer);
    }
}
