/*
 * Drives the purchase code from both of its ends without a server. The test class is itself the
 * packet interface under XQNetWrapper: what the client sends is collected as hex in _sent, and
 * Receive feeds hand-written packets to the same wrapper. NetHelper holds that wrapper from the
 * constructor to Dispose, so the stores reach it without being handed it. Callbacks write to
 * _told, and most checks compare that list whole, which also catches an answer told twice.
 */
using System.Text;
using Engine;
using Peers;
using VTPublic.Purchasing.Crypt;
using VTPublic.Purchasing.Public;
using AliPay = VTPublic.Purchasing.AliPay;
using Apple = VTPublic.Purchasing.Apple;
using UnionPay = VTPublic.Purchasing.UnionPay;
using WxPay = VTPublic.Purchasing.WxPay;

namespace ClientTests;

/// <summary>The order flow and its packets, on a line that the test reads and writes.</summary>
public sealed class OrderTests : RunningClient, XQNetInterface
{
    readonly XQNetWrapper _link;
    readonly List<string> _sent = [], _told = [];
    PacketWriter _writing = new();
    PacketReader _reading = new(default);

    public OrderTests() : base(options => options.Platform = PlatformKind.Android) => NetHelper.SetNetObj(_link = new XQNetWrapper(this));

    public override void Dispose()
    {
        NetHelper.Release();
        base.Dispose();
    }

    /// <summary>
    /// Each packet begins with a fresh writer, so fields must be added after this call and before
    /// PacketSend.
    /// </summary>
    void XQNetInterface.PacketPrepare(int cmd) => _writing = new PacketWriter((byte)cmd);
    void XQNetInterface.PacketSend() => _sent.Add(Convert.ToHexStringLower(_writing.ToArray()));
    void XQNetInterface.PacketAddI(int value, int len) => _writing.Integer(value, len);
    void XQNetInterface.PacketAddS(string s, int len) => _writing.Text(s, len);
    /// <summary>
    /// The length is not used: the bytes are written whole, whatever the caller passes.
    /// </summary>
    void XQNetInterface.PacketAddBinaryS(byte[] s, int len) => _writing.Bytes(s);
    int XQNetInterface.UnpackInt(int len) => _reading.Integer(len);
    /// <summary>
    /// A length of 0 stands for the rest of the packet.
    /// </summary>
    string XQNetInterface.UnpackString(int len) => _reading.Text(len == 0 ? _reading.Left : len);

    /// <summary>
    /// The hex begins at the sub-command, without the leading d1 of the packets sent. The reader
    /// must be empty afterwards, so a handler that reads too few fields fails here.
    /// </summary>
    void Receive(string hex)
    {
        _reading = new PacketReader(Convert.FromHexString(hex));
        _link.S2CGamePublic(null);
        Assert.Equal(0, _reading.Left);
    }

    /// <summary>With nothing but its order id.</summary>
    void Grant(VTStore store, string order = "") => Receive($"0a{(int)store:x2}{order.Length:x2}{Convert.ToHexString(Encoding.ASCII.GetBytes(order))}{new string('0', 22)}");

    void Note(object code, string message) => _told.Add($"{code}: {message}");

    [Fact]
    public void Texts_go_behind_their_bytes_and_none_behind_a_cut_length()
    {
        // Expected as d1 0d 04, the 2, a length of 00 for the empty text, ffff for -1, then 0c for
        // the twelve UTF-8 bytes of the four characters.
        _link.C2SSendFailedLog(2, "", -1, "支付失败");
        // The dollar sign goes out as the four characters \x24, hence the length 04 before
        // 5c783234.
        NetHelper.SetBirthInfo("中国", "$");
        _link.C2SSendOrderError(1, "AB");
        _link.C2SFinishTransaction();
        // 256 is one more than a length byte can hold, and 65,536 one more than two bytes can.
        // Neither call may leave a packet, so the expected list ends with d10d02.
        _link.C2SSendOrderError(1, new string('A', 256));
        _link.C2SSendPayResult(1, new string('A', 65_536), "AB");

        Assert.Equal(["d10d040200ffff0ce694afe4bb98e5a4b1e8b4a5", "d10d0906e4b8ade59bbd045c783234", "d10d0501024142", "d10d02"], _sent);
    }

