/*
 * Tests how the client finds its game server through the gateway: choosing a line by its delay,
 * coming back after a cut, and coping with refusals, damaged replies and a changing configuration.
 * Most tests shape the gateway through Delay, IsDown, Refusal or Alter, then start the game and
 * watch from the server's side which line has clients and which sessions exist. A return is
 * recognised by a player session that differs from the one noted before the cut. Other tests call
 * VgwInvoke directly and collect its callbacks or look at the stored file.
 */
using Peers;
using Q7B3;
using VTHFPublic.VGW;
using VTPublic.VGW;

namespace GameTests;

public sealed class GatewayTests : GameTest
{
    GatewayService Gateway => Servers.Get<GatewayService>();

    /// <summary>
    /// Filled by the library's callbacks inside the game: "better" with a port, or "kind" with the
    /// IsReal value of a line.
    /// </summary>
    static readonly List<string> _told = [];

    [Fact]
    public void Login_takes_the_faster_line_and_comes_back_through_the_other()
    {
        (GatewayLine slow, GatewayLine fast) = (Gateway.Lines[0], Gateway.Lines[1]);
        // Set before the start, since the client picks its line by delay while logging in.
        slow.Delay = 700;
        Player player = Start().EnterHall();
        Assert.Equal((0, 1), (slow.Clients, fast.Clients));
        Assert.Equal(1001, (int)Requests.First(call => call.Path == "/access").Json["bsid"]!);
        Until(() => Gateway.Reports.Any(report => (int)report["error_type"]! == 0 && (int)report["server"]![0]!["info"]![1]! == fast.TcpPort));
        player.Command("#lines").WaitFor($"127.0.0.1:{fast.TcpPort} 平均").CloseConsole();

        (slow.Delay, fast.IsDown) = (0, true);
        // All three must hold at once: the client is on the other line, the old one is empty, and
        // the game server is left with a single player.
        Until(() => slow.Clients == 1 && Servers.Game.Players.Count() == 1 && fast.Clients == 0);
        player.WaitUntilGone("loading").Press("BtnFriends").WaitFor("还没有好友");
        Until(() => Gateway.Reports.Any(report => (int)report["error_type"]! == 1));
        // The log is read from disk directly, so pending writes have to be finished first.
        player.Do(Engine.Disk.Wait);
        Assert.Contains("token for server 1001: result 0", File.ReadAllText(Path.Combine(player.Data, "Vgwlog/vgw.log")));
    }

    [Fact]
    public void Without_echoes_the_player_comes_back_through_the_line_that_has_not_broken()
    {
        Gateway.Lines[1].Delay = 1500;
        Player player = Start().EnterHall();
        Session first = Servers.Game.Players.Single();
        player.Command("#dial").WaitFor("已开始").Command("$line 2 60000").WaitFor(": 60000").Command("$line 1 down");
        Until(() => Gateway.Lines[1].Clients == 1 && Servers.Game.Players.Any(session => session != first));
    }

    [Fact]
    public void A_line_that_echoes_but_takes_no_connection_is_left()
    {
        Gateway.Lines[1].Delay = 300;
        // Replaces the port of the first line with 1, and the commas around it keep longer numbers
        // that contain it untouched. With 300 of delay on the second line the first looks faster,
        // so the client tries it and fails, and the retry must end on the second.
        Gateway.Alter = reply => reply.Replace($",{Gateway.Lines[0].TcpPort},", ",1,");
        Start().Press("BtnRetry").EnterHall();
        Assert.Equal(1, Gateway.Lines[1].Clients);
    }

    [Fact]
    public void Own_game_server_is_reached_without_the_gateway()
    {
        Servers.Game.TakesToken = token => token == "";
        Player player = Start(settings: $$"""{ "addresses": { "gameServer": "{{Servers.Game.Address}}" } }""").EnterHall();
        Session cut = Servers.Game.Players.Single();
        cut.Cut();
        Until(() => Servers.Game.Players.Any(session => session != cut));
        // Checked after the cut, so it covers both the first login and the way back.
        Assert.DoesNotContain(Requests, call => call.Host == GatewayService.Host || call.Path.StartsWith("/vgw/", StringComparison.Ordinal));

        player.Until(() => Q7B3PubInterface.Instance.GetServerName!() == "S1");
        Assert.NotEmpty(player.Ask(() => Q7B3PubInterface.Instance.GetClientName!()));
        Assert.Equal(7, player.Do(() => Q7B3PubInterface.Instance.ChangeGSID!(7)).Ask(() => Q7B3PubInterface.Instance.GetGSID!()));
    }

