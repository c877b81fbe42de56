/*
 * Drives the gateway callbacks, the friends connection and the download queue inside a running
 * client, and judges them by files in the Persistent folder, callbacks heard and lines logged.
 * Gateway replies are handed in directly, while connections and downloads go to servers opened for
 * the test. Network work moves on as frames are stepped, so a test starts something, steps until a
 * sign of its end shows and then compares. Disk.Wait comes before a look at what the gateway
 * manager did to its file.
 */
using Engine;
using Microsoft.AspNetCore.Http;
using Peers;
using VTPublic.VGW;
using VTPublic.Vuzoz;
using VTPublic.WebUtil;

namespace ClientTests.Gateway;

public sealed class GatewayTests : RunningClient
{
    /// <summary>
    /// A day has 86,400 seconds. The first age is 10 short of it, which leaves the test time to run
    /// before the record is too old; the second is 1 past it.
    /// </summary>
    [Theory]
    [InlineData(86_390, "10.0.0.5 10.0.0.3 10.0.0.4")]
    [InlineData(86_401, "10.0.0.3 10.0.0.4 10.0.0.5")]
    public void Best_line_comes_first_for_a_day(int age, string order)
    {
        VGWManager manager = VGWProxy.Instance.VgwManager;
        // The entry in s packs address, port and UDP port into one string with the delay of 35
        // beside it; s_type comes back as IsReal.
        manager.GetAccessDelayCB("""{"bsid":1,"port":2,"proid":3,"s":["10.0.0.5,7001,7002",35],"s_type":2}""");
        Disk.Wait();
        string file = Path.Combine(Persistent, "VGWInfo/202cb962ac59075b964b07152d234b70");
        Assert.Equal("""[{"Ip":"10.0.0.5","Port":7001,"Delay":35.0,"UdpPort":7002,"IsReal":2}]""", File.ReadAllText(file));

        File.SetLastWriteTimeUtc(file, Clock.Wall.GetUtcNow().UtcDateTime.AddSeconds(-age));
        // The token holds the same bar that divides the fields of the message, so splitting at
        // each bar would tear the JSON. The null and the entry with three values drop out, while a
        // port given as text or a fifth value does no harm. That leaves 3, 4, 5, and a delay
        // record younger than a day moves 5 to the front.
        manager.GetAccessTokenCB(new()
        {
            [1] = """
                2|0|{"bsid":1,"port":2,"proid":3,"token":"a|b","servers":[{"s":[{"normal":["10.0.0.3",7001,7002,0]},null,{"normal":["short",1,2]},
                {"normal":["10.0.0.4","7001",7002,0,9]},{"normal":["10.0.0.5",7001,7002,1]}]}]}|1
                """,
        });
        Assert.Equal(("a|b", order), (manager.Info.Token, string.Join(' ', manager.Info.ServerInfo!.Select(line => line.Ip))));
        Disk.Wait();
        Assert.Equal(age > 86_400, File.Exists(file));
    }

    [Fact]
    public void Refusal_reaches_the_callbacks_of_its_server_alone()
    {
        List<string> heard = [];
        // Server 1001 is registered twice and must be told twice, while -1 and 1002 must hear
        // nothing.
        foreach (int server in (int[])[-1, 1001, 1002, 1001]) VGWProxy.Instance.SetAccessTokenCB(info => heard.Add($"{server} {info.Success} {info.Token}"), server);
        VGWLib.OnGetAccessTokenCB(1, 5, null, 1001);
        Step(3);
        Assert.Equal(["1001 False ", "1001 False "], heard);
        Assert.Contains(Logged, line => line.EndsWith("请求vgw失败，原因：短时间请求太多", StringComparison.Ordinal));
    }

    [Fact]
    public void Idle_gateway_and_friends_connection_allocate_nothing()
    {
        using var server = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        PubHttpDownload.Establish();
        _ = VGWProxy.Instance.VgwManager;
        Net.CreateVUZoz("127.0.0.1", ((System.Net.IPEndPoint)server.LocalEndpoint).Port, "", 1);
        StepUntil(() => VuZoz.Instance.CheckConnect() == 1);
        // Things made once may still allocate in the first frames, so 50 pass before the count.
        // The listener need not accept, as the system completes connections from its backlog.
        Step(50);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Net.Close();
    }

