/*
 * Tests how a NetClient begins, serves and ends a TCP connection to a test server in the same
 * process. A test makes a client, connects it, lets the server's session send something and runs
 * frames until Events holds what it waits for: packets as hexadecimal, "failed" or "ended". Two
 * tests use VNetObject directly and have to call Process and RecvPacket themselves.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using EngineTests;
using VTPublic.VTNet;

namespace ClientTests;

public sealed class NetClientTests : ConnectionTest
{
    [Fact]
    public void Refused_connect_only_fails()
    {
        // Port 0 lets the system choose a free port, and the bound socket keeps it taken, so that
        // no other program can accept the connection there.
        using var taken = new Socket(SocketType.Stream, ProtocolType.Tcp);
        taken.Bind(new IPEndPoint(IPAddress.Loopback, 0));    // nobody listens there
        NetClient client = NewClient();
        client.Connect("127.0.0.1", ((IPEndPoint)taken.LocalEndPoint!).Port);
        StepUntil(() => Events.Count > 0);
        // These extra frames would bring a second event to light, such as an "ended" behind the
        // "failed".
        Step(5);
        Assert.Equal(["failed"], Events);
        Assert.Single(Logged, "Warning: [NetClient] ret:-1");
        Assert.True(client.Owner.Active);
    }

    [Fact]
    public void What_came_with_the_close_is_still_handled()
    {
        NetClient client = NewClient();
        var session = Connect(client);
        session.SendNaked(Frames("d1e0070100", "2a"));
        session.Close();
        StepUntil(() => Events.Count == 3);
        Assert.Equal(["d1e0070100", "2a", "ended"], Events);
        Assert.False(client.IsConnected());
        // With the connection gone nothing is left to read, and each call tells it in its own way,
        // without an exception: 0, an empty text or null.
        Assert.Equal((0, "", null), (client.UnpackInt(1), client.UnpackString(4), client.UnpackBinaryString(4)));
    }

    [Theory]
    [InlineData("disconnects")]
    [InlineData("is destroyed")]
    [InlineData("quits")]
    public void Last_packet_arrives_although_the_client(string ends)
    {
        int received = 0;
        Server.Features[99] = (_, packet) => received = packet.Integer(4);
        NetClient client = NewClient();
        Connect(client);
        byte[] large = [.. Enumerable.Repeat((byte)1, 1 << 20)];    // more than goes at once
        // Six megabytes stand in front of the small packet, so it can arrive only if the end still
        // lets the whole queue go out.
        for (int i = 0; i < 6; i++) client.SendPacketData(large);
        client.PacketPrepare(209);
        client.PacketAddI(99, 1);
        client.PacketAddI(-5, 4);
        client.PacketSend();
        switch (ends)
        {
            case "disconnects":
                client.Disconnect();
                Assert.False(client.Owner.Active);
                break;
            case "is destroyed": EngineObject.DestroyNow(client.Owner); break;
            case "quits": App.Stop(); break;
        }
        // Ending twice must be harmless, also after the destruction or the stop: Events may hold
        // just one "ended".
        client.Disconnect();
        Assert.Equal(["ended"], Events);
        Assert.False(client.IsConnected());
        // No frame is stepped while waiting here, so the queued bytes have to leave without the
        // game's loop. When the session has gone, the last packet must have been handled.
        Assert.True(SpinWait.SpinUntil(() => Server.Sessions.Length == 0, OtherThreads.Hang));
        Assert.Equal(-5, received);
    }

    [Fact]
    public void Packets_of_one_segment_are_handled_in_one_frame_until_a_handler_disconnects()
    {
        NetClient client = NewClient();
        var session = Connect(client);
        var frames = new List<int>();
        // The command is the packet's first byte, so 03bb gives 3. Disconnecting inside the
        // handler must stop the handling at once: 04 came along with the others but never becomes
        // an event.
        client.SetServerCommandHandler(command =>
        {
            frames.Add(Clock.Frame);
            if (command == 3) client.Disconnect();
        });
        session.SendNaked(Frames("01aa", "02", "03bb", "04"));
        StepUntil(() => !client.IsConnected());
        Step(5);
        Assert.Equal(["01aa", "02", "03bb", "ended"], Events);
        // Three commands were noted, and a single distinct frame number means that none of them
        // waited for a later frame.
        Assert.Single(frames.Distinct());
    }

    sealed class Network(Reachability reachability) : DeviceFacts
    {
        public override Reachability Reachability => reachability;
    }

    /// <summary>
    /// Losing or changing a network ends the connection, gaining one does not: None to Local leaves
    /// it open, while Local to Carrier, Carrier to Local and Local to None end it.
    /// </summary>
    [Theory]
    [InlineData(Reachability.None, Reachability.Local, false)]
    [InlineData(Reachability.Local, Reachability.Carrier, true)]
    [InlineData(Reachability.Carrier, Reachability.Local, true)]
    [InlineData(Reachability.Local, Reachability.None, true)]
    public void Another_network_ends_the_connection(Reachability before, Reachability after, bool ends)
    {
        Device.Facts = new Network(before);
        NetClient open = NewClient();
        NewClient();    // does not connect yet, but has a network too
        var session = Connect(open);
        session.SendNaked(Frames("01"));
        Assert.True(SpinWait.SpinUntil(() => !session.IsBusy, OtherThreads.Hang));    // it must be there when the frame begins
        Device.Facts = new Network(after);
        // One frame decides. In the ending cases 01 has arrived but is not reported, so the change
        // of network has to be noticed before packets are handled.
        Step();
        Assert.Equal(ends ? ["ended", "ended"] : ["01"], Events);
        Assert.Equal(ends ? 2 : 0, Logged.Count(line => line == "Warning: [NetClient]切网重置网络"));
        Assert.Equal(!ends, open.IsConnected());
    }

    [Fact]
    public void Pings_tell_the_last_ten_round_trips()
    {
        NetClient client = NewClient();
        Connect(client);
        Assert.Empty(client.GetRttList()!);
        client.SetPingInterval(100);
        StepUntil(() => client.GetRttList()!.Length == 10);
        // The pings go on during these frames, so a list that still has ten entries afterwards has
        // dropped its oldest ones.
        Step(50);
        IntArrayBuffer trips = client.GetRttListBuffer()!;
        Assert.Equal(10, trips.Length);
        Assert.All(trips.Buffer![..10], time => Assert.InRange(time, 0, 1000));
        // The buffer goes back to its pool and must not be read after this.
        IntArrayBufferPool.Release(trips);
    }

    [Fact]
    public void Packet_stays_readable_while_more_is_received()
    {
        var client = new VNetObject();
        client.ConnectTcp("127.0.0.1", (ushort)Server.Port);
        StepUntil(() =>
        {
            client.Process();
            return client.RecvPacket() > 0;
        });
        // RecvPacket has already taken off the first byte, d1. Next come e0 and 01, which read as
        // 0x01e0 because the low byte stands first.
        Assert.Equal(0x01e0, client.UnpackInt(2));
        Server.Sessions[0].SendNaked(Frames("01ffffffffffffffffffffff"));
        // This takes in the second packet while the hello is still being read. Had it written over
        // the hello, the seed would come out as ff ff ff ff, which is -1.
        StepUntil(() => client.RecvAll() > 0);
        Assert.NotEqual(-1, client.UnpackInt(4));    // the hello's seed
        // The calls run from left to right: the hello is used up and gives 0, RecvPacket moves on
        // and returns the next packet's first byte, 1, and the ff bytes behind it read as -1.
        Assert.Equal((0, 1, -1), (client.UnpackInt(1), client.RecvPacket(), client.UnpackInt(4)));
        client.Destroy();
    }

    /// <summary>Apart, so that nothing on the stack holds it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void ConnectAndForget()
    {
        // Waiting for the hello makes sure that the server has a session before the object is
        // dropped.
        var forgotten = new VNetObject();
        forgotten.ConnectTcp("127.0.0.1", (ushort)Server.Port);
        StepUntil(() =>
        {
            forgotten.Process();
            return forgotten.RecvPacket() > 0;
        });
    }

    [Fact]
    public void Forgotten_connection_is_ended_on_the_main_thread()
    {
        ConnectAndForget();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The finalizers have run, yet the session must outlast this pause, in which no frame is
        // stepped. The frames of StepUntil then end it.
        Thread.Sleep(50);
        Assert.Single(Server.Sessions);
        StepUntil(() => Server.Sessions.Length == 0);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void No_delay_may_be_chosen_before_the_connect(int flag)
    {
        const BindingFlags Any = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        // Finds a field by its name in the object's own type; private fields of a base type are
        // not found. If one of these fields is renamed, the test stops with a null reference
        // instead of a failed assertion.
        static object Inside(object owner, string field) => owner.GetType().GetField(field, Any)!.GetValue(owner)!;

        NetClient client = NewClient();
        client.SetTcpNoDelay(flag);
        Connect(client);

        // The way to the socket: pCNetObj in the client's netObj is the key into the static
        // Clients, and the entry found there holds _line, which holds _socket.
        var clients = (IDictionary)typeof(StandIns.Provided).Assembly.GetType("StandIns.VNet")!.GetField("Clients", Any)!.GetValue(null)!;
        object line = Inside(clients[Inside(Inside(client, "netObj"), "pCNetObj")]!, "_line");
        Assert.Equal(flag == 1, ((Socket)Inside(line, "_socket")).NoDelay);
    }
}
