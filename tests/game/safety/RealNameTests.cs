/*
 * Plays the identity form from the outside: a simulated player types and presses, Push and
 * LeaveUnanswered stand for a talkative or silent server, and the results are read from the
 * screen, the recorded packets and what RealNameService has stored. Asked reaches the form at the
 * server's request and OpenRow through the settings; Fill then works for both. Filling only opens
 * a confirmation, so a test must still choose between submitting ("确认提交") and going back ("返回修改").
 * Waits of ten or sixty seconds are skipped with Pass, and a server told to ignore a packet stays
 * silent until Ignore is set to null.
 */
using Peers;
using VTPublic.Verification;
using VTPublic.XQ.NetVerification;

namespace GameTests;

public sealed class RealNameTests : AccountTest
{
    const string Name = "张三", Number = "11010519491231002X";
    /// <summary>
    /// Both texts as the packets carry them: a two-byte length, low byte first, then the UTF-8
    /// bytes. The number has 18 characters, hence 12 00; the two characters of the name take three
    /// bytes each, hence 06 00.
    /// </summary>
    const string NumberOnWire = "12 00 313130313035313934393132333130303258", NameOnWire = "06 00 e5bca0e4b889";
    const string Form = "NameVerification";

    /// <summary>
    /// Ends with the confirmation open and nothing submitted. The form has to be on the screen
    /// already, and what an earlier call typed is replaced.
    /// </summary>
    Player Fill(Player player, string name = Name, string number = Number)
    {
        Secret(name);
        Secret(number);
        return player.Type("InputFeildName", name).Type("InputFeildNumber", number).Press("确 定");
    }

    /// <summary>
    /// The bool is spelled out by hand because C# would write "True", which JSON doesn't accept.
    /// With two dollar signs only doubled braces are holes, so the single ones stay part of the
    /// JSON.
    /// </summary>
    static string Protocol(bool old) => $$"""{ "account": { "oldIdentityProtocol": {{(old ? "true" : "false")}} } }""";

    /// <summary>
    /// Leaves the console open above the game; tests that need the hall or the account button
    /// afterwards call CloseConsole first.
    /// </summary>
    Player Asked() => Start().EnterHall().Command("$realname").WaitFor(Form);

    /// <summary>
    /// Expects a player in the hall with the settings closed. While they are still open, pressing
    /// Settings_RealName alone is enough.
    /// </summary>
    static Player OpenRow(Player player) => player.Press("BtnSettings").Press("帐号").Press("Settings_RealName");

    /// <summary>
    /// The same person in both protocols: the newer packet has one more byte before the number and
    /// three after the name.
    /// </summary>
    [Theory]
    [InlineData(false, $"d1 4b 02 01 00 {NumberOnWire} {NameOnWire} 00 00 02")]
    [InlineData(true, $"d1 49 02 00 {NumberOnWire} {NameOnWire}")]
    public void Real_name_is_sent_kept_and_shown_masked(bool oldProtocol, string packet)
    {
        Player player = Start(PlatformKind.Android, Protocol(oldProtocol)).EnterHall();
        // A form that the player opened himself can be closed without an answer, unlike the one
        // the server asks for.
        OpenRow(player).Press("PanelLogin/ButtonClose").WaitUntilGone(Form).Press("Settings_RealName");

        // Typed with a space in the name and in the number, while the awaited packet has neither,
        // so the game must strip them before it sends.
        Fill(player, "张 三", "110105 19491231002X").Picture("identity-adult").Press("确认提交").WaitUntilGone(Form).WaitFor("已认证");
        Await(packet);
        // Fill has passed on only the spelling with a space, so the name as it is sent needs its
        // own call.
        Secret(Name);

        // The number must come back after a restart of both sides, masked but for its first two
        // digits, and the empty form appears only on "重新填写".
        RestartServers();
        player.Start().ReturnToHall();
        OpenRow(player).WaitFor("11****************").Picture("identity-bound");
        Assert.False(player.Sees("确 定"));
        player.Press("重新填写").WaitFor("请输入你的身份证号码");
    }

    [Fact]
    public void Region_decides_the_rules_and_a_new_fill_begins_on_the_mainland()
    {
        Player player = Asked().Type("InputFeildName", "林晨").Press("InputFeildNumber").Picture("identity");
        Assert.False(player.Sees("PanelLogin/ButtonClose"));
        // The same name and number fail under the mainland's rules and pass below once the region
        // is Hong Kong. They aren't typed again, so changing the region must keep them.
        Fill(player, "José", "A1").WaitFor("请检查当前姓名格式");

        player.Press("DropdownRegion").Press("中国香港").WaitFor("有效证件").Press("确 定").Press("确认提交").WaitUntilGone(Form);
        Assert.Equal(new(1, "A1", "José"), Servers.Get<RealNameService>().PersonOf("晨风"));

        // A failed check brings the form back with the region reset to the mainland and the number
        // empty, though the last fill was made for Hong Kong.
        player.Command("$realname fail").WaitFor("你的实名信息未通过认证").WaitFor("中国大陆").WaitFor("请输入你的身份证号码");
    }

