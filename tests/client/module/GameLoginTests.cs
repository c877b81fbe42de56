/*
 * Plays the game's own module against local game and web servers, from the login through the
 * choice of a role to the hall, and through failures on the way. Buttons are raised through the
 * names in each screen's UILink, without a mouse. A screen must exist before Part or Press reaches
 * into it, so the helpers wait for one screen, act, and wait for the next: LogIn, MakeRole and
 * Enter build on each other in that order. The servers' session lists show what the client did at
 * the other end.
 */
using Engine;
using EngineTests;
using Peers;
using Q7B3.UI;
using VTPublic;
using VTPublic.ConfirmPanel;
using VTPublic.UI;
using VTPublic.YhSdk;

namespace ClientTests;

/// <summary>The game's own module at the game server.</summary>
public sealed class GameLoginTests : RunningClient
{
    readonly Servers _servers;
    readonly GameServer _server;

    public GameLoginTests() : base(options => options.PackagedFolder = PackagedContent.Folder)
    {
        _servers = new Servers(Path.Combine(Persistent, "servers"), TimeProvider.System);
        _server = _servers.Game;
        GameModule.Open(_servers);
        Step();
    }

    /// <summary>
    /// The servers go first, while the client that they talk to still stands.
    /// </summary>
    public override void Dispose()
    {
        _servers.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Fails on a null when the screen is not there, so WaitFor has to come before it.
    /// </summary>
    static T Part<T>(string screen, string name) where T : class => Scene.Find(screen)!.GetComponent<UILink>()!.Get<T>(name)!;

    static void Press(string screen, string button) => Part<B3Button>(screen, button).Clicked.Raise();

    /// <summary>
    /// Two more frames pass after the screen is found, so that it has run a little before a test
    /// uses it.
    /// </summary>
    static void WaitFor(string screen)
    {
        StepUntil(() => Scene.Find(screen) != null);
        Step(2);
    }

    static void LogIn(string account)
    {
        WaitFor("PanelLoginChoice");
        YHConfig.EnableYHServicePermission = false;
        YHAccountSystem.LoginWithMobileAccount(account, "123456");
    }

    static void MakeRole(string name)
    {
        Part<B3InputField>("GUI_NewRole", "Name").Text = name;
        Press("GUI_NewRole", "BtnMake");
        WaitFor("GUI_Role");
    }

    /// <summary>With an account that has no role yet.</summary>
    static void Enter(string account)
    {
        LogIn(account);
        WaitFor("GUI_NewRole");
        MakeRole("晨风");
        Press("GUI_Role", "BtnEnter");
        WaitFor("GUI_Hall");
    }

    static void WaitForToast(string text) =>
        StepUntil(() => Scene.FindComponents<Tips>().Exists(tips => tips.Transform.Child<PubText>("TextTips").Text == text));

    /// <summary>
    /// A dialog that exists but is hidden does not count as waiting.
    /// </summary>
    static bool Waits => Scene.FindComponent<LoadingDialog>() is var dialog && dialog != null && dialog.Owner.ActiveInScene;

    [Fact]
    public void Player_chooses_one_of_his_roles_and_starts_a_match()
    {
        LogIn("feng");
        WaitFor("GUI_NewRole");
        // Without a role, closing this screen leads back to the login. Further down, where one
        // role exists, the same button leads to the list of roles.
        Press("GUI_NewRole", "BtnClose");
        WaitFor("GUI_Login");
        LogIn("feng");
        WaitFor("GUI_NewRole");
        MakeRole("晨风");
        Press("GUI_Role", "BtnNew");
        WaitFor("GUI_NewRole");
        Press("GUI_NewRole", "BtnClose");
        WaitFor("GUI_Role");
        Press("GUI_Role", "BtnNew");
        WaitFor("GUI_NewRole");
        MakeRole("小林");
        // The named row leads to the parent of the rows. The newest role stands at index 1 and is
        // already chosen, the older one at index 2.
        Transform rows = Part<UILink>("GUI_Role", "Row").Transform.Parent!;
        Assert.Equal("小林", rows[1].Owner.GetComponent<UILink>()!.Get<Label>("Name")!.Text);     // just made
        Assert.True(rows[1].Owner.GetComponent<B3Toggle>()!.On);
        // Choosing the older role shows that the toggle decides who enters, since the hall must
        // then greet 晨风 and not the role made last.
        rows[2].Owner.GetComponent<B3Toggle>()!.On = true;
        Press("GUI_Role", "BtnEnter");
        WaitFor("GUI_Hall");
        Assert.Equal("晨风", Part<Label>("GUI_Hall", "PlayerName").Text);

        _server.Sessions[0].Send(new PacketWriter(209, 95, 1).Integer(1_900_000_000, 4));
        // The comparison is "at least", because the server time may run on between the packet and
        // the check.
        StepUntil(() => SyncTimeInvoke.GetServerTime() >= 1_900_000_000);

        Press("GUI_Hall", "BtnMatch");
        Step();
        Assert.Equal("晨风", Part<Label>("GUI_Match", "OwnName").Text);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Enter_makes_the_role()
    {
        LogIn("feng");
        WaitFor("GUI_NewRole");
        Part<B3InputField>("GUI_NewRole", "Name").Focus();
        App.Push(RawInput.Typed("晨风"));
        Strike(Key.Return);
        WaitFor("GUI_Role");
    }

    /// <summary>
    /// Press and release fall into separate frames, so that the key is seen down before it is up
    /// again.
    /// </summary>
    static void Strike(Key key)
    {
        App.Push(RawInput.Press(key, true));
        Step();
        App.Push(RawInput.Press(key, false));
        Step();
    }

    [Theory]
    [InlineData("error1", "帐号或密码错误")]
    [InlineData("silent", "当前网络繁忙，请稍后再试")]
    [InlineData("garbage", "网络错误")]
    public void Login_that_fails_is_explained_and_can_be_tried_again(string account, string reason)
    {
        LogIn(account);
        // No frame has been stepped since the login call, so the dialog must be up as soon as it
        // returns.
        Assert.True(Waits);
        WaitForToast(reason);
        Assert.False(Waits);
        Enter("feng");
    }

    [Fact]
    public void Minors_are_told_when_they_may_play()
    {
        LogIn("error102");
        StepUntil(() => Scene.FindComponent<ConfirmPanel>() != null);
        Assert.Contains("20时至21时", Scene.FindComponent<ConfirmPanel>()!.Transform.Child<PubText>("PanelConfirm/TextDescription/Message").Text, StringComparison.Ordinal);
    }

    [Fact]
    public void Player_is_sent_on_to_another_server_and_comes_back_to_it()
    {
        Enter("switch");
        Session[] there = _server.Neighbour.Sessions;
        Assert.NotEqual(0, Assert.Single(there).Role);
        // The first server must lose its session, or the player would be logged in at both.
        StepUntil(() => _server.Sessions.Length == 0);

        there[0].Cut();
        // Both waits are needed: right after the cut the dialog is not up yet, and waiting for its
        // absence alone would pass at once.
        StepUntil(() => Waits);
        StepUntil(() => !Waits);
        Assert.NotEqual(0, Assert.Single(_server.Neighbour.Sessions).Role);
        Assert.True(Scene.Find("GUI_Hall") != null);
    }

    [Fact]
    public void Player_whom_the_server_logs_out_does_not_come_back()
    {
        Enter("feng");
        Session session = _server.Sessions[0];
        // The packet goes out before the close. It makes the difference to a cut line, after which
        // the client comes back by itself.
        session.Send(new PacketWriter(209, 72, 2, 1));
        session.Close();
        WaitForToast("网络错误");
        Assert.True(Scene.Find("GUI_Login") != null);
        Assert.False(Waits);
    }

    [Fact]
    public void Server_that_stays_away_leads_back_to_the_login()
    {
        Enter("feng");
        _server.Dispose();
        StepUntil(() => Waits);
        WaitFor("GUI_Login");
        Assert.False(Waits);
        // The server is still gone, so the new attempt must end in a message.
        LogIn("feng");
        WaitForToast("网络错误");
    }

    [Fact]
    public void Player_logs_in_again_after_thousands_of_damaged_packets()
    {
        var random = new Random(4);
        byte[] kinds = [1, 2, 4, 5, 8, 9];    // the others end the connection
        long before = 0;
        for (int round = 0; round < 20; round++)
        {
            // Twenty rounds of 500 packets make 10,000. Feature 68 has the first round to itself.
            byte[] features = round == 0 ? [68] : [72, 112, 224];    // questions stay open until they are answered
            LogIn("wind");
            WaitFor("GUI_NewRole");
            Session session = _server.Sessions[^1];
            for (int i = 0; i < 500; i++)
            {
                var fields = new byte[random.Next(60)];
                random.NextBytes(fields);
                session.Send(new PacketWriter([209, features[random.Next(features.Length)], kinds[random.Next(kinds.Length)], .. fields]));
            }
            // Four bare zero bytes are a frame of length 0, which no packet has, so the client
            // gives up the connection.
            session.SendNaked([0, 0, 0, 0]);
            StepUntil(() =>
            {
                // Long frames of half a second bring the game's own waiting times to an end
                // sooner.
                Step(1, seconds: 0.5f);
                return Scene.Find("GUI_Login") != null;
            });
            Logged.Clear();
            // Measured after three rounds, when things made once exist. The 17 rounds after it may
            // add at most 2,000,000 bytes, and shrinking is fine. The log is emptied first so that
            // its lines do not count.
            if (round == 2) before = GC.GetTotalMemory(forceFullCollection: true);
        }
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 2_000_000);
        Enter("wind");
    }
}
