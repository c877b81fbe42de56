namespace Wire;

/// <summary>
/// The game connection carries frames: the body's length in 4 bytes, then the body. All integers have their low bytes first.
/// A body is a command (1 byte, 1 to 255) and its fields. Command 0 is the connection's own: a kind (1 byte) and a stamp
/// in milliseconds (4 bytes), which the answer to a ping repeats.
/// </summary>
public static class Frame
{
    public const int HeadLength = 4;
    public const int DefaultLargest = 1 << 20;

    public const byte Control = 0, Ping = 1, Pong = 2;
    public const int ControlLength = 6;

    /// <summary>Whether a body can have this length.</summary>
    public static bool IsLength(int length, int largest) => length > 0 && length <= largest;
}
