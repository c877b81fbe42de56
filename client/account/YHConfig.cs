namespace VTPublic.YhSdk;

/// <summary>The switches that all flows and dialogs read. The region profile overwrites some, so set them after the SDK's Init.</summary>
public static class YHConfig
{
    /// <summary>Of the object that carries all dialogs.</summary>
    public static string GameObjectName => "YunheAccount";

    public static YunheLanguage? Language { get; set; }

    /// <summary>Without a plus sign.</summary>
    public static string? DefaultAreaCode { get; set; }

    /// <summary>Offers the login through the platform's own app.</summary>
    public static bool EnableYHAuth { get; set; }

    /// <summary>A login needs the current terms of service accepted.</summary>
    public static bool EnableYHServicePermission { get; set; }

    public static bool EnableOfflineLogin { get; set; }
    public static bool IsOverseaVersion { get; set; }
    public static bool EnableFindGuestAccount { get; set; }

    /// <summary>Area codes are chosen from a list, not typed.</summary>
    public static bool EnableAreaCodeDropdown { get; set; }

    public static bool EnableFacebookLogin { get; set; }
    public static bool EnableAppleLogin { get; set; }
    public static bool EnableGoogleLogin { get; set; }
    public static bool EnableGuestLogin { get; set; }
    public static bool EnableAdjustWithScreenKeyboard { get; set; }
    public static bool EnableCloseDialogVerification { get; set; }
    public static bool DisableSignUp { get; set; }
    public static bool DisableResetPassword { get; set; }

    /// <summary>A package whose assets go before the SDK's own. It is read once, so set it before the first request or dialog.</summary>
    public static string? sExtraFile { get; set; }

    /// <summary>The host gets platform accounts as they were typed, and converts them itself.</summary>
    public static bool IsDiravuzLogin { get; set; }

    public static string? GameName { get; set; }

    /// <summary>A registration that ends now was begun in the switch dialog.</summary>
    public static bool IsChangeAccountLogin { get; set; }
}
