/*
 * Makes an ordered line out of UDP datagrams, with DatagramLink doing the protocol and this class
 * the socket. After the background connect, Step feeds arrived datagrams to the link, which puts
 * their bytes into _received, and then lets the link do its own work. Receive only empties that
 * queue, so without Step nothing arrives. Close goes on stepping in the background until the
 * goodbye is done or time is up.
 */
using System.Net.Sockets;
using Wire;

namespace StandIns;

sealed class UdpLine : Line
{
    /// <summary>
    /// With this much unread, Step leaves further datagrams in the system's buffer until Receive
    /// has made room.
    /// </summary>
    const int MostWaiting = 256 * 1024;
    const int ClosingTime = 5000;

    readonly Socket _socket = new(SocketType.Dgram, ProtocolType.Udp);
    readonly DatagramLink _link;
    readonly Task _connecting;
    readonly ByteQueue _received = new();
    readonly byte[] _datagram = new byte[DatagramLink.Largest];
    /// <summary>
    /// Once set, it stays set: State no longer reports the line as open, and Finish gives up.
    /// </summary>
    bool _refused;

    public UdpLine(string host, ushort port)
    {
        // The upper bound is exclusive, so each uint from 0 to 4294967295 can come up and the cast
        // loses nothing.
        _link = new DatagramLink((uint)Random.Shared.NextInt64(1L << 32), SendDatagram);
        _connecting = Task.Run(() => Connect(host, port));    // looking up the name may take its time
    }

    async Task Connect(string host, ushort port)
    {
        await _socket.ConnectAsync(host, port);
        _socket.Blocking = false;
        // The hello goes out through SendDatagram, which names no receiver, so the socket has to
        // be connected first.
        _link.SayHello();
    }

    /// <summary>
    /// Only a refusal is remembered. After other errors the datagram is simply gone, and the link
    /// is not told.
    /// </summary>
    void SendDatagram(ReadOnlySpan<byte> datagram)
    {
        _socket.Send(datagram, SocketFlags.None, out SocketError error);
        _refused |= error == SocketError.ConnectionRefused;
    }

    public override void Step()
    {
        // Until then the connecting task is still using the socket and the link.
        if (!_connecting.IsCompletedSuccessfully) return;

        while (_received.Count < MostWaiting)
        {
            int length = _socket.Receive(_datagram, SocketFlags.None, out SocketError error);
            _refused |= error == SocketError.ConnectionRefused;
            if (error != SocketError.Success) break;
            _link.Receive(_datagram.AsSpan(0, length), _received);
        }
        _link.Step();
    }

    /// <summary>
    /// A link that has ended still counts as open while received bytes wait, so that the reader
    /// gets them all. A refusal does not wait for that. The last line makes it Ended if the link
    /// was ever open, otherwise Failed.
    /// </summary>
    public override LineState State
    {
        get
        {
            if (!_connecting.IsCompleted) return LineState.Pending;
            if (!_connecting.IsCompletedSuccessfully) Fault = _connecting.Exception!.InnerException!.Message;
            else if (_refused) Fault = "Nobody takes datagrams there";
            else if (!_link.IsEnded || _received.Count > 0) return _link.IsOpen ? LineState.Open : LineState.Pending;

            return _link.IsOpen ? LineState.Ended : LineState.Failed;
        }
    }

    public override int Receive(Span<byte> room)
    {
        int count = Math.Min(room.Length, _received.Count);
        _received.Waiting.Span[..count].CopyTo(room);
        _received.Drop(count);
        return count;
    }

    /// <summary>
    /// May take only a part; the caller has to offer the rest again.
    /// </summary>
    public override int Send(ReadOnlySpan<byte> bytes) => _link.Send(bytes);

    public override void Close(ReadOnlySpan<byte> last) => _ = Finish(last.ToArray());

    async Task Finish(byte[] last)
    {
        using Socket closing = _socket;
        if (!_link.IsOpen) return;

        long until = Environment.TickCount64 + ClosingTime;
        int sent = 0;
        // Each turn offers what the link has not taken yet, and says goodbye only when all of it
        // is in.
        while (!_refused && Environment.TickCount64 < until)
        {
            sent += _link.Send(last.AsSpan(sent));
            if (sent == last.Length && _link.SayBye()) return;
            // Nobody reads any more, and a full queue would keep Step from receiving.
            _received.Clear();
            Step();
            await Task.Delay(10).ConfigureAwait(false);
        }
    }
}
