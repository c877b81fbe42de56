/*
 * Tests that a NetClient reaches the server through an HTTP proxy, and that it reports a failure
 * when the proxy refuses or the request cannot be made. ClientWithProxy starts a small proxy on a
 * background task and returns a client set to use it. Serve collects the request in _asked, sends
 * the test's answer and then copies bytes both ways.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using VTPublic.VTNet;

namespace ClientTests;

public sealed class ProxyTests : ConnectionTest
{
    /// <summary>
    /// Port 0 is replaced by a real one in Start, so the port can be read only after that.
    /// </summary>
    readonly TcpListener _proxy = new(IPAddress.Loopback, 0);
    string _asked = "";

    NetClient ClientWithProxy(string answer)
    {
        _proxy.Start();
        _ = Task.Run(() => Serve(answer));
        NetClient client = NewClient();
        client.SetProxy("127.0.0.1", ((IPEndPoint)_proxy.LocalEndpoint).Port);
        return client;
    }

    /// <summary>Answers and then carries bytes to the server and back.</summary>
    async Task Serve(string answer)
    {
        using TcpClient client = await _proxy.AcceptTcpClientAsync();
        using var server = new TcpClient();
        await server.ConnectAsync(IPAddress.Loopback, Server.Port);
        byte[] request = new byte[4096];
        // The request may come in several pieces, and a blank line marks its end.
        while (!_asked.EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            int count = await client.GetStream().ReadAsync(request);
            if (count == 0) return;    // the client has gone
            _asked += Encoding.ASCII.GetString(request, 0, count);
        }
        await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer));
        await Task.WhenAll(client.GetStream().CopyToAsync(server.GetStream()), server.GetStream().CopyToAsync(client.GetStream()));
    }

    [Fact]
    public void Server_is_reached_through_the_proxy()
    {
        NetClient client = ClientWithProxy("HTTP/1.1 200 Connection established\r\nVia: test\r\n\r\n");
        Connect(client);
        // The request is complete by now, since Serve answers only after its blank line.
        Assert.Equal($"CONNECT 127.0.0.1:{Server.Port} HTTP/1.1\r\nHost: 127.0.0.1:{Server.Port}\r\n\r\n", _asked);
    }

    [Theory]
    [InlineData("127.0.0.1", "HTTP/1.1 403 Forbidden\r\n\r\n")]
    [InlineData("127.0.0.1", "SSH-2.0\r\n\r\n")]
    [InlineData("a\r\nX: b", "HTTP/1.1 200 OK\r\n\r\n")]    // the name would add a line to the request
    public void Connect_fails(string server, string answer)
    {
        ClientWithProxy(answer).Connect(server, Server.Port);
        StepUntil(() => Events.Count > 0);
        Assert.Equal(["failed"], Events);
        // A refused request was sent and noted, whereas the name with a line break must fail
        // before a single byte goes out.
        Assert.Equal(server != "127.0.0.1", _asked == "");
    }

    public override void Dispose()
    {
        _proxy.Dispose();
        base.Dispose();
    }
}
