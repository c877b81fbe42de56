/*
 * Hands a clip's packets in order to DecodedFeed, which asks for one whenever its decoded frame is
 * used up. The index of the next packet is the whole playing state, so seeking just moves it.
 */
using Wire;

namespace StandIns;

/// <summary>A clip that is being played.</summary>
sealed class ClipPlayback(string file, List<byte[]> packets) : DecodedFeed
{
    int _next;

    internal volatile bool Paused;

    internal string File => file;

    /// <summary>
    /// True once the last packet is handed out, though its sound may still be playing.
    /// </summary>
    internal bool HasEnded => _next >= packets.Count;

    /// <summary>Milliseconds.</summary>
    internal int Position
    {
        get => _next * 1000 / VoiceCodec.FramesASecond;
        // At 20 ms a packet, 1010 becomes index 50, which reads back as 1000.
        set { lock (packets) _next = Math.Clamp(value / (1000 / VoiceCodec.FramesASecond), 0, packets.Count); }
    }

    protected override byte[]? NextPacket(out bool frameBefore)
    {
        frameBefore = false;
        // The lock keeps a seek from moving the index between the check and the read.
        lock (packets) return Paused || HasEnded ? null : packets[_next++];
    }

    /// <summary>Null for a file that is missing or no clip.</summary>
    internal static List<byte[]>? Read(string? file)
    {
        try
        {
            return VoiceClip.Read(System.IO.File.ReadAllBytes(file!));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }
}
