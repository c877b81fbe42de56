using System.Globalization;

namespace Peers;

/// <param name="Id">For the App Store it is <paramref name="StoreId"/>.</param>
/// <param name="Price">Yuan.</param>
public sealed record GemPack(int Id, int StoreId, int Gems, int Price)
{
    public string StoreName => $"com.vantor.badminton.gems{Gems}";

    public string Bill => $"{Gems} 钻石  ¥{Price}.00";
}

public sealed class Order
{
    public long Number;
    public int Role, Store, Pack;

    /// <summary>What a provider's app has to show to pay it.</summary>
    public string Ticket = "";

    public bool Paid;
}

/// <summary>The game's side of the shop: what it sells, the orders that it has granted, and the gems of each role.</summary>
public sealed class ShopService : Service
{
    const byte Command = 41, Offer = 1, Booked = 2;
    const byte VirtualCharge = 103;

    public static IReadOnlyList<GemPack> Packs { get; } =
        [new(1001, 12, 60, 6), new(1002, 13, 120, 12), new(1003, 14, 300, 30), new(1004, 15, 680, 68), new(1005, 16, 1280, 128), new(1006, 17, 3280, 328)];

    sealed class State
    {
        public long NextOrder = 20240501000123;
        public List<Order> Orders = [];
        public Dictionary<int, int> Gems = [];
    }

    State _state = null!;

    /// <summary>While it is not 0, all orders are refused with this code.</summary>
    public int Refusal { get; set; }

    public IReadOnlyList<Order> Orders => _state.Orders;

    public int GemsOf(int role) => _state.Gems.GetValueOrDefault(role);

    protected override void Start()
    {
        _state = Remember<State>("shop");
        Game.Entered += SendOffer;
        Game.Features.Add(VirtualCharge, Charge);
        Game.Commands["refusepay"] = new("CODE: refuses all orders with it; 95 is maintenance, 0 ends that", (_, words) =>
        {
            Refusal = int.Parse(words[0], CultureInfo.InvariantCulture);
            return Refusal == 0 ? "订单恢复正常" : "订单将被拒绝";
        });
    }

    void SendOffer(Session session)
    {
        PacketWriter offer = new PacketWriter(Command, Offer).Integer(GemsOf(session.Role), 4).Integer(Packs.Count, 1);
        foreach (GemPack pack in Packs) offer.Integer(pack.Id, 2).Integer(pack.StoreId, 2).Integer(pack.Gems, 4).Integer(pack.Price, 4).LongText(pack.StoreName, 1);
        session.Send(offer);
    }

    internal Order Grant(int role, int store, GemPack pack)
    {
        var order = new Order { Number = _state.NextOrder++, Role = role, Store = store, Pack = pack.Id };
        _state.Orders.Add(order);
        return order;
    }

    internal static GemPack PackOf(Order order) => Packs.First(pack => pack.Id == order.Pack);

    /// <summary>Once for each order, however often its payment is told.</summary>
    internal void Credit(Order order)
    {
        if (!order.Paid) AddGems(order.Role, PackOf(order).Gems);
        order.Paid = true;
    }

    /// <summary>Takes them if the number is negative.</summary>
    public void AddGems(int role, int gems)
    {
        _state.Gems[role] = GemsOf(role) + gems;
        foreach (Session session in Game.Players.Where(player => player.Role == role)) session.Send(new PacketWriter(Command, Booked).Integer(GemsOf(role), 4).Integer(gems, 4));
    }

    /// <summary>For developers: the pack at this place, counted from 1, without any money.</summary>
    void Charge(Session session, PacketReader packet)
    {
        const int NoSuchPack = 1;

        if (packet.Integer(1) != 1 || session.Role == 0) return;

        int payType = packet.Integer(1), buyType = packet.Integer(2);
        if (Refusal != 0 || Packs.ElementAtOrDefault(buyType - 1) is not { } pack)
        {
            session.Send(PacketWriter.Public(VirtualCharge, 1).Integer(payType, 1).Integer(Refusal != 0 ? Refusal : NoSuchPack, 4));
            return;
        }
        AddGems(session.Role, pack.Gems);
        session.Send(PacketWriter.Public(VirtualCharge, 2).Integer(payType, 1).Integer(buyType, 2));
    }
}
