using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace StandIns;

/// <summary>
/// The library "hehe". A purchase is noted on the phone before the store is asked, and until the game has been told, so that the game
/// learns of it even if it was killed in between, or the store's answer got lost.
/// </summary>
public static unsafe class AppStore
{
    const string NetworkUnreachable = "3", Offline = "无法连接到应用商店";

    [UnmanagedCallersOnly]
    static void initManager() => Settle(_ => { });

    /// <summary>Reports the purchases that are still open.</summary>
    /// <param name="done">Gets whether none is left.</param>
    static void Settle(Action<bool> done)
    {
        if (PhoneState.Current.OpenPurchases.Keys.FirstOrDefault() is not { } id) done(true);
        else if (_underWay.Contains(id)) done(false);
        else Phone.Ask("/store/receipt?id=" + id, receipt =>
        {
            if (receipt == null) done(false);
            else Report(id, receipt, () => Settle(done));
        });
    }

    /// <param name="receipt">Empty if the purchase never reached the store.</param>
    static void Report(string id, string receipt, Action? then = null)
    {
        if (receipt != "" && PhoneState.Current.OpenPurchases.TryGetValue(id, out string? productID) && _reported.Add(id))
            Tell("OnDidPurchaseSucceedCallFunc", new { productID, receipt });

        // Two frames on the game has got the message, and has stored what it says.
        App.Post(() => App.Post(() =>
        {
            PhoneState.Change(phone => phone.OpenPurchases.Remove(id));
            then?.Invoke();
        }));
    }

    static readonly HashSet<string> _reported = [];

    /// <summary>Open purchases come first: once it has its products, the game may order the next.</summary>
    [UnmanagedCallersOnly]
    static void queryProductInfo(byte* productIDs)
    {
        string[] wanted = JsonSerializer.Deserialize<string[]>(Text(productIDs)) ?? [];
        Settle(settled =>
        {
            if (!settled) FailQuery("OnQueryProductInfosWithFailed");
            else Describe(wanted, found =>
            {
                if (found == null) FailQuery("OnQueryProductInfosWithFailed");
                else Tell("OnQueryProductInfosWithSuccess", found);
            });
        });
    }

    [UnmanagedCallersOnly]
    static void querySingleProductInfo(byte* productID)
    {
        string wanted = Text(productID);
        Describe([wanted], found =>
        {
            if (found?[wanted] is { } product) Tell("OnQuerySingleProductInfoWithSuccess", product);
            else FailQuery("OnQuerySingleProductInfosWithFailed");
        });
    }

    static void FailQuery(string method) => Tell(method, new { code = NetworkUnreachable, error = Offline });

    /// <param name="found">Gets the products that the store has, by name; null if it can't be reached.</param>
    static void Describe(string[] wanted, Action<JsonObject?> found) =>
        Phone.Ask("/store/products?ids=" + Uri.EscapeDataString(string.Join(',', wanted)), answer => found(Read(answer)));

    static JsonObject? Read(string? answer)
    {
        try
        {
            return answer == null ? null : JsonNode.Parse(answer) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    [UnmanagedCallersOnly]
    static void purchaseProductID(byte* productID)
    {
        string wanted = Text(productID);
        Describe([wanted], found =>
        {
            if (found?[wanted] is not { } product) FailPurchase(wanted, Offline);
            else PhoneScreen.Ask(App.Options.Title, $"{product["title"]}  {product["currencySymbol"]}{product["price"]}", ["确认付款", "取消", "让付款失败"], chosen =>
            {
                if (chosen == 0) Buy(wanted);
                else FailPurchase(wanted, chosen == 1 ? "购买已取消" : "付款被拒绝");
            }, "Shop");
        });
    }

    /// <summary>The store may not have heard of these yet, and would say that they were never made.</summary>
    static readonly HashSet<string> _underWay = [];

    static void Buy(string productID)
    {
        string id = Guid.NewGuid().ToString("N");
        PhoneState.Change(phone => phone.OpenPurchases[id] = productID);
        _underWay.Add(id);

        // Nothing is paid before the phone's note of it would outlast a crash.
        Disk.Later(() => Phone.Ask($"/store/buy?id={id}&product={Uri.EscapeDataString(productID)}", receipt =>
        {
            _underWay.Remove(id);
            if (string.IsNullOrEmpty(receipt)) FailPurchase(productID, Offline);
            else Report(id, receipt);
        }));
    }

    static void FailPurchase(string productID, string error) => Tell("OnDidPurchaseFailedCallFunc", new { productID, error });

    /// <summary>Gems are used up, so there is never anything to restore; but the store has to be reached to say so.</summary>
    [UnmanagedCallersOnly]
    static void restoreCompletedProducts() => Describe([], lasting =>
    {
        if (lasting == null) App.Send(Receiver, "OnDidRestoreFailedCallFunc", Offline);
        else Tell("OnDidRestoreSucceedCallFunc", lasting);
    });

    const string Receiver = "AppleStoreIAPListener";

    static void Tell(string method, object message) => App.Send(Receiver, method, JsonSerializer.Serialize(message));

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";
}
