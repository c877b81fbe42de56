using System.Globalization;
using VTPublic.Purchasing.Public;
using VTPublic.XQ.CommonInteraction;
using AliPay = VTPublic.Purchasing.AliPay;
using UnionPay = VTPublic.Purchasing.UnionPay;
using WxPay = VTPublic.Purchasing.WxPay;

namespace Q7B3;

/// <summary>A store of the payment library, as a row of the shop.</summary>
/// <param name="name">Of its picture and its text.</param>
public abstract class PayWay(string name)
{
    public string Name => name;

    /// <summary>Ends in <see cref="Shop.Report"/>, unless the store's screen takes over.</summary>
    public abstract void Buy(GemPack pack, Purchase purchase);

    /// <summary>A role has entered the game, also again after a lost connection.</summary>
    public virtual void OnEntered() { }

    public virtual string PriceOf(GemPack pack) => $"¥{pack.Price}";

    /// <summary>The shop has opened.</summary>
    /// <param name="priced">Runs if the store has prices of its own.</param>
    public virtual void AskPrices(Action priced) { }
}

/// <summary>A provider has an app of its own. A player may leave that without an answer, and buy again; the store has to forget the earlier purchase then.</summary>
abstract class AppWay(string name) : PayWay(name)
{
    protected static void OnResult(object code, string message)
    {
        if (code is AliPay.Error.OpenSDK or WxPay.Code.OpenSDK or UnionPay.Code.OpenSDK) Shop.Uncover();
        else Shop.Report(code, GameText.Of("Shop_Failed"));
    }
}

class WalletWay() : AppWay("Wallet")
{
    readonly AliPay.Store _store = new();

    public override void Buy(GemPack pack, Purchase purchase)
    {
        _store.Clear();
        _store.InitiatePurchase(purchase, pack.Id, OnResult);
    }
}

class CodeWay() : AppWay("Code")
{
    const string AppId = "wx-badminton";

    readonly WxPay.Store _store = new();

    public override void Buy(GemPack pack, Purchase purchase)
    {
        _store.Clear();
        _store.InitiatePurchase(purchase, pack.Id, AppId, OnResult);
    }
}

class CardWay() : AppWay("Card")
{
    readonly UnionPay.Store _store = new();

    public override void Buy(GemPack pack, Purchase purchase)
    {
        _store.Clear();
        _store.InitiatePurchase(purchase, pack.Id, CommonInteraction.Instance.GetCIPType() is "PUB" or "TW", OnCardResult);
    }

    /// <summary>This store tells why an order was refused only in its message: "server ErrorCode=Maintenance".</summary>
    static void OnCardResult(object code, string message)
    {
        bool refused = code is UnionPay.Code.Error_GetOrder;
        OnResult(refused && Enum.TryParse(message.Substring(message.IndexOf('=') + 1), out OrderError reason) ? reason : code, message);
    }
}

class WebWay() : PayWay("Web")
{
    public override void Buy(GemPack pack, Purchase purchase)
    {
        purchase.MoveTo(PurchaseState.WithStore);
        Shop.Uncover();
        new VTPublic.Purchasing.PC.Store(pack.Gems, pack.Price, pack.Id.ToString(CultureInfo.InvariantCulture)).InitiatePurchase();
    }
}
