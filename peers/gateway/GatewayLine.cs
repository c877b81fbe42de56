using System.Net;
using System.Net.Sockets;

namespace Peers;

/// <summary>One way to the game server: a TCP port through which clients play, and a UDP port that echoes.</summary>
public sealed class GatewayLine : IDisposable
{
    readonly Entrance _entrance;
    readonly UdpClient _echo = new(new IPEndPoint(IPAddress.Loopback, 0));

    internal GatewayLine(GameServer server)
    {
        _entrance = new Entrance(server.Serve);
        UdpPort = ((IPEndPoint)_echo.Client.LocalEndPoint!).Port;
        _ = Task.Run(Listen);
    }

    public int TcpPort => _entrance.Port;

    public int UdpPort { get; }

    /// <summary>Those who play through it now.</summary>
    public int Clients => _entrance.Clients;

    internal bool IsBusy => _entrance.IsBusy;

    /// <summary>Milliseconds that each echo is held back.</summary>
    public int Delay { get; set; }

    /// <summary>It cuts all connections, and echoes nothing.</summary>
    public bool IsDown { get => _entrance.IsDown; set => _entrance.IsDown = value; }

    async Task Listen()
    {
        try
        {
            while (true) _ = Echo(await _echo.ReceiveAsync());
        }
        catch (Exception error) when (Entrance.IsEnd(error))
        {
            // disposed
        }
    }

    async Task Echo(UdpReceiveResult datagram)
    {
        await Task.Delay(Delay);
        if (!IsDown) await _echo.SendAsync(datagram.Buffer, datagram.RemoteEndPoint);
    }

    public void Dispose()
    {
        _entrance.Dispose();
        _echo.Dispose();
    }
}
