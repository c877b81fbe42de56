/*
 * Packs captured frames into Opus packets and keeps them in memory, in order, until End writes
 * them as one clip file. Meanwhile LiveText can fetch the packets from another thread, so the list
 * is touched only under its lock.
 */
using Concentus;
using Wire;

namespace StandIns;

/// <summary>A clip that is being spoken.</summary>
sealed class Recording
{
    readonly string _file;
    readonly List<byte[]> _packets = [];
    IOpusEncoder? _encoder;

    internal Recording(string file, float volume)
    {
        _file = file;
        Capture = new Capture(VoiceCodec.ClipRate, 0, volume, Add);
    }

    internal Capture Capture { get; }

    internal bool HasEnded { get; private set; }

    void Add(short[] frame)
    {
        byte[] packet = (_encoder ??= VoiceCodec.ClipEncoder()).Pack(frame);
        lock (_packets) _packets.Add(packet);
    }

    /// <summary>For any thread.</summary>
    internal List<byte[]> PacketsFrom(int first)
    {
        // The range makes a new list, so the caller can walk it while Add goes on. If first equals
        // the count, the list is empty.
        lock (_packets) return _packets[first..];
    }

    /// <summary>The file, or the empty text if nothing was heard or it can't be stored.</summary>
    internal string End()
    {
        Capture.Dispose();
        // Set before the file is written, so a LiveText can finish without waiting for the disk.
        HasEnded = true;
        if (PacketsFrom(0) is not { Count: > 0 } packets) return "";

        try
        {
            File.WriteAllBytes(_file, VoiceClip.Write(packets));
            return _file;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            VoiceLog.Write($"recording: {error.Message}");
            return "";
        }
    }
}
