/*
 * Plays a guest's first sign-in and strains what keeps his account: restarts, kills in the middle
 * of a request, damaged or missing stores, a store that can't be written and the limit on accounts
 * in a day. A run steers its player by the texts and names on the screen, then compares the
 * account that the client holds with those on the game server. Faults come from switches on the
 * shared servers or from changed files, so a run that goes on after a fault has to take it away
 * first.
 */
using Newtonsoft.Json.Linq;
using Peers;
using Q7B3;
using StandIns;
using VTPublic.AccountStorage;
using VTPublic.Keychain;
using VTPublic.YhSdk;

namespace GameTests;

/// <summary>The first minute, and what keeps a guest his account.</summary>
public sealed class GuestTests : AccountTest
{
    const string Identifiers = "/mpf/ios_getidentifier";

    static string AccountOf(Player player) => player.Ask(() => Q7B3PubInterface.Instance.GetDeviceAccount());

    [Fact]
    public void Newcomer_comes_in_as_a_guest_without_typing_and_is_recognised_at_his_next_start()
    {
        Player player = Start(settings: """{ "account": { "gate": "12" } }""").WaitFor("同意").Picture("account-terms");
        player.Press("同意").Picture("account-welcome").Press("游客登录").Press("ButtonRamdon").Press("PanelCharacterNaming/ButtonConfirm").EnterRole();

        // Single fails unless exactly one call to this path has a query; the other one, counted
        // below, goes without.
        WebCall signed = Asked(Identifiers).Single(call => call.QueryText != "");
        Assert.Equal("gate=12&signmode=1&sign=d918e1dd76860f01a46c857be04e5944", signed.QueryText);
        string guest = AccountOf(player), password = player.Ask(() => AccessAuthentication.CurrentAccessAuthentication!.MobilePassword!);
        Secret(password);
        Assert.Matches(@"^g\d+@mobile\z", guest);
        Assert.Matches(@"^[a-f0-9]{16}\z", password);

        // Nothing is pressed to sign in here, so the second start has to find the saved guest by
        // itself.
        player.Start().EnterRole().WaitFor(Servers.Game.Accounts[guest].Roles.Single().Name);
        Assert.Equal(guest, Servers.Game.Players.Last().Account!.Name);
        Assert.Equal(2, Asked(Identifiers).Length);    // his own and the device's, none at the second start

        // Who leaves the roles can go back to them, but can't bury his guest under a new one.
        player.Start().Press("GUI_Role/Close").Press("ToggleService/Off").Picture("account-resume").Press("游客登录").WaitFor("请使用帐号登录");
        player.Press("BtnResume").EnterRole();
    }

    [Fact]
    public void Saved_account_that_the_server_does_not_know_leads_back_to_the_welcome()
    {
        Player player = Start().SignInAsGuest().WaitFor("GUI_NewRole");
        string first = AccountOf(player);
        Servers.Memory.Change(Servers.Game.Accounts.Clear);

        player.Start().WaitFor("该帐号不存在").Picture("account-unknown").SignInAsGuest().WaitFor("GUI_NewRole");
        // The account that was refused stays in the store, ahead of the new one; the order counts
        // in this comparison.
        Assert.Equal([first, AccountOf(player)], player.Ask(() => AccountStorage.GetTotalAccountInfo().ConvertAll(saved => saved.MobileAccount)));
    }

    /// <summary>The game is killed while it waits for each answer of a first sign-in.</summary>
    [Theory]
    [InlineData("d15f03", false)]    // the version of the terms
    [InlineData("d1e002", false)]    // the login, which the server never gets
    [InlineData("d1e002", true)]     // the same, when the server has made the account
    public void Guest_whom_the_server_has_made_is_never_lost(string request, bool served)
    {
        Player player = AtWelcome();
        // 209, 224, 3 is d1e003 in hex, the answer to d1e002: the server handles the login, but
        // the client doesn't hear of it. In the other cases the request itself is dropped.
        if (served) Servers.Game.Withhold = (_, packet) => packet is [209, 224, 3, ..];
        else LeaveUnanswered(request);
        player.Press("游客登录");
        // The kill has to come after the request has arrived, or the run would test a guest who
        // hadn't asked yet.
        Until(() => Packets.Any(packet => packet.StartsWith(request, StringComparison.Ordinal)));
        player.Kill();
        (Servers.Game.Ignore, Servers.Game.Withhold) = (null, null);

        player.Start();
        if (request == "d15f03") player.SignInAsGuest();    // he had no account yet
        player.WaitFor("GUI_NewRole");
        Assert.Equal(AccountOf(player), Assert.Single(Servers.Game.Accounts.Keys));
    }

