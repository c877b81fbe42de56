namespace Engine;

/// <summary>Moves clips and timelines on, between the tasks and the late hooks.</summary>
static class MotionFrame
{
    static readonly List<ClipRun> _running = [];
    static readonly List<TimelineDirector> _directors = [];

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

        _directors.AddRange(TimelineDirector.All);      // a timeline may switch others on and off
        foreach (TimelineDirector director in _directors)
        {
            try { director.Advance(); }
            catch (Exception error) { EngineLog.LogCaught(error, director); }
        }
        _directors.Clear();
    }

    internal static void Stop() => _running.Clear();
}
