/*
 * Buys gems on a payment web page and checks that a paid order is credited once, even if the line
 * is cut, the page's answer is lost or the game is killed. The player is restarted after paying,
 * so the balance must come from what the server kept and not from the running game. The last test
 * checks the signature and the escaping of the page's address.
 */
using VTPublic.Purchasing.PC;

namespace GameTests;

public sealed class WebPayTests : ShopTest
{
    [Fact]
    public void Page_takes_the_money_once_also_while_the_line_is_cut()
    {
        Player player = InShop(PlatformKind.Windows).Press("120 钻石").Press("BtnPay").WaitForPage("120 钻石 ¥12.00").Picture("pay-web");
        Assert.Equal(["rand", "account", "server", "userid", "gate", "money", "points", "product", "expire", "online", "sign"],
            Requests.First(call => call.Path == "/2016/ecardsy.html").QueryText.Split('&').Select(field => field.Split('=')[0]));

        Assert.Equal("1", Requests.First(call => call.Path == "/2016/ecardsy.html")["server"]);

        CutLine();
        player.PressOnPage("确认付款").WaitForPage("支付成功").Kill().Start().ReturnToHall().Press("BtnShop");
        WaitForBalance(player, 120);
    }

    [Fact]
    public void Page_that_is_down_or_left_earns_nothing_and_a_lost_answer_loses_nothing()
    {
        Player player = InShop(PlatformKind.Windows);
        Spoil("/2016/", "down");
        player.Press("BtnPay").WaitFor("网页无法打开").Picture("pay-web-down").Press("CloseBoard");

        Servers.Web.Spoil = null;
        player.Press("BtnPay").WaitForPage("确认付款").Kill().Start().ReturnToHall().Press("BtnShop");
        Assert.Equal(0, Gems);

        Spoil("/2016/paid", "lost");
        // Here the payment counts but its answer does not come back, so the page shows an error
        // although 60 gems are due.
        player.Press("BtnPay").PressOnPage("确认付款").WaitFor("网页无法打开").Kill().Start().ReturnToHall().Press("BtnShop");
        WaitForBalance(player, 60);
        Assert.Single(Shop.Orders, order => order.Paid);
    }

    [Fact]
    public void Address_is_signed_and_its_product_arrives_whole()
    {
        Player player = Start(settings: """{ "keys": { "webPay": "0123456789abcdef0123456789abcdef" } }""").EnterHall();
        Assert.Equal("7A1EF5776E90A47C842EC43350C46A34", player.Ask(() => new Store(0, 0, "").GetSign(12, 34, 56, 700, 3)));

        // That key is not the service's.
        player.Do(() => new Store(60, 6, "a&b").InitiatePurchase()).WaitForPage("链接无效");
        // An unescaped ampersand would end the field and leave only a as the product.
        Assert.Equal("a&b", Requests.First(call => call.Path == "/2016/ecardsy.html")["product"]);
    }
}