    [Fact]
    public void Damaged_frames_end_no_more_than_their_connection()
    {
        Q7B3.Q7B3PubInterface game = Q7B3.Q7B3PubInterface.Instance;
        game.GetGameID = game.GetKServerID = () => "1";
        game.Register();
        using var server = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        // The fixed seed repeats the same frames in each run, so a failure can be reproduced.
        var random = new Random(5);
        short[] commands = [0x700, 0x701, 0x721, 0x840, 0x841];
        for (int round = 0; round < 1000; round++)
        {
            Net.CreateVUZoz("127.0.0.1", ((System.Net.IPEndPoint)server.LocalEndpoint).Port, "", 1);
            using System.Net.Sockets.Socket peer = server.AcceptSocket();
            StepUntil(() => peer.Available > 0);    // the handshake
            for (int frame = 0; frame < 3; frame++)
            {
                // Real commands with noise for fields, behind a length that is right, too short, too long or none at all
                byte[] body = [.. BitConverter.GetBytes(commands[random.Next(commands.Length)]), .. Enumerable.Range(0, random.Next(12)).Select(_ => (byte)random.Next(4))];
                // Three of the eight choices are right. A body has at least the 2 bytes of its
                // command, so 1 cuts into it, and 9 too many makes the frame reach into what
                // follows.
                int[] lengths = [body.Length, body.Length, body.Length, 1, body.Length + 9, 0, -1, int.MaxValue];
                peer.Send([.. BitConverter.GetBytes(lengths[random.Next(lengths.Length)]), .. body]);
            }
            // Ending only the sending half still delivers what was sent before, so the client
            // meets the damaged frames first and the end of the stream after them.
            peer.Shutdown(System.Net.Sockets.SocketShutdown.Send);
            StepUntil(() => VuZozWrap.GetNsConnectStatus() == VuZoz.YHNS_EVENT_CONNECT_BREAK_NO_DATA_TO_PROCESS);
            Net.Close();
            HeartBeat.StopBeat();
            ReconnectMgr.StopRecconect();
        }
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal) || line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void Downloads_go_one_after_the_other_whatever_fails()
    {
        using var server = new WebServer(context =>
        {
            if (context.Request.Path == "/gone") context.Response.StatusCode = 404;
            return context.Response.WriteAsync("new" + context.Request.Headers["X-Note"]);
        });
        // When the download of this name fails, the backup's "good" must replace the "half" and no
        // .bak may remain.
        File.WriteAllText(Path.Combine(Persistent, "gone.txt"), "half");
        File.WriteAllText(Path.Combine(Persistent, "gone.txt.bak"), "good");
        List<string> told = [];
        // The callback throws for a.ini and the second address answers 404, yet the later queues
        // must still run. "first end" is missing from the expected list.
        PubHttpDownload.DownLoadByQueue([server.Address + "/a.ini", server.Address + "/gone"], _ => throw new InvalidOperationException(), () => told.Add("first end"), (name, _) => told.Add(name + " failed"), "", "txt");
        PubHttpDownload.DownLoadByQueue([server.Address + "/b"], told.Add, null, null, "below", null, ["c"], ["X-Note: !"]);
        // The null folder makes this queue fail with a report, and the one behind it still gets
        // its turn.
        PubHttpDownload.DownLoadByQueue([server.Address + "/a"], null, null, (name, _) => told.Add(name + " failed"), null!);
        PubHttpDownload.DownLoadByQueue([server.Address + "/d"], told.Add, () => told.Add("third end"), null, "below");
        PubHttpDownload.Establish();

        StepUntil(() => told.Contains("third end"));
        Step(3);
        Assert.Equal(["gone.txt failed", "c", "a failed", "d", "third end"], told);
        Assert.Equal(["new", "good", "new!"], ((string[])["a.ini.txt", "gone.txt", "below/c"]).Select(name => File.ReadAllText(Path.Combine(Persistent, name))));
        Assert.DoesNotContain(Directory.GetFiles(Persistent), file => Path.GetExtension(file) is ".bak" or ".part");
    }
}
