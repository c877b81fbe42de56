/*
 * Gives a voice its samples in one form, whether the clip lies decoded in memory or is unpacked
 * from ogg on the way. A voice calls Read until it gives 0, then Rewind and Read again if it
 * loops. Readers keep their own position, so each voice opens its own.
 */
using NVorbis;

namespace Engine;

/// <summary>Reads a clip once from its start to its end, as stereo at the clip's own rate.</summary>
abstract class SampleReader : IDisposable
{
    /// <summary>
    /// Nothing is resampled here; the voice steps through the pairs by this rate over the mixer's.
    /// </summary>
    internal abstract int Rate { get; }

    /// <summary>Fills pairs of left and right and gives their number, 0 at the end.</summary>
    internal abstract int Read(Span<float> stereo);

    internal abstract void Rewind();

    public virtual void Dispose() { }
}

sealed class PcmReader(short[] samples, int channels, int rate) : SampleReader
{
    /// <summary>
    /// Counts single samples, not pairs, so it moves by the number of channels.
    /// </summary>
    int _at;

    internal override int Rate => rate;

    internal override int Read(Span<float> stereo)
    {
        // The smaller of room and remainder: 512 floats have room for 256 pairs, but 100 samples
        // left in stereo give 50.
        int pairs = Math.Min(stereo.Length / 2, (samples.Length - _at) / channels);
        for (int i = 0; i < pairs; i++, _at += channels)
        {
            stereo[2 * i] = samples[_at] / 32768f;
            // Mono goes to both sides; of more than two channels only the first two are heard.
            stereo[2 * i + 1] = samples[_at + (channels > 1 ? 1 : 0)] / 32768f;
        }
        return pairs;
    }

    internal override void Rewind() => _at = 0;
}

sealed class OggReader : SampleReader
{
    readonly VorbisReader _file;
    readonly float[] _part;

    internal OggReader(byte[] file)
    {
        _file = Open(file);
        _part = new float[1024 * _file.Channels];
    }

    /// <summary>
    /// Turns the decoder's own errors into InvalidDataException, which AudioClip.Read promises its
    /// callers.
    /// </summary>
    internal static VorbisReader Open(byte[] file)
    {
        try
        {
            return new VorbisReader(new MemoryStream(file, writable: false), closeOnDispose: true);
        }
        catch (Exception error) when (error is ArgumentException or InvalidOperationException)
        {
            throw new InvalidDataException("No readable ogg file: " + error.Message, error);
        }
    }

    internal override int Rate => _file.SampleRate;

    internal override int Read(Span<float> stereo)
    {
        // ReadSamples counts floats over all channels, hence the factor and the division: room for
        // 256 pairs asks a 6-channel file for 1536 floats.
        int channels = _file.Channels, pairs = _file.ReadSamples(_part, 0, Math.Min(_part.Length, stereo.Length / 2 * channels)) / channels;
        for (int i = 0; i < pairs; i++)
        {
            stereo[2 * i] = _part[i * channels];
            stereo[2 * i + 1] = _part[i * channels + (channels > 1 ? 1 : 0)];
        }
        return pairs;
    }

    internal override void Rewind() => _file.SamplePosition = 0;

    public override void Dispose() => _file.Dispose();
}