    [Theory]
    [InlineData(false, "d14b0202", "d14b0201")]
    [InlineData(true, "d149030b", "d1490200")]
    public void Registration_logs_in_once_and_a_later_correction_does_not_again(bool oldProtocol, string registration, string correction)
    {
        Player player = Start(settings: Protocol(oldProtocol)).Press("同意").Press("帐号登录");
        Prove(player.Press("注册新帐号").Type("InputFieldPhoneNumber", Phone), Phone).Press("下一步");
        player.Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("ButtonReg");
        // Leaves the confirmation and then the form for the account panel. The next line submits
        // without typing, so the form must return with its contents.
        Fill(player).Press("返回修改").Press("ButtonZhangHao").WaitUntilGone(Form).Press("PanelChangeAccount/ButtonClose");
        player.Press("确 定").Press("确认提交").MakeRole("晨风").EnterRole();

        Fill(OpenRow(player).Press("重新填写"), "李四", Born("19900101")).Press("确认提交").WaitUntilGone(Form).Press("Settings_RealName").WaitFor("重新填写");
        string[] steps = [registration, "d1070e01", correction];
        // Eight hex digits are the first four bytes of a packet; Math.Min keeps shorter packets
        // from throwing. The filtered list must match exactly, so a second d1070e01 after the
        // correction would fail the test.
        Assert.Equal(steps, Packets.Select(packet => packet[..Math.Min(8, packet.Length)]).Where(steps.Contains));
        Assert.Equal("李四", Servers.Get<RealNameService>().PersonOf(Phone)?.Name);
    }

    [Fact]
    public void Silence_times_out_and_the_third_refusal_locks_the_button()
    {
        Player player = Asked();
        // Holds for the rest of the test: each later submission gets only the answers that are
        // pushed by hand.
        LeaveUnanswered("d14b02");
        Fill(player).Press("确认提交").WaitFor("ImageLoadingBg");
        // The message ends where its four-byte result should begin. If missing bytes were read as
        // zero, it would pass for the success that 00000000 means below.
        Push("d1 4b 06 00");    // cut off, which is no success
        Pass(10.1);
        player.WaitFor("网络连接超时，请重试").WaitUntilGone("ImageLoadingBg");

        for (int i = 0; i < 3; i++)
        {
            // The indicator must show before the refusal is pushed, and be gone before the next
            // round, or a refusal could arrive with no submission waiting for it.
            player.Press("确 定").Press("确认提交").WaitFor("ImageLoadingBg");
            Push("d1 4b 06 ca000000");
            player.WaitUntilGone("ImageLoadingBg");
        }
        // While the button counts down, the Return key in a text field must not open the
        // confirmation either.
        player.WaitFor("59s").Press("InputFeildName").Hit(Key.Return);
        Assert.False(player.Sees("确认提交"));
        Pass(60);

        // Two answers, of which the first is about the data that he has corrected
        player.Press("确 定").Press("确认提交").WaitFor("ImageLoadingBg");
        Pass(10.1);
        // The first submission has timed out and a corrected one is waiting. The refusal pushed
        // next must not end that wait, and the success after it closes the form.
        Fill(player.WaitUntilGone("ImageLoadingBg"), "李四").Press("确认提交").WaitFor("ImageLoadingBg");
        Push("d1 4b 06 ca000000");
        Push("d1 4b 06 00000000");
        player.WaitUntilGone(Form);
    }

    /// <summary>
    /// What happens to the old account while a new one is being registered: its line is cut, its
    /// line is cut while the account panel covers the form, or its own submission has had no
    /// answer.
    /// </summary>
    public enum Trouble { LostLine, LostLineBehindDialogs, UnansweredSubmit }

