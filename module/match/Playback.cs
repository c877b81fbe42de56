namespace Q7B3;

/// <summary>Plays the moments of a match evenly, however unevenly they come in.</summary>
public class Playback
{
    readonly Queue<Moment> _coming = new(), _spare = new();
    float _now;     // milliseconds of the match

    // What is shown lies between these two
    public Moment Last { get; private set; } = new();
    public Moment Next { get; private set; } = new();

    public float Seconds => (Next.Milliseconds - Last.Milliseconds) / 1000f;

    /// <summary>0 at the last moment, 1 at the next.</summary>
    public float Part => Seconds > 0 ? (_now - Last.Milliseconds) / 1000 / Seconds : 1;

    public void Add(BinaryReader reader)
    {
        Moment moment = _spare.Count > 0 ? _spare.Dequeue() : new Moment();
        moment.Read(reader);
        _coming.Enqueue(moment);
    }

    public void GoOn(float seconds)
    {
        float pace = _coming.Count > 2 ? 1.25f : 1;     // catches up after a delay
        _now += seconds * 1000 * pace;
        while (_now >= Next.Milliseconds && _coming.Count > 0)
        {
            _spare.Enqueue(Last);
            (Last, Next) = (Next, _coming.Dequeue());
        }
        _now = Math.Min(_now, Next.Milliseconds);
    }
}
