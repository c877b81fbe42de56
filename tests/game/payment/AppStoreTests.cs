/*
 * Tests buying through the phone's store, from the order that the server grants to the receipt
 * that the game hands in and the gems that this earns. AppStoreTest reads both ends: receipts from
 * the packets that the server got, and the order and receipt that the game keeps in LocalData. The
 * tests interrupt this path with server hooks, a spoiled web server or a killed game. Order and
 * receipt have to stay together until the server confirms them, and a receipt may earn its gems
 * once.
 */
using System.Text;
using Peers;
using VTPublic.Purchasing.Apple;
using VTPublic.Purchasing.Crypt;
using VTPublic.Purchasing.Public;

namespace GameTests;

public abstract class AppStoreTest : ShopTest
{
    /// <summary>The receipts that the server has got, joined from their parts.</summary>
    protected (string Receipt, string Order, string Facts)[] HandedIn => [.. Packets.Where(packet => packet.StartsWith("d10d0301", StringComparison.Ordinal)).Select(packet =>
    {
        // The four bytes skipped are the prefix d10d0301 that the filter has matched.
        var reader = new PacketReader(Convert.FromHexString(packet).AsMemory(4));
        // The fields are read in the order in which they were sent, and the facts may be missing
        // at the end.
        return (reader.LongText(2), reader.LongText(1), reader.Left > 0 ? reader.LongText(2) : "");
    })];

    protected static (string Order, string Receipt) Stored(Player player) => player.Ask(() => (LocalData.LoadOrderData(), LocalData.LoadReceiptData()));

    protected static bool IsNotice(Session session, byte[] packet) => Begins(packet, "d10d05");
}

public sealed class AppStoreTests : AppStoreTest
{
    const string FirstOrder = "04A98B20CEFDDEFBA5FF93BB0C91DA23";

    [Fact]
    public void Receipt_is_kept_until_the_server_confirms_its_order()
    {
        List<string> granted = [];
        // Confirmations are held back, so the receipt has to stay stored even after the gems have
        // come.
        Servers.Game.Withhold = (session, packet) =>
        {
            // Byte 4 is the length of the order's text, which starts at byte 5.
            if (Begins(packet, "d10d0a")) granted.Add(Encoding.ASCII.GetString(packet, 5, packet[4]));
            return IsNotice(session, packet);
        };
        Player player = InShop(PlatformKind.IPhone).WaitFor("¥6.00").Picture("shop-appstore").Press("BtnPay").WaitFor("确认付款");
        Assert.Contains("d10d06010c000204362e3030085c7863325c7861350003434e59", Packets);
        // The game stores the order as a different text from the one in the server's packet, so
        // each is compared with its own value.
        Assert.Equal(("2B395A4F474D8ED05731D6732CEB8F0F", FirstOrder), (granted.Single(), Stored(player).Order));

        player.Press("确认付款").WaitFor(Paid);
        WaitForBalance(player, 60);
        (string receipt, string order, string facts) = Assert.Single(HandedIn);
        Assert.Equal((order, receipt), Stored(player));
        Assert.Equal("""{"killapp":"0","symbol":"\u00A5","currencycode":"CNY","country":"CN","lang":"zh","root":"0","device":"iPhone12,1","osver":"iOS 16.4"}""", facts);

        Servers.Game.Withhold = null;
        Session session = Servers.Game.Players.Single();
        // A confirmation for some other order must leave the stored pair alone; the one below,
        // with the right order, clears it.
        session.Send(new PacketWriter(209, 13, 5, 1).Bytes("ABCD"u8));
        Pass(1);
        Assert.Equal((order, receipt), Stored(player));
        session.Send(new PacketWriter(209, 13, 5, 1).Bytes(Encoding.ASCII.GetBytes(order)));
        Until(() => Stored(player) == ("", ""));

        player.Command("#restore").WaitFor("恢复了 0 项购买");
    }

    [Fact]
    public void Unconfirmed_receipt_stays_with_its_order_while_others_are_made()
    {
        // The server acts as if no receipt had come, though HandedIn still records each one.
        Servers.Game.Ignore = (_, packet) => Begins(packet, "d10d03");
        Player player = InShop(PlatformKind.IPhone).Press("BtnPay").Press("确认付款");
        Until(() => HandedIn.Length > 0);
        // The second order is cancelled and the third paid, which gives the true, false, true
        // below.
        player.Press("120 钻石").Press("BtnPay").Press("取消").WaitFor("购买已取消").Press("BtnPay").Press("确认付款");
        // Receipts may be handed in repeatedly while unanswered, so different ones are counted,
        // not packets.
        Until(() => HandedIn.DistinctBy(each => each.Receipt).Count() == 2);

        Servers.Game.Ignore = null;
        // After the kill the game has just what it stored, so the disk is waited for first. Both
        // purchases then count: 60 and 120 make 180.
        player.Do(Disk.Wait).Kill().Start().ReturnToHall().Press("BtnShop");
        WaitForBalance(player, 180);
        Assert.Equal(2, HandedIn.DistinctBy(each => (each.Receipt, each.Order)).Count());
        Assert.Equal([true, false, true], Shop.Orders.Select(order => order.Paid));

        // Nothing is left to hand in.
        Until(() => Stored(player) == ("", ""));
        int before = HandedIn.Length;
        player.Start().ReturnToHall().Press("BtnShop").WaitFor("¥6.00");
        Assert.Equal(before, HandedIn.Length);
    }

