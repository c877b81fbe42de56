namespace Engine;

/// <summary>Sound that is made while it plays, such as a voice from the network. It needs no frames, and any thread may steer it.</summary>
public abstract class AudioFeed
{
    public const int Rate = Mixer.Rate, BlockLength = Mixer.BlockLength;

    static readonly List<AudioFeed> Playing = [];
    static readonly float[] Samples = new float[BlockLength];

    float _heard;

    public float Volume { get; set; } = 1;

    public void Start()
    {
        lock (Playing)
            if (!Playing.Contains(this)) Playing.Add(this);
    }

    public void Stop()
    {
        lock (Playing) Playing.Remove(this);
    }

    /// <summary>Runs on the mixer's thread, for the next 10 ms in mono. False for silence.</summary>
    protected abstract bool Read(Span<float> samples);

    internal static void MixAll(Span<float> block)
    {
        lock (Playing)
            foreach (AudioFeed feed in Playing) feed.Mix(block);
    }

    void Mix(Span<float> block)
    {
        if (!Read(Samples)) return;

        float wanted = Volume * AudioOutput.Volume, step = (wanted - _heard) / BlockLength;    // a jump would click
        for (int i = 0; i < BlockLength; i++)
        {
            float sample = Samples[i] * (_heard + step * i);
            block[2 * i] += sample;
            block[2 * i + 1] += sample;
        }
        _heard = wanted;
    }

    internal static void StopAll()
    {
        lock (Playing) Playing.Clear();
    }
}
