using NVorbis;

namespace Engine;

/// <summary>A sound to play. Long ogg files stay packed and are decoded while they play.</summary>
public sealed class AudioClip : EngineObject
{
    const float LongestDecoded = 5;     // seconds: longer ones would hold up the frame that loads them

    readonly short[] _samples = [];
    readonly byte[]? _ogg;
    readonly int _channels, _rate;

    AudioClip(string name, short[] samples, int channels, int rate)
    {
        Name = name;
        _samples = samples;
        _channels = channels;
        _rate = rate;
        Length = (float)samples.Length / channels / rate;
    }

    AudioClip(string name, byte[] ogg, float length)
    {
        Name = name;
        _ogg = ogg;
        Length = length;
    }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>Reads the bytes of a wav or ogg file.</summary>
    /// <exception cref="InvalidDataException">They are neither.</exception>
    internal static AudioClip Read(string name, byte[] file)
    {
        if (!file.AsSpan().StartsWith("OggS"u8))
        {
            var (samples, channels, rate) = WavFile.Read(file);
            return new AudioClip(name, samples, channels, rate);
        }

        using VorbisReader ogg = OggReader.Open(file);
        float length = (float)ogg.TotalTime.TotalSeconds;
        return length > LongestDecoded ? new AudioClip(name, file, length) : new AudioClip(name, Decode(ogg), ogg.Channels, ogg.SampleRate);
    }

    static short[] Decode(VorbisReader ogg)
    {
        short[] samples = new short[ogg.TotalSamples * ogg.Channels];
        float[] part = new float[4096 / ogg.Channels * ogg.Channels];
        int at = 0;
        for (int count; (count = ogg.ReadSamples(part, 0, Math.Min(part.Length, samples.Length - at))) > 0;)
            for (int i = 0; i < count; i++) samples[at++] = (short)(Math.Clamp(part[i], -1, 1) * short.MaxValue);
        return samples;
    }

    internal SampleReader Open() => _ogg == null ? new PcmReader(_samples, _channels, _rate) : new OggReader(_ogg);
}
