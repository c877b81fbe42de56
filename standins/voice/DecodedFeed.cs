using Concentus;
using Engine;
using Wire;

namespace StandIns;

/// <summary>Sound from packets, each decoded when the mixer comes to it.</summary>
public abstract class DecodedFeed : AudioFeed
{
    readonly IOpusDecoder _decoder = VoiceCodec.Decoder(Rate);
    readonly float[] _frame = new float[Rate / VoiceCodec.FramesASecond];
    readonly GapFiller _gaps = new();
    int _unread;

    /// <summary>Of what is being played, from 0 to 1, before the volume.</summary>
    public float Level { get; private set; }

    /// <summary>The packet for the next 20 ms: an empty one to have them guessed, null for silence.</summary>
    /// <param name="frameBefore">It is the packet after them, and holds a copy.</param>
    protected abstract byte[]? NextPacket(out bool frameBefore);

    protected sealed override bool Read(Span<float> samples)
    {
        if (_unread == 0 && !Decode()) return false;

        _frame.AsSpan(^_unread)[..samples.Length].CopyTo(samples);
        _unread -= samples.Length;
        return true;
    }

    bool Decode()
    {
        if (NextPacket(out bool frameBefore) is not { } packet)
        {
            Level = 0;
            _gaps.Forget();
            return false;
        }

        bool decoded = _decoder.Unpack(packet, _frame, frameBefore);
        if (!decoded) Array.Clear(_frame);
        _gaps.Mend(_frame, lost: !decoded || frameBefore || packet.Length == 0);
        (_unread, Level) = (_frame.Length, VoiceCodec.Level(_frame));
        return true;
    }
}
