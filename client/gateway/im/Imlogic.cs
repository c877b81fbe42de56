using System.Globalization;
using Engine;

namespace VTPublic.Vuzoz;

/// <summary>The steps from the player's account to a login at the friends' server.</summary>
public static class Imlogic
{
    public static void InitData(int iAccountID, string sGameName, string sServerName)
    {
        if (iAccountID != DataMgr.GetAccountID()) Net.Close();    // or the new player would see the old one's friends
        DataMgr.InitData(iAccountID, sGameName, sServerName);
        Connect();
    }

    public static void Connect()
    {
        int earlier = DataMgr.GetReconnectTimes();
        NetVuzoz.C2GSGetAddrAndToken(earlier);
        DataMgr.SetReconnectTimes(earlier + 1);
    }

    /// <summary>Where every failure ends.</summary>
    public static void StartReconnect()
    {
        if (ReconnectMgr.IsReconnecting()) return;

        HeartBeat.StopBeat();
        ReconnectMgr.StartReconnect();
    }

    public static Dictionary<string, object?> GetConnectDict()
    {
        IPubInterface game = PubInterfaceMgr.Instance.GetPubInterface()!;
        return new()
        {
            ["roleid"] = game.GetRoleID(),
            ["game_id"] = int.Parse(game.GetGameID(), CultureInfo.InvariantCulture),
            ["game_sid"] = int.Parse(GetServerID(), CultureInfo.InvariantCulture),
            ["k_game_sid"] = int.Parse(game.GetKServerID(), CultureInfo.InvariantCulture),
            ["platform"] = GetPlatform().ToString(CultureInfo.InvariantCulture),
            ["version_str"] = game.GetAppVersion(),
            ["hardware"] = PubCore.Instance.GetDeviceType(),
            ["os_version"] = PubCore.Instance.GetSysVersion(),
            ["mac"] = PubCore.Instance.GetMAC(),
        };
    }

    /// <summary>As the friends' server counts; other services have numbers of their own.</summary>
    public static int GetPlatform() => App.Options.Platform switch { PlatformKind.IPhone => 2, PlatformKind.Android => 3, _ => 1 };

    public static string GetServerID()
    {
        VuZoz? connection = Net.GetVuZozObj();
        return connection.Living()?.GetServerID().ToString(CultureInfo.InvariantCulture) ?? "";
    }
}