    /// <summary>
    /// A part holds up to 200 bytes: 450 goes as c8, c8 and 32, which is 200 + 200 + 50. The
    /// opening packet also carries the 209 given to SplitPacketSend as d1, and a closing d10502
    /// follows even when there is no payload.
    /// </summary>
    [Theory]
    [InlineData(0, "d10500d100 d10502")]
    [InlineData(200, "d10500d1c8 d10502")]
    [InlineData(201, "d10500d1c8 d1050101 d10502")]
    [InlineData(450, "d10500d1c8 d10501c8 d1050132 d10502")]
    public void Payload_goes_in_parts(int size, string heads)
    {
        _link.SplitPacketAddS(new string('w', size), 0);
        _link.SplitPacketSend(209);

        // The letter w is 0x77, so cutting the trailing sevens leaves the heads, and counting
        // sevens gives two for each payload byte.
        Assert.Equal(heads, string.Join(' ', _sent.Select(packet => packet.TrimEnd('7'))));
        Assert.Equal(2 * size, _sent.Sum(packet => packet.Count('7')));
    }

    [Fact]
    public void Each_store_gets_its_own_answer_and_may_buy_again_inside_it()
    {
        AliPay.Store wallet = new();
        WxPay.Store code = new();
        wallet.InitiatePurchase(1, Note);
        // The wallet is still waiting for its order, so this call is dropped without a callback or
        // a packet.
        wallet.InitiatePurchase(1, (_, _) => Assert.Fail("One runs already"));
        code.InitiatePurchase(2, "app", (error, message) =>
        {
            Note(error, message);
            // Buying again from inside the callback works only if the store has ended the old
            // purchase before it calls back.
            code.InitiatePurchase(2, "app", Note);
        });

        Grant(VTStore.AliPay);
        Receive("0c085f000000");
        Grant(VTStore.WxPay);
        Assert.Equal(["Error_ParamIsEmpty: MissOrderInfo", "Maintenance: server ErrorCode=Maintenance", "Error_MissOrderInfo: MissOrderInfo"], _told);
        // One request for the wallet and two for the other store.
        Assert.Equal(3, _sent.Count);
    }

    [Theory]
    [InlineData("0d0407", "Error_GetOrder: server ErrorCode=7")]       // an unknown packet ends the wait
    [InlineData("020464", "Error_GetOrder: server ErrorCode=AccountNotBind")]
    public void Refusal_is_told_once(string packet, string told)
    {
        new UnionPay.Store().InitiatePurchase(1, true, Note);
        Receive(packet);
        // The first packet ended the wait, so the repeat finds no order to fail.
        Receive(packet);

        Assert.Equal([told], _told);
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("paid")]
    [InlineData("")]
    public void Result_without_a_code_is_no_success(string message)
    {
        new UnionPay.Store().InitiatePurchase(1, true, (code, _) => _told.Add(ErrorPrompt.GetInstance().Get(code)));
        // No order packet is needed: the message goes to the listener object by name, the way a
        // native plug-in reports. Empty JSON, plain text and an empty string must all lead to the
        // same prompt.
        App.Send("UnionPay_NativeMessage", "OnGetMessage", message);
        Step();

        Assert.Equal(["回调参数异常，请重试"], _told);
    }

    [Fact]
    public void Results_of_a_plugins_thread_come_on_the_main_one()
    {
        int main = Environment.CurrentManagedThreadId;
        var store = new AliPay.Store();
        store.InitiatePurchase(1, (code, _) => _told.Add($"{code} {Environment.CurrentManagedThreadId == main} {store.PurchaseInProgress}"));
        // Laid out as in Grant, but with a four-byte text behind its two-byte length 0400, so the
        // store has order data to go on with. The callback must then run on the main thread and
        // find PurchaseInProgress already cleared.
        Receive($"0a0200000004005155493d{new string('0', 14)}");      // no service knows this order

        StepUntil(() => _told.Count > 0);
        Assert.Equal(["Error_ConnectFailed True False"], _told);
    }

