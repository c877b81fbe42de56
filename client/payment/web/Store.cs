using Client;
using Engine;
using VTPublic.GamePlatform;
using VTPublic.XQ.CommonInteraction;

namespace VTPublic.Purchasing.PC;

/// <summary>One purchase on the web pay page. The store only opens the page, and never learns what came of it.</summary>
/// <param name="iPoint">What the player gets.</param>
/// <param name="iCost">What he pays.</param>
public class Store(int iPoint, int iCost, string sProduct)
{
    const int SecondsValid = 600, Online = 3;

    static string sNormalPayUrl => BuildSettings.Text("addresses.webPay.official");
    static string sTestPayUrl => BuildSettings.Text("addresses.webPay.test");
    static string sSignKey => BuildSettings.Text("keys.webPay");

    public void InitiatePurchase()
    {
        IPubInterface game = PubInterfaceMgr.Instance.GetPubInterface()!;
        int server = game.GetGSID(), account = game.GetAccountID(), role = game.GetRoleID(), expire = game.GetServerTime() + SecondsValid;
        string[] query =
        [
            $"rand={App.Random.Next(10_000, 99_999)}",
            $"account={account}",
            $"server={server}",
            $"userid={role}",
            $"gate={Uri.EscapeDataString(game.GetGameGate() ?? "")}",
            $"money={iCost}",
            $"points={iPoint}",
            $"product={Uri.EscapeDataString(sProduct)}",
            $"expire={expire}",
            $"online={Online}",
            $"sign={GetSign(server, account, role, expire, Online)}",
        ];
        Device.OpenAddress($"{GetUrl()}?{string.Join('&', query)}");
    }

    public string GetUrl() => CommonInteraction.Instance.GetCIPType() is "PUB" or "TW" ? sNormalPayUrl : sTestPayUrl;

    /// <summary>It does not cover the product or its price: the service has to know these itself.</summary>
    public string GetSign(int iServerID, int iAccountID, int iUserID, int iExpire, int iOnline) =>
        PlatformUtil.GetMD5($"server={iServerID}&account={iAccountID}&number=&userid={iUserID}&showid=&expire={iExpire}&online={iOnline}&key={sSignKey}").ToUpperInvariant();
}
