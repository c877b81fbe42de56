/*
 * Calls the SDK's account, binding and log operations from inside a running game and checks the
 * answers, the screen and what the servers received. Many tests send through Web or Game, which
 * clear the shared _reply, send the request and wait until Keep has stored an answer. Result reads
 * fields from that same answer, so a value must be taken before the next request replaces it.
 * Guest supplies a player with a role and starts the count of registrations. What was really sent
 * is read afterwards from the recorded web calls and packets.
 */
using System.Text;
using System.Text.Json.Nodes;
using Newtonsoft.Json;
using Peers;
using VTPublic.YHPush;
using VTPublic.YhSdk;
using static VTPublic.YhSdk.YHImplGS;

namespace GameTests;

/// <summary>The SDK's operations as its dialogs and its host call them, at the real servers.</summary>
public sealed class OperationTests : AccountTest
{
    /// <summary>
    /// Hex as Push takes it, with the length first: 0b is 11, and eleven bytes follow. The notices
    /// test expects it back as 13800138000, so the two must change together.
    /// </summary>
    const string PhoneBytes = "0b3133383030313338303030";

    // Inside the game
    static IResult? _reply;
    /// <summary>
    /// Counts calls of the delegate that Guest sets. Tests compare exact totals, 0 after a refused
    /// sign-up and 1 after an accepted one, so a doubled notification fails too.
    /// </summary>
    static int _registered;

    static void Keep(IResult reply) => _reply = reply;

    /// <summary>Sends a web request, and tells the reply's code.</summary>
    static long Web(Player player, Action request) => player.Do(() => _reply = null).Do(request).Until(() => _reply != null).Ask(() => _reply!.Code()!.Value);

    /// <summary>
    /// Waits like Web but leaves the reply's code unread, so a refusal does not show here. The
    /// caller has to check the outcome itself, for instance in the binding data.
    /// </summary>
    static void Game(Player player, Action request) => player.Do(() => _reply = null).Do(request).Until(() => _reply != null);

    /// <summary>
    /// Reads the latest reply only. The phone test must fetch smskey before it sends CheckSms,
    /// because Web sets the reply to null first.
    /// </summary>
    static string Result(Player player, string name) => player.Ask(() => _reply!.Text(name));

    /// <summary>
    /// The delegate is set once the role is in the hall, so nothing from the guest's own sign-in is
    /// counted.
    /// </summary>
    Player Guest() => Start().SignInAsGuest().MakeRole("晨风").EnterRole().Do(() => YHAccountSystem.SetOnRegisteredDelegate(() => _registered++));

    /// <summary>
    /// The same question is asked before and after SetSignKey. The first goes to /urs, the second
    /// to /game/urs with another signature, and Single makes sure that each path was asked exactly
    /// once.
    /// </summary>
    [Fact]
    public void Requests_are_signed_with_the_salt_or_with_the_hosts_key()
    {
        Player player = Start(settings: """{ "account": { "gate": "12" } }""").Press("同意");
        Assert.Equal(10300, Web(player, () => CheckAccountState("Player@Mail.cn", Keep)));
        player.Do(() => YHAccountSystem.SetSignKey(Encoding.ASCII.GetBytes(AccountApi.HostKey)));
        Secret(AccountApi.HostKey);
        Assert.Equal(10300, Web(player, () => CheckAccountState("Player@Mail.cn", Keep)));
        Assert.Equal(0, Web(player, () => RequestSMSCode(Phone, null, null, Keep)));
        Assert.Equal("d4871a1c7f034bbabeace79ab9cfd492", Asked("/urs/isexist_acct").Single()["sign"]);
        Assert.Equal("76dbd6bee0a9040c8567c40818fe46cf", Asked("/game/urs/isexist_acct").Single()["sign"]);

        string code = CodeFor(Phone);
        Assert.Equal(0, Web(player, () => SignUpByMail(Mail, Password, null, code, Phone, "86", "CN", "", null, Keep)));
        Assert.Equal(code, Asked("/game/urs/reg_acct").Single()["smscode"]);

        // Each try would bring another message.
        Servers.Web.Spoil = _ => "status502";
        player.Do(() => RequestVoiceCode(Phone, null, null, Keep)).WaitFor("请检查网络连接（n1001）");
        // The two types belong to the text message sent earlier and the voice call just tried. A
        // list of exactly two also shows that the failed voice request was not repeated.
        Assert.Equal(["1", "3"], Asked("/common/send_smscode").Select(call => call["type"]));
    }

