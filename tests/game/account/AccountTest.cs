using Engine;
using Peers;

namespace GameTests;

/// <summary>What the runs about accounts share.</summary>
public abstract class AccountTest : GameTest
{
    protected const string Phone = "13800138000", Password = "abc12345";

    protected AccountService Accounts => Servers.Get<AccountService>();

    /// <summary>The connection that was made last.</summary>
    protected Session Line => Servers.Game.Sessions[^1];

    protected WebCall[] Asked(string path) => [.. Requests.Where(call => call.Path == path)];

    protected Player StartIn(string profile, PlatformKind platform = PlatformKind.Windows) =>
        Start(platform, $$"""{ "account": { "profile": "{{profile}}" } }""").WaitFor("PanelLoginChoice");

    /// <summary>A newcomer on the mainland who has agreed to the terms.</summary>
    protected Player AtWelcome(PlatformKind platform = PlatformKind.Windows) => Start(platform).Press("同意").WaitUntilGone("DialogProtocolPopup");

    protected Player AtLogin() => AtWelcome().Press("帐号登录");

    /// <summary>The server sends this packet, given in hex.</summary>
    protected void Push(string packet) => Line.Send(new PacketWriter(Convert.FromHexString(packet.Replace(" ", ""))));

    /// <summary>Until the server has got this one.</summary>
    protected void Await(string packet) => Until(() => Packets.Contains(packet.Replace(" ", "")), () => $"{packet} is not among {string.Join(' ', Packets)}");

    /// <summary>The server gets the packets that begin so, but leaves the answer to the run.</summary>
    protected void LeaveUnanswered(string start) => Servers.Game.Ignore = (_, packet) => Convert.ToHexStringLower(packet).StartsWith(start, StringComparison.Ordinal);
}
