using System.Globalization;
using Engine;
using VTPublic.ConfirmPanel;
using VTPublic.Purchasing.Public;
using VTPublic.UI;
using VTPublic.VirtualCharge;
using VTPublic.XQ;

namespace Q7B3;

/// <summary>What the server sells, the role's gems, and the ways to pay. Only the server says what has been bought.</summary>
public class Shop : Feature
{
    const int Command = 41, Offer = 1, Booked = 2;
    const float SecondsToAnswer = 15;

    public static List<GemPack> Packs { get; } = [];

    public static int Gems { get; private set; }

    public static event Action? Changed;

    /// <summary>Those of this platform. They are made when the first role enters.</summary>
    public static PayWay[] Ways { get; private set; } = [];

    XQNetWrapper _link = null!;

    public override void Init()
    {
        _link = new XQNetWrapper(new XQNetPurchaseObj());
        NetHelper.SetNetObj(_link);
        NetHelper.SetDeviceType(App.Options.Platform == PlatformKind.IPhone ? DeviceType.ApplePhone : DeviceType.AndroidPhone);
        NetHelper.SetIsJailbroken(false);
        NativeLog.Establish();
        XQPublicProtocol.Instance.RegisterMsgHandler((XQPublicMsgType)_link.GS2C_SUB_PURCHASING, net => _link.S2CGamePublic(net));
        GameConnection.Commands.Add(Command, Receive);
        Hall.Add(new Door("BtnShop", "Icon/Shop", ShopDialog.Open));

        VirtualChargeMgr.Init();
        VirtualChargeMgr.OnMSG_PayCallback = answer => GameConsole.Say(answer["iSuccess"] == 1 ? $"虚拟充值成功：{answer["iPayType"]} {answer["iBuyType"]}" : $"虚拟充值失败：{answer["iRet"]}");
        GameConsole.Add("支付", "#charge 8 5", "虚拟充值：渠道 档位", words =>
        {
            VirtualChargeMgr.VirtualCharge(int.Parse(words[0], CultureInfo.InvariantCulture), int.Parse(words[1], CultureInfo.InvariantCulture));
            return "已发送";
        });
        if (App.Options.Platform == PlatformKind.IPhone) GameConsole.Add("支付", "#restore", "恢复应用商店的购买", _ => AppStoreWay.Restore());
    }

    public override void TearDown() => XQPublicProtocol.Instance.UnRegisterMsgHandler((XQPublicMsgType)_link.GS2C_SUB_PURCHASING);

    static void Receive(NetInterface net)
    {
        int kind = net.UnpackInt(1);
        Gems = net.UnpackInt(4);
        if (kind == Offer) OnOffer(net);
        if (kind == Booked && net.UnpackInt(4) is > 0 and int more) Toast.Show("Shop_Credited", ("{0}", $"{more}"));
        Changed?.Invoke();
    }

    /// <summary>It comes whenever the role enters, also after a lost connection. What was asked on the old one will never be answered.</summary>
    static void OnOffer(NetInterface net)
    {
        Packs.Clear();
        for (int left = net.UnpackInt(1); left > 0; left--)
            Packs.Add(new GemPack { Id = net.UnpackInt(2), StoreId = net.UnpackInt(2), Gems = net.UnpackInt(4), Price = net.UnpackInt(4), StoreName = net.UnpackText(1) });

        if (Ways.Length == 0) Ways = WaysOf(App.Options.Platform);
        StopWaiting();
        foreach (PayWay way in Ways) way.OnConnected();
    }

    static PayWay[] WaysOf(PlatformKind platform) => platform switch
    {
        PlatformKind.Android => [new WalletWay(), new CodeWay(), new CardWay(), new WebWay()],
        PlatformKind.IPhone => [new AppStoreWay()],
        _ => [new WebWay()],
    };

    static Action? _again;
    static bool _waits;

    public static void Buy(GemPack pack, PayWay way)
    {
        _again = () => Buy(pack, way);
        _waits = true;
        LoadingMgr.Instance.OpenLoading(SecondsToAnswer, _ =>
        {
            way.GiveUp();
            Toast.Show("当前网络繁忙，请稍后再试");
        });
        way.Buy(pack);
    }

    /// <summary>The store has answered, or its screen has taken over.</summary>
    public static void StopWaiting()
    {
        if (_waits) LoadingMgr.Instance.CloseLoading();
        _waits = false;
    }

    /// <summary>Tells the player how a purchase has ended.</summary>
    /// <param name="otherwise">For a code that has no text in the library.</param>
    public static void Report(object code, string otherwise)
    {
        StopWaiting();
        string text = ErrorPrompt.GetInstance().Get(code);
        if (text == "") text = otherwise;
        if (code is OrderError) ConfirmPanelMgr.Instance.ShowConfirm(new ConfirmPanelData { message = text, okName = "重试", okAction = _again });
        else Toast.Show(text);
    }
}
