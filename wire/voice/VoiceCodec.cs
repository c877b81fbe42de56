using Concentus;
using Concentus.Enums;

namespace Wire;

/// <summary>Voice travels as one Opus packet for each 20 ms, in mono.</summary>
public static class VoiceCodec
{
    public const int FramesASecond = 50, ChannelRate = 16000, ClipRate = 8000;

    /// <summary>Bytes; so one byte tells a packet's length.</summary>
    public const int LargestPacket = 255;

    /// <summary>The level below which nobody speaks.</summary>
    public const float Quiet = 0.01f;

    static VoiceCodec() => OpusCodecFactory.AttemptToUseNativeLibrary = false;    // else the machine decides which codec runs

    /// <summary>Each of its packets also holds a rough copy of the one before.</summary>
    public static IOpusEncoder ChannelEncoder()
    {
        IOpusEncoder encoder = Encoder(ChannelRate, 20_000);
        (encoder.UseInbandFEC, encoder.PacketLossPercent) = (true, 10);
        return encoder;
    }

    public static IOpusEncoder ClipEncoder() => Encoder(ClipRate, 12_000);

    static IOpusEncoder Encoder(int rate, int bitsASecond)
    {
        IOpusEncoder encoder = OpusCodecFactory.CreateEncoder(rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        (encoder.Bitrate, encoder.Complexity) = (bitsASecond, 5);
        return encoder;
    }

    public static byte[] Pack(this IOpusEncoder encoder, ReadOnlySpan<short> frame)
    {
        Span<byte> packet = stackalloc byte[LargestPacket];
        return packet[..encoder.Encode(frame, frame.Length, packet, LargestPacket)].ToArray();
    }

    /// <summary>One for each speaker. It gives sound at this rate, whatever that of the packets.</summary>
    public static IOpusDecoder Decoder(int rate) => OpusCodecFactory.CreateDecoder(rate, 1);

    /// <summary>False for a damaged packet. From an empty one the decoder guesses how the sound goes on.</summary>
    /// <param name="frameBefore">Takes the packet's copy of a lost frame, in place of its own.</param>
    public static bool Unpack(this IOpusDecoder decoder, ReadOnlySpan<byte> packet, Span<float> frame, bool frameBefore = false)
    {
        try
        {
            return decoder.Decode(packet, frame, frame.Length, frameBefore) == frame.Length;
        }
        catch (Exception error) when (error is OpusException or ArgumentException or IndexOutOfRangeException)
        {
            return false;
        }
    }

    /// <summary>The root of the mean square, from 0 to 1.</summary>
    public static float Level(ReadOnlySpan<float> sound)
    {
        float sum = 0;
        foreach (float sample in sound) sum += sample * sample;
        return MathF.Sqrt(sum / sound.Length);
    }
}