    /// <summary>
    /// One and the same hex, in either letter case, becomes a plain number for HuaWei and another
    /// hex text for GooglePlay, while MyCard's id passes unchanged.
    /// </summary>
    [Theory]
    [InlineData(VTStore.HuaWei, "2b395a4f474d8ed05731d6732ceb8f0f", "20240501000123")]
    [InlineData(VTStore.GooglePlay, "2B395A4F474D8ED05731D6732CEB8F0F", "043D4C770DA433B611A25AE598EBBA2B")]
    [InlineData(VTStore.MyCard, "as it is", "as it is")]
    [InlineData(VTStore.AppleAppStore, "2B39", "Maintenance")]
    [InlineData(VTStore.AppleAppStore, "", "Maintenance")]
    public void Order_id_comes_in_the_stores_own_form(VTStore store, string sent, string told)
    {
        NetHelper.GetOrder(store, new Product(1), (_, order, _) => _told.Add(order), (_, error) => _told.Add($"{error}"));
        Grant(store, sent);
        // Eleven seconds later there must still be a single entry: an order that was answered gets
        // no late failure.
        Step(11, 1);

        Assert.Equal([told], _told);
    }

    [Fact]
    public void Time_limit_fails_only_its_own_order()
    {
        NetHelper.GetOrder(VTStore.GooglePlay, new Product(1), null, (store, error) => _told.Add($"{store} {error}"));
        Step(12, 1);
        // Null callbacks must not break an order, and the first order's error must not be told
        // again while this one runs.
        NetHelper.GetOrder(VTStore.GooglePlay, new Product(1), null, null);
        // A request made with a VTProduct instead of a Product is not timed, so twelve seconds
        // leave its callback alone.
        NetHelper.GetOrder(VTStore.GooglePlay, new VTProduct(1), null, (_, _) => Assert.Fail("It has no limit"));
        Step(12, 1);

        Assert.Equal(["GooglePlay Maintenance"], _told);
    }

    [Theory]
    [InlineData("OnQueryProductInfosWithSuccess", "", "")]
    [InlineData("OnQueryProductInfosWithSuccess", """{"a":{"productID":"a","price":6.00,"currencySymbol":"¥"},"b":{"productID":"b"}}""", "1 ¥6.00,2 ¥6.00")]
    [InlineData("OnQueryProductInfosWithSuccess", "<html>", "CODE_QUREY_ERROR")]
    [InlineData("OnQueryProductInfosWithFailed", """{"code":"abc"}""", "CODE_QUREY_ERROR")]
    [InlineData("OnQueryProductInfosWithFailed", """{"code":"1"}""", "CODE_IAPERROR_PAYMENT_CANCELLED")]
    public void Answer_of_the_app_store_becomes_products_or_a_code(string method, string json, string told)
    {
        // The store is a singleton, so the instance of the previous case has to go before
        // Initialize can start afresh.
        Apple.Store.ReleaseInstance();
        // Both products share the store id "a", so one answer prices them both, while "b" belongs
        // to neither and is dropped.
        Apple.Store.ShareInstance().Initialize([new() { VTProductID = 1, ProductID = "a" }, new() { VTProductID = 2, ProductID = "a" }],
            products => _told.Add(string.Join(',', products.Select(product => $"{product.VTProductID} {product.PriceString}"))), (code, _) => _told.Add($"{code}"));
        typeof(Apple.NativeListener).GetMethod(method)!.Invoke(Apple.NativeListener.ShareInstance(), [json]);

        Assert.Equal([told], _told);
    }

    [Fact]
    public void Texts_are_kept_by_type_and_ciphers_are_the_servers()
    {
        var prompts = ErrorPrompt.GetInstance();
        // A value of another enum than the type argument is not stored. A second Register does not
        // replace the first text, but Modify does, and an unknown code gives an empty string.
        prompts.Register<ProductType>(VTStore.AliPay, "wrong");
        prompts.Register<ProductType>(ProductType.Subscription, "first");
        prompts.Register<ProductType>(ProductType.Subscription, "second");
        Assert.Equal(("first", "", ""), (prompts.Get(ProductType.Subscription), prompts.Get(VTStore.AliPay), prompts.Get(95)));
        prompts.Modify<ProductType>(ProductType.Subscription, "third");
        Assert.Equal("third", prompts.Get(ProductType.Subscription));

        Assert.Equal("partner-01", Des.Decrypt("9CE0C37AFA9BC0311EABDA3F1A7AFE3F", Define.DEC_STR));
        Assert.Throws<InvalidOperationException>(() => Base16.Decode("0G"));
    }
}
