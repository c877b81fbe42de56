namespace Peers;

/// <summary>The services behind the providers' apps. They tell the game server themselves what was paid.</summary>
public sealed class ProviderService : Service
{
    ShopService Shop => Servers.Get<ShopService>();

    // Both answer with nothing for an order that they don't know.
    protected override void Start()
    {
        Web.On(CarrierService.Host + "/pay/show", call => WebAnswer.Text(Find(call) is { Paid: false } order ? ShopService.PackOf(order).Bill : ""));
        Web.On(CarrierService.Host + "/pay/pay", call =>
        {
            if (Find(call) is not { } order) return WebAnswer.Text("");

            Shop.Credit(order);
            return WebAnswer.Text("paid");
        });
    }

    Order? Find(WebCall call) => Shop.Orders.FirstOrDefault(order => order.Ticket != "" && order.Ticket == call["ticket"]);
}
