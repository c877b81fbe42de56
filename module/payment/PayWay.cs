using System.Globalization;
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

    /// <summary>Ends in <see cref="Shop.Report"/> or <see cref="Shop.StopWaiting"/>.</summary>
    public abstract void Buy(GemPack pack);

    /// <summary>The server has not answered in time.</summary>
    public virtual void GiveUp() { }

    /// <summary>The role has entered on a new connection.</summary>
    public virtual void OnConnected() => GiveUp();

    public virtual string PriceOf(GemPack pack) => $"¥{pack.Price}";

    /// <summary>The shop has opened.</summary>
    /// <param name="priced">Runs if the store has prices of its own.</param>
    public virtual void AskPrices(Action priced) { }

    protected static void OnResult(object code, string message)
    {
        if (code is AliPay.Error.OpenSDK or WxPay.Code.OpenSDK or UnionPay.Code.OpenSDK) Shop.StopWaiting();
        else Shop.Report(code, GameText.Of("Shop_Failed"));
    }
}

class WalletWay() : PayWay("Wallet")
{
    readonly AliPay.Store _store = new();

    public override void Buy(GemPack pack) => _store.InitiatePurchase(pack.Id, OnResult);

    public override void GiveUp() => _store.Clear();
}

class CodeWay() : PayWay("Code")
{
    const string AppId = "wx-badminton";

    readonly WxPay.Store _store = new();

    public override void Buy(GemPack pack) => _store.InitiatePurchase(pack.Id, AppId, OnResult);

    public override void GiveUp() => _store.Clear();
}

class CardWay() : PayWay("Card")
{
    readonly UnionPay.Store _store = new();

    public override void Buy(GemPack pack) => _store.InitiatePurchase(pack.Id, CommonInteraction.Instance.GetCIPType() is "PUB" or "TW", OnResult);

    public override void GiveUp() => _store.Clear();
}

class WebWay() : PayWay("Web")
{
    public override void Buy(GemPack pack)
    {
        Shop.StopWaiting();
        new VTPublic.Purchasing.PC.Store(pack.Gems, pack.Price, pack.Id.ToString(CultureInfo.InvariantCulture)).InitiatePurchase();
    }
}
