/*
 * Gives the purchase tests their common steps: entering the shop, ordering, waiting for a balance,
 * and disturbing the web or the line between player and server.
 */
using Peers;

namespace GameTests;

public abstract class ShopTest : GameTest
{
    protected const string Paid = "订单支付成功，请稍候";

    protected ShopService Shop => Servers.Get<ShopService>();

    /// <summary>Of all roles, as the server has them.</summary>
    protected int Gems => Servers.Memory.Change(() => Servers.Game.Accounts.Values.SelectMany(account => account.Roles).Sum(role => Shop.GemsOf(role.Id)));

    /// <summary>How many orders the server has answered.</summary>
    protected int Granted => Servers.Memory.Change(() => Shop.Orders.Count);

    protected Player InShop(PlatformKind platform) => Start(platform).EnterHall().Press("BtnShop").WaitFor("GUI_Shop");

    protected static Player Order(Player player, string way) => player.Press(way).Press("BtnPay");

    protected static bool Begins(byte[] packet, string hex) => packet.AsSpan().StartsWith(Convert.FromHexString(hex));

    protected static void WaitForBalance(Player player, int gems) => player.WaitFor($"Purse/{gems}");

    /// <summary>
    /// Replaces whatever Spoil was set before; calls to other paths get null and are answered
    /// normally.
    /// </summary>
    protected void Spoil(string path, string how) => Servers.Web.Spoil = call => call.Path.StartsWith(path, StringComparison.Ordinal) ? how : null;

    /// <summary>The player comes back by himself.</summary>
    protected void CutLine()
    {
        // Kept to compare with, since a session counts as the return only if it is not the one
        // just cut.
        Session old = Servers.Game.Players.Single();
        old.Cut();
        Until(() => Servers.Game.Players.Any(session => session != old));
    }
}
