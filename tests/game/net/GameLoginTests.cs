/*
 * Drives logins, role choice, moves between two servers and lost connections, and checks both the
 * player's screen and the server's sessions. A test signs in through Player, then changes how the
 * server behaves with hooks such as Ignore and AccountGates, or sends packets straight into a
 * Session. The game reacts in its own time, so server state is polled with Until before the next
 * step relies on it. Most scenarios end by showing where the player stands or that he can still go
 * on.
 */
using Peers;
using VTPublic.YhSdk;

namespace GameTests;

/// <summary>From an account to a role that plays, and what the game server can do to that.</summary>
public sealed class GameLoginTests : GameTest
{
    /// <summary>
    /// Looks into the scene of one game, so it has to run there, through the player's Ask or Until.
    /// </summary>
    static bool Waits() => Scene.FindComponent<VTPublic.UI.LoadingDialog>() != null;

    [Fact]
    public void Player_chooses_one_of_his_roles_and_starts_a_match()
    {
        // Escape in the naming panel leads back to the login here, as the account has no role yet;
        // below, with one role made, BtnNew can be pressed again after it.
        Player player = Start().SignIn("feng").WaitFor("PanelCharacterNaming").Hit(Key.Escape).WaitFor("GUI_Login");
        player.SignIn("feng").MakeRole("晨风").Press("BtnNew").WaitFor("PanelCharacterNaming").Hit(Key.Escape);
        player.Press("BtnNew").Type("PanelCharacterNaming/InputFieldName", "小林").Hit(Key.Return).WaitFor("GUI_Role");

        // the one just made stands first, and is chosen
        Assert.True(player.PlaceOf("小林").y > player.PlaceOf("晨风").y);
        player.EnterRole().WaitFor("GUI_Hall/小林").Press("BtnSettings").Press("帐号").Press("切换角色");
        player.Press("GUI_Role/小林").Press("GUI_Role/晨风").EnterRole().Press("BtnMatch").WaitFor("GUI_Match/晨风");
    }

    /// <summary>
    /// The account name selects how the login fails. The two that are answered need no time to
    /// pass, while the silent one is explained after the game has given up waiting.
    /// </summary>
    [Theory]
    [InlineData("error1", "帐号或密码错误", 0)]
    [InlineData("silent", "当前网络繁忙，请稍后再试", 9.5)]
    [InlineData("garbage", "网络错误", 0)]
    public void Login_that_fails_is_explained_and_can_be_tried_again(string account, string reason, double seconds)
    {
        Player player = Start().SignIn(account);
        Pass(seconds);
        Assert.False(player.WaitFor(reason).Ask(Waits));

        // A single session without an account means that the failed login holds nothing at the
        // server when the next one begins.
        Until(() => Servers.Game.Sessions is [{ Account: null }]);
        player.EnterHall();
    }

    [Fact]
    public void Minors_are_told_when_they_may_play() => Start().SignIn("error102").WaitFor("20时至21时");

    [Fact]
    public void Player_is_sent_on_to_another_server_and_comes_back_to_it_in_the_middle_of_a_match()
    {
        Player player = Start().SignIn("switch").MakeRole("晨风").EnterRole().Press("BtnMatch").WaitFor("GUI_Match");
        Session first = Assert.Single(Servers.Game.Neighbour.Players);
        // The move is complete when the first server has no session left; cutting the line after
        // that tests the way back to the neighbour alone.
        Until(() => Servers.Game.Sessions.Length == 0);

        first.Cut();
        // The cut session may still be listed, so a different one is looked for.
        Until(() => Servers.Game.Neighbour.Players.Any(session => session != first));
        Assert.True(player.Until(() => !Waits()).Sees("GUI_Match"));
    }

    /// <summary>
    /// Tells the client to go on to the neighbour's port. The client introduces itself there with a
    /// packet 224 6 of its own, which is what the Ignore hooks below look for.
    /// </summary>
    void SendOn(Session session) =>
        session.Send(PacketWriter.Public(224, 6).Integer(1, 4).Text("0123456789", 20).LongText("127.0.0.1", 1).Integer(Servers.Game.Neighbour.Port, 4).Integer(2, 4));

    [Fact]
    public void Account_that_another_server_takes_over_makes_its_role_there()
    {
        const int NoRole = 6;
        Account? known = null;
        // Returning false stops the login at the first server after the client has been sent on;
        // the account is kept for the session that the neighbour will see.
        Servers.Game.AccountGates.Add((session, account) =>
        {
            known = account;
            SendOn(session);
            return false;
        });
        // Plays the neighbour's part for the introduction: it gives the new session the account
        // and answers with an empty role list, which opens the naming panel. True keeps the server
        // from handling the packet as well.
        Servers.Game.Ignore = (session, packet) =>
        {
            if (packet is not [GameServer.PublicCommand, 224, 6, ..]) return false;

            session.Account = known;
            session.Send(PacketWriter.Public(224, 3).Integer(0, 1).Integer(0, 2));
            return true;
        };
        Player player = Start().SignIn("feng").WaitFor("PanelCharacterNaming");
        // The notice that there is no role comes while the panel is open already. After 30 frames
        // the panel must still be there to make one.
        Servers.Game.Neighbour.Sessions.Single().Send(PacketWriter.Public(224, 7).Integer(NoRole, 2));
        player.Step(30).MakeRole("晨风").EnterRole();
    }

