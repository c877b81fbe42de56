/*
 * Serves web payment in two requests that are joined by an order's ticket. Show checks the link's
 * signature, expiry and product, grants an order and puts a fresh random ticket into the form. Pay
 * finds the order by that ticket and has ShopService credit it. The signing key is part of the
 * remembered state.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>The web pay page. The game's signature covers only who pays, so the page takes price and gems from the shop.</summary>
public sealed class WebPayService : Service
{
    /// <summary>
    /// OrderService grants orders only for stores 1, 2, 4 and 8, so 0 keeps this page's orders
    /// apart, and Pay looks at no others.
    /// </summary>
    const int WebStore = 0;

    sealed class State
    {
        public string Key = RandomNumberGenerator.GetHexString(32, lowercase: true);
    }

    State _state = null!;

    ShopService Shop => Servers.Get<ShopService>();

    protected override void Start()
    {
        _state = Remember<State>("webPay");
        Tell("keys.webPay", _state.Key);
        Web.On("/2016/ecardsy.html", Show);
        Web.On("/pay/2016/ecardsy.html", Show);
        Web.On("/2016/paid.html", Pay);
    }

    WebAnswer Show(WebCall call)
    {
        string signed = $"server={call["server"]}&account={call["account"]}&number=&userid={call["userid"]}&showid=&expire={call["expire"]}&online={call["online"]}&key={_state.Key}";
        // The hash is upper-case hex and the comparison minds case, so a lower-case signature is
        // refused.
        if (call["sign"] != Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(signed)))) return Refuse("链接无效");
        // Unix seconds; the link still works during the second it names.
        if (long.Parse(call["expire"], CultureInfo.InvariantCulture) < Now.ToUnixTimeSeconds()) return Refuse("链接已过期");
        if (ShopService.Packs.FirstOrDefault(each => $"{each.Id}" == call["product"]) is not { } pack) return Refuse("没有这件商品");

        Order order = Shop.Grant(int.Parse(call["userid"], CultureInfo.InvariantCulture), WebStore, pack);
        order.Ticket = RandomNumberGenerator.GetHexString(24);
        return Pages.Page("网页支付", $"""
            <p>{pack.Bill}</p>
            <form method=post action=/2016/paid.html><input type=hidden name=ticket value={order.Ticket}><button>确认付款</button></form>
            """);
    }

    WebAnswer Pay(WebCall call)
    {
        if (Shop.Orders.FirstOrDefault(each => each.Store == WebStore && each.Ticket == call["ticket"]) is not { } order) return Refuse("没有这笔订单");

        // Credit pays an order once, so posting the form again shows the success page without
        // adding gems.
        Shop.Credit(order);
        return Pages.Page("支付成功", "<p>钻石已经到账，请返回游戏。</p>");
    }

    static WebAnswer Refuse(string reason) => Pages.Page("无法支付", $"<p>{reason}，请返回游戏重试。</p>") with { Status = 403 };
}
