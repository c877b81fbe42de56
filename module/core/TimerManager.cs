using Engine;
using VTPublic;

namespace VTHFPublic;

/// <summary>The module's timers. They go with it, unlike those of the client.</summary>
public static class TimerManager
{
    static readonly List<PubTimer> _timers = [];
    static readonly List<PubTimer> _thisFrame = [];    // since handlers add and remove some

    public static PubTimer AddTimer(float seconds, bool loop, TimerEventHandler handler)
    {
        var timer = new PubTimer(seconds, loop);
        timer.Tick += handler;
        timer.Start();
        _timers.Add(timer);
        return timer;
    }

    public static void RemoveTimer(PubTimer timer) => _timers.Remove(timer);

    public static void Update()
    {
        if (_timers.Count == 0) return;

        _thisFrame.Clear();
        _thisFrame.AddRange(_timers);
        foreach (PubTimer timer in _thisFrame)
            if (!timer.Update(Clock.Delta)) _timers.Remove(timer);
    }
}