    [Fact]
    public void Player_who_is_sent_on_in_the_hall_is_not_left_there_without_a_server()
    {
        Player player = Start().EnterHall();
        // The introduction at the next server gets no answer, so the player has left one server
        // without being let in by the other.
        Servers.Game.Ignore = (_, packet) => packet is [GameServer.PublicCommand, 224, 6, ..];
        SendOn(Servers.Game.Players.Single());
        player.Until(Waits);
        Pass(30);

        Servers.Game.Ignore = null;
        player.WaitFor("当前网络繁忙").Press("BtnResume").EnterRole();
    }

    [Fact]
    public void Player_whom_the_server_logs_out_does_not_come_back()
    {
        Player player = Start().EnterHall();
        Session session = Servers.Game.Players.Single();
        // The logout is sent before the line closes, so the game can tell it from a lost
        // connection, for which it would show the loading dialog and try to return.
        session.Send(new PacketWriter(209, 72, 2, 1));
        session.Close();

        Assert.False(player.WaitFor("网络错误").WaitFor("GUI_Login").Ask(Waits));

        Until(() => Servers.Game.Sessions is [{ Account: null }]);
        Servers.Game.Sessions[0].Send(PacketWriter.Public(224, 3).Integer(0, 1).Integer(0, 2));    // roles for which nobody has asked
        player.Step(30).Press("BtnResume").EnterRole();
    }

    [Fact]
    public void Second_device_takes_the_account_over()
    {
        Player first = Start().EnterHall("feng"), second = Start().ReturnToHall("feng");
        first.WaitFor("帐号使用中").WaitFor("GUI_Login");
        // Time for the first device to come back, if it wrongly tried; it would then take the
        // account from the second.
        Pass(5);
        Assert.Single(Servers.Game.Players);
        Assert.True(second.Sees("GUI_Hall"));
    }

    [Fact]
    public void Login_that_nobody_wants_leaves_the_player_where_he_is()
    {
        Player player = Start();
        // Two logins are given up at the naming panel before the third goes through, so leftovers
        // of them could disturb what follows.
        foreach (string name in (string[])["one", "two"]) player.SignIn(name).Press("PanelCharacterNaming/ButtonClose");
        player.SignIn("three").MakeRole("晨风").EnterRole().Press("BtnSettings");

        Session session = Servers.Game.Players.Single();
        session.Send(new PacketWriter(209, 224, 5).Integer(session.Role, 4));
        // The switch to another account is refused after the player has agreed to it. He must keep
        // both his open settings and the account he plays with.
        player.Do(() => YHImplGS.SwitchAccountWithMobile("four", "feather42")).Press("同意").WaitFor("已达上限").Step(30);
        Assert.True(player.Sees("GUI_Settings"));
        Assert.Equal("three", player.Ask(() => AccessAuthentication.CurrentAccessAuthentication!.MobileUsername));
    }

    [Fact]
    public void Server_that_stays_away_leads_back_to_the_login_and_closes_what_was_open()
    {
        Player player = Start().EnterHall().Press("BtnSettings");
        // With the server gone no attempt to reconnect can succeed, so the loading dialog has to
        // come first and then give way to the login.
        Servers.Game.Dispose();
        player.Until(Waits);
        Pass(30);

        Assert.False(player.WaitFor("GUI_Login").Ask(Waits) || player.Sees("GUI_Settings"));
    }

    [Fact]
    public void Player_logs_in_again_after_thousands_of_damaged_packets()
    {
        Player player = Start().Expect("");
        // A fixed seed gives the same packets in each run, so a failure can be repeated.
        var random = new Random(4);
        byte[] kinds = [1, 2, 4, 5, 8, 9];    // the others end the connection
        long before = 0;
        for (int round = 0; round < 20; round++)
        {
            byte[] features = round == 0 ? [68] : [72, 112, 224];    // questions stay open until they are answered
            player.SignIn("wind").WaitFor("GUI_NewRole");
            Session session = Servers.Game.Sessions[^1];
            for (int i = 0; i < 500; i++)
            {
                byte[] fields = new byte[random.Next(60)];
                random.NextBytes(fields);
                session.Send(new PacketWriter([209, features[random.Next(features.Length)], kinds[random.Next(kinds.Length)], .. fields]));
            }
            session.SendNaked([0, 0, 0, 0]);
            // Each check also moves the game on by half a second, so its waits run out while the
            // test polls. The round ends at the login with one fresh session.
            Until(() => player.Step(1, 0.5f).Sees("GUI_Login") && Servers.Game.Sessions is [{ Account: null }]);

            // Memory is compared between rounds 2 and 18, after a full collection: the first
            // rounds may load what stays, but sixteen more may add no more than 2 MB. Shrinking is
            // fine, hence the open lower bound.
            long now = round is 2 or 18 ? player.Ask(() => GC.GetTotalMemory(forceFullCollection: true)) : 0;
            if (round == 2) before = now;
            if (round == 18) Assert.InRange(now - before, long.MinValue, 2_000_000);
        }
        player.SignIn("wind").WaitFor("GUI_NewRole");
    }
}
