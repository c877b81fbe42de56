using VTPublic.Purchasing.Apple;
using VTPublic.Purchasing.Public;

namespace Q7B3;

/// <summary>The game gets a receipt for what was paid, and hands it in until the server has confirmed it.</summary>
class AppStoreWay : PayWay
{
    Product[] _products = [];
    Action? _priced;

    static Store Store => Store.ShareInstance();

    public AppStoreWay() : base("Store") => Store.SetChannel("_" + Accounts.Gate);

    /// <summary>What was paid and is still on its way comes in: receipts that the server has not confirmed, and those that the store still owes.</summary>
    public override void OnEntered()
    {
        Store.ComsumeLocal();
        Ask();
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
        Ask();
    }

    /// <summary>A purchase asks itself. What is asked during one would let the next begin before the store has told what came of it.</summary>
    void Ask()
    {
        if (!Shop.Waits) Query();
    }

    // What is ordered as soon as the store has told its products
    GemPack _pack = null!;
    Purchase? _purchase;

    /// <summary>The store is asked first each time. So it tells what it still owes before another order takes that one's place.</summary>
    public override void Buy(GemPack pack, Purchase purchase)
    {
        (_pack, _purchase) = (pack, purchase);
        Query();
    }

    void Query()
    {
        var offered = new InitProduct[Shop.Packs.Count];
        for (int i = 0; i < offered.Length; i++) offered[i] = new InitProduct { VTProductID = Shop.Packs[i].StoreId, ProductID = Shop.Packs[i].StoreName };
        Store.Initialize(offered, OnProducts, (code, _) =>
        {
            if (TakePurchase() is not { } purchase) return;

            purchase.MoveTo(PurchaseState.GivenUp);
            Shop.Report(code, GameText.Of("Shop_NoStore"));
        });
    }

    void OnProducts(Product[] products)
    {
        if (_products.Length == 0 && products.Length > 0) Store.SetBirthInfo(products[0], products[0].CountryCode!);
        _products = products;
        _priced?.Invoke();
        if (TakePurchase() is not { } purchase) return;

        Store.InitiatePurchase(purchase, _pack.StoreId, () => Toast.Show("Shop_Paid"), OnFailed);
        Shop.AwaitOrder(purchase);
    }

    /// <summary>Null if there is none, or if its connection is gone, and with it perhaps the role.</summary>
    Purchase? TakePurchase()
    {
        Purchase? purchase = _purchase;
        _purchase = null;
        return purchase is { State: PurchaseState.Wanted } ? purchase : null;
    }

    static void OnFailed(object code, string message) => Shop.Report(code, code is ResultCode.CODE_PRODUCT_ERROR ? message : GameText.Of("Shop_Failed"));

    internal static string Restore()
    {
        Store.InitiateRestore(restored => GameConsole.Say($"恢复了 {restored.Count} 项购买"), (_, error) => GameConsole.Say(error));
        return "正在询问应用商店";
    }
}
