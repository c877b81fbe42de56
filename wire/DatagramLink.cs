using System.Buffers.Binary;

namespace Wire;

/// <summary>
/// One side of a connection over datagrams, of which some get lost, doubled or overtaken. Each has the connection's id
/// (4 bytes, chosen by the client), its number (4), the number expected next from the other side (4), a kind (1) and bytes.
/// It is sent again until the other side expects a later one. Both sides begin with a hello and end with a bye.
/// </summary>
/// <param name="send">Sends a datagram, or loses it.</param>
public sealed class DatagramLink(uint id, Action<ReadOnlySpan<byte>> send)
{
    public const int Largest = 1200;
    const int HeadLength = 13;
    const uint Window = 64;    // so many may be under way

    // in milliseconds
    const int SendAgainAfter = 100;
    const int GiveUpAfter = 10_000;

    const byte Acknowledge = 0, Hello = 1, Data = 2, Bye = 3;

    sealed class Datagram
    {
        public readonly byte[] Bytes = new byte[Largest];
        public int Length;    // 0 if there is none
        public long FirstSent, LastSent;
    }

    readonly Datagram[] _sent = NewWindow(), _early = NewWindow();
    uint _next, _arrived;    // numbers of ours: the next one, and up to which the other side has them
    uint _expected;          // from the other side
    bool _owesAnswer;

    static Datagram[] NewWindow() => [.. Enumerable.Range(0, (int)Window).Select(_ => new Datagram())];

    /// <summary>The other side has said hello.</summary>
    public bool IsOpen => _expected > 0;

    /// <summary>The other side has said bye, or nothing for long.</summary>
    public bool IsEnded { get; private set; }

    public static bool IsHello(ReadOnlySpan<byte> datagram, out uint id)
    {
        id = datagram.Length < HeadLength ? 0 : Number(datagram, 0);
        return datagram.Length == HeadLength && datagram[12] == Hello;
    }

    public void SayHello() => TrySend(Hello, default);

    bool _saidBye;

    /// <summary>Call it again until the other side has heard it, and so has all that was sent before.</summary>
    public bool SayBye()
    {
        _saidBye = _saidBye || TrySend(Bye, default);
        return _saidBye && _arrived == _next;
    }

    /// <returns>How many of the bytes were taken.</returns>
    public int Send(ReadOnlySpan<byte> bytes)
    {
        int taken = 0;
        while (taken < bytes.Length)
        {
            ReadOnlySpan<byte> part = bytes[taken..Math.Min(bytes.Length, taken + Largest - HeadLength)];
            if (!TrySend(Data, part)) break;
            taken += part.Length;
        }
        return taken;
    }

    bool TrySend(byte kind, ReadOnlySpan<byte> bytes)
    {
        if (_next - _arrived == Window) return false;

        Datagram datagram = _sent[_next % Window];
        WriteHead(datagram.Bytes, _next++, kind);
        bytes.CopyTo(datagram.Bytes.AsSpan(HeadLength));
        datagram.Length = HeadLength + bytes.Length;
        datagram.FirstSent = Environment.TickCount64;
        Send(datagram);
        return true;
    }

    void Send(Datagram datagram)
    {
        datagram.LastSent = Environment.TickCount64;
        BinaryPrimitives.WriteUInt32LittleEndian(datagram.Bytes.AsSpan(8), _expected);
        send(datagram.Bytes.AsSpan(0, datagram.Length));
    }

    void WriteHead(Span<byte> datagram, uint number, byte kind)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(datagram, id);
        BinaryPrimitives.WriteUInt32LittleEndian(datagram[4..], number);
        BinaryPrimitives.WriteUInt32LittleEndian(datagram[8..], _expected);
        datagram[12] = kind;
    }

    static uint Number(ReadOnlySpan<byte> datagram, int place) => BinaryPrimitives.ReadUInt32LittleEndian(datagram[place..]);

    /// <summary>Adds the bytes that are next in order to <paramref name="received"/>.</summary>
    public void Receive(ReadOnlySpan<byte> datagram, ByteQueue received)
    {
        if (datagram.Length is < HeadLength or > Largest || Number(datagram, 0) != id) return;

        uint number = Number(datagram, 4), arrived = Number(datagram, 8);
        if (arrived - _arrived <= _next - _arrived) _arrived = arrived;
        if (datagram[12] == Acknowledge) return;

        _owesAnswer = true;
        if (number - _expected >= Window) return;    // it has come before

        Datagram early = _early[number % Window];
        datagram.CopyTo(early.Bytes);
        early.Length = datagram.Length;
        while (_early[_expected % Window] is { Length: > 0 } next)
        {
            if (next.Bytes[12] == Bye) IsEnded = true;
            if (!IsEnded) received.Add(next.Bytes.AsSpan(HeadLength, next.Length - HeadLength));
            next.Length = 0;
            _expected++;
        }
    }

    /// <summary>Sends what is due. Call it often.</summary>
    public void Step()
    {
        long now = Environment.TickCount64;
        for (uint number = _arrived; number != _next; number++)
        {
            Datagram datagram = _sent[number % Window];
            if (IsOpen && now - datagram.FirstSent > GiveUpAfter) IsEnded = true;
            if (now - datagram.LastSent >= SendAgainAfter) Send(datagram);
        }
        if (!_owesAnswer) return;

        _owesAnswer = false;
        Span<byte> answer = stackalloc byte[HeadLength];
        WriteHead(answer, 0, Acknowledge);
        send(answer);
    }
}