    [Theory]
    [InlineData(PlatformKind.Windows)]
    [InlineData(PlatformKind.Android)]
    public void Guest_outlives_a_damaged_store_and_a_new_installation(PlatformKind platform)
    {
        Player player = Start(platform).SignInAsGuest().WaitFor("GUI_NewRole");
        string guest = AccountOf(player), key = player.Ask(() => App.Options.Identifier) + "_mobile_acct_pwd_production";
        Assert.StartsWith("5255268DBAF0990C856607423BEECDC6", player.Ask(() => Keychain.LoadUserData(key)), StringComparison.Ordinal);
        Assert.StartsWith("922CB6B45F308BF96CC11D4B61DCD3DE", player.Ask(() => Keychain.LoadUserData(key.Replace("pwd", "limitation"))), StringComparison.Ordinal);

        // The entry is cut to 12 hex digits, so the same guest has to come from another copy, and
        // the cut text has to be put aside under the key with _damaged.
        player.Do(() => Keychain.SaveUserData(key, "5255268DBAF0")).Start().WaitFor("GUI_NewRole");
        Assert.Equal((guest, "5255268DBAF0"), (AccountOf(player), player.Ask(() => Keychain.LoadUserData(key + "_damaged"))));

        player.Quit();
        if (platform == PlatformKind.Android) Directory.Delete(player.Data, recursive: true);
        else
        {
            // A desktop has no store outside the game's folder, but two inside it.
            string file = Path.Combine(player.Data, "preferences.json");
            var preferences = JObject.Parse(File.ReadAllText(file));
            foreach (JProperty entry in preferences["Texts"]!.Cast<JProperty>()) entry.Value = "not hex";
            File.WriteAllText(file, preferences.ToString());
        }
        player.Start();
        if (platform == PlatformKind.Android) player.Press("同意");    // that he had agreed went with the game
        Assert.Equal(guest, AccountOf(player.WaitFor("GUI_NewRole")));
    }

    [Theory]
    [InlineData(PlatformKind.Windows)]
    [InlineData(PlatformKind.Android)]
    public void Guest_who_cannot_be_kept_is_never_made(PlatformKind platform)
    {
        Player player = AtWelcome(platform).Expect("Preferences were not saved");
        // The platforms write to different files; a folder under the name that ends in .new blocks
        // the write of either.
        string full = platform == PlatformKind.Android ? Path.Combine(player.Ask(() => PhoneStorage.Root), "keystore.json.new") : Path.Combine(player.Data, "preferences.json.new");
        Directory.CreateDirectory(full);    // nothing can be stored, as on a full disk
        // The client has to notice that it can't store before it asks the server for a guest, or
        // the server's list wouldn't be empty.
        player.Press("游客登录").WaitFor("存储空间不足，请清理后重试");
        Assert.Empty(Servers.Game.Accounts);

        Directory.Delete(full);
        // He is killed as soon as the page for a new role shows and comes back without a press, so
        // the account was stored by then.
        player.SignInAsGuest().WaitFor("GUI_NewRole").Kill().Start().WaitFor("GUI_NewRole");
        Assert.Equal(AccountOf(player), Assert.Single(Servers.Game.Accounts.Keys));
    }

    [Fact]
    public void Fourth_account_within_a_day_is_turned_away()
    {
        Player player = Start();
        foreach (string name in (string[])["one", "two", "three"]) player.SignIn(name).Press("PanelCharacterNaming/ButtonClose");
        // A fourth name is refused, while "two", which the server knows already, still gets in
        // after the limit is reached.
        player.SignIn("four").WaitFor("已达上限").SignIn("two").MakeRole("晨风").EnterRole();

        player.WaitUntilGone("已达上限").Command("$realname").CloseConsole().Press("ButtonZhangHao").Do(() => YHImplGS.SwitchAccountWithMobile("five", "feather42"));
        player.Press("同意").WaitFor("已达上限").WaitFor("InputFeildName");     // he is still asked who he is
        Assert.Equal((true, "two"), (player.Sees("GUI_Hall"), player.Ask(() => AccessAuthentication.CurrentAccessAuthentication!.MobileUsername)));
        Assert.Equal(["one", "three", "two"], Servers.Game.Accounts.Keys.Order());
    }

    [Fact]
    public void Device_gets_its_identifier_from_one_address_after_the_other()
    {
        Servers.Web.Spoil = call => call.Path == Identifiers ? "status503" : null;
        Player player = Start(settings: """{ "addresses": { "domains": { "Product_CN_Mainland": { "urls": ["http://p0.test", "http://p1.test"], "backups": ["http://b0.test", "http://b1.test", "http://b2.test"] } } } }""");
        Until(() => Asked(Identifiers).Length == 6);
        // Both main addresses are tried, then the first again, then the three backups. These may
        // begin at any of the three but go round in order, which gives the three endings of the
        // pattern.
        Assert.Matches("^p0 p1 p0 (b0 b1 b2|b1 b2 b0|b2 b0 b1)$", string.Join(' ', Asked(Identifiers).Select(call => call.Host[..2])));

        player.Do(() =>
        {
            Action<string> hear = Heard.Listener();
            VTPublic.UniqueIdentifier.UniqueIdentifier.GetDeviceUidAsync((success, uid) => hear($"{success} {uid}"));
        }).Hears("False ");

        Servers.Web.Spoil = null;
        Servers.Web.On("p0.test" + Identifiers, _ => WebAnswer.Text("0,0B655B295139AA8324BF02A5B319BE3D"));
        for (int start = 0; start < 2; start++) player.Start().Until(() => Q7B3PubInterface.Instance.GetDeviceUniqueID() == "A1B2C3D4E5");
        // Six tries of the first start, six of the direct call and one that p0 answered make 13;
        // the last start adds none, as the identifier is kept.
        Assert.Equal(13, Asked(Identifiers).Length);
    }
}
