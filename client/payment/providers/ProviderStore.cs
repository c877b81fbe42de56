using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing;

/// <summary>
/// A store whose provider has an app on the phone: the server grants an order, the app takes the money and tells the server itself.
/// The game's callback gets a boxed <typeparamref name="TCode"/> or <see cref="OrderError"/>, and a message.
/// </summary>
/// <param name="paid">The provider's code for a success.</param>
public abstract class ProviderStore<TCode>(VTStore kind, TCode paid) where TCode : struct, Enum
{
    /// <summary>The provider's screen has opened. All other results end the purchase.</summary>
    const int OpenSDK = 10000;

    protected LogUtil Logger { get; } = new(kind.ToString());

    Action<object, string>? CallFunc;

    Purchase? _purchase;

    public bool PurchaseInProgress => _purchase is { State: < PurchaseState.Paid };

    /// <summary>While one runs, another is dropped and its callback never called.</summary>
    /// <param name="remember">Keeps what this purchase needs when its order comes.</param>
    private protected void Begin(Purchase purchase, int productID, Action<object, string>? callFunc, Action? remember = null)
    {
        Logger.Log($"InitiatePurchase productID={productID}");
        if (PurchaseInProgress)
        {
            Logger.Log(BusyText);
            purchase.MoveTo(PurchaseState.GivenUp);
            return;
        }
        remember?.Invoke();
        (CallFunc, _purchase) = (callFunc, purchase);
        purchase.MoveTo(PurchaseState.Asked);
        NetHelper.GetOrder(kind, new VTProduct(productID), GetOrderSucceed, GetOrderFailed);
    }

    private protected virtual string BusyText => "purchasing in progress, please wait";

    void GetOrderSucceed(VTStore store, string orderID, Dictionary<string, string> table)
    {
        if (store != kind) Logger.Log($"GetOrderSucceed:StoreType match error, input storeType={store}");
        else if (_purchase is { State: PurchaseState.Asked })
        {
            _purchase.MoveTo(PurchaseState.WithStore);
            Pay(table);
        }
    }

    /// <summary>Hands the granted order to the plugin, or ends the purchase if it lacks something.</summary>
    private protected abstract void Pay(Dictionary<string, string> order);

    void GetOrderFailed(VTStore store, object code)
    {
        if (store != kind) Logger.Log($"GetOrderFailed:StoreType match error, input storeType={store}");
        else Refuse(code);
    }

    private protected abstract void Refuse(object code);

    /// <summary>On the main thread.</summary>
    private protected void OnPurchaseResult(object code, string? msg)
    {
        msg = string.IsNullOrEmpty(msg) ? "null" : msg;
        Logger.Log($"OnPurchaseResult code={code}, msg={msg}");
        object result = Enum.ToObject(typeof(TCode), code);
        bool isEarlier = _purchase is { State: PurchaseState.Asked };    // an app that was left tells at last
        if ((int)code != OpenSDK && !isEarlier) End(result, msg);
        else CallFunc?.Invoke(result, msg);
    }

    /// <summary>The store is free before the game is told, which may buy again at once.</summary>
    private protected void End(object code, string msg)
    {
        Action<object, string>? call = CallFunc;
        _purchase?.MoveTo(paid.Equals(code) ? PurchaseState.Paid : PurchaseState.GivenUp);
        Clear();
        call?.Invoke(code, msg);
    }

    /// <summary>Forgets the purchase, and tells nobody. While its order is on the way, that would go to the next one.</summary>
    public void Clear() => (CallFunc, _purchase) = (null, null);
}

/// <summary>The texts that all providers share.</summary>
static class Prompts
{
    internal const string Paid = "订单支付成功，请稍候", Failed = "订单支付失败，请重试", Cancelled = "用户中途取消，请重试", BadParameters = "参数异常，请重试";
}
