namespace Engine;

/// <summary>Throws particles out in all directions, from the moment it is switched on. A <see cref="ParticleRenderer"/> beside it draws them.</summary>
public sealed class ParticleSystem : Component
{
    [Stored]
    public record struct Burst
    {
        public float time;
        public int count;
    }

    internal readonly record struct Particle(float Birth, Vector3 Direction);

    /// <summary>Particles a second.</summary>
    public float rate;

    /// <summary>In the order of their times.</summary>
    public List<Burst> bursts = [];

    public float lifetime = 1;
    public int most = 1000;
    public float speed = 1;
    public float size = 0.1f;
    public Color color = Color.white;

    int _emitted, _steady, _bursts;

    /// <summary>The oldest first.</summary>
    internal Queue<Particle> Living { get; } = new();

    internal float Time { get; private set; }

    /// <summary>Counts the changes.</summary>
    internal int Version { get; private set; }

    public int Count => Living.Count;

    protected internal override void OnEnabled() => Restart(0);

    protected internal override void OnFrame() => Advance(Clock.Delta);

    /// <summary>Brings it, and all below it, to what they show so many seconds after their start.</summary>
    public void Simulate(float seconds)
    {
        foreach (ParticleSystem system in Owner.FindAllBelow<ParticleSystem>(inactive: true)) system.Restart(seconds);
    }

    void Restart(float seconds)
    {
        Living.Clear();
        (Time, _emitted, _steady, _bursts) = (0, 0, 0, 0);
        Version++;
        Advance(seconds);
    }

    /// <summary>Birth by birth, so that one long step gives the same as many short ones.</summary>
    void Advance(float seconds)
    {
        bool moves = Count > 0 && seconds > 0;
        Time += seconds;
        while (true)
        {
            float steady = rate > 0 ? (_steady + 1) / rate : float.PositiveInfinity, burst = _bursts < bursts.Count ? bursts[_bursts].time : float.PositiveInfinity;
            if (Math.Min(steady, burst) > Time) break;

            if (burst <= steady) Emit(burst, bursts[_bursts++].count);
            else Emit(++_steady / rate, 1);
            moves = true;
        }
        LetDie(Time);
        if (moves) Version++;
    }

    void Emit(float time, int count)
    {
        LetDie(time);
        for (int i = 0; i < count && Count < most; i++) Living.Enqueue(new Particle(time, DirectionOf(_emitted++)));
    }

    void LetDie(float time)
    {
        while (Living.TryPeek(out Particle oldest) && oldest.Birth + lifetime <= time) Living.Dequeue();
    }

    /// <summary>Steps that never repeat spread any number of particles evenly over the sphere.</summary>
    static Vector3 DirectionOf(int number)
    {
        float y = (float)(number * 0.7548776662 % 1) * 2 - 1, turn = (float)(number * 0.5698402910 % 1) * MathF.Tau, radius = MathF.Sqrt(1 - y * y);
        return new Vector3(radius * MathF.Cos(turn), y, radius * MathF.Sin(turn));
    }
}