    [Fact]
    public void Receipt_earns_nothing_forged_or_twice_or_for_another_order()
    {
        Servers.Game.Ignore = (_, packet) => Begins(packet, "d10d03");
        // The cancelled purchase leaves FirstOrder unpaid, and the receipt belongs to the second
        // order.
        Player player = InShop(PlatformKind.IPhone).Press("BtnPay").Press("取消").Press("BtnPay").Press("确认付款");
        Until(() => HandedIn.Length > 0);
        (string receipt, string own, _) = HandedIn[0];
        int answers = 0;
        Servers.Game.Ignore = null;
        // Counts the server's answers without holding one back: the sum is never below zero, so
        // the hook returns false.
        Servers.Game.Withhold = (_, packet) => (answers += Begins(packet, "d10d") ? 1 : 0) < 0;

        // Forged, unreadable and wrongly matched receipts leave the balance at 0, the right pair
        // brings 60, and repeating it with either order adds nothing. The cases are sent in this
        // order, each after the answer to the one before.
        Assert.Equal([0, 0, 0, 60, 60, 60], new[]
        {
            (Des.Encrypt("forged", "7f29d4a3"), own), ("no hex", own), (receipt, FirstOrder), (receipt, own), (receipt, own), (receipt, FirstOrder),
        }.Select(GemsAfter).ToArray());

        int GemsAfter((string Receipt, string Order) sent)
        {
            int before = answers;
            player.Do(() => NetHelper.GetNetObj()!.C2SSendPayResult(1, sent.Receipt, sent.Order));
            Until(() => answers > before);
            return Gems;
        }
    }

    [Fact]
    public void Purchase_on_its_way_to_the_store_is_not_forgotten_for_the_next_one()
    {
        // The store gets the purchase but does not answer, so the game can't know whether it went
        // through.
        Spoil("/store/buy", "silent");
        Player player = InShop(PlatformKind.IPhone).Press("BtnPay").Press("确认付款");
        Until(() => Requests.Any(call => call.Path == "/store/buy"));

        player.Press("BtnPay").WaitFor("上一笔订单还在处理").Step(5);
        // The second press has opened no further purchase and asked for no further order.
        Assert.Equal((1, 1), (player.Ask(() => StandIns.PhoneState.Current.OpenPurchases.Count), Granted));
    }

    [Fact]
    public void Order_is_waited_for_from_when_it_is_asked_for()
    {
        Player player = InShop(PlatformKind.IPhone).WaitFor("¥6.00");
        Session line = Servers.Game.Players.Single();
        using var products = new ManualResetEventSlim();
        byte[]? order = null;
        // Holds the store's answers until the event is set, then lets them through unspoiled. The
        // event stays set, so later purchases are not delayed.
        Servers.Web.Spoil = _ =>
        {
            products.Wait();
            return null;
        };
        // Keeps the order packet while withholding it, so that the test can deliver it later
        // itself.
        Servers.Game.Withhold = (_, packet) => Begins(packet, "d10d0a") && (order = packet) != null;

        // The store takes nearly all of the player's patience, and the server a moment
        player.Press("BtnPay");
        Pass(38);
        products.Set();
        Until(() => order != null);
        // 38 and 4 seconds make 42, more than the 41 that cost the line at the end of this test.
        // The line survives only if waiting starts with the request for the order.
        Pass(4);
        Servers.Game.Withhold = null;
        line.Send(new PacketWriter(order!));
        player.Press("确认付款");
        WaitForBalance(player, 60);
        Assert.Same(line, Servers.Game.Players.Single());

        // It comes while the player looks at something else, and he may think about it
        player.Press("BtnPay").Do(() => App.SetPause(true)).WaitFor("确认付款").Do(() => App.SetPause(false));
        // As long as the wait that fails below, but here the order has arrived, so the player's
        // own hesitation must not count.
        Pass(41);
        Assert.False(player.Sees("当前网络繁忙"));
        player.Press("确认付款");
        WaitForBalance(player, 120);

        // An order that never comes costs the line, also if the player looks at something else meanwhile
        Servers.Game.Withhold = (_, packet) => Begins(packet, "d10d0a");
        player.Press("BtnPay").Do(() => App.SetPause(true)).Step().Do(() => App.SetPause(false)).Step();
        Assert.False(player.CanPress("GUI_Shop/Close"));    // he could begin a match, and the order would cost him that
        Pass(41);
        // A session other than the first shows that the game gave up the line and connected again.
        Until(() => Servers.Game.Players.Any(session => session != line));
    }

    [Fact]
    public void Store_that_is_down_or_refuses_is_told()
    {
        Player player = InShop(PlatformKind.IPhone).Press("BtnPay").Press("让付款失败").WaitFor("付款被拒绝");
        Spoil("/store/", "down");
        player.Press("BtnPay").WaitFor("无法连接到应用商店");

        Servers.Web.Spoil = null;
        // The store works again but refuses with a code, for which the player must see its own
        // explanation.
        Shop.Refusal = 101;
        player.Press("BtnPay").WaitFor("请先进行实名认证");
        Assert.Equal(0, Gems);
    }
}