    /// <summary>
    /// Each step feeds the next: the smskey and the code earn a token from CheckSms, and SignUp
    /// takes that token in place of the code. The reset further down goes through the same steps
    /// with a fresh key, code and token.
    /// </summary>
    [Fact]
    public void Phone_account_is_registered_bound_and_given_a_new_password()
    {
        const string NewPassword = "shuttle99";
        Secret(Password);
        Secret(NewPassword);
        Player player = Guest();

        Assert.Equal(0, Web(player, () => RequestSMSCode(Phone, SMSCode_UseScene.REG_ACCT, YHConfig.Language, Keep)));
        Assert.Equal("a9f412ac9f18345040dd159c81710e67", Asked("/common/send_smscode").Single()["sign"]);
        string key = Result(player, "smskey"), code = CodeFor(Phone);
        player.WaitFor(code);
        // A second request straight after the first is refused, yet the first key and code stay
        // valid. They pass below, even after the wrong code x was tried with them.
        Assert.Equal(10232, Web(player, () => RequestSMSCode(Phone, SMSCode_UseScene.REG_ACCT, null, Keep)));
        Assert.Equal(10101, Web(player, () => CheckSms(key, "x", Keep)));
        Assert.Equal(0, Web(player, () => CheckSms(key, code, Keep)));
        string token = Result(player, "token");

        // The token was earned for another number, so it is refused and no registration is
        // counted. The refusal does not use it up, as the next sign-up with the right number
        // succeeds with it.
        Assert.Equal(10377, Web(player, () => SignUp(true, "13900139000", Password, null, null, null, token, null, "", null, Keep)));
        Assert.Equal(0, player.Ask(() => _registered));
        Assert.Equal(0, Web(player, () => SignUp(true, Phone, Password, null, null, null, token, null, "", null, Keep)));
        Assert.Equal(1, player.Ask(() => _registered));
        Game(player, () => BindYunHeToCurMoible(Phone, Password, "", Keep));
        Assert.Equal((true, Phone), player.Ask(() => (YHAccountSystem.IsBindingYunheAccount(), YHAccountSystem.GetBindingData()["vtt"].bindAcct)));

        Assert.Equal(0, Web(player, () => RequestResettingMethod(Phone, "", "", Keep)));
        Assert.Equal("138****8000", Result(player, "phone"));
        Assert.Equal(0, Web(player, () => RequestSMSCode(Phone, SMSCode_UseScene.MODIFY_PASS_BY_MOBILE, null, Keep)));
        (key, code) = (Result(player, "smskey"), CodeFor(Phone));
        Assert.Equal(0, Web(player, () => CheckSms(key, code, Keep)));
        token = Result(player, "token");
        Assert.Equal(0, Web(player, () => RequestModifyPasswordByMobile(Phone, Phone, NewPassword, code, key, token, Keep)));

        // The old password must fail before the new one works. Seeing the guest's role name
        // afterwards shows that the binding tied this account to the role made as a guest.
        AtLogin().LogIn(Phone, Password).WaitFor("帐号或密码错误").LogIn(Phone, NewPassword).EnterRole().WaitFor("晨风");
    }

