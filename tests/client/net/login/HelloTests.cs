/*
 * Checks byte by byte how the client answers the server's hello. A plain listener plays the server
 * and sends a seed; the client's handler passes the hello to XQPublicProtocol, and the answer
 * comes back over the same socket. NetLogin, the token's source and the handler have to be in
 * place before the connect.
 */
using System.Net;
using System.Net.Sockets;
using Engine;
using Q7B3;
using VTPublic.VTNet;
using VTPublic.XQ;
using VTPublic.XQ.Login;

namespace ClientTests;

public sealed class HelloTests : RunningClient
{
    // Seed, token, and from the answer on what the client sends
    [Theory]
    [InlineData("39300000", "tok", "0b000000 d1e001 9c153c2f 03 746f6b")]
    [InlineData("01000000", "tok", "0b000000 d1e001 c1b1706d 03 746f6b")]
    [InlineData("ffffffff", "球", "0b000000 d1e001 12a8d058 03 e79083")]
    [InlineData("00000000", null, "08000000 d1e001 4ee29c0c 00")]      // the logic has no token yet
    public async Task Client_answers_the_servers_hello(string seed, string? token, string answer)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Q7B3PubInterface.Instance.Register();
        // The token may be null here although the delegate's type denies it; the answer then ends
        // with the length 0.
        Q7B3PubInterface.Instance.GetVGWToken = () => token!;
        var net = new VTNetClient { NetObj = new SceneObject("Net").AddComponent<NetClient>() };
        NetClientMgr.Instance.SetNetInstance(net);
        NetLogin.CreateInstance();
        net.SetServerCommandHandler(_ => XQPublicProtocol.Instance.GS2CPublic(net));
        net.Connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);

        using Socket server = await listener.AcceptSocketAsync();
        // Seven bytes follow the length: three of the command and four of the seed.
        server.Send(Convert.FromHexString("07000000" + "d1e001" + seed));
        // The first length counts the bytes behind it: 0b is 3 + 4 + 1 + 3 for a token of three
        // bytes, and 08 is the same without one. A second packet, e00801, follows each answer.
        byte[] expected = Convert.FromHexString((answer + "04000000 d1e00801").Replace(" ", ""));
        StepUntil(() => server.Available >= expected.Length);
        byte[] sent = new byte[server.Available];
        server.Receive(sent);
        Assert.Equal(Convert.ToHexString(expected), Convert.ToHexString(sent));
    }
}
