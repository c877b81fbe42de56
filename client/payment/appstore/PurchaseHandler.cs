using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.Apple;

/// <summary>One purchase, from the order to the store's sheet.</summary>
public class PurchaseHandler(Store StoreObj)
{
    public bool IsRunning;

    Product? Product;

    public void PurchaseProduct(Product product)
    {
        if (IsRunning) return;

        StoreObj.ConsumeHandler.ToConsumeLocal();
        (Product, IsRunning) = (product, true);
        NetHelper.GetOrder(VTStore.AppleAppStore, product, GetOrderSucceed, GetOrderFailed);
    }

    void GetOrderSucceed(VTStore store, string orderID, Dictionary<string, string> table)
    {
        if (!IsRunning || store != VTStore.AppleAppStore) return;

        try
        {
            LocalData.BeginOrder(orderID);
        }
        catch (IOException error)
        {
            StoreObj.Logger.Log($"Nothing is paid for an order that can't be stored: {error.Message}");
            GetOrderFailed(store, ResultCode.CODE_ERROR_GETORDER_FAILED);
            return;
        }
        StoreObj.Logger.Log($"GetOrderSucceed productID={Product!.ProductID}");
        StoreObj.NativeObj.PurchaseProductID(Product.ProductID!, StoreObj.OnDidPurchaseSucceedCallFunc, StoreObj.OnDidPurchaseFailedCallFunc);
        StoreObj.IsKill = false;
    }

    void GetOrderFailed(VTStore store, object code)
    {
        if (store != VTStore.AppleAppStore)
        {
            StoreObj.Logger.Log("GetOrderFailed, but store not same");
            return;
        }
        IsRunning = false;
        StoreObj.PurchaseFailedCallFunc?.Invoke(code, "Get order failed when purchasing");
    }
}
