/*
 * Sells through AliPay's app. ProviderStore holds the running purchase and the game's callback; it
 * calls Pay when the server grants the order and Refuse when it doesn't. Pay decodes the order
 * text and gives it to the Java plugin through Native. The plugin answers by EngineCallBack, which
 * changes to the main thread and ends in OnPurchaseResult.
 */
using System.Buffers.Text;
using System.Text;
using Client;
using Engine;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.AliPay;

/// <summary>
/// The plugin's numbers are converted straight to these values, so they have to match it. OpenSDK
/// must also equal the constant in ProviderStore, or the opening of the screen would end the
/// purchase.
/// </summary>
public enum Error
{
    Error_ParamIsEmpty = 1, Error_Unknown = 2, Error_PayFailed = 4000, Error_RepeatReq = 5000, Error_Cancel = 6001, Error_ConnectFailed = 6002,
    Error_InProgress = 8000, Succeed = 9000, OpenSDK = 10000,
}

public static class RegisterErrorPrompt
{
    public static ErrorPrompt Init() => ErrorPrompt.GetInstance().RegisterAll(
        (Error.Succeed, Prompts.Paid),
        (Error.Error_ParamIsEmpty, "支付失败: 请检查传入数据"),
        (Error.Error_Cancel, Prompts.Cancelled),
        (Error.Error_InProgress, "正在处理中，请稍候"),
        (Error.Error_PayFailed, Prompts.Failed),
        (Error.Error_RepeatReq, "支付失败: 重复请求"),
        (Error.Error_ConnectFailed, "网络连接出错，请重试"),
        (Error.Error_Unknown, "支付失败: 未知错误"));
}

public class Store : ProviderStore<Error>
{
    readonly Native NativeObj = new();

    public Store() : base(VTStore.AliPay, Error.Succeed)
    {
        NativeObj.SetListener(OnPurchaseResult);
        RegisterErrorPrompt.Init();
    }

    /// <summary>
    /// The new Purchase notes the connection of this moment; if that changes before the order
    /// comes, the purchase counts as given up.
    /// </summary>
    public void InitiatePurchase(int productID, Action<object, string>? callFunc) => InitiatePurchase(new Purchase(), productID, callFunc);

    public void InitiatePurchase(Purchase purchase, int productID, Action<object, string>? callFunc) => Begin(purchase, productID, callFunc);

    private protected override string BusyText => "Purchase In Progress";

    private protected override void Pay(Dictionary<string, string> order)
    {
        // Checked first because Convert.FromBase64String throws on bad text. An empty string is
        // valid Base64, hence the test of the decoded length.
        if (order.GetValueOrDefault("AliPay") is { } signed && Base64.IsValid(signed, out int length) && length > 0)
        {
            NativeObj.InitiatePay(Encoding.UTF8.GetString(Convert.FromBase64String(signed)));
            return;
        }
        Logger.Log("---- Not Find Purchase Param in Dict----");
        End(Error.Error_ParamIsEmpty, "MissOrderInfo");
    }

    /// <summary>
    /// The code stays a boxed OrderError, so the game must expect that type beside Error. It can't
    /// pass for a payment: values of different enums are never equal, whatever their numbers.
    /// </summary>
    private protected override void Refuse(object code) => End(code, "GetOrderFailed");
}

public class Native
{
    /// <summary>com.vantor.alipay.Callback</summary>
    public class EngineCallBack(Action<object, string?> callback) : PayResultProxy(callback);

    /// <summary>
    /// The listener and the payments go through this one plugin object.
    /// </summary>
    readonly Java _plugin = Java.Class("com.vantor.alipay.Activity").Call<Java>("GetInstance", AndroidActivity.Current);

    public void SetListener(Action<object, string?> callback) => _plugin.Call("setListener", new EngineCallBack(callback));

    public void InitiatePay(string order) => _plugin.Call("initiatePay", order);

    /// <summary>With the fields of an order in place of its text.</summary>
    public void InitiatePayTest(Dictionary<string, string> order) => _plugin.Call("initiatePayTest", JavaTable.Of(order));
}

public struct ReqStruct(string partner, string rsaPrivate, string productName, string productDesc, string seller)
{
    public string Partner = partner, RsaPrivate = rsaPrivate, ProductName = productName, ProductDesc = productDesc, Seller = seller;
}
