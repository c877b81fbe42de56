/*
 * Tests customer service, the web pages inside the game, the console commands and the choice of
 * server domains. The tests look from two sides: Player shows what is on screen, while Servers and
 * Requests show what the game has sent. Server behaviour that matters from the first request, such
 * as the tag or spoiled replies, is set before Start. Results that arrive later are polled with
 * Until or the WaitFor methods.
 */
using Peers;
using Q7B3;
using VTPublic;
using VTPublic.XQ.CommonInteraction;

namespace GameTests;

public sealed class SupportTests : GameTest
{
    [Theory]
    [InlineData(false, "晨风", "球拍不见了")]
    [InlineData(true, "晚霞", "收不到通知")]    // where text arrives only while the window has been told to take it
    public void A_player_reads_follows_a_link_and_asks_in_Chinese(bool inWindow, string name, string question)
    {
        // Made without starting, because InWindow has to be set before the game runs.
        Player ann = NewPlayer();
        ann.InWindow = inWindow;
        ann.Start().EnterHall(name).Press("BtnSettings").Press("帮助").Press("联系客服").WaitForPage(name + "，你好").WaitFor("客服中心").Picture(inWindow ? "window-support" : "support");
        ann.PressOnPage("服务时间").WaitForPage("每天 9:00").Press("Web/Back");
        ann.TypeOnPage("text", question).Hit(Key.Return).WaitForPage("已收到").PressOnPage("返回游戏").WaitUntilGone("Web");

        // Single also fails if the Return key sent the question twice.
        Assert.Equal(question, Assert.Single(Servers.Get<SupportService>().Questions).Text);
        // With the page closed, the button beneath must take presses again; three steps are
        // allowed for that.
        Assert.True(ann.Step(3).CanPress("联系客服"));
    }

    [Fact]
    public void The_site_learns_who_asks_but_not_his_device_before_consent()
    {
        Start().Do(() =>
        {
            // The game's details come from replaceable delegates, so known values can be given
            // without entering the hall. They are set before the page is opened, because the
            // request is built from them.
            Q7B3PubInterface game = Q7B3PubInterface.Instance;
            (game.GetRoleName, game.GetScriptVersion) = (() => "张三", () => "7");
            (game.GetRoleID, game.GetGSID, game.GetAccountID) = (() => 1001, () => 12, () => 42);
            (App.Options.Version, PubCore.Instance.canGetPrivateInformation) = ("1.2.3", false);
            CustomerService.OpenCustomerService(true);
        }).WaitForPage("张三").Do(() =>
        {
            // The page must also open when nobody supplies a name or a language, and then greet a
            // player who is not logged in.
            Q7B3PubInterface.Instance.GetRoleName = Q7B3PubInterface.Instance.GetLanguage = null;
            CustomerServiceHFInvoke.OpenCustomerService(false);
        }).WaitForPage("尚未登录");

        // First picks the request of the named opening, not that of the second one without a name.
        WebCall asked = Requests.First(call => call.Path == "/api/client/login");
        Assert.StartsWith("14133216E1EF0A48678DE7E83A1A3CCE", asked["gameinfo"], StringComparison.Ordinal);
        // The values set above come back here: userid 1001, serverid 12, aid 42, appver 1.2.3,
        // scriptver 7. The device and sysver fields stay blank because consent was withheld.
        Assert.Equal("gate=b3&nick=E5BCA0E4B889&userid=1001&serverid=12&aid=42&lang=SimplifiedChinese&nologin=0&device=&sysver=&appver=1.2.3&scriptver=7", SupportService.ContextOf(asked));
    }

    [Fact]
    public void What_has_no_screen_is_reached_from_the_console()
    {
        const string Page = "http://support.vantor.test/support/hours";
        Player ann = Start(PlatformKind.Android).EnterHall();
        foreach (string command in (string[])["#web", "#webinset", "#browser"]) ann.Command($"{command} {Page}").WaitForPage("每天").Press("CloseBoard");

        ann.Command("#ip").WaitFor("True 113.3 23.1").Command("#event 试验").Command("#count 拍数 7").Command("#flush");
        // Polled, since the record reaches the collector some time after the flush. The pattern
        // demands exactly eleven fields and leaves those marked _ open.
        Until(() => Servers.Get<CollectorService>().Records.Any(fields => fields is [_, _, "c_count_b3_5.2", "console", "1", _, "", _, _, "拍数", "7"]));
        ann.Command("$records").WaitFor("|试验|").Command("$review 0").Command("#review server").WaitFor("审核版本: True");
        ann.Command("#sharelink").Press("QQ").WaitFor("分享成功").Command("#sharevideo update.ini 5").Press("返回游戏").Command("$sms 你好").WaitFor("Banner/你好");
    }

    [Fact]
    public void The_servers_tag_chooses_the_domains()
    {
        Servers.Get<EnvironmentService>().Tag = "SHENHE_NEW";
        Player ann = Start().EnterHall().Command("#domains").WaitFor("SHENHE_NEW, 审核 True: http://dc-review.vantor.test");
        Assert.Contains(Requests, call => call.Host == "dc-review.vantor.test");

        // The command prints the domains once, so it must wait until the client has taken up the
        // new tag; otherwise it would print the old list.
        ann.Command("$tag PUB").Until(() => !CommonInteraction.Instance.IsAuditVersion()).Command("#domains").WaitFor("http://dc.vantor.test http://dc-a.vantor.test");
    }

    [Fact]
    public void With_the_main_addresses_dead_a_guest_gets_in_through_the_backups()
    {
        // Lists the first label of the dc hosts in the order they were called, for requests either
        // with or without a signature. The comparison reads as (sign is not empty) == signed.
        string Hosts(bool signed) => string.Join(' ', Requests.Where(call => call.Host.StartsWith("dc", StringComparison.Ordinal) && call["sign"] != "" == signed)
            .Select(call => call.Host.Split('.')[0]));

        // Null lets a call through. The rule is in place before Start, so even the first request
        // meets dead main hosts.
        Servers.Web.Spoil = call => call.Host is ['d', 'c', ..] && !call.Host.Contains("backup", StringComparison.Ordinal) ? "status502" : null;
        Start().Until(() => Q7B3PubInterface.Instance.GetUID!() != "").SignInAsGuest().WaitFor("GUI_NewRole");
        Assert.Matches("^dc dc-a dc-b (dc-c )?dc-backup[123]$", Hosts(signed: false));    // the device's identifier
        // Signed calls try the first host three times before a backup, where the identifier moves
        // from host to host. The anchors also forbid further calls after the backup has answered.
        Assert.Matches("^dc dc dc dc-backup[123]$", Hosts(signed: true));
    }
}
