using System.Globalization;
using Q7B3.UI;
using VTPublic;
using VTPublic.XQ.CommonInteraction;

namespace Q7B3;

/// <summary>What the client's library asks about the game and only its logic knows.</summary>
static class GameInformation
{
    /// <summary>The server at which every login begins.</summary>
    internal const int Entrance = 1;

    /// <summary>The one to which the game is connected.</summary>
    internal static int ServerId { get; set; } = Entrance;

    internal static void Give()
    {
        string version = "1.0." + VTUpdateIni.LocalUpdateIni().GetResVersion();
        Q7B3PubInterface game = Q7B3PubInterface.Instance;
        game.GetScriptVersion = game.GetPatchVersion = () => version;
        game.GetGameGate = () => Accounts.Gate;
        game.GetGameID = () => Client.BuildSettings.Text("account.gameId");
        game.GetKServerID = () => Client.BuildSettings.Text("account.serverId");
        game.GetVGWToken = () => Gateway.Access.Token;
        game.IsOutTest = () => CommonInteraction.Instance.IsOutTest();
        game.IsOverseasFunc = () => Accounts.IsOverseas;
        game.GetUID = game.GetDeviceUniqueIDFunc = () => Accounts.DeviceId;
        game.GetDeviceAccountFunc = game.GetUploadNameFunc = () => Player.Account;
        game.GetAccountID = () => CommonInteraction.Instance.GetAccountID();
        game.GetGSID = () => ServerId;
        game.ChangeGSID = id => ServerId = id;
        game.GetServerName = () => VTPublic.Vuzoz.DataMgr.m_sServerName;    // the server tells it to each role that enters
        game.GetClientName = () => Engine.App.Options.Title;
        game.GetCCID = PubCore.Instance.GetChanelID;    // the channel through which this client was handed out
        game.GetRoleID = () => Player.Role.Id;
        game.GetRoleName = () => Player.Role.Name;
        game.IsLoginSuccessFunc = () => Player.Plays;
        game.ShowPrompt = text => Toast.Show(text);
        game.GetLanguage = () => LanguageManager.Instance.GetLanguage();
        game.GetLan = key => GameText.Of(key);
        game.IsOfflineFunc = () => !GameConnection.IsConnected;
        game.GetServerTimeFunc = () => (int)SyncTime.GetServerTime();
        game.RegistVTPackageResPathAC = RealName.RegisterTemplates;
    }

    /// <summary>In the device's time zone; empty while no server has told it.</summary>
    internal static string ServerTimeText =>
        Player.Plays ? SyncTime.StampToDateTime(SyncTime.GetServerTime()).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture) : "";
}
