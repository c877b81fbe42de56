using Peers;
using VTPublic.YhSdk.UI;

namespace GameTests;

/// <summary>What the runs about accounts share.</summary>
public abstract class AccountTest : GameTest
{
    protected const string Phone = "13800138000", Mail = "player@bluepost.test", Password = "abc12345";

    protected AccountService Accounts => Servers.Get<AccountService>();

    /// <summary>The connection that was made last.</summary>
    protected Session Line => Servers.Game.Sessions[^1];

    protected WebCall[] Asked(string path) => [.. Requests.Where(call => call.Path == path)];

    protected Player StartIn(string profile, PlatformKind platform = PlatformKind.Windows) =>
        Start(platform, $$"""{ "account": { "profile": "{{profile}}" } }""").WaitFor("PanelLoginChoice");

    /// <summary>A newcomer on the mainland who has agreed to the terms.</summary>
    protected Player AtWelcome(PlatformKind platform = PlatformKind.Windows) => Start(platform).Press("同意").WaitUntilGone("DialogProtocolPopup");

    protected Player AtLogin() => AtWelcome().Press("帐号登录");

    /// <summary>A new guest with a role, in the account management.</summary>
    protected Player GuestAtManagement(string profile = "MainlandDefault")
    {
        Player player = profile == "MainlandDefault" ? Start().SignInAsGuest() : StartIn(profile).Press("游客登录");
        return Manage(player.MakeRole("晨风").EnterRole());
    }

    protected static Player Manage(Player player) => player.Press("BtnSettings").Press("帐号").Press("帐号管理").WaitFor("DialogBind");

    /// <summary>The SDK's open dialogs, from the bottom up.</summary>
    protected static string Dialogs(Player player) => player.Ask(() => string.Join(' ', YHUIManager.DialogsParent.Owner.FindAllBelow<DialogBase>().Select(dialog => dialog.Name)));

    protected string CodeFor(string phone) => Servers.Get<PhoneCodes>().LastFor(phone);

    /// <summary>Has a code sent, and types what its banner shows.</summary>
    protected Player Prove(Player player, string phone, string button = "获取验证码")
    {
        CarrierService carrier = Servers.Get<CarrierService>();
        int sent = carrier.Sent.Length;
        player.Press(button);
        Until(() => carrier.Sent.Length > sent);
        return player.WaitFor(CodeFor(phone)).Type("请输入验证码", CodeFor(phone));
    }

    /// <summary>These values of the last request to a path.</summary>
    protected string Sent(string path, params string[] names) => string.Join(' ', names.Select(name => $"{name}={Asked(path)[^1][name]}"));

    /// <summary>The server sends this packet, given in hex.</summary>
    protected void Push(string packet) => Line.Send(new PacketWriter(Convert.FromHexString(packet.Replace(" ", ""))));

    /// <summary>Until the server has got this one.</summary>
    protected void Await(string packet) => Until(() => Packets.Contains(packet.Replace(" ", "")), () => $"{packet} is not among {string.Join(' ', Packets)}");

    /// <summary>The server gets the packets that begin so, but leaves the answer to the run.</summary>
    protected void LeaveUnanswered(string start) => Servers.Game.Ignore = (_, packet) => Convert.ToHexStringLower(packet).StartsWith(start, StringComparison.Ordinal);
}
