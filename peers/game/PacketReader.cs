using System.Text;

namespace Peers;

/// <summary>Reads a packet field by field. Integers have their low bytes first.</summary>
/// <exception cref="InvalidDataException">From all reads: the packet has no such field.</exception>
public sealed class PacketReader(ReadOnlyMemory<byte> packet)
{
    ReadOnlyMemory<byte> _rest = packet;

    public int Left => _rest.Length;

    public ReadOnlySpan<byte> Bytes(int width)
    {
        if (width > Left) throw new InvalidDataException($"A field of {width} bytes, but {Left} are left");

        ReadOnlySpan<byte> field = _rest.Span[..width];
        _rest = _rest[width..];
        return field;
    }

    /// <summary>1 and 2 bytes are unsigned.</summary>
    public int Integer(int width)
    {
        int value = 0, shift = 0;
        foreach (byte part in Bytes(width))
        {
            value |= part << shift;
            shift += 8;
        }
        return value;
    }

    /// <summary>A text in a field of fixed width, filled up with zeros.</summary>
    public string Text(int width) => Encoding.UTF8.GetString(Bytes(width).TrimEnd((byte)0));

    /// <summary>A text behind its length.</summary>
    public string LongText(int lengthWidth) => Encoding.UTF8.GetString(Bytes(Integer(lengthWidth)));
}
