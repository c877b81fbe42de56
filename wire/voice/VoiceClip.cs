namespace Wire;

/// <summary>A voice message, a ".mvta" file: "MVTA" and the version 1, then a length byte and a packet for each 20 ms.</summary>
public static class VoiceClip
{
    public const string Ending = ".mvta";

    static ReadOnlySpan<byte> Head => "MVTA\u0001"u8;

    public static byte[] Write(IEnumerable<byte[]> packets) => [.. Head, .. packets.SelectMany(packet => packet.Prepend((byte)packet.Length))];

    /// <summary>Null for what is no clip, or only a part of one.</summary>
    public static List<byte[]>? Read(ReadOnlySpan<byte> file)
    {
        if (!file.StartsWith(Head)) return null;

        List<byte[]> packets = [];
        for (file = file[Head.Length..]; !file.IsEmpty; file = file[(1 + file[0])..])
        {
            if (file[0] == 0 || file[0] >= file.Length) return null;

            packets.Add(file.Slice(1, file[0]).ToArray());
        }
        return packets;
    }
}
