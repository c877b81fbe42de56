using System.Globalization;
using VTPublic.Purchasing.Crypt;
using OrderFailed = System.Action<VTPublic.Purchasing.Public.VTStore, object>;
using OrderGranted = System.Action<VTPublic.Purchasing.Public.VTStore, string, System.Collections.Generic.Dictionary<string, string>>;

namespace VTPublic.Purchasing.Public;

/// <summary>Stands between the stores and the game server: every purchase begins with an order that the server grants. For the main thread.</summary>
public static class NetHelper
{
    static PubInterface? IAPNet;
    static DeviceType DeviceType;
    static bool IsJailbroken;

    public static void SetNetObj(PubInterface? netObj) => IAPNet = netObj;

    public static PubInterface? GetNetObj() => IAPNet;

    public static void SetDeviceType(DeviceType type) => DeviceType = type;

    public static void SetIsJailbroken(bool isJailbroken) => IsJailbroken = isJailbroken;

    public static bool GetIsJailbroken() => IsJailbroken;

    static PubInterface Link => IAPNet ?? throw new InvalidOperationException("The payment library has no link to the server: SetNetObj comes first");

    /// <summary>A request that waits for its answer. After a refusal it still hears further refusals.</summary>
    sealed class Slot(OrderGranted? granted, OrderFailed? failed)
    {
        internal OrderGranted? GetOrderSucceed = granted;
        internal readonly OrderFailed? GetOrderFailed = failed;
    }

    static readonly Dictionary<VTStore, Slot> _slots = [];
    static VTStore _latest;

    /// <summary>Takes the place of the store's earlier request, whose caller is never told.</summary>
    /// <param name="failedAction">Gets an <see cref="OrderError"/>.</param>
    public static void GetOrder(VTStore store, VTProduct product, OrderGranted? succeedAction, OrderFailed? failedAction)
    {
        Wait(store, new Slot(succeedAction, failedAction));
        Ask(store, product.ProductID, product.Price, product.ISOCurrencyCode, product.ISOCurrencyCode);
    }

    /// <summary>The same with the currency's symbol for the App Store, and with a time limit for Google Play.</summary>
    public static void GetOrder(VTStore store, Product product, OrderGranted? succeedAction, OrderFailed? failedAction)
    {
        Wait(store, new Slot(succeedAction, failedAction));
        if (store == VTStore.GooglePlay) googleTimer = TimerManager.Instance.AddTimer(GetOrdetTimeout, false, OnTimerFailed);
        Ask(store, product.VTProductID, product.Price, Util.char2byteString(product.CurrencySymbol), product.ISOCurrencyCode);
    }

    static void Wait(VTStore store, Slot slot)
    {
        RemoveTimer();
        (_slots[store], _latest) = (slot, store);
    }

    static void Ask(VTStore store, int productID, decimal price, string? appStoreCurrency, string? currencyCode)
    {
        Dictionary<string, object?> table = new() { ["platform"] = DeviceType };
        if (store is VTStore.AppleAppStore or VTStore.GooglePlay) table["price"] = price.ToString("#0.00", CultureInfo.InvariantCulture);
        if (store == VTStore.AppleAppStore) (table["currency"], table["currencyCode"]) = (appStoreCurrency, currencyCode);
        if (store == VTStore.GooglePlay) table["currency"] = currencyCode;
        if (store == VTStore.WxPay) table["wxtype"] = "APP";
        Link.C2SGetOrder((int)store, productID, table);
    }

    /// <summary>An answer for a store that has not asked goes to the latest request.</summary>
    static VTStore AskerOf(VTStore store) => _slots.ContainsKey(store) ? store : _latest;

    // Both answers put the slot in order before they call, since the callback may ask for the next order.

    public static void OnS2CGetOrderSucceed(int store, string orderID, Dictionary<string, string> table)
    {
        var from = (VTStore)store;
        if (!_slots.Remove(AskerOf(from), out Slot? slot) || slot.GetOrderSucceed == null) return;

        if (from is VTStore.AppleAppStore or VTStore.GooglePlay) RemoveTimer();
        if (OwnForm(from, orderID) is { } own) slot.GetOrderSucceed(from, own, table);
        else slot.GetOrderFailed?.Invoke(from, OrderError.Maintenance);
    }

    /// <returns>Null if the order id can't be decrypted.</returns>
    static string? OwnForm(VTStore store, string orderID) => store switch
    {
        VTStore.AppleAppStore or VTStore.GooglePlay => Define.ReadOrderData(orderID) is { } plain ? Des.Encrypt(plain, Define.ENC_STR) : null,
        VTStore.HuaWei => Define.ReadOrderData(orderID),
        _ => orderID,
    };

    /// <param name="code">A number.</param>
    public static void OnS2CGetOrderFailed(int store, object code)
    {
        RemoveTimer();
        if (_slots.GetValueOrDefault(AskerOf((VTStore)store)) is not { } slot) return;

        slot.GetOrderSucceed = null;
        slot.GetOrderFailed?.Invoke((VTStore)store, (OrderError)Convert.ToInt32(code, CultureInfo.InvariantCulture));
    }

    /// <summary>Seconds of frame time.</summary>
    public static int GetOrdetTimeout = 10;

    static PubTimer? googleTimer;

    public static void OnTimerFailed()
    {
        if (_slots.ContainsKey(VTStore.GooglePlay)) OnS2CGetOrderFailed((int)VTStore.GooglePlay, OrderError.Maintenance);
        else RemoveTimer();
    }

    static void RemoveTimer()
    {
        if (googleTimer != null) TimerManager.Instance.RemoveTimer(googleTimer);
        googleTimer = null;
    }

    static readonly Dictionary<ValidateFuncID, Action<VTStore, string>?> ResultReplyFuncDict = [];

    /// <param name="reply">Gets every notice of the server from now on, with its order id, and decides itself which are its own.</param>
    public static void SendPayResult(VTStore store, string receipt, string orderID, ExtraInfo? extInfo, ValidateFuncID funcID, Action<VTStore, string>? reply)
    {
        ResultReplyFuncDict[funcID] = reply;
        Link.C2SSendPayResult((int)store, receipt, orderID, extInfo);
    }

    public static void SendPayResult(VTStore store, string receipt, string orderID, ValidateFuncID funcID, Action<VTStore, string>? reply) =>
        SendPayResult(store, receipt, orderID, null, funcID, reply);

    public static void OnS2CGetReply(int store, string orderID)
    {
        foreach (Action<VTStore, string>? reply in ResultReplyFuncDict.Values.ToArray()) reply?.Invoke((VTStore)store, orderID);      // they may send again
    }

    public static void ReleaseRepayFunc(ValidateFuncID funcID) => ResultReplyFuncDict.Remove(funcID);

    public static void SetBirthInfo(string area, string? currencySymbol) => IAPNet?.C2SSetBirthInfo(area, Util.char2byteString(currencySymbol));

    public static void Release()
    {
        IAPNet?.Release();
        IAPNet = null;
        RemoveTimer();
        _slots.Clear();
        ResultReplyFuncDict.Clear();
    }
}
