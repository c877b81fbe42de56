/*
 * Sends an encoded tone through a simulated network into a Speaker and measures what comes out of
 * the mixer. The packets are encoded once and shared by the tests; each Step moves the client on
 * by one frame of sending. The constructor starts collecting the mixed sound in _heard, and
 * Dispose has to end that.
 */
using Engine;
using EngineTests;
using Peers;
using StandIns;
using Wire;

namespace ClientTests;

/// <summary>A voice on its way through a bad network into the mixer, in stepped time.</summary>
public sealed class SpeakerTests : RunningClient
{
    /// <summary>
    /// Frame is the number of samples in one packet, and Frames is the number of packets in 30
    /// seconds.
    /// </summary>
    const int Hertz = 450, Frame = VoiceCodec.ChannelRate / VoiceCodec.FramesASecond, Frames = 30 * VoiceCodec.FramesASecond;

    static readonly byte[] Key = new byte[32];
    static readonly byte[][] Packets = Encode();

    readonly Speaker _speaker = new();
    readonly List<float> _heard = [];

    public SpeakerTests()
    {
        AudioOutput.Mixed += _heard.AddRange;
        _speaker.Start();
    }

    public override void Dispose()
    {
        // The event is static, so a handler left behind would go on collecting during other tests.
        AudioOutput.Mixed -= _heard.AddRange;
        base.Dispose();
    }

    static byte[][] Encode()
    {
        // One encoder packs all frames in their order, as a single continuous stream.
        var encoder = VoiceCodec.ChannelEncoder();
        return [.. Tone.Make(Hertz, VoiceCodec.ChannelRate, Frames * Frame).Chunk(Frame).Select(frame => encoder.Pack(frame))];
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 123_456)]
    [InlineData(3, int.MaxValue - 500)]    // the numbers start again on the way
    public void Tone_has_no_gap_in_a_bad_network(int seed, int firstNumber)
    {
        var network = new BadNetwork(seed);
        for (int i = 0; i < Frames; i++)
        {
            // One sent packet may come out as none or several; each is added only if it can be
            // read and its seal fits the key.
            foreach (byte[] bytes in network.Pass(1, new VoiceDatagram(7, 1001, firstNumber + i, Packets[i]).Seal(Key)))
                if (VoiceDatagram.Read(bytes) is { } datagram && VoiceDatagram.IsSealed(bytes, Key)) _speaker.Add(datagram.Number, datagram.Sound);
            Step();
        }

        // Makes sure that the network was really bad: between a tenth and a quarter of the frames
        // must be lost.
        Assert.InRange(_speaker.Lost, Frames / 10, Frames / 4);
        // The first 20 levels, 200 ms, are left out for the start. After that the tone may be gone
        // for 60 ms at most.
        Assert.InRange(Tone.LongestGap(Tone.Levels([.. _heard], Hertz)[20..]), 0, 60);
    }

    [Fact]
    public void Delay_from_a_stall_is_made_up_and_noise_harms_nothing()
    {
        int number = 0;
        void Send(byte[] packet) => _speaker.Add(number++, packet);

        for (int i = 0; i < 10; i++) Send(Packets[i]);      // all at once, after the stall
        for (int i = 10; i < 300; i++)
        {
            Send(Packets[i]);
            Step();
        }
        int played = _speaker.Played;
        Step(20);
        // Nothing is sent during these steps, so what is still played is the backlog. Of the ten
        // packets that came at once, no more than two may be left.
        Assert.InRange(_speaker.Played - played, 1, 2);
        Assert.Equal(0, _speaker.Level);

        var noise = new Random(1);
        for (int i = 0; i < 500; i++)
        {
            // Packets of 1 to 255 random bytes.
            Send(noise.GetItems<byte>([.. Enumerable.Range(0, 256).Select(value => (byte)value)], noise.Next(1, 256)));
            Step();
        }
        Assert.Empty(Logged);
    }
}
