/*
 * Sells through UnionPay's app. Once the server has granted the order, Pay starts the plugin's
 * activity with the transaction number. The activity gets no callback object but the names of a
 * receiving object and its method; its JSON message arrives there, in MessageMono, and goes on to
 * OnPurchaseResult in ProviderStore.
 */
using Client;
using Engine;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.UnionPay;

/// <summary>
/// The first five count up from 0 and are the plugin's own numbers, so a new name among them would
/// shift the rest. A message without a readable code arrives as 2, Error_SDKCall.
/// </summary>
public enum Code { Succeed, Error_SDKFailed, Error_SDKCall, Error_SDKParam, Error_SDKCancel, OpenSDK = 10000, Error_GetOrder = 100001, Error_MissOrderInfo = 100002 }

public static class RegisterErrorPrompt
{
    public static void Init() => ErrorPrompt.GetInstance().RegisterAll(
        (Code.Succeed, Prompts.Paid),
        (Code.Error_SDKFailed, Prompts.Failed),
        (Code.Error_SDKCall, "回调参数异常，请重试"),
        (Code.Error_SDKParam, Prompts.BadParameters),
        (Code.Error_SDKCancel, Prompts.Cancelled));
}

public class Store : ProviderStore<Code>
{
    readonly Native NativeObj = new();
    /// <summary>
    /// Kept from the wish until the order comes. Begin sets it only for a purchase that it accepts,
    /// so a dropped one can't switch the service of the one that runs.
    /// </summary>
    bool IsOfficial;

    public Store() : base(VTStore.UnionPay, Code.Succeed)
    {
        // The receiver has room for one callback: a further Store would take over the results of
        // this one.
        MessageMono.Instance.Callfunc = OnPurchaseResult;
        RegisterErrorPrompt.Init();
    }

    /// <param name="isOfficial">False pays at the provider's test service.</param>
    public void InitiatePurchase(int productID, bool isOfficial, Action<object, string>? callFunc) => InitiatePurchase(new Purchase(), productID, isOfficial, callFunc);

    /// <inheritdoc cref="InitiatePurchase(int, bool, Action{object, string})"/>
    public void InitiatePurchase(Purchase purchase, int productID, bool isOfficial, Action<object, string>? callFunc) =>
        Begin(purchase, productID, callFunc, () => IsOfficial = isOfficial);

    private protected override void Pay(Dictionary<string, string> order)
    {
        if (order.TryGetValue("Msg", out string? number)) NativeObj.ActionStart(IsOfficial, number);
        else End(Code.Error_MissOrderInfo, "MissOrderInfo");
    }

    /// <summary>
    /// Unlike the other providers, this one reports a single code for all refusals; the server's
    /// own survives only in the message.
    /// </summary>
    private protected override void Refuse(object code) => End(Code.Error_GetOrder, $"server ErrorCode={code}");
}

public class Native
{
    /// <summary>
    /// The plugin finds its receiver by these texts: the first names the object of MessageMono, the
    /// second has to match the method OnGetMessage in PayResultReceiver.
    /// </summary>
    public const string GameObjectName = "UnionPay_NativeMessage", FuncName = "OnGetMessage";

    public void ActionStart(bool isOfficial, string transactionNumber) => Java.Class("com.vantor.unionpay.UnionActivity")
        .Call("actionStart", AndroidActivity.Current, isOfficial ? "00" : "01", transactionNumber, GameObjectName, FuncName);
}

public class MessageMono : PayResultReceiver
{
    public static MessageMono Instance => Receiver<MessageMono>.On(Native.GameObjectName);
}
