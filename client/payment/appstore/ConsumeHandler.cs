/*
 * Stores a receipt under its order and sends it to the server with facts about product and device.
 * The facts need a product query first; if that fails, the receipt goes without them. Sending
 * removes nothing from LocalData: only the server's reply does, so ToConsumeLocal can send the
 * rest again at any time.
 */
using Engine;
using VTPublic.Purchasing.Crypt;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.Apple;

/// <summary>Hands receipts to the server, again and again until it has confirmed them.</summary>
public class ConsumeHandler(Store StoreObj)
{
    /// <summary>The receipt is stored before anything else is tried.</summary>
    public void ToConsume(string productID, string receipt)
    {
        // TakeReceipt finds duplicates by comparing encrypted texts, and LocalData joins older
        // ones with ':' and ',', so the cipher text must be repeatable and free of both.
        LocalData.TakeReceipt(Des.Encrypt(receipt, Define.ENC_STR));
        StoreObj.NativeObj.QuerySingleProductInfo(productID, OnQuerySucceed, OnQueryFailed);
    }

    void OnQuerySucceed(DetailItem item)
    {
        // Read afresh, since the purchase may have been confirmed or replaced while the query ran.
        if (LocalData.Newest is not { } purchase) return;

        var facts = new ExtraInfo
        {
            killapp = StoreObj.IsKill ? "1" : "0",
            symbol = item.currencySymbol,
            currencycode = item.currencyCode,
            country = item.countryCode,
            lang = item.language,
            root = NetHelper.GetIsJailbroken() ? "1" : "0",
            device = Device.Facts.Model,
            osver = Device.Facts.System,
        };
        StoreObj.Logger.Log($"ExtraInfo: killapp={facts.killapp},symbol={facts.symbol}, currencycode={facts.currencycode}, country={facts.country}, "
            + $"lang={facts.lang}, root={facts.root}, device={facts.device}, osver={facts.osver}");
        HandIn(purchase, facts);
    }

    void OnQueryFailed(int code, string? msg) => ToConsumeLocal();

    public void ToConsumeLocal()
    {
        // Unconfirmed is an array built beforehand, so a reply that confirms an order during the
        // loop doesn't disturb it.
        foreach (LocalData.Bought purchase in LocalData.Unconfirmed) HandIn(purchase, null);
    }

    void HandIn(LocalData.Bought purchase, ExtraInfo? facts)
    {
        if (NetHelper.GetNetObj() == null) StoreObj.Logger.Log("There is no link to the server; the receipt is kept");
        else NetHelper.SendPayResult(VTStore.AppleAppStore, purchase.Receipt, purchase.OrderID, facts, ValidateFuncID.Normal, OnSendPayResultReply);
    }

    void OnSendPayResultReply(VTStore store, string orderID)
    {
        if (store != VTStore.AppleAppStore) return;

        StoreObj.Logger.Log("OnSendPayResultReply Clear");
        // Removal goes by order ID and covers the newest purchase as well as the older ones.
        LocalData.Confirm(orderID);
    }
}
