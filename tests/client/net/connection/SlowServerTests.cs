/*
 * Tests that a client goes on running frames, and gives up in the end, when the other side is slow
 * or silent. Waiting is done in game time: long steps let the client's time limits pass within a
 * few frames. The silent side is a listener that never accepts.
 */
using System.Net;
using System.Net.Sockets;
using EngineTests;
using Peers;
using VTPublic.VTNet;

namespace ClientTests;

/// <summary>No frame waits for a server, whatever it does: one that did would never end here.</summary>
public sealed class SlowServerTests : ConnectionTest
{
    /// <summary>
    /// Each check also runs a frame of the given length, so time limits are reached without real
    /// waiting.
    /// </summary>
    void StepUntilTold(float seconds = 0.02f) => StepUntil(() =>
    {
        Step(1, seconds);
        return Events.Count > 0;
    });

    [Fact]
    public void Packet_that_comes_byte_by_byte()
    {
        Session session = Connect(NewClient());
        foreach (byte next in Frames("d1e0070100"))
        {
            // Checked before each byte, the last one too: an unfinished packet must not be
            // reported.
            Assert.Empty(Events);
            session.SendNaked([next]);
            Assert.True(SpinWait.SpinUntil(() => !session.IsBusy, OtherThreads.Hang));
            Step();
        }
        Assert.Equal(["d1e0070100"], Events);
    }

    [Fact]
    public void Proxy_that_never_answers()
    {
        NetClient client = NewClient();
        client.SetProxy("127.0.0.1", SilentPort);
        client.Connect("127.0.0.1", Server.Port);
        // Ten seconds without an answer are not yet a failure, but some time later it has to come.
        Step(10, seconds: 1);
        Assert.Empty(Events);
        StepUntilTold(seconds: 1);
        Assert.Equal(["failed"], Events);
    }

    [Fact]
    public void Server_that_takes_nothing()
    {
        NetClient client = ConnectToSilent();
        byte[] packet = [.. Enumerable.Repeat((byte)1, 1 << 20)];
        // Nobody reads these 40 megabytes, so they pile up until the client ends the connection.
        for (int i = 0; i < 40; i++) client.SendPacketData(packet);
        StepUntilTold();
        Assert.Equal(["ended"], Events);
    }

    [Fact]
    public void Server_that_answers_no_pings()
    {
        // The setting is static and thus not bound to this client, so the test sets it to 0 at its
        // end.
        NetClient.SetConfig(VNetObject.TConfigType.TIMEOUT_SES_PING, 5000);
        NetClient client = ConnectToSilent();
        client.SetPingInterval(1000);
        Step(5, seconds: 1);
        Assert.Empty(Events);
        StepUntilTold(seconds: 1);
        Assert.Equal(["ended"], Events);
        NetClient.SetConfig(VNetObject.TConfigType.TIMEOUT_SES_PING, 0);
    }

    readonly TcpListener _silent = new(IPAddress.Loopback, 0);

    int SilentPort
    {
        get
        {
            // Starting a listener that already runs does nothing, so the port may be asked for
            // repeatedly.
            _silent.Start();
            return ((IPEndPoint)_silent.LocalEndpoint).Port;
        }
    }

    NetClient ConnectToSilent()
    {
        NetClient client = NewClient();
        client.Connect("127.0.0.1", SilentPort);
        // The system completes the connection in the listener's queue, so the client counts as
        // connected although nobody accepts it.
        StepUntil(client.IsConnected);
        return client;
    }

    public override void Dispose()
    {
        _silent.Dispose();
        base.Dispose();
    }
}
