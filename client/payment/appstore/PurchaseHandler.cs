/*
 * Leads one purchase from Asked through Granted to Paid or GivenUp. PurchaseProduct hands in
 * waiting receipts and asks the server for an order; GetOrderSucceed stores that order and then
 * asks the store for payment. The store's answer goes to Store, which calls End. Both fields
 * belong to the running purchase, so a second can't start until it ends.
 */
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.Apple;

/// <summary>One purchase, from the order to the store's answer.</summary>
public class PurchaseHandler(Store StoreObj)
{
    Product? Product;
    Purchase? _purchase;

    public bool IsRunning => _purchase is { Waits: true };

    public void PurchaseProduct(Product product) => PurchaseProduct(new Purchase(), product);

    internal void PurchaseProduct(Purchase purchase, Product product)
    {
        if (IsRunning) return;

        StoreObj.ConsumeHandler.ToConsumeLocal();
        (Product, _purchase) = (product, purchase);
        // Must come before GetOrder, because GetOrderSucceed accepts a reply only in the state
        // Asked.
        purchase.MoveTo(PurchaseState.Asked);
        NetHelper.GetOrder(VTStore.AppleAppStore, product, GetOrderSucceed, GetOrderFailed);
    }

    void GetOrderSucceed(VTStore store, string orderID, Dictionary<string, string> table)
    {
        // A repeated or late reply finds another state and is ignored, so it can't start a second
        // payment.
        if (store != VTStore.AppleAppStore || _purchase is not { State: PurchaseState.Asked }) return;

        try
        {
            // The order must be stored before payment, since TakeReceipt files a receipt under the
            // order begun last, even after a restart.
            LocalData.BeginOrder(orderID);
        }
        catch (IOException error)
        {
            StoreObj.Logger.Log($"Nothing is paid for an order that can't be stored: {error.Message}");
            GetOrderFailed(store, ResultCode.CODE_ERROR_GETORDER_FAILED);
            return;
        }
        // End ignores answers in any state but Granted, so this precedes the call to the store.
        _purchase.MoveTo(PurchaseState.Granted);
        StoreObj.Logger.Log($"GetOrderSucceed productID={Product!.ProductID}");
        StoreObj.NativeObj.PurchaseProductID(Product.ProductID!, StoreObj.OnDidPurchaseSucceedCallFunc, StoreObj.OnDidPurchaseFailedCallFunc);
        // From here on, receipts are handed in with killapp "0".
        StoreObj.IsKill = false;
    }

    void GetOrderFailed(VTStore store, object code)
    {
        if (store != VTStore.AppleAppStore)
        {
            StoreObj.Logger.Log("GetOrderFailed, but store not same");
            return;
        }
        _purchase?.MoveTo(PurchaseState.GivenUp);
        StoreObj.PurchaseFailedCallFunc?.Invoke(code, "Get order failed when purchasing");
    }

    /// <summary>The store has answered. Before an order is granted, it can only mean an earlier purchase.</summary>
    internal void End(PurchaseState state)
    {
        if (_purchase is { State: PurchaseState.Granted }) _purchase.MoveTo(state);
    }
}
