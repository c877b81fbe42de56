using Engine;
using static VTPublic.Keychain.Keychain;

namespace VTPublic.Purchasing.Apple;

/// <summary>
/// What was bought and is not confirmed, in the key store and encrypted as it is handed in. The newest purchase has two entries, and
/// older ones share a third. Entries are written in an order that lets the game be killed between any two.
/// </summary>
public static class LocalData
{
    internal readonly record struct Bought(string OrderID, string Receipt);

    static string _channel = "";

    public static string ORDER_KEY => KeyOf("_AppleApp_orderID");

    public static string RECEIPT_KEY => KeyOf("_AppleApp_receipt");

    static string OlderKey => KeyOf("_AppleApp_unconfirmed");

    static string KeyOf(string entry) => App.Options.Identifier + entry + _channel;

    public static void SetChannel(string channel) => _channel = channel;

    public static void SaveOrderData(string orderID) => SaveUserData(ORDER_KEY, orderID);

    public static string LoadOrderData() => LoadUserData(ORDER_KEY);

    /// <summary>What has been paid for is handed in even if it can't be stored.</summary>
    public static void SaveReceiptData(string receipt) => SaveIfPossible(RECEIPT_KEY, receipt);

    public static string LoadReceiptData() => LoadUserData(RECEIPT_KEY);

    /// <summary>Forgets the newest purchase.</summary>
    public static void Clear()
    {
        SaveReceiptData("");
        SaveIfPossible(ORDER_KEY, "");
    }

    /// <summary>Null until the store has given its receipt.</summary>
    internal static Bought? Newest => LoadReceiptData() is { Length: > 0 } receipt ? new Bought(LoadOrderData(), receipt) : null;

    static Bought[] Older
    {
        get => [.. LoadUserData(OlderKey).Split(',').Select(pair => pair.Split(':')).Where(pair => pair.Length == 2).Select(pair => new Bought(pair[0], pair[1]))];
        set => SaveIfPossible(OlderKey, string.Join(',', value.Select(purchase => $"{purchase.OrderID}:{purchase.Receipt}")));
    }

    internal static Bought[] Unconfirmed => Newest is { } newest ? [.. Older.Union([newest])] : Older;

    internal static void BeginOrder(string orderID)
    {
        PutAside();
        SaveOrderData(orderID);
    }

    /// <summary>It belongs to the order that was begun last. The store may tell one again that is here already.</summary>
    internal static void TakeReceipt(string receipt)
    {
        if (Array.Exists(Unconfirmed, known => known.Receipt == receipt)) return;

        PutAside();
        SaveReceiptData(receipt);
    }

    /// <summary>A receipt that still waits stays with its own order when another takes its place.</summary>
    static void PutAside()
    {
        if (Newest == null) return;

        Older = Unconfirmed;
        Clear();
    }

    internal static void Confirm(string orderID)
    {
        if (orderID == LoadOrderData()) Clear();
        if (Array.Exists(Older, purchase => purchase.OrderID == orderID)) Older = Array.FindAll(Older, purchase => purchase.OrderID != orderID);
    }
}
