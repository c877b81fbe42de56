/*
 * Breaks the web and game servers at chosen moments of a sign-in and checks that the player is
 * told and can go on. Servers.Web.Spoil names the kind of bad answer for a call, with null leaving
 * it alone; LeaveUnanswered silences the game server for packets with a given beginning until
 * Ignore is cleared. The tests wait until the request has arrived, let time pass or cut the line,
 * and then repair the fault before the player tries again.
 */
using Peers;
using VTPublic.YhSdk;

namespace GameTests;

/// <summary>Whatever the servers do during a sign-in, the player gets a message and a way on.</summary>
public sealed class TroubleTests : AccountTest
{
    const string Identifiers = "/mpf/ios_getidentifier";

    /// <summary>
    /// The message comes first, then the check that no loading image is left turning behind it.
    /// </summary>
    static Player Told(Player player, string message)
    {
        player.WaitFor(message);
        Assert.False(player.Sees("ImageLoading"));
        return player;
    }

    /// <summary>
    /// An answer that arrives but makes no sense ends the attempt after one call. A failing
    /// connection or status is tried three times at the main address and then once at each of the
    /// three backups, which makes six.
    /// </summary>
    [Theory]
    [InlineData("html", 1)]
    [InlineData("wrong", 1)]
    [InlineData("status502", 6)]
    [InlineData("cut", 6)]
    public void Guest_can_try_again_after_a_bad_answer(string answer, int tries)
    {
        Player player = Start(settings: """{ "addresses": { "domains": { "Product_CN_Mainland": { "urls": ["http://p0.test", "http://p1.test"], "backups": ["http://b0.test", "http://b1.test", "http://b2.test"] } } } }""");
        // Calls without a signature are left alone, and the list of hosts below skips them in the
        // same way.
        Servers.Web.Spoil = call => call["sign"] != "" ? answer : null;
        Told(player.SignInAsGuest(), "请检查网络连接（n1001）");
        string[] hosts = [.. Asked(Identifiers).Where(call => call["sign"] != "").Select(call => call.Host[..2])];
        // The backups may begin at any of the three but keep their order from there, hence the
        // three rotations. The second main address, p1, is not expected at all.
        Assert.Matches(tries == 1 ? "^p0$" : "^p0 p0 p0 (b0 b1 b2|b1 b2 b0|b2 b0 b1)$", string.Join(' ', hosts));

        Servers.Web.Spoil = null;
        player.Press("游客登录").WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Silent_address_is_given_up_and_a_wrong_signature_is_refused()
    {
        Player player = AtWelcome();
        int silent = 1;
        // The counter falls only for signed calls, so the first of them stays unanswered and the
        // later ones succeed.
        Servers.Web.Spoil = call => call["sign"] != "" && silent-- > 0 ? "silent" : null;
        player.Press("游客登录").WaitFor("GUI_NewRole");

        Told(Start(settings: """{ "keys": { "requestSalt": "AnotherSalt!" } }""").SignInAsGuest(), "非法参数");
    }

    /// <summary>The steps of a platform login: the conversion, the version of the terms, the game's login.</summary>
    [Theory]
    [InlineData("d1070e", false, "请检查网络连接（g1001）")]
    [InlineData("d1070e", true, "请检查网络连接（g1001）")]
    [InlineData("d15f03", false, null)]    // the login goes on without it
    [InlineData("d15f03", true, null)]
    [InlineData("d1e002", false, "当前网络繁忙")]
    [InlineData("d1e002", true, "网络错误")]
    public void Game_server_is_silent_or_cuts_the_line(string step, bool cut, string? message)
    {
        Accounts.Add(Phone, Password);
        Player player = AtLogin();
        LeaveUnanswered(step);
        player.LogIn(Phone, Password);
        // Makes sure that the fault strikes in the step under test. The silence is lifted right
        // after, so that a second try is answered, while the request already ignored stays lost.
        Until(() => Packets.Any(packet => packet.StartsWith(step, StringComparison.Ordinal)));
        Servers.Game.Ignore = null;
        Session before = Line;
        if (cut) before.Cut();
        else Pass(9.5);

        if (message != null)
        {
            Told(player, message);
            Pass(1.5);
            Until(() => Servers.Game.Sessions is [var line] && line != before);    // a late answer would be taken for the next one's
            // A failed conversion leaves the login form open; after a failed game login the way on
            // is the resume button.
            player.Press(step == "d1070e" ? "ButtonLogin" : "BtnResume");
        }
        player.WaitFor("GUI_NewRole");
        // With no answer about the terms the client falls back to its default version and still
        // logs in.
        if (message == null) Assert.Equal(ServicePermission.DefaultVersion, player.Ask(() => ServicePermission.GetClauseVersionWithMobileUser(AccessAuthentication.CurrentAccessAuthentication!.MobileUsername!)));
    }

    [Fact]
    public void Answer_opens_nothing_once_its_page_is_gone()
    {
        Accounts.Add(Phone, Password);
        // The request is sent and its page closed within one Do, so the answer can only come too
        // late. It must not open the next page over the login choice.
        Player player = GuestAtManagement().Type("PanelUnBound/InputFieldAccount", Phone).Do(() =>
        {
            EventSystem.Submit(Scene.Find("PanelUnBound")!.Transform.Find("ButtonNext")!.Owner);
            VTPublic.XQ.Login.NetLogin.OnQuickLoginFailCallback!();    // the server lets him in no more
        });
        Until(() => Asked("/urs/isexist_acct").Length > 0);
        Assert.Equal("DialogLoginChoiceCN", Dialogs(player.Step(20)));
    }

    [Fact]
    public void Server_that_does_not_greet_can_be_tried_again_and_one_that_has_gone_is_told()
    {
        LeaveUnanswered("d1e001");
        Player player = Start();
        Pass(9);
        Told(player, "当前网络繁忙").Picture("account-retry");

        Servers.Game.Ignore = null;
        player.Press("重新连接").Press("同意").Press("帐号登录");
        // The server goes away after the form is open, so the login itself is what meets the dead
        // line.
        Servers.Game.Dispose();
        Told(player.LogIn(Phone, Password), "请检查网络连接（g1001）");
    }
}
