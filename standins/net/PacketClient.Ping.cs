using System.Buffers.Binary;
using Engine;
using Wire;

namespace StandIns;

// Pings measure the way to the server and back, and find a dead line.
sealed partial class PacketClient
{
    const int MostRoundTrips = 10;

    readonly Queue<int> _roundTrips = [];
    double _lastPing;

    // When the first ping went out that nothing has followed. A game that stood still sent none, and misses none.
    double? _unansweredSince;

    /// <summary>In milliseconds; 0 for no pings.</summary>
    public uint PingInterval { get; set; } = NetConfig.PingInterval;

    /// <summary>The last ones, in milliseconds.</summary>
    /// <returns>How many there are.</returns>
    public int GetRoundTrips(Span<int> list)
    {
        int count = 0;
        foreach (int time in _roundTrips)
            if (count < list.Length) list[count++] = time;
        return count;
    }

    static uint Stamp => (uint)(long)(Clock.RealTime * 1000);

    void Ping()
    {
        if (PingInterval == 0 || Clock.RealTime - _lastPing < PingInterval / 1000.0) return;

        _lastPing = Clock.RealTime;
        _unansweredSince ??= _lastPing;
        SendControl(Frame.Ping, Stamp);
    }

    bool IsSilent => NetConfig.PingTimeout > 0 && Clock.RealTime - _unansweredSince > NetConfig.PingTimeout / 1000.0;

    void SendControl(byte kind, uint stamp)
    {
        Span<byte> body = [Frame.Control, kind, 0, 0, 0, 0];
        BinaryPrimitives.WriteUInt32LittleEndian(body[2..], stamp);
        Frame.Add(_unsent, body);
        SendAll();
    }

    void OnControl(ReadOnlySpan<byte> body)
    {
        if (body.Length != Frame.ControlLength) return;

        uint stamp = BinaryPrimitives.ReadUInt32LittleEndian(body[2..]);
        if (body[1] == Frame.Ping) SendControl(Frame.Pong, stamp);
        if (body[1] != Frame.Pong) return;

        if (_roundTrips.Count == MostRoundTrips) _roundTrips.Dequeue();
        _roundTrips.Enqueue((int)(Stamp - stamp));
    }
}
