using System.Buffers.Binary;
using Wire;

namespace StandIns;

// The packet that is being built, and the one that is being read.
sealed partial class PacketClient
{
    /// <summary>In bytes, command included; for all clients.</summary>
    public static int LargestPacket { get; set; } = Frame.DefaultLargest;

    readonly ByteQueue _packet = new();    // command first; empty if none is being built

    public void Begin(byte command)
    {
        _packet.Clear();
        _packet.Add([command]);
    }

    /// <summary>Null if there is none.</summary>
    public ReadOnlySpan<byte> Built => _packet.Count == 0 ? default : _packet.Waiting.Span;

    public int Add(long value, int width)
    {
        if (_packet.Count == 0 || width is < 1 or > 8) return -1;

        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, value);
        _packet.Add(bytes[..width]);
        return 0;
    }

    /// <summary>Data that is too long is cut, the room behind shorter data gets zeros.</summary>
    public int Add(ReadOnlySpan<byte> data, int width)
    {
        if (_packet.Count == 0 || width < 0) return -1;
        if (width > LargestPacket)
        {
            VNet.Log($"A packet with a field of {width} bytes is not sent; {LargestPacket} are allowed");
            _packet.Clear();
            return -1;
        }

        Span<byte> field = _packet.Room(width).Span[..width];
        data = data[..Math.Min(data.Length, width)];
        data.CopyTo(field);
        field[data.Length..].Clear();
        _packet.Added(width);
        return 0;
    }

    public int SendBuilt()
    {
        int result = SendPacket(Built);
        _packet.Clear();
        return result;
    }

    readonly ByteQueue _given = new();     // bytes that the caller gave to read
    ReadOnlyMemory<byte> _unread;          // fields of the packet that is being read

    /// <returns>The command of the next packet, or 0.</returns>
    public int Receive()
    {
        _unread = default;
        try
        {
            while (Frame.Take(_received, LargestPacket, out ReadOnlyMemory<byte> body))
            {
                byte command = body.Span[0];
                _unread = body[1..];
                if (command != Frame.Control) return command;

                OnControl(body.Span);
            }
        }
        catch (InvalidDataException error)
        {
            End(LineState.Ended, error.Message);    // where the next frame begins is not known any more
        }
        return 0;
    }

    public void Read(ReadOnlySpan<byte> data)
    {
        _given.Clear();
        _given.Add(data);
        _unread = _given.Waiting;
    }

    /// <summary>4 and 8 bytes have a sign. A field that is not there is 0.</summary>
    public long ReadInteger(int width)
    {
        if (width is < 1 or > 8 || !TryRead(width, out ReadOnlySpan<byte> field)) return 0;

        long value = 0;
        for (int i = 0; i < width; i++) value |= (long)field[i] << (8 * i);
        return width == 4 ? (int)value : value;
    }

    /// <param name="width">0 for all that is left.</param>
    public bool TryRead(int width, out ReadOnlySpan<byte> field)
    {
        field = default;
        if (width < 0 || width > _unread.Length) return false;

        field = _unread.Span[..(width == 0 ? _unread.Length : width)];
        _unread = _unread[field.Length..];
        return true;
    }
}
