namespace VTPublic.YhSdk;

/// <summary>Looks up the guest roles of this device, now or later.</summary>
public delegate void FindGuestAccountAsyncDelegate(Action<List<GuestAccountData>> findGuestCallback);

/// <summary>A role of a guest who has played on this device.</summary>
public class GuestAccountData
{
    public string RoleName { get; set; } = "";
    public string RoleId { get; set; } = "";
    public string RoleLevel { get; set; } = "";
    public string MobileAccount { get; set; } = "";
    public string MobilePassword { get; set; } = "";
}

/// <summary>Where the SDK calls its host. A pair of texts is an account and its password.</summary>
public static class YHDelegate
{
    /// <summary>Every login ends here. Init sets it, around the host's own handler.</summary>
    public static Action<string, string>? LoginWithMobileAccountHandler { get; set; }

    /// <summary>Every switch ends here. It must be set before the first.</summary>
    public static Action<string, string>? SwitchMobileAccountHandler { get; set; }

    /// <summary>Whether this device has an account saved. It must be set before the welcome dialog opens.</summary>
    public static Func<bool>? SavedLocalMobileAccountHandler { get; set; }

    public static Action? LoginOfflineHandler { get; set; }
    public static Action? OnLoginMobileAccount { get; set; }

    /// <summary>The server wants the password of this platform account typed again. The region profile sets it.</summary>
    public static Action<string>? RecheckYunhePasswordHandler { get; set; }

    public static Action? OnOpenDialogBind { get; set; }

    /// <summary>All dialogs have been closed, whichever were open.</summary>
    public static Action? OnCloseDialogBind { get; set; }

    public static Action? OnOpenDialogVerification { get; set; }
    public static Action? OnCloseDialogVerification { get; set; }
    public static FindGuestAccountAsyncDelegate? FindGuestAccountHandler { get; set; }
    public static Action<GuestAccountData>? OnSelectGuestAccountDataHandler { get; set; }

    public static Action? OnBindYunheAccount { get; set; }
    public static Action<string>? OnBindYunhe { get; set; }
    public static Action? OnRegistered { get; set; }

    /// <summary>0 by phone or 1 by mail, the account, and its token.</summary>
    public static Action<int, string, string>? OnSignUpYunhe { get; set; }

    // The host signs in with these providers itself, and hands the result to YHImplGS.
    public static Action? OnLoginGameServerWithFBAccount { get; set; }
    public static Action? OnLoginGameServerWithGoogleAccount { get; set; }
    public static Action<bool>? OnLoginGameServerWithAppleAccount { get; set; }

    /// <summary>Gets null at each login, and the account when a bind is known.</summary>
    public static Action<string?>? SetBindFacebookAccount { get; set; }

    /// <summary>Gets all binds as JSON. Init sets it.</summary>
    public static Action<string>? OnGameServerPushAccountBindInfo { get; set; }

    public static Func<bool>? GotExternalWritePermissionAndroid { get; set; }

    /// <summary>Gets "yhUser" and "mobileUser" of each new authentication.</summary>
    public static Action<Dictionary<string, string?>>? OnYHAccountCB { get; set; }

    /// <summary>Takes the place of the conversion, see <see cref="YHConfig.IsDiravuzLogin"/>.</summary>
    public static Action<string, string>? OnDIRavuzMobileCB { get; set; }

    // The SDK only keeps these two.
    public static Action<string>? OpenDIRavuzDialogHandle { get; set; }
    public static Action<int, int, string>? OnDIRavuzChannelAccount { get; set; }
}