    [Fact]
    public void Library_tells_of_a_better_line_and_of_all_servers()
    {
        Gateway.Lines[0].Delay = 700;
        Player player = Start().EnterHall().Do(() =>
        {
            VgwInvoke.SetSwitchDataChannelCallback(line => _told.Add($"better {line.TcpPort}"));
            VgwInvoke.SetASAccessDelayCB(line => _told.Add($"kind {line!.IsReal}"));
            VgwInvoke.AccessResponse(new VgwResponseParam { bsid = 1001, echo_add_interval = 50 });
        });
        player.Until(() => _told.Contains("kind 2")).Do(Engine.Disk.Wait);
        // The line whose port is missing from the stored file is the one not in use. Giving it no
        // delay and the others 300 then makes it the better one.
        GatewayLine other = Gateway.Lines.Single(line => !player.Ask(() => File.ReadAllText(
            Path.Combine(Engine.App.Options.PersistentFolder, "VGWInfo", VGWProxy.Instance.VgwPathMd5!))).Contains($"\"Port\":{line.TcpPort},"));
        foreach (GatewayLine line in Gateway.Lines) line.Delay = line == other ? 0 : 300;
        string expected = $"better {other.TcpPort}";
        player.Until(() => _told.Contains(expected));

        player.Do(() =>
        {
            // Passes the raw proxy list from the token reply on to the delay test, whose result
            // arrives as "kind 5". It must be set before AccessToken is called.
            VgwInvoke.SetASAccessTokenCB(all => VgwInvoke.ASAccessDelay(new VgwASDelayParam { echo_raw_proxy = all.raw_proxy }, 1));
            VgwInvoke.AccessToken(new VgwParam { bsid = 1001, is_raw_proxy = 2 });    // it finds the service by the downloaded file alone
        });
        player.Until(() => _told.Contains("kind 5"));
    }

    [Fact]
    public void Refusals_and_forged_tokens_keep_the_player_out_until_they_end()
    {
        Gateway.Refusal = 5;
        Player player = Start().WaitFor("短时间请求太多");
        Assert.Contains("请求vgw失败，原因：短时间请求太多", player.ReadLogs());
        // No packet at all: the refusal stops the client before it speaks to the game server.
        Assert.Empty(Packets);

        Gateway.Refusal = 0;
        // Puts "x|" in front of the token, so abc becomes x|abc.
        Gateway.Alter = reply => reply.Replace("\"token\":\"", "\"token\":\"x|");
        player.Press("BtnRetry").WaitFor("VGW鉴权码获取失败");
    }

    [Fact]
    public void Refused_player_at_the_welcome_is_told_once_and_asks_ever_more_seldom()
    {
        const string Reason = "短时间请求太多";
        // Waiting for the welcome makes sure that a game session exists to be cut.
        Player player = Start().WaitFor("同意");
        Gateway.Refusal = 5;
        Servers.Game.Sessions.Single().Cut();
        player.WaitFor(Reason).WaitUntilGone(Reason);

        // Counted after the first message has gone, so that the range below covers just the 60
        // seconds of quiet retries: at least one, at most ten.
        int asked = Requests.Count(call => call.Path == "/access");
        for (int second = 0; second < 60; second++)
        {
            Pass(1);
            Assert.False(player.Sees(Reason));
        }
        Assert.InRange(Requests.Count(call => call.Path == "/access") - asked, 1, 10);

        Gateway.Refusal = 0;
        player.EnterHall();
    }

