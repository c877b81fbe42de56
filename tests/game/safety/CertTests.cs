/*
 * Drives simulated players against servers whose state the test can read and change, to follow a
 * device certificate from the first code to its deletion. LogInOn and Owner bring a player in,
 * OpenRow opens the protection row in the settings, and Verify fetches a code from the carrier's
 * sent messages and enters it. Await looks for requests in the client's traffic, while Push and
 * Line.Send put hand-made answers on the line. Within a test the players share one set of servers
 * and one account list, so a step often rests on what an earlier one left there. Time passes by
 * calls to Pass, which is how waits run out.
 */
using System.Text;
using System.Text.RegularExpressions;
using Peers;
using VTPublic;

namespace GameTests;

public sealed class CertTests : AccountTest
{
    /// <summary>
    /// Success is the text shown after switching protection on with a code. Tests also look for its
    /// absence, where a certificate came by command or by token.
    /// </summary>
    const string CodeField = "ModuleVerifyNum/InputField", Success = "帐号双重认证已开启";

    /// <summary>
    /// Looked up anew at each use, so it shows what the server holds at that moment.
    /// </summary>
    List<CertService.Device> Devices => Servers.Get<CertService>().GuardOf(Phone).Devices;

    public CertTests() => Secret(Password);

    /// <summary>A device without a usable address of its own, at which the account's password has been given.</summary>
    Player LogInOn(string model, PlatformKind platform = PlatformKind.Windows)
    {
        // Added only once, so that a second device in the same test logs in to the account that
        // already has the first one's certificate.
        if (Accounts.Find(Phone) == null) Accounts.Add(Phone, Password);
        // With two dollar signs, single braces belong to the JSON and only the doubled ones are
        // filled in. The hardware address is the same for every device made here; the model is
        // what tells them apart, and it turns up later as the name in the device list.
        Player player = Start(platform, $$"""{ "device": { "model": "{{model}}", "hardwareAddress": "020000000000" } }""").Press("同意").Press("帐号登录");
        if (platform == PlatformKind.Android) player.Press("Question/取消");    // the platform's app
        return player.LogIn(Phone, Password);
    }

    /// <summary>
    /// What opens depends on the state: the start dialog when this device has no certificate, the
    /// device list when it has one.
    /// </summary>
    static Player OpenRow(Player player) => player.Press("BtnSettings").Press("帐号").Press("Settings_Protection");

    /// <summary>The code that a press sends.</summary>
    string CodeAfter(Player player, string button)
    {
        CarrierService carrier = Servers.Get<CarrierService>();
        // Counted before the press, so that a message from an earlier request cannot pass for the
        // new one.
        int before = carrier.Sent.Length;
        player.Press(button);
        Until(() => carrier.Sent.Length > before);
        // Takes the first six digits in a row. A message without them gives an empty string, and
        // the failure shows only when the code is entered.
        return Regex.Match(carrier.Sent[^1].Text, "[0-9]{6}").Value;
    }

    /// <summary>
    /// CodeAfter runs while the arguments are worked out, so the button is pressed and the message
    /// has been sent before anything is typed. The button may also be one on a panel before this
    /// dialog, as with the app's entry in PanelSelect.
    /// </summary>
    Player Verify(Player player, string button = "获取验证码") => player.Type(CodeField, CodeAfter(player, button)).Press("UICanvas/确定");

    /// <summary>In the hall, with the only certificate.</summary>
    Player Owner() => LogInOn("晨星 12").MakeRole("晨风").EnterRole().Command("$cert install").CloseConsole().Until(() => CertInvoke.IsCert());

