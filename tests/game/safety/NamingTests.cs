/*
 * Checks how a role gets its name, when it is made, renamed by choice or renamed by force. The
 * three panels share the same field and buttons, so the same constants serve for them. Tests
 * compare three places: what the panel shows, which requests left the client, and which name the
 * server holds. OpenRename asks for the panel directly, and it opens only when the server's answer
 * with the price arrives. Answers are held back, left out or sent by hand to see that the client
 * neither pays twice nor shows a wrong name.
 */
using Peers;
using VTPublic.RenameUI;
using VTPublic.XQ.Login;

namespace GameTests;

public sealed class NamingTests : GameTest
{
    const string Field = "pubnaming/InputFieldName", Confirm = "pubnaming/ButtonConfirm", Cancel = "pubnaming/ButtonCancel";
    const string Form = "PanelCharacterRename", Question = "PanelConfirmRename";

    /// <summary>
    /// Reads the field itself, and fails if no naming panel is open.
    /// </summary>
    static string Typed(Player player) => player.Ask(() => Eyes.Find(Field)[0].Owner.GetComponent<InputField>()!.Text);

    static Player OpenRename(Player player) => player.Do(() => RenameInvoke.SendAskRename()).WaitFor(Form);

    /// <summary>
    /// d1 47 is 209, 71, the client's requests about renaming; the server answers with 209, 84.
    /// Because it reads the packet log, clearing that log starts it afresh.
    /// </summary>
    string[] Sent => [.. Packets.Where(packet => packet.StartsWith("d147", StringComparison.Ordinal))];

    /// <summary>
    /// Accounts are counted in the order in which the test made them, so the second player to sign
    /// in is 1.
    /// </summary>
    Role RoleOf(int account) => Servers.Game.Accounts.Values.ElementAt(account).Roles[0];

    [Fact]
    public void New_role_takes_a_random_name_but_no_listed_one()
    {
        Player player = Start().SignIn("晨风").WaitFor("PanelCharacterNaming").Picture("naming");
        string first = Typed(player);
        // A draw may give the same name again, so the button is pressed until the text differs.
        Until(() => Typed(player.Press("ButtonRamdon")) != first);

        player.Type(Field, "小管理員").Press(Confirm).WaitFor("名字中包含敏感字符，请修改后再提交").WaitFor("名字含有不合法的字符");
        // The refusal comes from the client itself: no request to make a role has left it.
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d1e004", StringComparison.Ordinal));

        string drawn = Typed(player.Press("ButtonRamdon"));
        player.Press(Confirm).WaitUntilGone("PanelCharacterNaming").Press("BtnNew").WaitFor("PanelCharacterNaming");
        player.Pad(PadButton.East).WaitUntilGone("PanelCharacterNaming").EnterRole().WaitFor(drawn);
        Assert.Equal(drawn, RoleOf(0).Name);
        // Naming a new role must not send anything that belongs to renaming, not even when the
        // panel is closed without a name.
        Assert.Empty(Sent);
    }