    [Fact]
    public void Mail_account_needs_its_captcha_and_the_links_in_its_mails()
    {
        Player player = AtLogin();
        Assert.Equal(10103, Web(player, () => SignUp(false, Mail, Password, null, null, null, null, null, "", null, Keep)));
        Assert.Equal(0, Web(player, () => RequestImgCode(Keep)));
        string key = Result(player, "vkey"), shown = Servers.Get<AccountApi>().LastCaptcha, picture = Result(player, "img");
        Assert.Equal(320, player.Ask(() => Picture.Decode(Convert.FromBase64String(picture))!.Width));
        File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Path.Combine(BuildFolder, "pictures")).FullName, "account-captcha.png"), Convert.FromBase64String(picture));
        Assert.Equal(0, Web(player, () => SignUp(false, Mail, Password, shown, key, null, null, null, "", null, Keep)));

        // Set back by hand, so that the login is refused until the link in the resent mail has
        // been opened.
        Accounts.Find(Mail)!.Active = false;
        Assert.Equal(0, Web(player, () => ResendActiveMail(Mail, YHConfig.Language, Keep)));
        player.LogIn(Mail, Password).WaitFor("该帐号未激活").Press("点按打开").WaitForPage("激活成功").Hit(Key.Escape);
        Assert.Equal(0, Web(player, () => ResetYunHePasswordWithMail(Mail, YHConfig.Language, Keep)));
        player.Press("点按打开").TypeOnPage("新密码", "shuttle99").PressOnPage("确定").WaitForPage("密码已重置").Hit(Key.Escape);
        player.LogIn(Mail, "shuttle99").WaitFor("GUI_NewRole");

        // The whole number is 0, then area code 886, then 912345678. Binding takes the last two
        // apart, and the mail info returns them joined again.
        Assert.Equal(0, Web(player, () => RequestSMSCode("0886912345678", SMSCode_UseScene.EMAIL_BIND_MOBILE_CN, null, Keep)));
        (key, shown) = (Result(player, "smskey"), CodeFor("0886912345678"));
        Assert.Equal(0, Web(player, () => BindEmailAccountToMobile(Mail, "912345678", key, shown, "886", Keep)));
        Game(player, () => RequestMailInfo(Mail, Keep));
        Assert.Equal("0886912345678", player.Ask(() => ((IGetMailInfoResult)_reply!).Phone));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Game_server_registers_and_binds_a_mail_account_and_answers_queries_in_turn(bool withPhone)
    {
        Secret(Password);
        Player player = Guest();
        // This callback brings no reply, so a blank result is handed to Keep; without it Game
        // would wait in vain.
        Game(player, () => BindFacebookToCurMoible("f1", "token", "42", "Ann", () => Keep(new YHResult(""))));
        Web(player, () => RequestSMSCode(Phone, SMSCode_UseScene.REG_ACCT, null, Keep));
        string code = CodeFor(Phone);
        Game(player, withPhone ? () => SignUpAndBindMailWithPhone(Mail, Password, Phone, code, "86", "CN", Keep) : () => SignUpAndBindMail(Mail, Password, "", Keep));
        player.Until(() => YHAccountSystem.GetBindingData().Count == 2);
        Assert.Equal((1, true), player.Ask(() => (_registered, YHAccountSystem.IsBindingYunheAccount())));

        player.Do(() =>
        {
            Action<string> hear = Heard.Listener();
            // Three questions go out with no wait between them. The unknown account stands between
            // two equal ones, so answers given to the wrong question would show, for instance as
            // True True False.
            foreach (string account in (string[])[Mail, "nobody@mail.test", Mail]) CheckAccountBindState(account, 1, bound => hear($"{account} {bound}"));
        }).Hears($"{Mail} True", "nobody@mail.test False", $"{Mail} True");

        Game(player, () => QueryRoleInfo(10001, 4, null, ["42"], Keep));
        Assert.Equal(("f1", 10, "晨风", Line.Role), player.Ask(() => ((IQueryRoleInfoResult)_reply!).RoleInfoList is [var role] ? (role.OpenId, role.AreaId, role.Name, role.PlayerId) : default));
    }

    [Fact]
    public void Notices_of_the_server_tell_what_is_bound()
    {
        Player player = Guest();
        Push($"d1071601 03767474 {PhoneBytes} 00 00");
        player.Until(YHAccountSystem.IsBindingYunheAccount);
        // Repeats the phone account beside a Facebook one. The count must come to 2 and not 3, so
        // a binding of the same type takes the place of the earlier one.
        Push($"d1071802 03767474 {PhoneBytes} 026662 026631 01 026662 03416e6e 0f00 7b22617070756964223a223432227d");
        player.Until(() => YHAccountSystem.GetBindingData().Count == 2);
        Assert.Equal("""{"vtt":{"bindType":"vtt","bindAcct":"13800138000","nick":null,"appuid":null},"fb":{"bindType":"fb","bindAcct":"f1","nick":"Ann","appuid":"42"}}""",
            player.Ask(() => JsonConvert.SerializeObject(YHAccountSystem.GetBindingData())));

        player.Do(() => YHDelegate.RecheckYunhePasswordHandler = Heard.Listener());
        Push("d1070b 00 03616263");
        Push($"d1070b 00 {PhoneBytes}");
        player.Hears(Phone).Do(() => YHConfig.IsOverseaVersion = true);
        Push("d1070b 00 0d30383836393132333435363738");
        player.Hears("0886912345678");
    }

    [Fact]
    public void Switch_to_a_guest_and_back_forgets_and_finds_the_platform_account()
    {
        // Added without a role, so the first switch has to make one, while later switches find 晚霞
        // and go straight to EnterRole.
        Accounts.Add(Phone, Password);
        Player player = Guest();
        (string guest, string secret) = player.Ask(() => AccessAuthentication.CurrentAccessAuthentication is { } now ? (now.MobileUsername!, now.MobilePassword!) : default);

        player.Do(() => RequestSwitchAccount(Phone, Password, "", null)).Press("同意").MakeRole("晚霞").EnterRole();
        Game(player, () => RecheckYunhePassword(Phone, Password, Keep));
        // The client itself refuses a switch to the account in use, which shows in the unchanged
        // number of packets.
        int sent = Packets.Count;
        player.Do(() => RequestSwitchAccount(Phone, Password, "", null)).WaitFor("无法切换到当前已经登录账号");
        Assert.Equal(sent, Packets.Count);

        player.Do(() => SwitchAccountWithMobile(guest, secret)).EnterRole().WaitFor("晨风");
        Assert.False(player.Ask(YHAccountSystem.IsBindingYunheAccount));
        player.Do(() => RequestSwitchAccount(Phone, Password, "", null)).EnterRole().WaitFor("晚霞");

        // Who has left it can come back to it.
        player.Press("BtnSettings").Press("帐号").Press("切换角色").Press("GUI_Role/Close").WaitFor("PanelLoginChoice");
        // The server must have let go of the account first, which shows as a single session
        // without one. Otherwise the next switch could still meet the old login.
        Until(() => Servers.Game.Sessions is [{ Account: null }]);
        player.Step(20).Do(() => RequestSwitchAccount(Phone, Password, "", null)).EnterRole().WaitFor("晚霞");
    }

    [Fact]
    public void Providers_data_travels_in_parts_and_keeps_a_chinese_nick()
    {
        // The template has 44 characters with the nick's escapes spelled out, so the token gets
        // 153 and the data comes to 197. That spills just barely into a second part: the packets
        // below have 205, 7 and 3 bytes.
        string token = new('t', 197 - """{"id":"a1","token":"","nick":"\u5f20\u4e09"}""".Length);
        AtWelcome().Do(() =>
        {
            Constants.CurrentPlatform = YunheEnginePlatform.IOS;
            LogInWithAppleData("a1", token, "张三", changeAccount: false);
        }).WaitFor("GUI_NewRole");

        // Packets are hex text with two characters to a byte, hence the halved length. The long
        // one is compared by its first 10 characters, shorter ones by at most 8, so the 3-byte
        // packet appears whole.
        Assert.Equal([("d10500d1c8", 205), ("d1050103", 7), ("d10502", 3)],
            Packets.Where(packet => packet.StartsWith("d105", StringComparison.Ordinal)).Select(packet => (packet[..(packet.Length > 20 ? 10 : Math.Min(8, packet.Length))], packet.Length / 2)));
        Assert.Equal("张三", Accounts.Find("a1", "apple")!.Nick);

        AtWelcome(PlatformKind.Android).Do(() => LogInWithHuaweiData("1", "1", "forged", "0")).WaitFor("帐号或密码错误")
            .Command("#huawei").Press("授权并登录").WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Console_reaches_what_has_no_screen()
    {
        Player player = Guest().Command($"$account {Phone} {Password}").WaitFor("can log in").Command($"#bound {Phone}").WaitFor("未绑定");
        player.Command("#bindfb Ann").WaitFor("已绑定 Ann").Command("#binds").WaitFor("fb: Ann").Command("#fbroles Ann").WaitFor("Ann: 晨风");
        player.Command("#pushlog 出错了").WaitFor("记录已送达").Command("#uploadlog");
        Until(() => Directory.GetDirectories(Servers.Get<LogService>().Folder) is [var upload] && Directory.GetFiles(upload).Length > 0);

        player.Command("#login error27").Press("同意").WaitFor("服务器维护中").WaitFor("游客登录");
    }

    [Fact]
    public void Log_service_gets_records_and_files()
    {
        // Holds both kinds of quotes, a backslash and a line break. The expected record has lost
        // the quotes and kept the rest.
        const string Trace = "Can't open \"C:\\game\"\n   at Main()";
        Player player = Guest().Do(() =>
        {
            Action<string> hear = Heard.Listener();
            YHPushInvoke.Send2YH("p", Trace, "first", 1, 0, -1, -1, (sent, _) => hear($"first {sent}"));
        }).Hears("first True");
        WebCall push = Asked("/api/game/logpush").Single();
        JsonNode record = JsonNode.Parse(push["json"])![0]!;
        Assert.Equal(["json", "passport", "code"], push.Form.Keys);
        Assert.Equal(("Cant open C:\\game\n   at Main()", "晨风", "0"), ((string?)record["error_detail"], (string?)record["uname"], (string?)record["error_level"]));

        string folder = Directory.CreateDirectory(Path.Combine(Folder, "upload", "older")).Parent!.FullName;
        string[] files = [Path.Combine(folder, "older", "a.log"), Path.Combine(folder, "b c.log"), Path.Combine(Folder, "d.txt")];
        foreach (string file in files) File.WriteAllText(file, "line");
        Servers.Web.Spoil = call => call.Host == "dead.test" ? "down" : null;
        player.Do(() =>
        {
            // The first address is the one spoiled above, so the files arrive only if the client
            // goes on to the second.
            Client.BuildSettings.Add(Newtonsoft.Json.Linq.JObject.Parse("""{ "addresses": { "logService": { "mainland": { "upload": ["http://dead.test", "http://files.test"] } } } }"""));
            // The folder gives two files, one of them a level down, the single path gives one and
            // the missing path none. That makes the three form parts checked below, of which the
            // first has no number in its name.
            YHPushInvoke.Send2YHFiles("p", [folder, files[2], "missing"], "three files", 0, 5);
        });
        string stored = Servers.Get<LogService>().Folder;
        Until(() => Directory.GetFiles(stored, "*.*", SearchOption.AllDirectories).Length == 4);
        WebCall upload = Asked("/api/game/gameuploadfile")[^1];
        Assert.Equal(("files.test", "37a4b51f1ac21439c00aec2ba4c39d5c"), (upload.Host, upload["key"]));
        Assert.Equal(["files", "files1", "files2"], upload.Form.Files.Select(file => file.Name));
    }
}