    /// <summary>
    /// In lower case, as the packet log is written.
    /// </summary>
    static string Hex(string text) => Convert.ToHexStringLower(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Sorted by the rows' own index, so that the expected arrays state the order on the screen.
    /// </summary>
    static string[] Rows(Player player) =>
        player.WaitFor("DriveMessage").Ask(() => Eyes.Find("DriveMessage").OrderBy(row => row.Index).Select(row => row.Child<Label>("TopInform/TextName").Text).ToArray());

    [Fact]
    public void Protection_is_switched_on_with_a_code_and_outlives_a_reinstall()
    {
        Player player = LogInOn("晨星 12", PlatformKind.Android).MakeRole("晨风").EnterRole();
        OpenRow(player).WaitFor("Settings_Protection/未开启").Picture("cert-start").Press("立即开启").WaitFor("138****8000");
        // The banner is put over the open dialog, and the dialog's close button must still take a
        // press while it shows.
        player.Do(() => StandIns.Banner.Show("邮件", "请确认你的邮箱", () => { })).WaitFor("请确认你的邮箱");
        Assert.True(player.CanPress("PanelVerifyPhone/ButtonBack"));
        player.Press("PanelVerifyPhone/ButtonBack").Press("立即开启");
        // d1 5e is 209, 94 in the byte patterns used further down, and the third byte tells the
        // messages apart.
        Await("d1 5e 04");
        // No code has been asked for yet, and that is reported before the empty field is.
        player.Press("UICanvas/确定").WaitFor("请先获取验证码");
        CodeAfter(player, "获取验证码");
        // The fifth byte is the way of sending, 1 for a text message and 3 for the voice code
        // below. The sixth is the chosen number, 1 here and 2 when the related phone is picked in
        // another test.
        Await("d1 5e 02 00 01 01 01");
        // Letters are refused by their form, while a number with a space in it goes to the server
        // and comes back as wrong.
        player.WaitFor("验证码发送成功").Picture("cert-phone").Type(CodeField, "12a").Press("UICanvas/确定").WaitFor("请输入正确的验证码");
        player.Type(CodeField, "12 34").Press("UICanvas/确定").WaitFor("验证码错误");
        // 09 is the length of the model name in UTF-8: two characters of three bytes, a space and
        // two digits. The code 1234 is 0x4d2, so d2 04 00 00 with the low byte first, which shows
        // that the space in "12 34" was dropped.
        Assert.Contains(Packets, packet => packet.StartsWith("d15e03" + "09" + Hex("晨星 12") + "0000", StringComparison.Ordinal) && packet.Contains("d204000010", StringComparison.Ordinal));

        Pass(60);
        // The link is pressed as part of the argument, so the panel is open before CodeAfter
        // counts the messages and confirms.
        string code = CodeAfter(player.Press("收不到验证码"), "PanelVoiceCode/确定");
        Await("d1 5e 02 00 03 01 01");
        player.Press("收不到验证码").WaitFor("语音验证码已发送").Type(CodeField, code).Press("UICanvas/确定").WaitFor(Success).Picture("cert-success");
        player.Press("PanelSuccess/ButtonClose").WaitUntilGone("BackGround").WaitFor("Settings_Protection/已开启").Picture("settings-protected").Quit();

        // With the game's data gone and the servers restarted, getting into the role without a
        // code shows that the certificate is kept elsewhere on the device and that the server's
        // side was saved.
        Directory.Delete(player.Data, recursive: true);
        RestartServers();
        player.Start().Until(() => Eyes.Sees("DialogProtocolPopup") || Eyes.Sees("GUI_Role"));
        if (!player.Sees("GUI_Role")) player.Press("同意");    // the phone has kept the account, too
        player.EnterRole();
    }

    [Fact]
    public void Other_devices_need_a_code_and_the_manager_renames_and_deletes_them()
    {
        Player ann = Owner();
        Assert.False(ann.Sees(Success));

        // The server goes by the key, not by there being a proof.
        Player bob = LogInOn("远山 Pad").WaitFor("PanelVerifyPhone").Picture("cert-login");
        // This phone dialog is the first step of the login, so it has no way back. Once
        // PanelSelect comes before it, it has one, which is used below.
        Assert.False(bob.Sees("PanelVerifyPhone/ButtonBack") || bob.Sees("GUI_Role"));
        // Gives the account an app and a second phone as further ways to get a code. That is why
        // the next login begins with PanelSelect.
        ann.Command("$cert app").Command("$cert related 13900139000").CloseConsole().Quit();
        // A made-up certificate is stored on the device, and the login must still ask for a code.
        bob.Do(() => VTPublic.Cert.Datastorage.SaveCert("PRIVKEY1abcdef")).Start().WaitFor("PanelSelect").Picture("cert-select");
        bob.Press("PanelSelect/手机验证").Press("InputDropdown").Press("139****9000");
        CodeAfter(bob, "获取验证码");
        Await("d1 5e 02 00 01 02 01");
        // The second start enters the role with no dialog, so the certificate that the code
        // brought has replaced the made-up one.
        Verify(bob.Press("PanelVerifyPhone/ButtonBack"), "PanelSelect/云禾验证").WaitFor("GUI_Role").Start().EnterRole();

        Assert.Equal(["远山 Pad", "晨星 12"], Rows(OpenRow(bob)));
        // Having a certificate allows a look at the list. The delete buttons come only after
        // another code through the manage button.
        Assert.False(bob.Sees("删除"));
        bob.Press("管理设备").Press("PanelSelect/手机验证");
        Verify(bob).WaitFor("删除").Picture("devices");

        // An empty name and one of eleven characters are each refused with a message of their own;
        // the five characters used below are accepted.
        bob.Press("ButtonEdit").Press("UICanvas/确定").WaitFor("请输入新的设备名称").Type("PanelChangeName/InputField", "客厅里的那一台平板电脑").Press("UICanvas/确定").WaitFor("过长");

        // The result alone counts, also from a server that repeats no ids.
        LeaveUnanswered("d15e08");
        bob.Type("PanelChangeName/InputField", "平板").Press("UICanvas/确定").WaitFor("ImageLoadingBg");
        // The result is 0000 and the ids are empty. The dialog closes on that, although the server
        // itself has not handled the request.
        Push("d1 5e 0a 0000 00 00 00");
        bob.WaitUntilGone("PanelChangeName").Press("ButtonEdit");
        Servers.Game.Ignore = null;
        bob.Type("PanelChangeName/InputField", "客厅的平板").Picture("cert-rename").Press("UICanvas/确定").WaitUntilGone("PanelChangeName").WaitFor("客厅的平板");

        // A failed request leaves the manager covered.
        LeaveUnanswered("d15e07");
        bob.Press("删除").WaitFor("删除“客厅的平板”后").Press("PanelDelete/确定").WaitFor("ImageLoadingBg");
        // Any result but 0000 is a failure here. The question stays open, so the same button can
        // be pressed again below.
        Push("d1 5e 09 bf4d 00 00");
        bob.WaitFor("删除该设备认证失败").Picture("cert-delete");
        Assert.False(bob.CanPress("PanelDrive/ButtonClose"));

        Servers.Game.Ignore = null;
        // The deleted row is this player's own device. The protection row therefore leads back to
        // the start dialog, and only the other device is left on the server.
        bob.Press("PanelDelete/确定").WaitUntilGone("客厅的平板").Press("PanelDrive/ButtonClose").Press("Settings_Protection").WaitFor("立即开启");
        Assert.Equal(["晨星 12"], Devices.Select(device => device.Name));
    }

    [Fact]
    public void Settings_tell_the_truth_after_a_lost_answer_and_when_protection_has_ended_elsewhere()
    {
        Player player = Owner();
        Verify(OpenRow(player).Press("管理设备")).Press("删除");
        // Withhold lets the server do the work and keeps back its answer, whereas an ignored
        // request is not carried out. The device is therefore deleted on the server while the
        // client still believes in its certificate.
        Servers.Game.Withhold = (_, packet) => packet is [209, 94, 9, ..];
        player.Press("PanelDelete/确定").WaitFor("ImageLoadingBg");
        // Just over the ten seconds that the client waits for an answer, so that the button can be
        // pressed again.
        Pass(10.5);
        Servers.Game.Withhold = null;
        LeaveUnanswered("d15e07");
        player.Press("PanelDelete/确定").WaitFor("ImageLoadingBg");
        // The second try gets the result 208, d0 00 with the low byte first. The client takes it
        // to mean that its certificate is gone, and shows the start dialog and the row as switched
        // off.
        Push("d1 5e 09 d000 00 00");
        Servers.Game.Ignore = null;
        player.Press("PanelStart/ButtonClose").WaitFor("Settings_Protection/未开启");

        player.Command("$cert install").CloseConsole().Until(() => CertInvoke.IsCert());
        // An empty list would mean that protection has ended, but only as the answer to a
        // question. Here the certificate must stay and no dialog may open.
        Push("d1 5e 07 0000 00 00 00 0000");    // nobody has asked
        player.Step(10);
        Assert.True(player.Ask(() => CertInvoke.IsCert()) && !player.Sees("PanelStart"));
        // Ends the protection on the server alone. The client learns of it when the row is pressed
        // and the list comes back empty.
        Servers.Memory.Change(Devices.Clear);
        player.Press("Settings_Protection").Press("PanelStart/ButtonClose").WaitFor("Settings_Protection/未开启");
    }

    [Fact]
    public void Older_duplicates_go_by_themselves_and_that_gives_no_rights()
    {
        Player player = Owner();
        // Inserts at the front, so the server's list is not in order of age and the client has to
        // sort it.
        void Add(int id, string name, string mac, int daysOld) =>
            Servers.Memory.Change(() => Devices.Insert(0, new(id, $"device{id}", name, "PC", "", mac, "", DateTimeOffset.UtcNow.AddDays(-daysOld), "12345678")));
        Add(10, "零甲", "000000000000", 20);
        Add(11, "新的", "0a0b0c0d0e0f", 6);
        Add(12, "旧的", "0a0b0c0d0e0f", 8);
        Add(14, "零乙", "000000000000", 9);
        Add(13, "更旧的", "0a0b0c0d0e0f", 30);

        // Sorted by age: 0, 6, 9 and 20 days. Of the three that share an address only the newest
        // is left, while the two with an address of zeros both stay, since that one does not count
        // as shared.
        Assert.Equal(["晨星 12", "新的", "零乙", "零甲"], Rows(OpenRow(player)));
        // The five bytes are the text "12,13", the ids of the two older duplicates in one request.
        Await("d1 5e 07 05 31322c3133");
        Until(() => Devices.Count == 4);
        player.WaitUntilGone("ImageLoadingBg").Reach("管理设备");
        // One row is marked as this device, and two of the four carry the logo for new ones. Ask
        // gives an array, which the pattern turns into a pair; any other length would give (0, 0)
        // and fail.
        Assert.Equal((1, 2), player.Ask(() => new[] { Eyes.Find("TextThisPhone").Count, Eyes.Find("ImageNewLogo").Count }) is [var own, var fresh] ? (own, fresh) : default);
        Assert.False(player.Sees("删除"));

        // Without this device, the first row is the oldest of its kind. It is the one to go.
        string list = """[{"id":1,"desc":"甲","mac":"aa","createTimeTS":"5"},{"id":2,"desc":"乙","mac":"aa","createTimeTS":1800000000000}]""";
        Line.Send(new PacketWriter(209, 94, 7, 0, 0, 0, 1, 2).LongText(list, 2));
        // The first entry has the time 5, as text, the second a far later one, as a number. Both
        // forms are read, so id 1 is the older and is sent as 31, the digit 1.
        Await("d1 5e 07 01 31");
        Assert.Equal(["乙"], Rows(player));
    }

    [Fact]
    public void Answers_that_are_cut_off_or_unasked_give_nothing_and_no_wait_is_for_good()
    {
        Player player = OpenRow(Owner()).Press("管理设备").WaitFor("PanelVerifyPhone");
        // Each is cut short or answers nothing that was asked. None may pass for a success or stop
        // the client.
        foreach (string packet in (string[])["d1 5e 08 0000 00", "d1 5e 09 0000 00 0131", "d1 5e 0a 0000 00 0131 00", "d1 5e 07 0000", "d1 5e 0b 01 00 00", "d1 5e 06 01 00 00", "d1 5e 05", "d1 5e"]) Push(packet);
        // The length 08 00 promises eight bytes and only one follows. The dialog reports a
        // failure, and the certificate already stored must not be overwritten.
        Push("d1 5e 03 0000 00 0800 41");
        player.WaitFor("帐号双重认证失败").Reach("获取验证码");
        Assert.True(player.Ask(() => CertInvoke.IsCert()));

        LeaveUnanswered("d15e");
        player.Press("获取验证码").WaitFor("ImageLoadingBg");
        Push("d1 5e 02 0000 00 02 6b31 01");
        player.Type(CodeField, "1234").Press("UICanvas/确定").WaitFor("ImageLoadingBg");
        // The two bytes 6b31 came with the pushed answer about the code, and the client sends them
        // back beside the number 1234, which is d2 04 00 00.
        Await("d1 5e 06 d2040000 02 6b31");
        Push("d1 5e 08");
        player.WaitUntilGone("ImageLoadingBg").Press("UICanvas/确定").WaitFor("ImageLoadingBg");
        // a3 ff is 0xffa3 with the low byte first. It must be read without a sign, as 65443, for
        // the message to name it so.
        Push("d1 5e 08 a3ff 00");
        player.WaitFor("未知错误65443").Press("UICanvas/确定").WaitFor("ImageLoadingBg");
        Assert.False(player.Sees("PanelDrive"));

        // A little over ten seconds ends the wait by itself; after the next press the cut line
        // ends it. Either way the button must be free again.
        Pass(10.1);
        player.WaitFor("网络连接超时，请重试").Press("UICanvas/确定").WaitFor("ImageLoadingBg");
        Line.Cut();
        player.Reach("UICanvas/确定");

        // The dialogs are made anew, and answers to the old ones harm nothing.
        Servers.Game.Ignore = null;
        player.Do(VTPublic.Cert.UI.CertUIManager.DestoryPanel).Reach("Settings_Protection");
        // The client has to be logged in on the new line first, or the pushed answers would meet
        // no player.
        Until(() => Servers.Game.Players.Any(session => session == Line));
        foreach (string packet in (string[])["d1 5e 08 0000 00", "d1 5e 0b 01 00 00", "d1 5e 07 0000 00 01 00 0000", "d1 5e 02 0000 00 00 01"]) Push(packet);
        Assert.Equal(["晨星 12"], Rows(player.WaitFor("验证码发送成功").Press("Settings_Protection")));
        Assert.False(player.Sees("删除"));
    }

    [Fact]
    public void Token_of_a_registration_installs_once_without_a_code_even_after_a_restart()
    {
        const string Tester = "tester@mail.example", Token = "tok-0001";
        Secret(Token);
        Accounts.Add(Tester, Password);
        Servers.Get<CertService>().GuardOf(Tester).Token = Token;
        Player player = Start().EnterHall();
        // Calls the hook for a finished registration directly, as the token is already set on the
        // server.
        void SignUp() => player.Do(() => VTPublic.YhSdk.YHDelegate.OnSignUpYunhe!(1, Tester, Token));
        string file = Path.Combine(player.Data, "user/cert/token.ini"), inTheWay = file + ".new";
        // A folder under the name of the temporary file makes the first save fail. That must do no
        // harm, and the same call must succeed once the folder is gone.
        Directory.CreateDirectory(inTheWay);    // as good as a full disk
        SignUp();
        Directory.Delete(inTheWay);
        SignUp();
        // Pins the stored form, in which neither the account nor the token can be read as plain
        // text.
        Assert.Matches(@"\[token\]\s+BB926052E605F1E9399F03557B510FABBC749EF115F31F2E=715398ED720FF5AA97A06E697A1BCFF3", File.ReadAllText(file));

        Bind(Manage(player.Start().ReturnToHall()), Tester).Until(() => CertInvoke.IsCert());
        // The entry is removed once it has served, so a token is used a single time.
        Assert.DoesNotContain("BB926052", File.ReadAllText(file));
        Assert.False(player.Sees(Success));
        player.Start().ReturnToHall().Quit();

        // Without a phone, the code for another device comes by mail.
        Verify(AtLogin().LogIn(Tester, Password)).EnterRole();
        Assert.Equal(2, Servers.Get<CertService>().GuardOf(Tester).Devices.Count);
    }

    /// <summary>
    /// Only presses through the dialogs and does not wait for the outcome; callers add the wait
    /// they need.
    /// </summary>
    static Player Bind(Player player, string account) =>
        player.Type("PanelUnBound/InputFieldAccount", account).Press("绑定帐号").Type("PanelLoginAndBind/InputFieldPassword", Password).Press("登录并绑定");

    [Fact]
    public void Token_waits_for_a_bind_that_the_forced_guide_leads_to()
    {
        Player player = Prove(AtLogin().Press("注册新帐号").Type("InputFieldPhoneNumber", Phone), Phone).Press("下一步");
        // Killed as soon as the next form shows, so the token must have been written during the
        // registration and not on leaving the game.
        player.Type("PanelPhoneRegister2/InputFieldPassword", Password).Press("TermsOfServiceCN/Toggle").Press("ButtonReg").WaitFor("InputFeildName").Kill();
        string file = Path.Combine(player.Data, "user/cert/token.ini");
        Assert.Matches("[0-9A-F]{32}=[0-9A-F]{64}", File.ReadAllText(file));

        Bind(player.Start().EnterHall().Command("$realname force").CloseConsole().Press("前往绑定"), Phone).Until(() => CertInvoke.IsCert()).WaitUntilGone("Guide");
        Assert.DoesNotContain("=", File.ReadAllText(file));
        Assert.Single(Devices);
    }

    [Fact]
    public void Gamepad_gets_through_the_dialogs_and_the_works_login_goes_back_to_the_welcome()
    {
        // East closes the phone dialog without a code, and the device list lies behind it.
        Player owner = OpenRow(Owner()).PadPress("管理设备").PadPress("获取验证码").WaitFor("验证码发送成功").Pad(PadButton.East).WaitFor("DriveMessage");
        owner.Pad(PadButton.East).WaitUntilGone("PanelDrive").Reach("Settings_Protection");

        // The works login shows the devices even where there is no certificate.
        owner.Do(() => VTPublic.Cert.Datastorage.SaveCert("")).Press("Settings_Protection").Press("PanelStart/ButtonClose").WaitUntilGone("PanelStart");
        owner.Do(() => VTPublic.YhSdk.YHConfig.IsDiravuzLogin = true).Press("Settings_Protection");
        Assert.Equal(["晨星 12"], Rows(owner));
        owner.Quit();

        Player player = LogInOn("PC").WaitFor("PanelVerifyPhone").Do(() => VTPublic.YhSdk.YHConfig.IsDiravuzLogin = true);
        // With the flag set, this button returns to the agreement. Without it, as in the next
        // test, it opens a panel for another account.
        player.PadPress("登录其他帐号").WaitUntilGone("PanelVerifyPhone").Press("同意").Reach("帐号登录");
    }

    [Fact]
    public void At_a_login_a_token_saves_the_code_and_another_account_is_a_way_out()
    {
        Owner().Quit();
        Accounts.Add(Mail, Password);
        Player player = LogInOn("PC").WaitFor("PanelVerifyPhone");
        string token = Servers.Get<CertService>().GuardOf(Phone).Token = "tok-0002";
        Secret(token);
        // The token is handed over while the dialog waits for a code and is not used at once,
        // because the player now turns to another account.
        player.Do(() => VTPublic.YhSdk.YHDelegate.OnSignUpYunhe!(0, Phone, token));

        player.Press("登录其他帐号").Type("PanelChangeAccount/InputFieldAccount", Mail).Type("PanelChangeAccount/InputFieldPassword", Password);
        player.Press("PanelChangeAccount/ButtonConfirm");
        player.Until(() => Eyes.Sees("DialogProtocolPopup") || Eyes.Sees("GUI_NewRole"));
        (player.Sees("GUI_NewRole") ? player : player.Press("同意")).MakeRole("晚霞").EnterRole();
        OpenRow(player).Press("立即开启").WaitFor("尚未绑定手机号").WaitFor("DialogBindPhone");

        Servers.Game.Accounts.Remove(Accounts.Find(Mail)!.DeviceAccount);    // so that the next start ends at the welcome dialog
        // The role screen comes without a code, since the kept token of this account is used at
        // its login. The device count then rises to two.
        player.Start().WaitFor("该帐号不存在").Press("ToggleService/Off").Press("帐号登录").LogIn(Phone, Password).WaitFor("GUI_Role");
        Assert.Equal(2, Devices.Count);
    }

    [Fact]
    public void Client_reaches_the_module_by_name_and_the_proof_is_the_challenge_under_the_certificate()
    {
        string[] seen = Start().EnterHall().Ask(() =>
        {
            object server = XQGameServerInvoke.NewXQGameServerClass("XQGameServer")!;
            CertInvoke.SetGameServerAPI(server);
            VTPublic.Cert.Datastorage.SaveCert("PRIVKEY1abcdef");
            Dictionary<string, string> pair = CertInvoke.GetLoginCertKeys()!;
            string key = VTPublic.Cert.Datastorage.LoadCert();
            return new[] { $"{CertInvoke.GetGameServerAPI() == server}", VTPublic.Cryptography.Des.Encrypt("aB3dE6gH", key), pair["sRan"], VTPublic.Cryptography.Des.Decrypt(pair["sCertKey"], "PRIVKEY1") };
        });
        // The last entry is the proof, decrypted with the certificate's first eight characters. It
        // stands in the expected list at the place of sRan, so the two must be equal. The long
        // value pins what the cipher gives for a fixed text and key.
        Assert.Equal(["True", "27469DB1F643205C7CB46914A119C638", seen[3]], seen[..3]);
    }
}
