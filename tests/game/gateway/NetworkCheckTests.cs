/*
 * Tests the network check, which traces the route to the game line, shows figures for it and
 * reports it to the gateway. The first test runs the check once on the route as it is, then puts
 * LongRoute in the place of the Java tracer and runs it again to get known hops. LongRoute answers
 * through App.Send, and Figures reads what the page makes of it.
 */
using Peers;
using TracepathTest;

namespace GameTests;

public sealed class NetworkCheckTests : GameTest
{
    /// <summary>A route of six hops, whose last but one is silent.</summary>
    public sealed class LongRoute
    {
        public static bool InitJNICallback() => true;

        public static void StartTracepath(string address, int ttl)
        {
            if (ttl == 5) return;

            App.Send("Tracepath", "GetMessage", ttl == 6 ? address : $"10.0.0.{ttl}");
            App.Send("Tracepath", "GetTime", ttl == 6 ? "1" : $"{ttl * 20}.9");
        }
    }

    static string[] Figures() => [.. Scene.FindComponent<TracepathTestMain>()!.wifiItem.Select(item =>
        $"{item.delay.Text} {(item.background.Color == Color.green ? "green" : item.background.Color == Color.yellow ? "yellow" : "other")}")];

    [Fact]
    public void Check_traces_the_line_and_sums_the_hops()
    {
        Player player = Start(PlatformKind.Android).EnterHall().Press("BtnSettings").Press("Help").Press("Network_Title").Press("BtnCheck").WaitFor("1台");
        var reports = Servers.Get<GatewayService>().Reports;
        Until(() => reports.Any(report => report["tracepath"] != null));
        // The trace is a JSON text inside the report, hence the cast before matching.
        Assert.Matches("""^\[\{"ttl":1,"ip":"127.0.0.1","delay":\d+\}\]$""", (string)reports.Last(report => report["tracepath"] != null)["tracepath"]!);

        player.Do(() => Java.Provide("com.vantor.tracepathlib.tracepath", typeof(LongRoute))).Press("BtnCheck");
        // Leaves the page and opens it again while the trace is under way; the figures must still
        // come in.
        player.Hit(Key.Escape).WaitUntilGone("GUI_NetworkCheck").Press("Network_Title");
        Pass(8);
        player.WaitFor("100ms").Picture("network-check");
        Assert.Equal(["30ms green", "40ms green", "100ms yellow", "1台 green"], player.Ask(Figures));
    }

    [Fact]
    public void Developers_scene_traces_a_typed_host() =>
        NewPlayer().Launch("--scene", "Tracepath").Expect("\"ip\":\"127.0.0.1\"").Type("Host", "localhost").Press("BtnStart").WaitFor("ms");
}
