/*
 * Runs purchases on an Android player through three ways to pay and checks what the server credits
 * when a payment is cancelled, fails, is refused, goes unanswered or is credited late. The tests
 * enter the shop with InShop, buy with Order and steer the test servers through shared switches
 * such as Servers.Web.Spoil and Servers.Game.Withhold. A switch stays as set until it is assigned
 * again, so a test clears it before a step that needs the normal answer. Screen texts and sent
 * packets show how far a purchase has come.
 */
using Peers;
using AliPay = VTPublic.Purchasing.AliPay;
using WxPay = VTPublic.Purchasing.WxPay;

namespace GameTests;

/// <summary>The stores of the Android phone.</summary>
public sealed class ProviderTests : ShopTest
{
    [Theory]
    [InlineData("电子钱包", "d10d0602e9030300000000", "网络连接出错，请重试")]
    [InlineData("扫码支付", "d10d0608e9030300000341505000", "订单支付失败，请重试")]
    [InlineData("银行卡", "d10d0604e9030300000000", "订单支付失败，请重试")]
    public void Only_what_is_paid_is_credited(string way, string order, string offline)
    {
        Player player = InShop(PlatformKind.Android);
        Order(player, way).WaitFor("60 钻石  ¥6.00").Press("取消").WaitFor("用户中途取消，请重试");
        Assert.Contains(order, Packets);
        player.Press("BtnPay").Press("让付款失败").WaitFor("订单支付失败，请重试");

        Pass(5);
        Spoil("/pay/", "down");
        // For two of the ways the offline text equals the failure prompt just shown, so the old
        // prompt must be gone first or it would satisfy the wait at once.
        player.WaitUntilGone(offline).Press("BtnPay").WaitFor(offline);
        Assert.Equal(0, Gems);

        Servers.Web.Spoil = null;
        player.Press("300 钻石").Press("BtnPay").WaitFor("300 钻石  ¥30.00").Picture("pay-app").Press("确认付款").WaitFor("获得 300 钻石");
        WaitForBalance(player, 300);
        player.Step(5);
        Assert.False(player.Sees(Paid));    // nobody is to wait for what is there
        Pass(5);
        player.Picture("shop");
    }

    [Theory]
    [InlineData("电子钱包")]
    [InlineData("扫码支付")]
    [InlineData("银行卡")]
    public void Refused_order_can_be_tried_again_from_its_prompt(string way)
    {
        Player player = Start(PlatformKind.Android).EnterHall().Command("$refusepay 95").WaitFor("订单将被拒绝").CloseConsole().Press("BtnShop");
        Order(player, way).WaitFor("充值系统正在维护中，请稍后再试，给您造成不便敬请谅解，祝您游戏愉快！");

        Shop.Refusal = 0;
        player.Press("重试").Press("确认付款");
        WaitForBalance(player, 60);
    }

    [Fact]
    public void Who_gets_an_earlier_purchase_while_he_pays_is_told_of_both()
    {
        byte[]? late = null;
        // The assignment is part of the condition: a packet that begins with 2902 is stored in
        // late and held back, while others pass and leave late as it was.
        void HoldBack() => Servers.Game.Withhold = (_, packet) => Begins(packet, "2902") && (late = packet) != null;
        HoldBack();
        Player player = Order(InShop(PlatformKind.Android), "电子钱包").Press("确认付款").WaitFor(Paid).WaitUntilGone(Paid).Press("BtnPay").WaitFor("确认付款");

        Servers.Game.Withhold = null;
        Servers.Game.Players.Single().Send(new PacketWriter(late!));
        player.WaitFor("获得 60 钻石");
        HoldBack();
        player.Press("确认付款").WaitFor(Paid);
    }

    [Fact]
    public void Provider_that_never_reports_back_keeps_nobody_from_buying()
    {
        // Messages reach this object by its name, so under another name it no longer gets the bank
        // card's result.
        Player player = InShop(PlatformKind.Android).Do(() => Scene.Find("UnionPay_NativeMessage")!.Name = "lost");
        Order(player, "银行卡").WaitFor("确认付款").Do(() => Scene.FindComponents<StandIns.PhoneScreen>().ForEach(screen => screen.Close()));
        Pass(41);
        Order(player, "电子钱包").Press("确认付款");
        WaitForBalance(player, 60);
    }

    [Fact]
    public void Two_stores_at_once_each_hear_their_own_results_on_the_main_thread()
    {
        // A plugin answers the store that was made last, so these come after the shop's own.
        Player player = InShop(PlatformKind.Android).Do(() =>
        {
            Action<string> told = Heard.Listener();
            (AliPay.Store wallet, WxPay.Store code) = (new(), new());
            // Writing the busy state beside the result shows that OpenSDK is only a stage, at
            // which the store is still busy, and that a final result frees it.
            code.InitiatePurchase(999, "wx-badminton", (result, _) => told($"code {result}, busy: {code.PurchaseInProgress}"));
            wallet.InitiatePurchase(1001, (result, _) => told($"wallet {result}, busy: {wallet.PurchaseInProgress}"));
        });

        player.WaitFor("60 钻石  ¥6.00").Press("确认付款")
            .Hears("code ERR_VALUE_CHANGE, busy: False", "wallet OpenSDK, busy: True", "wallet Succeed, busy: False");
        Assert.Equal(60, Gems);
    }

    [Fact]
    public void Result_without_a_code_is_shown_as_a_failure()
    {
        Order(InShop(PlatformKind.Android), "银行卡").WaitFor("确认付款")
            .Do(() => App.Send("UnionPay_NativeMessage", "OnGetMessage", "{}")).WaitFor("回调参数异常，请重试");
        Assert.Equal(0, Gems);
    }

    [Fact]
    public void Bank_card_pays_at_the_test_service_outside_the_public_environment()
    {
        Servers.Get<EnvironmentService>().Tag = "TEST";
        Order(InShop(PlatformKind.Android), "银行卡").WaitFor("银行卡（测试）");
    }

    [Fact]
    public void Virtual_charge_is_answered_by_the_server()
    {
        Start().EnterHall().Command("#charge 8 5").WaitFor("虚拟充值成功：8 5").Command("#charge 2 9").WaitFor("虚拟充值失败：1");

        Assert.Contains("d167010805001400" + Convert.ToHexStringLower("""{"trade_type":"APP"}"""u8), Packets);
        Assert.Contains("d1670102090002007b7d", Packets);
        // Only the first charge succeeded, so all 1280 gems come from it.
        Assert.Equal(1280, Gems);
    }
}
