using System.Globalization;
using System.Text;
using Client;
using Engine;
using VTPublic.GamePlatform;

namespace VTPublic;

/// <summary>The support site's page. It learns who asks from one encrypted parameter, so nobody signs in there.</summary>
public static class CustomerService
{
    public static string FAQ_DES_KEY => BuildSettings.Text("keys.customerService");

    static IPubInterface Game => PubInterfaceMgr.Instance.GetPubInterface()!;

    public static void OpenCustomerService(bool isLogin)
    {
        IPubInterface game = Game;
        var context = new Dictionary<string, string>
        {
            ["gate"] = game.GetGameGate(),
            ["nick"] = PlatformUtil.String2Hex(game.GetRoleName() ?? ""),
            ["userid"] = game.GetRoleID().ToString(CultureInfo.InvariantCulture),
            ["serverid"] = game.GetGSID().ToString(CultureInfo.InvariantCulture),
            ["aid"] = game.GetAccountID().ToString(CultureInfo.InvariantCulture),
            ["lang"] = game.GetLanguage(),
            ["nologin"] = isLogin ? "0" : "1",
            ["device"] = PubCore.Instance.GetSystemInfo(() => Device.Facts.Model),
            ["sysver"] = PubCore.Instance.GetNativeSysVersion(),
            ["appver"] = game.GetAppVersion(),
            ["scriptver"] = game.GetScriptVersion(),
        };
        VTGameBoard.OpenVTGameBoard(BuildUrl(GetCustomerServiceUrl(), context), false);
    }

    public static string GetCustomerServiceUrl()
    {
        bool outTest = Game.IsOutTest(), newPath = CustomerServiceDefine.IsUseNewPath();
        EngineLog.LogWarningFormat("客服设置网络-pubInstance.IsOutTest:{0}     pubInstance.IsOutTest():{1}         CustomerServiceDefine.IsUseNewPath():{2}", outTest, outTest, newPath);
        return (Game.IsOverseas(), outTest, newPath) switch
        {
            (true, false, true) => CustomerServiceDefine.OVERSEAS_NEW_OFFICIAL_URL,
            (true, false, false) => CustomerServiceDefine.OVERSEAS_OFFICIAL_URL,
            (true, true, true) => CustomerServiceDefine.OVERSEAS_NEW_OUT_TEST_URL,
            (true, true, false) => CustomerServiceDefine.OVERSEAS_OUT_TEST_URL,
            _ when Game.IsInnerNet() => CustomerServiceDefine.CONTINENT_INNER_TEST_URL,
            (false, true, _) => CustomerServiceDefine.CONTINENT_OUT_TEST_URL,
            (false, false, _) => CustomerServiceDefine.CONTINENT_OFFICIAL_URL,
        };
    }

    /// <summary>The site reads the values as they are, so none is escaped.</summary>
    public static string BuildUrl(string url, Dictionary<string, string> data)
    {
        string plain = string.Join('&', data.Select(item => $"{item.Key}={item.Value}"));
        return url + "?gameinfo=" + PlatformUtil.Byte2Hex(DesTool.Encrypt(Encoding.UTF8.GetBytes(plain), FAQ_DES_KEY));
    }
}
