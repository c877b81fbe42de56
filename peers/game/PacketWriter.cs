using System.Text;

namespace Peers;

/// <summary>Builds a packet field by field, its command first.</summary>
public sealed class PacketWriter
{
    readonly List<byte> _bytes = [];

    /// <param name="start">The command, and further fields of one byte.</param>
    public PacketWriter(params ReadOnlySpan<byte> start) => _bytes.AddRange(start);

    /// <summary>One of the public command, which most features share.</summary>
    /// <param name="start">The feature's sub id, and further fields of one byte.</param>
    public static PacketWriter Public(params ReadOnlySpan<byte> start) => new PacketWriter(GameServer.PublicCommand).Bytes(start);

    public byte[] ToArray() => [.. _bytes];

    public PacketWriter Integer(int value, int width)
    {
        for (int i = 0; i < width; i++) _bytes.Add((byte)(value >> (8 * i)));
        return this;
    }

    public PacketWriter Bytes(ReadOnlySpan<byte> bytes)
    {
        _bytes.AddRange(bytes);
        return this;
    }

    /// <summary>In a field of fixed width, filled up with zeros.</summary>
    public PacketWriter Text(string text, int width)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Array.Resize(ref bytes, width);
        _bytes.AddRange(bytes);
        return this;
    }

    /// <summary>Behind its length.</summary>
    /// <exception cref="ArgumentException">The length doesn't fit, and the text's rest would be read as the next fields.</exception>
    public PacketWriter LongText(string text, int lengthWidth)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        if ((long)bytes.Length >> (8 * lengthWidth) != 0) throw new ArgumentException($"{bytes.Length} bytes of text behind a length of {lengthWidth}");

        Integer(bytes.Length, lengthWidth);
        _bytes.AddRange(bytes);
        return this;
    }
}
