/*
 * Floods first the client and then the game server with damaged packets over real sockets.
 * DamagedPackets builds frames whose lengths are right but whose contents are noise, and End adds
 * bytes that break the framing itself. Either side must drop that connection and go on to serve
 * another. _handled counts the packets that reached a handler, so that the tests know the noise
 * was really read.
 */
using System.Net;
using System.Net.Sockets;
using Engine;
using Peers;
using VTPublic.VTNet;

namespace ClientTests;

/// <summary>Ten thousand damaged packets in either direction. Each connection gets some, then bytes after which no packet can follow.</summary>
public sealed class DamageTests : ConnectionTest
{
    /// <summary>
    /// 300 connections with 34 packets each make 10,200, a little more than the 10,000 that must be
    /// handled.
    /// </summary>
    const int Connections = 300, PacketsEach = 34;

    readonly Random _random = new(20);

    byte[] RandomBytes(int size)
    {
        byte[] bytes = new byte[size];
        _random.NextBytes(bytes);
        return bytes;
    }

    /// <summary>
    /// The length is given apart from the body, so that it can be wrong.
    /// </summary>
    static byte[] Frame(int length, byte[] body) => [.. BitConverter.GetBytes(length), .. body];

    byte[] DamagedPackets(params byte[] features)
    {
        var frames = new List<byte>();
        for (int i = 0; i < PacketsEach; i++)
        {
            byte[] body = RandomBytes(_random.Next(1, 300));
            // Three bodies in four get a head with a feature that exists, so that they come as far
            // as its handler; the rest are pure noise.
            if (_random.Next(4) > 0) body = [209, features[_random.Next(features.Length)], (byte)_random.Next(9), .. body];
            frames.AddRange(Frame(body.Length, body));
        }
        return [.. frames];
    }

    /// <summary>A length that no packet has, or a packet of which the rest never comes.</summary>
    byte[] End(out bool isCutOff)
    {
        // Kinds 0 to 2 have an impossible length: 0, one above 1,048,576, or negative. Kinds 3 to
        // 5 stop too early: 10 bytes of 1,048,576, 199 of 200, or half of the length field.
        int kind = _random.Next(6);
        isCutOff = kind >= 3;
        return kind switch
        {
            0 => Frame(0, []),
            1 => Frame((1 << 20) + 1, RandomBytes(5000)),
            2 => Frame(-1, RandomBytes(10)),
            3 => Frame(1 << 20, RandomBytes(10)),
            4 => Frame(200, RandomBytes(199)),
            _ => [1, 0],
        };
    }

    [Fact]
    public void Client_ends_the_connection_and_can_make_another()
    {
        long before = 0;
        for (int i = 0; i < Connections; i++)
        {
            // Fifty connections come before the first measurement, so that things made once do not
            // count as growth.
            if (i == 50) before = GC.GetTotalMemory(forceFullCollection: true);
            NetClient client = NewClient();
            Session session = Connect(client);
            // Connect needs the usual handler to see the hello, so it is replaced only afterwards.
            client.ClearServerCommandHandler();
            client.SetServerCommandHandler(command => ReadAnything(client, command));
            session.SendNaked(DamagedPackets(7, 68, 72, 224));
            session.SendNaked(End(out bool isCutOff));
            // A packet that is merely unfinished could still be completed, so the server has to
            // close the line. On an impossible length the client ends it by itself and logs one
            // complaint.
            if (isCutOff) session.Close();
            int complaints = Complaints;
            StepUntil(() => Events.Count > 0);
            Assert.Equal(["ended"], Events);
            Assert.Equal(isCutOff ? complaints : complaints + 1, Complaints);
            Events.Clear();
            EngineObject.Destroy(client.Owner);
        }
        Assert.InRange(_handled, 10_000, Connections * PacketsEach);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
        // The log would count as used memory, so it is emptied before the measurement.
        Logged.Clear();
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 2_000_000);
        Connect(NewClient());
    }

    int Complaints => Logged.Count(line => line.Contains("A frame of "));

    int _handled;

    /// <summary>As features do: by widths that the packet itself tells.</summary>
    void ReadAnything(NetClient client, int command)
    {
        // Ten reads from a short packet often run past its end, and none may throw.
        _handled++;
        for (int i = 0; i < 10; i++)
        {
            int width = client.UnpackInt(_random.Next(5));
            switch (_random.Next(5))
            {
                case 0: client.UnpackString(width); break;
                // The mask keeps the width between 0 and 3, even for a negative number: -1 gives
                // 3.
                case 1: client.UnpackSL(width & 3); break;
                case 2: client.UnpackBinaryString(width); break;
                case 3: client.SendPacketData([1, 2, 3]); break;
                case 4: client.UnpackBinaryString(width, new MemoryStream()); break;
            }
        }
    }

    [Fact]
    public void Server_throws_the_client_out_and_serves_others()
    {
        // Handlers are replaced inside the loop, so it runs over a copy. Each new one counts and
        // then calls the old.
        foreach ((int feature, var handle) in Server.Features.ToArray())
            Server.Features[feature] = (session, packet) =>
            {
                _handled++;
                handle(session, packet);
            };

        byte[] answers = new byte[4096];
        while (_handled < 10_000)
        {
            using var line = new TcpClient();
            line.Connect(IPAddress.Loopback, Server.Port);
            line.Client.Send([.. DamagedPackets(5, 66, 224), .. End(out _)]);
            line.Client.Shutdown(SocketShutdown.Send);
            try
            {
                // Zero bytes mean that the server has closed the line. Waiting for that ends one
                // connection before the next begins.
                while (line.Client.Receive(answers) > 0) { }
            }
            catch (SocketException)
            {
                // cut before it had read all
            }
        }
        StepUntil(() => Server.Sessions.Length == 0);
        Connect(NewClient());
    }
}
