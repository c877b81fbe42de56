using System.Security.Cryptography;

namespace Peers;

public sealed class Transaction
{
    public string Product = "", Receipt = "";

    /// <summary>How many orders the game had granted by then. It stands for the time of the purchase, and can't be equal to an order's.</summary>
    public int OrdersBefore;

    /// <summary>The game has given the goods for it.</summary>
    public bool Used;
}

/// <summary>The App Store: its catalogue, and a receipt for each purchase.</summary>
public sealed class AppStoreService : Service
{
    Dictionary<string, Transaction> _bought = null!;

    /// <summary>By the number that the phone gave each.</summary>
    public IReadOnlyDictionary<string, Transaction> Bought => _bought;

    protected override void Start()
    {
        _bought = Remember<Dictionary<string, Transaction>>("appStore");
        Web.On(CarrierService.Host + "/store/products", call =>
            WebAnswer.Json(ShopService.Packs.Where(pack => call["ids"].Split(',').Contains(pack.StoreName)).ToDictionary(pack => pack.StoreName, Describe)));
        Web.On(CarrierService.Host + "/store/buy", call => Buy(call["id"], call["product"]));
        Web.On(CarrierService.Host + "/store/receipt", call => WebAnswer.Text(_bought.GetValueOrDefault(call["id"])?.Receipt ?? ""));
    }

    static object Describe(GemPack pack) => new
    {
        productID = pack.StoreName,
        title = $"{pack.Gems} 钻石",
        description = "可在游戏中使用的钻石",
        price = pack.Price * 1.00m,
        currencyCode = "CNY",
        localizedCurrencyCode = "人民币",
        currencySymbol = "¥",
        countryCode = "CN",
        language = "zh",
        identifier = "zh_CN",
    };

    WebAnswer Buy(string id, string product)
    {
        if (ShopService.Packs.All(pack => pack.StoreName != product)) return WebAnswer.Text("");

        string receipt = Secret(Convert.ToBase64String(RandomNumberGenerator.GetBytes(150)));
        _bought.TryAdd(id, new Transaction { Product = product, Receipt = receipt, OrdersBefore = Servers.Get<ShopService>().Orders.Count });
        return WebAnswer.Text(_bought[id].Receipt);
    }

    /// <returns>Null for a receipt that the store has not given.</returns>
    internal Transaction? Verify(string receipt) => _bought.Values.FirstOrDefault(bought => bought.Receipt == receipt);
}