    [Fact]
    public void First_rename_is_free_and_only_the_server_closes_the_panel()
    {
        // Another player takes this name first, so that the server has a reason to refuse it
        // below.
        Start().EnterHall("晚霞");
        Player player = Start().SignIn("晨风").MakeRole("晚霞").WaitFor("这个名字已经有人用了").MakeRole("晨风").EnterRole();
        player.Press("GUI_Hall/Card").Press("GUI_Profile/Rename").WaitFor("本次修改名字完全免费");
        player.Type("晨风小将").Press("ButtonTips").WaitFor("1≤等级<10时可免费改名一次").Picture("rename");
        player.Type(Field, "晚霞").Hit(Key.Return).WaitFor("这个名字已经有人用了");
        player.Type(Field, "晨风小将").Press(Confirm).WaitUntilGone(Form).WaitFor("晨风小将");

        // From here on, the log holds only what belongs to the rename that costs gems.
        Packets.Clear();
        OpenRename(player).WaitFor("本次修改名字需要100个钻石").Picture("rename-cost");
        Assert.False(player.Sees("ButtonTips"));
        player.Press(Confirm).WaitFor("请输入2-7个字范围的名字");
        // Two characters are within the allowed length, so this is refused for the word alone.
        player.Type(Field, "客服").Press(Confirm).WaitFor("名字中包含敏感字符，请修改后再提交");

        Servers.Game.Ignore = (_, packet) => packet is [209, 71, ..];
        player.Type(Field, "张三").Press(Confirm);
        // The two are the question for the price and the one rename. The empty and the forbidden
        // name have sent nothing.
        Until(() => Sent.Length == 2);
        Assert.False(player.CanPress(Confirm));     // or he might pay twice
        Servers.Game.Sessions[^1].Send(new PacketWriter(209, 84, 2, 0));
        // After a refusal the panel stays open with the typed name in it.
        Assert.Equal("张三", Typed(player.WaitFor("钻石不够，改名需要 100 钻石")));

        Servers.Game.Ignore = null;
        Servers.Memory.Change(() => Servers.Get<ShopService>().AddGems(RoleOf(1).Id, 100));
        player.Press(Cancel).WaitUntilGone(Form);
        // 64 is the price of 100 that the player was shown, and e5bca0e4b889 the name in UTF-8.
        // The last request tells the server that the panel was closed.
        Assert.Equal(["d14701", "d1470203640000e5bca0e4b889", "d14706"], Sent);
        Assert.Equal("", Typed(OpenRename(player)));
        player.Type(Field, "张三").Press(Confirm).WaitUntilGone(Form).WaitFor("张三");
        // The 100 gems given above are spent exactly once.
        Assert.Equal(("张三", 0), (RoleOf(1).Name, Servers.Memory.Change(() => Servers.Get<ShopService>().GemsOf(RoleOf(1).Id))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Name_is_right_though_the_answer_to_its_change_was_lost(bool withTheLine)
    {
        Player player = OpenRename(Start().EnterHall("晨风"));
        // The server stores the new name, but the client does not hear of it.
        Servers.Game.Withhold = (_, packet) => packet is [209, 84, 2, ..];
        player.Type(Field, "张三").Press(Confirm);
        Until(() => RoleOf(0).Name == "张三");
        // The wait ends either with the line or by running out after ten seconds. In both cases
        // the client has to end up with the server's name and a hall that can be used.
        if (withTheLine) Servers.Game.Sessions[^1].Cut();
        else Pass(10.5);
        player.WaitUntilGone(Form).WaitFor("GUI_Hall/张三").Reach("BtnMatch");
    }

    [Fact]
    public void Price_that_comes_when_the_profile_is_closed_opens_nothing()
    {
        Player player = Start().EnterHall("晨风");
        void Ask() => player.Press("GUI_Hall/Card").Press("GUI_Profile/Rename");
        void Answer() => Servers.Game.Sessions[^1].Send(new PacketWriter(209, 84, 1, 1, 0, 0));

        Servers.Game.Ignore = (_, packet) => packet is [209, 71, 1, ..];
        // Asks twice and leaves each time before an answer, so that two questions are open.
        for (int i = 0; i < 2; i++)
        {
            Ask();
            player.Press("GUI_Profile/Close");
        }
        player.Press("BtnMatch").WaitFor("GUI_Match");
        Answer();
        Answer();
        // Each unwanted answer is met with a closing message, so that the server does not go on
        // believing that a panel is open.
        Until(() => Sent.Count(packet => packet == "d14706") == 2);
        Assert.False(player.Sees(Form));

        player.Hit(Key.Escape).WaitFor("GUI_Hall");
        Answer();       // a rename that the server grants by itself
        player.WaitFor(Form).Press(Cancel).WaitUntilGone(Form);
        Ask();
        LetBackIn(KeepOut());       // on another line comes no answer to what he asked before
        player.Press("GUI_Profile/Close");
        Answer();
        // The question asked on the old line is no longer counted, so this answer opens the panel
        // instead of being dropped as a late one.
        player.WaitFor(Form).Press(Cancel).WaitUntilGone(Form);
        Ask();
        Answer();
        player.WaitFor(Form);
    }

    [Theory]
    [InlineData("长", 11000)]
    [InlineData("林\n", 2)]
    [InlineData("风", 1)]
    public void Server_takes_no_name_that_others_could_not_read_in_a_line(string part, int times)
    {
        string name = string.Concat(Enumerable.Repeat(part, times));
        // Calls the login module directly, past the checks of the panel, so that the name really
        // reaches the server.
        Player player = Start().SignIn("晨风").WaitFor("PanelCharacterNaming").Do(() => NetLogin.Instance.C2SAccountAdd(name, null));
        Until(() => Packets.Any(packet => packet.StartsWith("d1e004", StringComparison.Ordinal)));
        player.Step(5).MakeRole("晨风").EnterRole();
        OpenRename(player).Do(() => RenameModule.Instance.SendRename(name)).WaitFor("改名失败");
        // One role under its first name shows that the server refused both the creation and the
        // rename.
        Assert.Equal("晨风", Servers.Game.Accounts.Values.Single().Roles.Single().Name);
    }

    [Fact]
    public void Forced_rename_comes_before_the_hall_and_ends_with_the_line()
    {
        Player player = Start().EnterHall("晨风").Quit();
        Servers.Get<RenameService>().Force(RoleOf(0).Id);
        player.Start().SignIn("晨风").Press("BtnEnter").WaitFor("你的名字晨风与其他角色重名\n需要修改名字后才能进入游戏").Picture("rename-forced");
        // The panel belongs to the login on this line. It goes when the line does, and the next
        // login has to bring it again.
        Servers.Game.Sessions[^1].Cut();
        player.WaitUntilGone("PanelCharacterForceRename").SignIn("晨风").Press("BtnEnter").WaitFor("PanelCharacterForceRename");

        Pass(30);       // the player may take his time
        player.Type(Field, "张三").Press(Confirm).WaitFor("GUI_Hall").WaitFor("张三");
        // The role's id stands before the name. Nothing else was sent in the whole test, neither a
        // question for a price nor a closing message.
        Assert.Equal([$"d14704{Convert.ToHexStringLower(BitConverter.GetBytes(RoleOf(0).Id))}01e5bca0e4b889"], Sent);
    }

    [Fact]
    public void Game_may_have_the_panel_ask_before_it_sends_or_gives_up()
    {
        Player player = Start().EnterHall().Do(() =>
        {
            (RenameModule.Instance.NeedClientConfirm, RenameModule.Instance.actSendAskCloseRename) = (true, null);
            // Hands the answer to the module as if the server had sent it, with a result that
            // calls for confirmation.
            RenameModule.Instance.OnAskrenameRsp((int)RenameType.NewPlayerFree, 0, (int)AskRenamRet.NeedConfirm);
        });
        player.Press(Cancel).WaitFor("确定(3)").Picture("rename-give-up");
        // The tap at 3 must have no effect: the count goes on to 1 with the question still open.
        player.Tap(player.PlaceOf($"{Question}/ButtonConfirm")).WaitFor("确定(1)").Press($"{Question}/ButtonConfirm").WaitUntilGone(Form);

        // The last character is typed while the question covers the field, and must not get into
        // the name.
        OpenRename(player).Type(Field, "张三").Press(Confirm).WaitFor("你确定要将名字改为张三吗？\n本次改名完全免费").Type("丰");
        // Only the question for the price has left so far; the rename itself waits for the
        // player's yes.
        Assert.Single(Sent);
        player.Press($"{Question}/确定").WaitUntilGone(Form);
        Assert.Equal("张三", RoleOf(0).Name);
    }
}
