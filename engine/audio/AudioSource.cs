namespace Engine;

/// <summary>Plays one clip at a time. Changes are heard at once, those of the clip with the next <see cref="Play"/>.</summary>
public sealed class AudioSource : Component
{
    [Stored] AudioClip? clip;
    [Stored] bool mute, playOnStart, loop;
    [Stored] float volume = 1, pitch = 1, pan, spatial, reach = 1;
    [Stored] int priority = 128;

    Voice? _voice;
    bool _started;

    public AudioClip? Clip { get => clip; set => clip = value; }

    /// <summary>None: straight into the output.</summary>
    public AudioBus? Bus { get; set; }

    public bool Mute { get => mute; set => mute = value; }

    /// <summary>Plays by itself whenever the object comes alive.</summary>
    public bool PlayOnStart { get => playOnStart; set => playOnStart = value; }

    public bool Loop { get => loop; set => loop = value; }

    public float Volume { get => volume; set => volume = value; }

    /// <summary>2 is twice as fast and an octave higher.</summary>
    public float Pitch { get => pitch; set => pitch = value; }

    /// <summary>-1 is left, 1 is right.</summary>
    public float Pan { get => pan; set => pan = value; }

    /// <summary>How much distance and direction count, from 0 to 1.</summary>
    public float Spatial { get => spatial; set => spatial = value; }

    /// <summary>The distance up to which it has its full level.</summary>
    public float Reach { get => reach; set => reach = value; }

    /// <summary>0 is the most important, 256 the least, which falls silent first when too many play.</summary>
    public int Priority { get => priority; set => priority = value; }

    public bool Playing => _voice is { Ended: false };

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (clip == null || !ActiveAndEnabled || !AudioFrame.Join(this)) return;

        _voice = new Voice(clip);
        Refresh();
        Mixer.Add(_voice);
    }

    public void Stop()
    {
        if (_voice == null) return;

        Mixer.Remove(_voice);
        _voice = null;
        AudioFrame.Leave(this);
    }

    /// <summary>Among equals, sounds that come back by themselves stay.</summary>
    internal int Importance => -2 * priority + (loop ? 1 : 0);

    /// <summary>Tells the voice what is wanted now.</summary>
    internal void Refresh()
    {
        var (nearness, side) = HeardFrom(AudioOutput.Listener);
        float level = mute || AudioOutput.SourcesMuted ? 0 : volume * (Bus?.WholeVolume ?? 1) * AudioOutput.Volume * nearness;
        side = Math.Clamp(pan + side, -1, 1);
        _voice!.Left = level * Math.Min(1, 1 - side);
        _voice.Right = level * Math.Min(1, 1 + side);
        _voice.Pitch = Math.Max(0, pitch);
        _voice.Loop = loop;
        _voice.Paused = Bus is { StandsStill: true };
    }

    /// <summary>Full level up to its reach, half at twice that; and how far to the right it is.</summary>
    (float Nearness, float Side) HeardFrom(Transform? listener)
    {
        if (spatial == 0 || listener == null) return (1, 0);

        Vector3 way = Transform.Position - listener.Position;
        float distance = way.magnitude;
        float side = distance < 0.001f ? 0 : Vector3.Dot(way, listener.Right) / Math.Max(1, distance);
        return (1 + spatial * (reach / Math.Max(reach, distance) - 1), spatial * side);
    }

    protected internal override void OnEnabled()
    {
        if (_started && playOnStart) Play();
    }

    protected internal override void OnStarted()
    {
        _started = true;
        if (playOnStart) Play();
    }

    protected internal override void OnDisabled() => Stop();
}
