/*
 * Carries bytes both ways between UDP clients and the TCP server on the same port number. Receive
 * reads the datagrams, and OnDatagram hands each to its guest, found by sender and link id. The
 * hello of a new guest starts a Serve task, which opens a loopback TCP connection and calls
 * Exchange, with a wait of 5 ms between rounds, until both sides have ended. The receive loop and
 * the Serve tasks share the guests, so they work on them under the lock on _guests.
 */
using System.Net;
using System.Net.Sockets;
using Wire;

namespace Peers;

/// <summary>Lets clients in that come by UDP. Each gets a TCP connection to the server on the same port, and its bytes go over that.</summary>
sealed class UdpEntrance : IDisposable
{
    /// <summary>
    /// At this many unsent answer bytes Exchange stops reading from the server, so that TCP's own
    /// flow control holds it back.
    /// </summary>
    const int MostWaiting = 256 * 1024;

    sealed class Guest(uint id, Action<ReadOnlySpan<byte>> send)
    {
        public readonly DatagramLink Link = new(id, send);
        public readonly ByteQueue Received = new();
    }

    readonly IPEndPoint _address;
    readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Dictionary<(EndPoint, uint), Guest> _guests = [];    // also the lock for all that is in it

    /// <exception cref="SocketException">The port is taken.</exception>
    public UdpEntrance(int port)
    {
        _address = new IPEndPoint(IPAddress.Loopback, port);
        // Throws within the constructor, so that GameServer.Listen can catch a taken port and try
        // another pair.
        _socket.Bind(_address);
        _ = Receive();
    }

    async Task Receive()
    {
        byte[] datagram = new byte[DatagramLink.Largest];
        while (true)
        {
            try
            {
                SocketReceiveFromResult from = await _socket.ReceiveFromAsync(datagram, new IPEndPoint(IPAddress.Any, 0));
                OnDatagram(from.RemoteEndPoint, datagram.AsSpan(0, from.ReceivedBytes));
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return;    // disposed
            }
        }
    }

    void OnDatagram(EndPoint from, ReadOnlySpan<byte> datagram)
    {
        bool isHello = DatagramLink.IsHello(datagram, out uint id);
        lock (_guests)
        {
            if (!_guests.TryGetValue((from, id), out Guest? guest))
            {
                // A late datagram of a link that has been removed opens no new one.
                if (!isHello) return;

                guest = new Guest(id, answer => _socket.SendTo(answer, from));
                guest.Link.SayHello();
                _guests.Add((from, id), guest);
                _ = Task.Run(() => Serve((from, id), guest));
            }
            guest.Link.Receive(datagram, guest.Received);
        }
    }

    async Task Serve((EndPoint, uint) key, Guest guest)
    {
        using var server = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            await server.ConnectAsync(_address);
            // Send and Receive in Exchange must return at once, because they run under the lock
            // that all guests share.
            server.Blocking = false;
            var answers = new ByteQueue();
            while (Exchange(guest, server, answers)) await Task.Delay(5);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // the server ends
        }
        lock (_guests) _guests.Remove(key);
    }

    /// <returns>False when both have ended.</returns>
    bool Exchange(Guest guest, Socket server, ByteQueue answers)
    {
        lock (_guests)
        {
            while (guest.Received.Count > 0 && server.Send(guest.Received.Waiting.Span, SocketFlags.None, out _) is > 0 and int sent) guest.Received.Drop(sent);
            // Only when the client's last bytes have gone over, since nothing can be sent after
            // it.
            if (guest.Link.IsEnded && guest.Received.Count == 0) server.Shutdown(SocketShutdown.Send);

            bool serverEnded = false;
            if (answers.Count < MostWaiting)
            {
                int count = server.Receive(answers.Room(4096).Span, SocketFlags.None, out SocketError error);
                answers.Added(count);
                // No bytes with WouldBlock means that nothing has come yet; no bytes with any
                // other result means that the server's side is over.
                serverEnded = count == 0 && error != SocketError.WouldBlock;
            }
            answers.Drop(guest.Link.IsEnded ? answers.Count : guest.Link.Send(answers.Waiting.Span));
            if (serverEnded && answers.Count == 0) guest.Link.SayBye();
            guest.Link.Step();
            return !serverEnded || !guest.Link.IsEnded;
        }
    }

    public void Dispose() => _socket.Dispose();
}
