using System.Buffers.Binary;

namespace Wire;

/// <summary>
/// The game connection carries frames: the length of the body in 4 bytes, then the body. All integers have their low bytes
/// first. A body is a command (1 byte, 1 to 255) and its fields. Command 0 is the connection's own: a kind (1 byte) and a
/// stamp in milliseconds (4 bytes), which the answer to a ping repeats.
/// </summary>
public static class Frame
{
    public const int HeadLength = 4;
    public const int DefaultLargest = 1 << 20;

    public const byte Control = 0, Ping = 1, Pong = 2;
    public const int ControlLength = 6;

    public static void Add(ByteQueue unsent, ReadOnlySpan<byte> body)
    {
        BinaryPrimitives.WriteInt32LittleEndian(unsent.Room(HeadLength).Span, body.Length);
        unsent.Added(HeadLength);
        unsent.Add(body);
    }

    /// <summary>True also where <see cref="Take"/> will throw.</summary>
    public static bool IsWaiting(ByteQueue received, int largest)
    {
        if (received.Count < HeadLength) return false;

        int length = BodyLength(received);
        return !IsLength(length, largest) || received.Count - HeadLength >= length;
    }

    /// <summary>Takes the body of the next frame, if the whole of it has come. It is valid as long as <see cref="ByteQueue.Waiting"/>.</summary>
    /// <exception cref="InvalidDataException">No frame has the length that the head tells.</exception>
    public static bool Take(ByteQueue received, int largest, out ReadOnlyMemory<byte> body)
    {
        body = default;
        if (!IsWaiting(received, largest)) return false;

        int length = BodyLength(received);
        if (!IsLength(length, largest)) throw new InvalidDataException($"A frame of {(uint)length} bytes came; 1 to {largest} are allowed");

        body = received.Waiting.Slice(HeadLength, length);
        received.Drop(HeadLength + length);
        return true;
    }

    static int BodyLength(ByteQueue received) => BinaryPrimitives.ReadInt32LittleEndian(received.Waiting.Span);

    static bool IsLength(int length, int largest) => length > 0 && length <= largest;
}
