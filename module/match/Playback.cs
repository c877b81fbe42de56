namespace Q7B3;

/// <summary>Plays the moments of a match evenly, however unevenly they come in.</summary>
public class Playback
{
    readonly Queue<Moment> _coming = new(), _spare = new();

    /// <summary>Milliseconds of the match.</summary>
    public float Now { get; private set; }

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
    }

    public void GoOn(float seconds)
    {
        float pace = _coming.Count > 2 ? 1.25f : 1;     // catches up after a delay
        Now += seconds * 1000 * pace;
        while (Now >= Next.Milliseconds && _coming.Count > 0)
        {
            _spare.Enqueue(Last);
            (Last, Next) = (Next, _coming.Dequeue());
        }
        Now = Math.Min(Now, Next.Milliseconds);
    }
}
