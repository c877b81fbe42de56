/*
 * Checks how the game finds out whether its version is under store review. The first test asks
 * each source separately by console command: the client, the server, the probe over HTTP and the
 * look ahead. The others use StartCheck to put a publish build through the whole sequence, where
 * the probe says yes first and a review server is then asked, whose answer or lasting silence
 * decides. Carry plays the proxy on the way to that server.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Peers;
using Q7B3;
using Utility;
using VTPublic.AppstoreReview;
using VTPublic.Cryptography.Cipher;

namespace GameTests;

public sealed class ReviewTests : GameTest
{
    ReviewService Store => Servers.Get<ReviewService>();

    [Fact]
    public void Client_server_and_probe_each_give_their_verdict()
    {
        static bool Verdict() => Review.Instance.IsReviewVersion();

        Player ann = Start().EnterHall().Command("#review client").WaitFor("审核版本: False");
        // The client's verdict is reached without asking the server.
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d165", StringComparison.Ordinal));

        Store.UnderReview = "0";
        ann.Command("#review server").Until(Verdict);
        Assert.Contains("d165010130", Packets);
        Store.UnderReview = null;
        ann.Command("#review server").Until(() => !Verdict());
        // The service said "0", which is the game's own version here, and that match made the
        // verdict a yes.
        Assert.Equal("0", ann.Ask(Datastorage.GetVersion));

        Store.Probed = "1.0.0";
        Servers.Web.Spoil = call => call.Host == "first.test" ? "status500" : null;
        ann.Do(() =>
        {
            Datastorage.InitSHDataPath();
            Datastorage.SaveUrlList(["http://first.test/review/version"]);
        }).Command("#review probe").Until(Verdict);
        // The saved address fails with status 500, so the probe goes on to a second one, which
        // gives the yes.
        Assert.Equal(2, Requests.Count(call => call.Path == "/review/version"));

        Store.UnderReview = "1.0.0";
        ann.Command("#review ahead").WaitFor("预判: True");
        // Without the update file the look ahead answers no, although the service still has 1.0.0
        // under review.
        Servers.Web.Spoil = call => call.Path == "/ios_stable/update.txt" ? "status404" : null;
        ann.Expect("update.ini 失败。error：").Command("#review ahead").WaitFor("预判: False");
    }

    /// <summary>A publish build of version 1.2.3, which the probe says is under review.</summary>
    Player StartCheck(string server)
    {
        Store.Probed = "1.2.3";
        // The version and the publish settings are put in place before the launch screen is
        // passed. The server file follows after it, and RequestUrl comes last because it starts
        // the check that needs all of them.
        Player ann = NewPlayer().Launch().Do(() =>
        {
            App.Options.Version = "1.2.3";
            (AppPublishConfig.config.publishMode, AppPublishConfig.config.iosApprovalServerId) = (true, 7);
        });
        ann.Until(() => IOSApprovalMgr.Instance.GetReviewState() == IOSReviewState.Official);
        Assert.True(ann.Sees("抵制不良游戏"));

        // A publish build takes its module from a bundle that this package lacks.
        ann.Do(() => AppPublishConfig.config.publishMode = false).PassLaunchScreen().WaitFor("PanelLoginChoice");
        return ann.Do(() =>
        {
            NetZoneUtility.Instance.curNetZone = NetZone.RWMid;
            Directory.CreateDirectory(App.Options.PersistentFolder + "/Ini");
            // The review server is the section whose ServerID equals the 7 set above. The first
            // section is there to be passed over.
            Cipher.Instance.WriteFile($"[a]\nServerID=1\nIP=other.test\nPort=1\n[b]\nServerID=7\n{server}", "Ini/server.ini", 1);
            Review.Instance.m_ClientSHUrl = ["http://config.vantor.test/review/version"];
            Review.Instance.RequestUrl();
        });
    }

    [Theory]
    [InlineData(null, IOSReviewState.Official)]
    [InlineData("1.2.3", IOSReviewState.Review)]
    public void The_review_server_is_reached_through_the_zones_proxy_and_has_the_last_word(string? underReview, IOSReviewState state)
    {
        Store.UnderReview = underReview;
        using var proxy = new TcpListener(IPAddress.Loopback, 0);
        proxy.Start();
        _ = Carry(proxy, Servers.Game.Port);

        // Only the RWMid entry leads to the listening proxy, so choosing the wrong zone would end
        // at port 1.
        Player ann = StartCheck($"IP=review.badminton.test\nPort=4000\nProxy=XQMid:127.0.0.1:1|RWMid:127.0.0.1:{((IPEndPoint)proxy.LocalEndpoint).Port}");
        Until(() => Packets.Contains("d1650105312e322e33"));
        // The state is read only after the review connection's object is gone, when the answer has
        // been dealt with.
        ann.Until(() => Scene.Find("ReviewNetClient") == null);
        Assert.Equal(state, ann.Ask(() => IOSApprovalMgr.Instance.GetReviewState()));
        Assert.StartsWith("CONNECT review.badminton.test:4000 ", _asked, StringComparison.Ordinal);
        ann.EnterHall();
    }

    /// <summary>
    /// What the proxy was asked. It is complete before the packet awaited in the test can arrive,
    /// since that packet travels through the tunnel opened afterwards.
    /// </summary>
    string _asked = "";

    async Task Carry(TcpListener proxy, int port)
    {
        using TcpClient client = await proxy.AcceptTcpClientAsync(), server = new();
        // One byte at a time, so that nothing behind the blank line is swallowed; what follows
        // belongs to the game server.
        byte[] request = new byte[1];
        while (!_asked.EndsWith("\r\n\r\n", StringComparison.Ordinal) && await client.GetStream().ReadAsync(request) > 0) _asked += Encoding.ASCII.GetString(request);
        // The server is connected before the 200 goes out, so the client's first bytes have
        // somewhere to go.
        await server.ConnectAsync(IPAddress.Loopback, port);
        await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
        // Copies both ways until one side ends, and then both connections are closed.
        await Task.WhenAny(client.GetStream().CopyToAsync(server.GetStream()), server.GetStream().CopyToAsync(client.GetStream()));
    }

    [Fact]
    public void Five_refused_connections_count_as_a_yes()
    {
        // Nothing is expected to listen on port 1, so each try fails. The fifth failure turns the
        // state to Review, and the log must show no sixth try.
        Player ann = StartCheck("IP=127.0.0.1\nPort=1").Until(() => IOSApprovalMgr.Instance.GetReviewState() == IOSReviewState.Review).Quit();
        Assert.Contains("Start Judge Server Time: 5", ann.ReadLogs(), StringComparison.Ordinal);
        Assert.DoesNotContain("Start Judge Server Time: 6", ann.ReadLogs(), StringComparison.Ordinal);
    }
}
