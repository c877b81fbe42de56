using Engine;
using Wire;

namespace StandIns;

/// <summary>One client of "vnet": a line to the server, over which frames go.</summary>
sealed partial class PacketClient
{
    // What comes faster stays in the system's buffers, which slows the server down.
    const int MostPerStep = 256 * 1024;
    const int MostUnsent = 8 * 1024 * 1024;

    readonly ByteQueue _received = new(), _unsent = new();
    Line? _line;
    double _connectUntil;

    /// <summary>An ended connection counts as open until its last packet has been fetched.</summary>
    public LineState State { get; private set; }

    public (string Host, ushort Port)? Proxy { get; set; }

    public int ConnectTcp(string host, ushort port) => Connect(() => new TcpLine((host, port), Proxy));

    public int ConnectUdp(string host, ushort port) => Connect(() =>
    {
        if (Proxy != null) VNet.Log("The proxy carries TCP only; datagrams go straight to the server");
        return new UdpLine(host, port);
    });

    /// <summary>Once for each client.</summary>
    int Connect(Func<Line> makeLine)
    {
        if (_line != null || State != LineState.Pending) return -1;

        _connectUntil = Clock.RealTime + NetConfig.ConnectTimeout / 1000.0;
        _line = makeLine();
        if (_noDelay is { } noDelay) _line.SetNoDelay(noDelay);
        return 0;
    }

    public void Process()
    {
        if (_line == null) return;

        _line.Step();
        LineState state = _line.State;
        if (state == LineState.Failed) End(LineState.Failed, _line.Fault);
        else if (state != LineState.Pending) Exchange();
        else if (Clock.RealTime > _connectUntil) End(LineState.Failed, "The server does not answer");
    }

    void Exchange()
    {
        State = LineState.Open;
        Ping();
        SendAll();
        ReceiveAll();
        if (IsSilent) End(LineState.Ended, "The server does not answer pings");
        else if (_line is { State: LineState.Ended } && !Frame.IsWaiting(_received, LargestPacket)) End(LineState.Ended, _line.Fault);
    }

    public int ReceiveAll()
    {
        if (_unread.Length > 0) Read(_unread.Span);    // the packet is still being read, and its room will be used again
        int received = 0;
        while (State == LineState.Open && received < MostPerStep && _line!.Receive(_received.Room(4096).Span) is > 0 and int count)
        {
            _received.Added(count);
            received += count;
        }
        if (received > 0) _unansweredSince = null;
        return received;
    }

    /// <summary>As much as goes now.</summary>
    public int SendAll()
    {
        int sent = 0;
        while (State == LineState.Open && _unsent.Count > 0 && _line!.Send(_unsent.Waiting.Span) is > 0 and int count)
        {
            _unsent.Drop(count);
            sent += count;
        }
        if (_unsent.Count > MostUnsent) End(LineState.Ended, "The server takes nothing any more");
        return sent;
    }

    /// <summary>A whole packet, command first.</summary>
    public int SendPacket(ReadOnlySpan<byte> body)
    {
        if (State != LineState.Open || body.IsEmpty || body[0] == Frame.Control) return -1;
        if (body.Length > LargestPacket)
        {
            VNet.Log($"A packet of {body.Length} bytes is not sent; {LargestPacket} are allowed");
            return -1;
        }

        Frame.Add(_unsent, body);
        return SendAll();
    }

    /// <summary>Bytes without a frame around them.</summary>
    public int SendNaked(ReadOnlySpan<byte> bytes)
    {
        if (State != LineState.Open) return -1;

        _unsent.Add(bytes);
        return SendAll();
    }

    bool? _noDelay;

    /// <summary>Also before the connect.</summary>
    public void SetNoDelay(bool noDelay)
    {
        _noDelay = noDelay;
        _line?.SetNoDelay(noDelay);
    }

    void End(LineState state, string fault)
    {
        if (fault != "") VNet.Log(fault);
        Close();
        State = state;
        _received.Clear();
    }

    public void Close()
    {
        _line?.Close(_unsent.Waiting.Span);
        _line = null;
    }
}
