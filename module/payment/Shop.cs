using System.Globalization;
using Engine;
using VTHFPublic;
using VTPublic.ConfirmPanel;
using VTPublic.Purchasing.Public;
using VTPublic.UI;
using VTPublic.VirtualCharge;
using VTPublic.XQ;

namespace Q7B3;

/// <summary>
/// What the server sells, the role's gems, and the ways to pay. There is one purchase at a time, which knows itself how far it has come;
/// what has been bought, only the server says.
/// </summary>
public class Shop : Feature
{
    const int Command = 41, Offer = 1, Booked = 2;
    const float SecondsToAnswer = 40;

    public static List<GemPack> Packs { get; } = [];

    public static int Gems { get; private set; }

    public static event Action? Changed;

    /// <summary>Those of this platform. They are made when the first role enters.</summary>
    public static PayWay[] Ways { get; private set; } = [];

    readonly XQNetWrapper _link = new(new XQNetPurchaseObj());

    public override void Init()
    {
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
        if (kind == Booked && net.UnpackInt(4) is > 0 and int more)
        {
            _toCome = Math.Max(0, _toCome - more);
            Toast.Show("Shop_Credited", ("{0}", $"{more}"));
        }
        Changed?.Invoke();
    }

    /// <summary>It comes whenever a role enters, also after a lost connection.</summary>
    static void OnOffer(NetInterface net)
    {
        if (_purchase is { State: PurchaseState.Paid }) _toCome = 0;    // it is in the balance
        Packs.Clear();
        for (int left = net.UnpackInt(1); left > 0; left--)
            Packs.Add(new GemPack { Id = net.UnpackInt(2), StoreId = net.UnpackInt(2), Gems = net.UnpackInt(4), Price = net.UnpackInt(4), StoreName = net.UnpackText(1) });

        if (Ways.Length == 0) Ways = WaysOf(App.Options.Platform);
        foreach (PayWay way in Ways) way.OnEntered();
    }

    static PayWay[] WaysOf(PlatformKind platform) => platform switch
    {
        PlatformKind.Android => [new WalletWay(), new CodeWay(), new CardWay(), new WebWay()],
        PlatformKind.IPhone => [new AppStoreWay()],
        _ => [new WebWay()],
    };

    static Purchase? _purchase;

    /// <summary>Gems of this purchase, and of paid ones before it, that the server has not booked yet.</summary>
    static int _toCome;

    /// <summary>A purchase is under way, and no other may begin.</summary>
    public static bool Waits => _purchase is { Waits: true };

    internal static bool AwaitsOrder => _purchase is { State: <= PurchaseState.Asked };

    public static void Buy(GemPack pack, PayWay way)
    {
        if (Waits)
        {
            Toast.Show("Shop_Busy");
            return;
        }

        _again = () => Buy(pack, way);
        if (_purchase is not { State: PurchaseState.Paid }) _toCome = 0;    // nothing comes of that one
        (_purchase, _toCome) = (new Purchase(), _toCome + pack.Gems);
        Cover();
        way.Buy(pack, _purchase);
        if (_purchase.State == PurchaseState.Asked) AwaitOrder(_purchase);
    }

    /// <summary>An order that never comes costs the line, since nothing else would end the purchase.</summary>
    internal static void AwaitOrder(Purchase purchase) => TimerManager.AddTimer(SecondsToAnswer, false, () =>
    {
        if (purchase.State != PurchaseState.Asked) return;

        GiveUpWaiting();
        GameLogin.OnLost();
    });

    // Where the mask was laid over the screen. On another connection, the mask is the login's.
    static NetInterface? _covered;

    /// <summary>The player waits for the store, but not for long. The purchase goes on without him.</summary>
    static void Cover()
    {
        _covered = GameConnection.Net;
        LoadingMgr.Instance.OpenLoading(SecondsToAnswer, _ => GiveUpWaiting());
    }

    static void GiveUpWaiting()
    {
        Uncover();
        Toast.Show("当前网络繁忙，请稍后再试");
    }

    /// <summary>The store has answered, or its screen has taken over.</summary>
    public static void Uncover()
    {
        if (_covered != null && _covered == GameConnection.Net) LoadingMgr.Instance.CloseLoading();
        _covered = null;
    }

    static Action? _again;

    /// <summary>Tells the player how a purchase has ended. A refused order can be tried again.</summary>
    /// <param name="otherwise">For a code that has no text in the library.</param>
    public static void Report(object code, string otherwise)
    {
        Uncover();
        if (_purchase is { State: PurchaseState.Paid } && _toCome == 0) return;    // he has read what he got

        string text = ErrorPrompt.GetInstance().Get(code);
        if (text == "") text = otherwise;
        if (code is OrderError) Questions.Ask(new ConfirmPanelData { message = text, okName = "重试", okAction = _again });
        else Toast.Show(text);
    }
}