    [Theory]
    [InlineData(Trouble.LostLine)]
    [InlineData(Trouble.LostLineBehindDialogs)]
    [InlineData(Trouble.UnansweredSubmit)]
    public void Form_of_a_new_account_stays_its_own_and_the_player_is_asked_afterwards(Trouble trouble)
    {
        Player player = Asked().CloseConsole();
        if (trouble == Trouble.UnansweredSubmit)
        {
            LeaveUnanswered("d14b02");
            Fill(player, "李四").Press("确认提交").WaitFor("ImageLoadingBg");
            // Longer than the ten seconds after which the form gives up; from then on the server
            // answers again.
            Pass(10.5);
            Servers.Game.Ignore = null;
        }
        // Taken before the registration, since Line may mean another session afterwards.
        Session before = Line;
        player.Press("ButtonZhangHao").Press("PanelChangeAccount/注册新帐号").Type("InputFieldPhoneNumber", Phone);
        Prove(player, Phone).Press("下一步").Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("ButtonReg").WaitFor(Form);

        bool looksAtOthers = trouble == Trouble.LostLineBehindDialogs;
        // Puts the account panel over the new account's form, so that the reconnection happens
        // behind it.
        if (looksAtOthers) player.Press("ButtonZhangHao").WaitFor("PanelChangeAccount");
        if (trouble != Trouble.UnansweredSubmit) before.Cut();
        Until(() => Servers.Game.Players.Any(session => session != before));
        player.Step(20);
        if (looksAtOthers) player.Press("PanelChangeAccount/ButtonClose");
        Fill(player).Press("确认提交").WaitUntilGone(Form);
        RealNameService people = Servers.Get<RealNameService>();
        // What was typed belongs to the account just registered. The player who was logged in
        // before must have no name stored, even where he had submitted one himself.
        Assert.Equal((Name, null), (people.PersonOf(Phone)?.Name, people.PersonOf("晨风")?.Name));

        player.Press("PanelRemind/ButtonClose");
        // In the case with dialogs this panel was closed above; in the others it is still open
        // from the way to the registration. Only when it is gone can the old player's own question
        // show.
        if (!looksAtOthers) player.Press("PanelChangeAccount/ButtonClose");
        player.WaitFor(Form);
    }

    [Fact]
    public void Who_types_goes_on_when_the_line_is_back_and_is_done_as_soon_as_he_counts_as_bound()
    {
        Player player = Fill(Asked().CloseConsole()).Press("返回修改");
        ComeBack(player).Press("ButtonZhangHao").WaitFor("PanelChangeAccount");
        // The server's repeated question must not put the form over the panel he is looking at.
        // Closing the panel brings the form back with its contents, as the next press shows.
        Assert.False(ComeBack(player).Sees(Form));
        player.Press("PanelChangeAccount/ButtonClose").Press("确 定");
        LeaveUnanswered("d14b02");
        player.Press("确认提交").WaitFor("ImageLoadingBg");
        // The bound flag comes before the answer to the submission. Both may close the form, and
        // the hall must be reachable after the two.
        Push("d1 4b 02 01");
        Push("d1 4b 06 00000000");
        player.Reach("BtnMatch");

        // Also if he has gone aside
        Push("d1 4b 01 00 00 00000000 0000");
        player.Press("ButtonZhangHao").WaitFor("PanelChangeAccount");
        Push("d1 4b 02 01");
        // Waits for the flag first; if the panel were closed before the push is handled, the form
        // would rightly come back.
        player.Until(() => VerificationMgr.Instance.IsBind()).Press("PanelChangeAccount/ButtonClose").Reach("BtnMatch");

        // The same for who corrects his name
        Servers.Game.Ignore = null;
        Fill(player.Command("$realname").CloseConsole()).Press("确认提交").WaitUntilGone(Form);
        Fill(OpenRow(player).Press("重新填写"), "李四", Born("19900101")).Press("返回修改");
        // Submitted without typing again: a lost line must not turn the correction into a fresh,
        // empty form.
        ComeBack(player).Press("确 定").Press("确认提交").WaitUntilGone(Form);
        Assert.Equal("李四", Servers.Get<RealNameService>().PersonOf("晨风")?.Name);
    }

    /// <summary>After a lost line, when the server has told or asked once more what it wants to know.</summary>
    Player ComeBack(Player player)
    {
        Session before = Line;
        before.Cut();
        Until(() => Servers.Game.Players.Any(session => session != before));
        // The new session exists before its first messages are handled, so the game gets twenty
        // steps to react to them.
        return player.Step(20);
    }

    /// <summary>A valid number of somebody who was born on this day.</summary>
    static string Born(string day)
    {
        // Expects eight digits, year first, which make 17 with the rest; each is multiplied by its
        // weight, and the sum modulo 11 picks the check character. For 19491231 the sum is 167,
        // 167 % 11 is 2, and place 2 holds X, which gives the number used at the top.
        string digits = $"110105{day}002";
        int[] weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
        return digits + "10X98765432"[digits.Select((digit, place) => (digit - '0') * weights[place]).Sum() % 11];
    }

