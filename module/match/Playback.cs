namespace Q7B3;

/// <summary>Plays the moments of a match evenly, however unevenly they come in.</summary>
public class Playback
{
    const float LongestDelay = 500;

    readonly Queue<Moment> _coming = new(), _spare = new();
    int _newest;

    /// <summary>Milliseconds of the match.</summary>
    public float Now { get; private set; }

    /// <summary>How fast it plays them just now.</summary>
    public float Pace { get; private set; } = 1;

    // What is shown lies between these two
    public Moment Last { get; private set; } = new();
    public Moment Next { get; private set; } = new();

    public float Seconds => (Next.Milliseconds - Last.Milliseconds) / 1000f;

    /// <summary>0 at the last moment, 1 at the next.</summary>
    public float Part => Seconds > 0 ? (Now - Last.Milliseconds) / 1000 / Seconds : 1;

    public void Add(BinaryReader reader)
    {
        Moment moment = _spare.Count > 0 ? _spare.Dequeue() : new Moment();
        moment.Read(reader);
        _coming.Enqueue(moment);
        _newest = moment.Milliseconds;
    }

    public void GoOn(float seconds)
    {
        // It catches up after a short delay, and leaves out most of a long one: the score is shown as it comes
        if (_newest - Now > LongestDelay) Now = _newest - LongestDelay / 4;
        Pace = _coming.Count > 2 ? 1.25f : 1;
        Now += seconds * 1000 * Pace;
        while (Now >= Next.Milliseconds && _coming.Count > 0)
        {
            _spare.Enqueue(Last);
            (Last, Next) = (Next, _coming.Dequeue());
        }
        Now = Math.Min(Now, Next.Milliseconds);
    }
}
