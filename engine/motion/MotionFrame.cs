namespace Engine;

/// <summary>A component that moves its object in the frame's step for animation.</summary>
interface IMoving
{
    void Move();
}

/// <summary>Moves clips, animators, mixers and timelines on, in this order, between the tasks and the late hooks.</summary>
static class MotionFrame
{
    internal static readonly List<Component> Animators = [], Mixers = [];

    static readonly List<ClipRun> _running = [];
    static readonly List<Component> _moving = [];

    internal static void Add(ClipRun run) => _running.Add(run);

    internal static void Update()
    {
        int count = _running.Count;    // events may start others
        for (int i = 0; i < count; i++)
        {
            try { _running[i].Advance(); }
            catch (Exception error) { EngineLog.LogCaught(error, _running[i].Player); }
        }
        _running.RemoveAll(static run => !run.Playing || run.Player == null);

        _moving.AddRange(Animators);      // each may switch others on and off
        _moving.AddRange(Mixers);
        foreach (TimelineDirector director in TimelineDirector.All) _moving.Add(director);
        foreach (Component mover in _moving)
            if (mover.ActiveAndEnabled) Hooks.Call(mover, static c => ((IMoving)c).Move());
        _moving.Clear();
    }

    internal static void Stop() => _running.Clear();
}