    [Fact]
    public void Age_decides_the_question()
    {
        Player player = Asked();
        // Sets the distance from the real present to half past the hour in 2030, computed anew
        // each time, so calls don't add up and the clock may also go back.
        Player On(int month, int day, int hour) =>
            player.Do(() => GameProcess.Wall.Skipped = (new DateTime(2030, month, day, hour, 30, 0, DateTimeKind.Local).ToUniversalTime() - DateTime.UtcNow).TotalSeconds);

        // Born on 1 March 2022, he is seven at 23:30 on 28 February 2030 and eight an hour later,
        // when the unchanged form is accepted as a minor's.
        Fill(On(2, 28, 23), number: Born("20220301")).WaitFor("未满8岁，请使用符合年龄要求的身份证");
        On(3, 1, 0).Press("确 定").Press("了解防沉迷规则").Press("知道了").Picture("identity-minor").Press("返回修改");
        // A leap-day birth in a year without one: still 17 on 28 February 2030, and 18 on 1 March,
        // when the adult's confirmation appears.
        Fill(On(2, 28, 23), number: Born("20120229")).WaitFor("NameVerificationChildConfirm").Press("返回修改");
        On(3, 1, 0).Press("确 定").WaitFor("NameVerificationComfirm");
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d14b02", StringComparison.Ordinal));
    }

    [Fact]
    public void Player_asks_for_the_result_of_a_check_but_not_all_the_time()
    {
        Player player = Asked();
        Fill(player).Press("确认提交").WaitUntilGone(Form).Command("$realname check").CloseConsole();
        // The second press comes at once and is turned down without a packet, which the count of
        // five below relies on.
        OpenRow(player).Press("重新查询").WaitUntilGone("ImageLoadingBg").Press("重新查询").WaitFor("点击过于频繁").Picture("identity-query");
        // Four more queries, each a little over three seconds after the last, are accepted. With
        // the first they make five, and then the button locks for a minute.
        for (int i = 0; i < 4; i++)
        {
            Pass(3.1);
            player.Press("重新查询").WaitUntilGone("ImageLoadingBg");
        }
        player.WaitFor("59s").Press("更多").Press("CertificationMore/ButtonClose");
        Assert.Equal(5, Packets.Count(packet => packet == "d14b01"));

        Pass(60);
        player.Press("重新查询").WaitUntilGone("Certification").WaitFor("已认证");
    }

    [Fact]
    public void Guide_goes_with_a_bound_flag_and_broken_notices_open_nothing()
    {
        Player player = Start().EnterHall();
        foreach (string packet in (string[])["d1 4b 06 00000000", "d1 4b 01", "d1 4b 07", "d1 4b 08 0161", "d1 56 0b 01", "d1 56 08", "d1 56 07", "d1 56 63", "d1 4b"]) Push(packet);
        // A whole message after the broken ones: two bytes of text, "ok". Once it shows, the game
        // is still listening, and the hall must be free and the player unbound.
        Push("d1 4b 04 0200 6f6b");
        player.WaitFor("ok").Reach("BtnSettings");
        Assert.False(player.Ask(() => VerificationInvoke.IsBind()));

        // With this flag set, the server's request must not open the form but leave a callback,
        // and the form appears when that is called.
        player.Do(() => NetPubVerification.Instance.IsShowWindow = true);
        Push("d1 4b 01 00 00 00000000 0000");
        player.Until(() => NetPubVerification.Instance.onBindFlagCB != null);
        Assert.False(player.Sees(Form));
        player.Do(() => NetPubVerification.Instance.onBindFlagCB!()).WaitFor(Form);
        Push("d1 56 03 01");
        player.WaitUntilGone(Form);

        // The guide comes in two kinds: 02 can simply be dismissed, while 01 offers the way to
        // binding and goes away when the player counts as bound.
        Push("d1 56 07 02");
        player.Press("知道了").WaitUntilGone("Guide");
        Push("d1 56 07 01");
        player.Reach("前往绑定");
        Push("d1 56 03 02");
        player.WaitUntilGone("Guide");
        Assert.True(player.Ask(() => VerificationInvoke.IsBind()));
    }

    [Fact]
    public void Form_that_is_asked_for_comes_back_from_all_side_ways()
    {
        Player player = Start().EnterHall();
        Push("d1 4b 01 00 00 00000000 0000");
        // Name and number are typed only here. After the support page, the account panel and the
        // registration, the gamepad submits them as they are.
        player.Type("InputFeildName", Name).Type("InputFeildNumber", Number).Press("联系客服").WaitForPage("晨风，你好").Hit(Key.Escape).WaitUntilGone("Web");
        player.Press("ButtonZhangHao").Press("PanelChangeAccount/注册新帐号").Press("PanelRegister/ButtonClose").Press("PanelChangeAccount/ButtonClose");
        player.WaitFor(Form).Pad(PadButton.East).PadPress("确 定").PadPress("确认提交").WaitUntilGone(Form);

        // A check that ends between two logins
        player.Command("$realname check").Until(() => VerificationMgr.Instance.sBindFlag == 2).Quit();
        // The check finishes while he is logged out, so the new login has to bring the result.
        Pass(61);
        OpenRow(player.Start().ReturnToHall()).WaitFor("11****************");
    }
}
