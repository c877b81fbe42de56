using System.Net;
using System.Net.Sockets;
using Wire;

namespace StandIns;

public sealed record RelayAddress(string Host, int TcpPort, int UdpPort);

/// <summary>One sign-in at an audio relay, and the datagrams under its key.</summary>
sealed class RelayLine : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    readonly Socket _tcp = new(SocketType.Stream, ProtocolType.Tcp), _udp = new(SocketType.Dgram, ProtocolType.Udp);
    byte[] _key = [];

    /// <summary>False if the ticket is refused. Throws what <see cref="RelaySignIn.IsEnd"/> knows.</summary>
    internal async Task<bool> SignIn(RelayAddress relay, RelayTicket ticket, CancellationToken stop)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(stop);
        limit.CancelAfter(Patience);
        await _tcp.ConnectAsync(relay.Host, relay.TcpPort, limit.Token);
        await RelaySignIn.Send(_tcp, ticket, limit.Token);
        if (await RelaySignIn.Receive<RelayAdmission>(_tcp, limit.Token) is not { Key: { } key }) return false;

        _key = key;
        _udp.Connect(((IPEndPoint)_tcp.RemoteEndPoint!).Address, relay.UdpPort);
        return true;
    }

    /// <summary>Until the relay has gone.</summary>
    internal Task Stay(CancellationToken stop) => RelaySignIn.Stay(_tcp, stop);

    internal void Send(VoiceDatagram datagram)
    {
        try
        {
            _udp.Send(datagram.Seal(_key));
        }
        catch (Exception error) when (RelaySignIn.IsEnd(error))
        {
            // lost like any other; the heartbeat tells if that goes on
        }
    }

    /// <summary>Hands over all that bears the relay's seal, until the line is disposed. On a thread of its own: the pool may be busy.</summary>
    internal void Listen(Action<VoiceDatagram> take) => new Thread(() =>
    {
        byte[] bytes = new byte[VoiceDatagram.Largest];
        while (!_udp.SafeHandle.IsClosed)
        {
            try
            {
                ReadOnlySpan<byte> received = bytes.AsSpan(0, _udp.Receive(bytes));
                if (VoiceDatagram.Read(received) is { } datagram && VoiceDatagram.IsSealed(received, _key)) take(datagram);
            }
            catch (Exception error) when (RelaySignIn.IsEnd(error))
            {
                // closed, or an earlier datagram of ours found nobody
            }
        }
    })
    { Name = "voices", IsBackground = true }.Start();

    public void Dispose()
    {
        _tcp.Dispose();
        _udp.Dispose();
    }
}
