using System.Text;
using Client;
using Engine;
using Newtonsoft.Json.Linq;
using VTPublic.DataCenter.Domain;
using VTPublic.Permission;
using VTPublic.UniqueIdentifier;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhAuthSdk;
using VTPublic.YhSdk;
using VTPublic.YhSdk.GameServer;

namespace Q7B3;

/// <summary>The game as the host of the account SDK.</summary>
public static class Accounts
{
    /// <summary>The game's name at the platform's services.</summary>
    public static string Gate => BuildSettings.Text("account.gate");

    /// <summary>Empty until the data centre has named this device.</summary>
    public static string DeviceId { get; private set; } = "";

    public static bool IsOverseas => BuildSettings.Text("account.profile") is "Taiwan" or "USA";

    static InitHelper Profile => BuildSettings.Text("account.profile") switch
    {
        "MainlandDefault" => YHAccountSystem.MainlandDefault,
        "MainlandReview" => YHAccountSystem.MainlandReview,
        "AppstoreReview" => YHAccountSystem.AppstoreReview,
        "Taiwan" => YHAccountSystem.Taiwan,
        "USA" => YHAccountSystem.USA,
        var other => throw new InvalidOperationException($"There is no region profile \"{other}\""),
    };

    /// <summary>The SDK can be used.</summary>
    public static bool Ready { get; private set; }

    /// <summary>For when the server has told which environment it belongs to.</summary>
    internal static void SetUp()
    {
        if (Ready) return;

        Domain domain = CommonInteraction.Instance.GetAutoDomain(null);
        StartSdk(domain, Gate, BuildSettings.Text("keys.accountSign"), Profile, GameLogin.LogIn);
        YHDelegate.SwitchMobileAccountHandler += GameLogin.LogIn;
        YHAccountSystem.SetSavedLocalMobileAccountHandler(() => SavedAccounts.Last != null);
        YHAccountSystem.SetGotExternalWritePermissionAndroid(() => Permission.Instance.CheckPermission(PermissionType.Get<PhotosPermission>()));
        YHAccountSystem.EnableAreaCodeDropdown(BuildSettings.Text("account.profile") == "Taiwan");
        YHAccountSystem.EnableAdjustWithScreenKeyboard(true);
        YHConfig.GameName = App.Options.Title;
        if (IsOverseas) OfferProviders();

        UniqueIdentifier.SetDomain(domain);
        TellAuthApp();
        UniqueIdentifier.GetDeviceUidAsync((_, uid) =>
        {
            DeviceId = uid;
            TellAuthApp();
        });
        Ready = true;
    }

    /// <summary>Before each welcome. Abroad the SDK would make a second guest without a word, and the first would be forgotten.</summary>
    internal static void OfferGuest() => YHAccountSystem.EnableGuestLogin(!IsOverseas || SavedAccounts.Last == null);

    internal static void StartSdk(Domain domain, string gate, string signKey, InitHelper profile, Action<string, string> logIn)
    {
        YHAccountSystem.SetDomain(domain);
        YHAccountSystem.Init(gate, signKey == "" ? null : Encoding.ASCII.GetBytes(signKey), logIn, profile);
        YHAccountSystem.SetGameServer(new XequonServerFactory().CreateGameServer());
    }

    static void TellAuthApp() => YHAccountSystem.InitYHAuthSdk(GameInformation.ServerId, Gate, DeviceId, IsOverseas ? YHAPP_CHANNEL.Taiwan : YHAPP_CHANNEL.Mainland);

    /// <summary>This game comes without the providers' own libraries, so to each of them the player is the owner of his device.</summary>
    static void OfferProviders()
    {
        const int FacebookBind = 4;
        string owner = Device.Facts.UniqueId, name = Device.Facts.Name;

        YHAccountSystem.EnableFacebookLogin(true);
        YHAccountSystem.EnableGoogleLogin(true);
        YHDelegate.OnLoginGameServerWithFBAccount = () => YHImplGS.LogInWithFacebook(owner, owner, FacebookBind, owner, name);
        YHDelegate.OnLoginGameServerWithGoogleAccount = () =>
            YHImplGS.LoginGameServerWithGoogleAccount(new JObject { ["id"] = owner, ["token"] = owner, ["nick"] = name }.ToString());
    }

    /// <summary>The module is about to be loaded anew.</summary>
    internal static void TearDown()
    {
        YHDelegate.SwitchMobileAccountHandler -= GameLogin.LogIn;
        YHAccountSystem.CloseAllDialog();
    }
}
