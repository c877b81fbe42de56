/*
 * Handles the payment packets under one sub-id, where the first byte picks a receipt check, a new
 * order or a fixed reply. OnOrder has ShopService grant the order and, except for the App Store,
 * writes a Ticket that ProviderService later compares with what a provider's app presents. App
 * Store orders get no ticket; OnReceipt credits one once a verified transaction can be tied to it.
 * Orders and their Paid flags live in ShopService, and this class holds no state of its own.
 */
using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>The payment library's packets: orders are granted, and receipts of the App Store checked.</summary>
public sealed class OrderService : Service
{
    const byte SubId = 13;
    const int AppStore = 1, AliPay = 2, UnionPay = 4, WxPay = 8;
    const int PriceChanged = 254;
    const string OrderKey = "b97a36e5", ClientKey = "7f29d4a3";
    const string Partner = "partner-01", AppId = "wx-badminton";

    ShopService Shop => Servers.Get<ShopService>();

    protected override void Start() => Game.Features.Add(SubId, (session, packet) =>
    {
        if (session.Role == 0) return;

        switch (packet.Integer(1))
        {
            // Arguments are evaluated from left to right, so their order here is the packet's
            // layout; swapping two would misread it.
            case 3: OnReceipt(session, store: packet.Integer(1), receipt: packet.LongText(2), orderId: packet.LongText(1)); break;
            case 6: OnOrder(session, store: packet.Integer(1), product: packet.Integer(2)); break;
            case 9: session.Send(Answer(9).Integer(1, 1)); break;
        }
    });

    static PacketWriter Answer(byte kind) => PacketWriter.Public(SubId, kind);

    void OnOrder(Session session, int store, int product)
    {
        // The App Store names a pack by StoreId, the others by Id: product 12 from store 1 and
        // product 1001 from store 8 both find the pack of 60 gems.
        GemPack? pack = ShopService.Packs.FirstOrDefault(each => (store == AppStore ? each.StoreId : each.Id) == product);
        // Checked before Grant, so a refused request uses up no order number. The shop's own
        // refusal code wins over PriceChanged.
        if (Shop.Refusal != 0 || pack == null || store is not (AppStore or AliPay or UnionPay or WxPay))
        {
            session.Send(Answer(12).Integer(store, 1).Integer(Shop.Refusal != 0 ? Shop.Refusal : PriceChanged, 4));
            return;
        }

        Order order = Shop.Grant(session.Role, store, pack);
        string id = $"{order.Number}", message = "", signed = "", stamp = "", prepay = "", sign = "", nonce = "", partner = "";
        switch (store)
        {
            case AppStore:
                // OnReceipt decrypts with ClientKey, so the id has to come back encrypted anew,
                // not echoed.
                id = SharedDes.Encrypt(id, OrderKey);
                break;
            case UnionPay:
                order.Ticket = message = NewSecret();
                break;
            case AliPay:
                // Tickets are compared as whole strings, so the payer must present exactly this
                // text. It is sent as Base64 but kept plain; the smallest pack gives "total=6.00".
                order.Ticket = $"order={id}&sign={NewSecret()}&subject={pack.Gems} 钻石&total={pack.Price}.00";
                signed = Secret(Convert.ToBase64String(Encoding.UTF8.GetBytes(order.Ticket)));
                break;
            case WxPay:
                stamp = $"{Now.ToUnixTimeSeconds()}";
                prepay = NewSecret();
                sign = NewSecret();
                nonce = NewSecret();
                partner = SharedDes.Encrypt(Partner, OrderKey);
                // The client gets only the parts of this ticket, so they must be joined in this
                // same order, with the partner in plain text.
                order.Ticket = $"AppID={AppId}&Nonce={nonce}&Package=Sign=WXPay&Partner={Partner}&PrePayID={prepay}&Sign={sign}&Stamp={stamp}";
                break;
        }
        session.Send(Answer(10).Integer(store, 1).LongText(id, 1).LongText(message, 2).LongText(signed, 2).LongText(stamp, 1).LongText(prepay, 1)
            .LongText(sign, 1).LongText(nonce, 1).LongText(partner, 1).LongText(store == WxPay ? AppId : "", 1).LongText("", 1));
    }

    string NewSecret() => Secret(RandomNumberGenerator.GetHexString(24));

    /// <summary>The notice says that the client may forget the receipt. One that earns nothing only gets a result.</summary>
    void OnReceipt(Session session, int store, string receipt, string orderId)
    {
        Secret(receipt);
        Transaction? bought = store == AppStore ? Servers.Get<AppStoreService>().Verify(Plain(receipt)) : null;
        // A transaction pays for one order. Sent again, it skips this block but still gets kind 5;
        // one that fits no order stays unused and gets kind 4.
        if (bought is { Used: false } && OrderOf(bought, Plain(orderId)) is { } order)
        {
            bought.Used = true;
            Shop.Credit(order);
        }
        PacketWriter answer = bought is { Used: true } ? Answer(5).Integer(store, 1) : Answer(4).Integer(store, 1).Integer(0, 1);
        session.Send(answer.Bytes(Encoding.ASCII.GetBytes(orderId)));
    }

    /// <summary>A receipt names no order. It counts for the last one that the role was granted before the purchase, if that was for its product.</summary>
    Order? OrderOf(Transaction bought, string number)
    {
        Order? named = Shop.Orders.FirstOrDefault(order => $"{order.Number}" == number);
        // If a role was granted A and then B before buying, only B counts and a receipt naming A
        // earns nothing. An unknown number leaves both variables null and thus equal, so the
        // pattern on named is what rejects it.
        Order? last = Shop.Orders.Take(bought.OrdersBefore).LastOrDefault(order => order.Role == named?.Role && order.Store == AppStore);
        return last == named && named is { Paid: false } && ShopService.PackOf(named).StoreName == bought.Product ? named : null;
    }

    /// <summary>
    /// Bad hex or a failed decryption becomes an empty text, which equals no order number, instead
    /// of an exception in the packet handler.
    /// </summary>
    static string Plain(string hex)
    {
        try
        {
            return SharedDes.Decrypt(hex, ClientKey);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            return "";
        }
    }
}
