using System.Text.Json;
using Engine;

namespace StandIns;

/// <summary>What a provider's app has come to.</summary>
enum Payment { Opened, Paid, Cancelled, Failed, Refused, Offline }

/// <summary>The app of a payment provider. It asks its service what an order is about, and the player whether he pays.</summary>
static class PayApp
{
    /// <param name="ticket">What the game has handed over. The service knows an order only by all of it.</param>
    /// <param name="told">Runs on the plugins' thread.</param>
    internal static void Open(string app, string ticket, Action<Payment> told)
    {
        string order = "?ticket=" + Uri.EscapeDataString(ticket);
        Phone.Ask("/pay/show" + order, bill =>
        {
            Tell(bill switch { null => Payment.Offline, "" => Payment.Refused, _ => Payment.Opened });
            if (!string.IsNullOrEmpty(bill)) PhoneScreen.OpenApp(app, App.Options.Title, bill, ["确认付款", "取消", "让付款失败"], Choose, "Shop");
        });

        void Choose(int chosen)
        {
            if (chosen == 0) Phone.Ask("/pay/pay" + order, answer => Tell(answer switch { null => Payment.Offline, "paid" => Payment.Paid, _ => Payment.Failed }));
            else Tell(chosen == 1 ? Payment.Cancelled : Payment.Failed);
        }

        void Tell(Payment result) => Phone.Answer(() => told(result));
    }

    /// <param name="codes">In the order of <see cref="Payment"/>.</param>
    internal static Action<Payment> Sending(string receiver, string method, params int[] codes) =>
        result => App.Send(receiver, method, JsonSerializer.Serialize(new { code = codes[(int)result], msg = $"{result}" }));
}

/// <summary>com.vantor.alipay.Activity</summary>
public sealed class AliPayPlugin
{
    static readonly AliPayPlugin Only = new();
    static readonly int[] Codes = [10000, 9000, 6001, 4000, 1, 6002];

    JavaProxy? _listener;

    public static AliPayPlugin GetInstance(Activity activity) => Only;

    public void setListener(JavaProxy listener) => _listener = listener;

    public void initiatePay(string order) => PayApp.Open("电子钱包", order, result => _listener?.Call("payResult", Codes[(int)result], $"{result}"));

    public void initiatePayTest(JavaTable order) => initiatePay(order.Joined);
}

/// <summary>com.vantor.wxpay.WXActivity</summary>
public sealed class WxPayPlugin
{
    const int NotInstalled = 1;

    static readonly WxPayPlugin Only = new();

    string _receiver = "", _method = "";

    public static WxPayPlugin getInstance(Activity activity) => Only;

    public void setListener(string receiver, string method) => (_receiver, _method) = (receiver, method);

    public void initiatePay(JavaTable order)
    {
        if (PhoneApps.Has(PhoneApps.Wechat)) PayApp.Open("扫码支付", order.Joined, PayApp.Sending(_receiver, _method, 10000, 0, -2, -1, 2, -1));
        else App.Send(_receiver, _method, JsonSerializer.Serialize(new { code = NotInstalled }));
    }
}

/// <summary>com.vantor.unionpay.UnionActivity</summary>
public static class UnionPayPlugin
{
    public static void actionStart(Activity activity, string mode, string number, string receiver, string method) =>
        PayApp.Open(mode == "00" ? "银行卡" : "银行卡（测试）", number, PayApp.Sending(receiver, method, 10000, 0, 4, 1, 3, 1));
}
