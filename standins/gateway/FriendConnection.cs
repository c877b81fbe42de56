using Wire;

namespace StandIns;

/// <summary>One connection to the friends' server. It moves its bytes whenever its status is asked.</summary>
sealed class FriendConnection(string host, ushort port, LibraryLog? log)
{
    public enum Status { Connecting, Connected, Failed, BrokenWithPackets, Broken }

    const int MillisecondsToConnect = 15_000;

    readonly TcpLine _line = new((host, port), null);
    readonly long _deadline = Environment.TickCount64 + MillisecondsToConnect;
    readonly ByteQueue _received = new(), _unsent = new();
    Status? _end;

    public FriendCipher? Cipher { get; set; }

    public Status Poll()
    {
        if (_end == null && _line.State == LineState.Open) Exchange();
        return _end ?? _line.State switch
        {
            LineState.Open => Status.Connected,
            LineState.Pending => Environment.TickCount64 < _deadline ? Status.Connecting : End(Status.Failed, "no answer"),
            LineState.Failed => End(Status.Failed, _line.Fault),
            _ => Frame.IsWaiting(_received, FriendCipher.LargestFrame) ? Status.BrokenWithPackets : End(Status.Broken, "closed by the server"),
        };
    }

    void Exchange()
    {
        if (_unsent.Count > 0) _unsent.Drop(_line.Send(_unsent.Waiting.Span));

        // A server that sends faster than the game reads has to wait.
        while (_received.Count < Frame.HeadLength + FriendCipher.LargestFrame && _line.Receive(_received.Room(1024).Span) is > 0 and int count) _received.Added(count);
    }

    public bool Send(ReadOnlySpan<byte> body)
    {
        if (_unsent.Count > FriendCipher.LargestFrame) Close("the server does not read");
        if (_end != null || _line.State != LineState.Open) return false;

        Frame.Add(_unsent, Cipher != null ? Cipher.Seal(body) : body);
        Exchange();
        return true;
    }

    /// <summary>A body is opened only now: it may have come before the game read the key from the one in front of it.</summary>
    public byte[]? Take()
    {
        try
        {
            if (!Frame.Take(_received, FriendCipher.LargestFrame, out ReadOnlyMemory<byte> body)) return null;

            return Cipher == null ? body.ToArray() : Cipher.Open(body.Span) ?? throw new InvalidDataException("a packet is not sealed with our key");
        }
        catch (InvalidDataException error)
        {
            Close(error.Message);
            return null;
        }
    }

    public void Close(string why) => End(Status.Broken, why);

    Status End(Status end, string why)
    {
        if (_end == null)
        {
            log?.Write($"{host}:{port} ends: {why}");
            _line.Close([]);
            _received.Clear();
        }
        _end = end;
        return end;
    }
}
