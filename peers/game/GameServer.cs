using System.Net;
using System.Net.Sockets;

namespace Peers;

/// <summary>The game server. It keeps accounts and roles in memory.</summary>
public sealed class GameServer : IPeer
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public GameServer()
    {
        _listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public IReadOnlyDictionary<string, string> Addresses => new Dictionary<string, string> { ["gameServer"] = $"127.0.0.1:{Port}" };

    async Task Accept()
    {
        while (true)
        {
            Socket socket;
            try
            {
                socket = await _listener.AcceptSocketAsync();
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return;    // disposed
            }
            _ = new Session(socket).Run();
        }
    }

    public void Dispose() => _listener.Dispose();
}
