/*
 * Sells through WeChat's app. Begin keeps the app id until the server grants the order; Pay then
 * checks the order's fields, decrypts the partner and hands a table of parameters to the Java
 * plugin. The plugin sends its result as JSON to the object of MessageMono, from where it reaches
 * OnPurchaseResult in ProviderStore.
 */
using Client;
using Engine;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.WxPay;

/// <summary>
/// Error_Params shares its number, 2, with the code that PayResultReceiver sets for an unreadable
/// message, so the player sees the same text for both.
/// </summary>
public enum Code { Error_SDKCancel = -2, Error_SDKError = -1, Succeed = 0, Error_VersionLower = 1, Error_Params = 2, Error_MissOrderInfo = 1001, OpenSDK = 10000 }

public static class RegisterErrorPrompt
{
    public static void Init() => ErrorPrompt.GetInstance().RegisterAll(
        (Code.Succeed, Prompts.Paid),
        (Code.Error_SDKError, Prompts.Failed),
        (Code.Error_SDKCancel, Prompts.Cancelled),
        (Code.Error_VersionLower, "微信支付需安装微信6.0.2及以上版本客户端，如无法充值，请选择其他支付方式付款"),
        (Code.Error_Params, Prompts.BadParameters));
}

public class Store : ProviderStore<Code>
{
    /// <summary>
    /// Names as the server's table has them. The app id is not among them, since it comes from the
    /// caller.
    /// </summary>
    static readonly string[] Needed = ["Stamp", "PrepayID", "Sign", "Nonce", "WXPartner"];

    readonly Native NativeObj = new();
    string AppID = "";

    public Store() : base(VTStore.WxPay, Code.Succeed)
    {
        MessageMono.Instance.Callfunc = OnPurchaseResult;
        RegisterErrorPrompt.Init();
    }

    public void InitiatePurchase(int productID, string appID, Action<object, string>? callFunc) => InitiatePurchase(new Purchase(), productID, appID, callFunc);

    public void InitiatePurchase(Purchase purchase, int productID, string appID, Action<object, string>? callFunc) =>
        Begin(purchase, productID, callFunc, () => AppID = appID);

    private protected override void Pay(Dictionary<string, string> order)
    {
        // Every missing name is logged before the purchase ends, not just the first.
        string[] missing = [.. Needed.Except(order.Keys)];
        foreach (string name in missing) Logger.Log($"Not Find [{name}] In OrderInfo");
        // The count is tested first, so the indexer can't throw on an order without its partner. A
        // partner that can't be decrypted gives null and ends the purchase in the same way.
        if (missing.Length > 0 || Define.ReadOrderData(order["WXPartner"]) is not { } partner)
        {
            End(Code.Error_MissOrderInfo, "MissOrderInfo");
            return;
        }
        // The plugin's keys differ from the server's in places: PrepayID goes on as PrePayID, and
        // WXPartner, now decrypted, as Partner.
        NativeObj.InitiatePay(new()
        {
            ["Stamp"] = order["Stamp"],
            ["PrePayID"] = order["PrepayID"],
            ["Sign"] = order["Sign"],
            ["Nonce"] = order["Nonce"],
            ["Partner"] = partner,
            ["AppID"] = AppID,
            ["Package"] = "Sign=WXPay",
        });
    }

    /// <summary>
    /// The game gets the server's code as a boxed OrderError, not as a Code.
    /// </summary>
    private protected override void Refuse(object code) => End(code, $"server ErrorCode={code}");
}

public class Native
{
    public const string GameObjectName = "WxPay_NativeMessage", FuncName = "OnGetMessage";

    /// <summary>com.vantor.wxpay.Callback, for callers that want no receiving object.</summary>
    public class EngineCallBack(Action<object, string?> callback) : PayResultProxy(callback);

    readonly Java _plugin = Java.Class("com.vantor.wxpay.WXActivity").Call<Java>("getInstance", AndroidActivity.Current);

    /// <summary>
    /// Field initializers run before this body, so the plugin object is there. It has to know its
    /// receiver before the first payment.
    /// </summary>
    public Native() => _plugin.Call("setListener", GameObjectName, FuncName);

    public void InitiatePay(Dictionary<string, string> parameters) => _plugin.Call("initiatePay", JavaTable.Of(parameters));
}

public class MessageMono : PayResultReceiver
{
    public static MessageMono Instance => Receiver<MessageMono>.On(Native.GameObjectName);
}

public struct ReqStruct(string appID, string partnerID)
{
    public string AppID = appID, PartnerID = partnerID;
}
