using VTPublic.Purchasing.Apple;
using VTPublic.Purchasing.Public;

namespace Q7B3;

/// <summary>It never gives an order up on a living connection: a late one would be taken for the next purchase's.</summary>
class AppStoreWay : PayWay
{
    Product[] _products = [];
    Action? _priced;
    GemPack? _wanted;

    static Store Store => Store.ShareInstance();

    public AppStoreWay() : base("Store") => Store.SetChannel("_" + Accounts.Gate);

    public override void OnConnected()
    {
        Store.Clear();
        Store.ComsumeLocal();
    }

    public override string PriceOf(GemPack pack)
    {
        foreach (Product product in _products)
            if (product.VTProductID == pack.StoreId) return product.PriceString!;
        return base.PriceOf(pack);
    }

    public override void AskPrices(Action priced)
    {
        _priced = priced;
        Query();
    }

    /// <summary>The store is asked first each time. So it reports what it still owes before another order takes that one's place.</summary>
    public override void Buy(GemPack pack)
    {
        _wanted = pack;
        Query();
    }

    public override void GiveUp() => _wanted = null;

    void Query()
    {
        var offered = new InitProduct[Shop.Packs.Count];
        for (int i = 0; i < offered.Length; i++) offered[i] = new InitProduct { VTProductID = Shop.Packs[i].StoreId, ProductID = Shop.Packs[i].StoreName };
        Store.Initialize(offered, OnProducts, (code, _) =>
        {
            if (_wanted != null) Shop.Report(code, GameText.Of("Shop_NoStore"));
            _wanted = null;
        });
    }

    void OnProducts(Product[] products)
    {
        if (_products.Length == 0 && products.Length > 0) Store.SetBirthInfo(products[0], products[0].CountryCode!);
        _products = products;
        _priced?.Invoke();
        if (_wanted is not { } pack) return;

        _wanted = null;
        Store.InitiatePurchase(pack.StoreId, () => Toast.Show("Shop_Paid"), (code, message) =>
            Shop.Report(code, code is ResultCode.CODE_PRODUCT_ERROR ? message : GameText.Of("Shop_Failed")));
    }

    internal static string Restore()
    {
        Store.InitiateRestore(restored => GameConsole.Say($"恢复了 {restored.Count} 项购买"), (_, error) => GameConsole.Say(error));
        return "正在询问应用商店";
    }
}