    [Fact]
    public void Damaged_replies_leave_the_game_going()
    {
        Player player = Start().EnterHall().Expect("解析单服代理数据异常");
        long before = player.Ask(() => GC.GetTotalMemory(true));
        var random = new Random(3);
        int served = 0;
        Gateway.Alter = reply =>
        {
            served++;
            int at = random.Next(reply.Length);
            // One reply in three on average is cut off at a random place, possibly to nothing. The
            // others have one character replaced by a fragment or removed: at place 1, abc becomes
            // a[c or ac.
            return random.Next(3) == 0 ? reply[..at] : reply.Remove(at, 1).Insert(at, ((string[])["", "|", "\"", "[", "{", "null", "-", "99999999999", "\0"])[random.Next(9)]);
        };
        // Makes 80 rounds of 25 requests, each round waiting until as many replies have been
        // damaged as were asked for, so requests do not pile up.
        for (int asked = 25; asked <= 2000; asked += 25)
        {
            player.Do(() =>
            {
                for (int server = 1; server <= 25; server++) VgwInvoke.AccessToken($$"""{"bsid":{{server}},"conf_data":{"access":"http://{{GatewayService.Host}}/access"},"timeout":60000}""");
            });
            Until(() => served >= asked);
        }
        Assert.InRange(player.Step(5).Ask(() => GC.GetTotalMemory(true)) - before, long.MinValue, 8 << 20);

        // The way back after a cut meets one too.
        int met = 0;
        // Only the first reply is spoilt, so the client has to ask again by itself to get back.
        Gateway.Alter = reply => met++ == 0 ? "<html>" : reply;
        Session cut = Servers.Game.Players.Single();
        cut.Cut();
        Until(() => Servers.Game.Players.Any(session => session != cut));
    }

    [Fact]
    public void Configuration_is_replaced_only_by_a_whole_new_one()
    {
        Player player = Start().EnterHall().Expect("更新VGW配置文件错误");
        string file = Path.Combine(player.Data, "PubData/vgw/vgw.ini");
        Until(() => Holds("/vgw/vgw.ini"));
        // The two switches decide which configuration is fetched: overseas alone takes
        // vgw_oversea.ini, and with the outer test added it is vgw_outtest.ini.
        player.Do(() => Q7B3PubInterface.Instance.IsOverseasFunc = () => true).Do(VgwInvoke.UpdateVgwIniFile);
        Until(() => Holds("/vgw/vgw_oversea.ini"));
        player.Do(() => Q7B3PubInterface.Instance.IsOutTest = () => true).Do(VgwInvoke.UpdateVgwIniFile);
        Until(() => Holds("/test/vgw_outtest.ini"));

        byte[] good = File.ReadAllBytes(file);
        foreach (string bad in (string[])["status404", "cut"])
        {
            // A new error marks the end of the failed update; comparing the file earlier would
            // prove nothing.
            int errors = player.Errors.Count;
            Servers.Web.Spoil = call => call.Path.EndsWith(".ini", StringComparison.Ordinal) ? bad : null;
            player.Do(VgwInvoke.UpdateVgwIniFile);
            Until(() => player.Errors.Count > errors);
            Assert.Equal(good, File.ReadAllBytes(file));
        }

        Servers.Web.Spoil = call => call.Path == "/test/vgw_outtest.ini" ? "slow" : null;
        player.Do(VgwInvoke.UpdateVgwIniFile);
        // The .part file shows that the download is under way, so the kill lands in the middle of
        // it and the configuration must still be whole.
        Until(() => File.Exists(file + ".part"));
        player.Kill();
        Assert.Equal(good, File.ReadAllBytes(file));

        // Plants a stale configuration naming a host that is gone. The switches set above ended
        // with the killed game, so the new run must fetch the plain vgw.ini and clear away the
        // .part file.
        File.WriteAllText(file, "access=http://gone.badminton.test/access\n");
        player.Start().ReturnToHall();
        Until(() => Holds("/vgw/vgw.ini") && !File.Exists(file + ".part"));

        // Tells where the stored configuration came from by its first line, which names the source
        // path after a semicolon.
        bool Holds(string source) => File.Exists(file) && File.ReadAllText(file).StartsWith($"; {source}\n", StringComparison.Ordinal);
    }
}
