/*
 * Tests the connection over UDP, directly and through a relay that spoils the traffic.
 * StartBadLine binds the relay and starts Carry, which passes datagrams between the client and the
 * server until the relay's socket is disposed. RunUntil steps frames of no length while real time
 * passes, and the tests then compare Events, whose first entry is the server's hello.
 */
using System.Net;
using System.Net.Sockets;
using EngineTests;
using Peers;
using VTPublic.VTNet;

namespace ClientTests;

public sealed class UdpTests : ConnectionTest
{
    readonly Socket _relay = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);

    /// <summary>Carries datagrams to the server and back. Some get lost, doubled or overtaken, and there is noise between them.</summary>
    /// <returns>Its port.</returns>
    ushort StartBadLine()
    {
        _relay.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _ = Task.Run(Carry);
        return (ushort)((IPEndPoint)_relay.LocalEndPoint!).Port;
    }

    async Task Carry()
    {
        // A fixed seed gives the same row of draws in each run, though the datagrams may meet them
        // in another order.
        var random = new Random(7);
        // The client's address is unknown until its first datagram comes, so the server's stands
        // in its place until then.
        EndPoint server = new IPEndPoint(IPAddress.Loopback, Server.Port), client = server;
        byte[] datagram = new byte[2000];
        (byte[] Bytes, EndPoint To)? late = null;
        while (true)
        {
            // The address handed in serves as a pattern for its family; the real sender stands in
            // the result.
            SocketReceiveFromResult from = await _relay.ReceiveFromAsync(datagram, server);
            if (!from.RemoteEndPoint.Equals(server)) client = from.RemoteEndPoint;
            EndPoint to = from.RemoteEndPoint.Equals(server) ? client : server;
            // The range makes a copy, so a datagram that is held back survives the next receive
            // into the same array.
            byte[] bytes = datagram[..from.ReceivedBytes];
            // Of ten draws, 0 and 1 lose the datagram, 2 holds it back, 3 doubles it, 4 sends
            // noise behind it, and 5 to 9 just pass it on.
            int luck = random.Next(10);
            if (luck < 2) continue;

            // One datagram at most is held back. If there is one already, the older stays and this
            // one is lost.
            if (luck == 2) late ??= (bytes, to);
            else await _relay.SendToAsync(bytes, to);
            if (luck == 3) await _relay.SendToAsync(bytes, to);
            if (luck == 4)
            {
                byte[] noise = new byte[random.Next(1500)];
                random.NextBytes(noise);
                await _relay.SendToAsync(noise, to);
            }
            // From 6 on, the one held back goes out behind the current one and has thus been
            // overtaken.
            if (luck < 6 || late == null) continue;

            await _relay.SendToAsync(late.Value.Bytes, late.Value.To);
            late = null;
        }
    }

    /// <summary>The link sends again and gives up by the real clock, so these frames wait for nobody and take no game time.</summary>
    static void RunUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Step(seconds: 0);
        return condition();
    }, OtherThreads.Hang), "It never came");

    [Fact]
    public void Nothing_is_lost_on_a_bad_line()
    {
        // each packet goes there and back, with its number in front
        Server.Features[99] = (session, packet) => session.Send(new PacketWriter([99, .. packet.Bytes(packet.Left)]));
        NetClient client = NewClient();
        client.ConnectUdp("127.0.0.1", StartBadLine());
        RunUntil(() => Events.Count > 0);
        Assert.StartsWith("d1e001", Events[0], StringComparison.Ordinal);

        var sent = new List<string>();
        for (int i = 0; i < 100; i++)
        {
            // The sizes grow from 1 to 1981 bytes, and each byte holds the packet's number, so a
            // lost, doubled or misplaced packet shows.
            byte[] fields = new byte[1 + i * 20];
            fields.AsSpan().Fill((byte)i);
            sent.Add("63" + Convert.ToHexStringLower(fields));
            client.PacketPrepare(209);
            client.PacketAddI(99, 1);
            client.PacketAddBinaryS(fields, 0);
            client.PacketSend();
        }
        // Events has one entry more than sent, because the hello came first.
        RunUntil(() => Events.Count > sent.Count);
        Assert.Equal(sent, Events[1..]);

        // The packet and the end that follows it have to get across the bad line too, or the
        // server would keep its session.
        client.SendPacketData([209, 99, 5]);
        client.Disconnect();
        RunUntil(() => Server.Sessions.Length == 0);
    }

    [Fact]
    public void Server_ends_the_connection_behind_its_last_packet()
    {
        NetClient client = NewClient();
        client.ConnectUdp("127.0.0.1", (ushort)Server.Port);
        RunUntil(() => Events.Count > 0);
        Server.Sessions[0].SendNaked(Frames("0102"));
        Server.Sessions[0].Close();
        RunUntil(() => Events.Count == 3);
        Assert.Equal(["0102", "ended"], Events[1..]);
    }

    [Fact]
    public void Nobody_there()
    {
        // The port is read while the server still lives; its disposal then leaves nobody behind
        // that port.
        ushort port = (ushort)Server.Port;
        Server.Dispose();
        NewClient().ConnectUdp("127.0.0.1", port);
        StepUntil(() => Events.Count > 0);
        Assert.Equal(["failed"], Events);
    }

    public override void Dispose()
    {
        _relay.Dispose();
        base.Dispose();
    }
}
