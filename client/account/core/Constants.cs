using Engine;

namespace VTPublic.YhSdk;

public enum YunheEnginePlatform { Unknown, Android, IOS, Desktop }

/// <summary>The keys of a request's scope, and of the game transport's replies.</summary>
public static class Constants
{
    public const string CallbackIdKey = "callback_id";
    public const string BindTypeKey = "bind_type";
    public const string AreaIdKey = "area_id";
    public const string YunheUserKey = "yunhe_user";
    public const string YunhePasswordKey = "yunhe_password";
    public const string MobileUserKey = "mobile_user";
    public const string MobilePasswordKey = "mobile_password";
    public const string MobileUserIdKey = "mobile_user_id";
    public const string DeviceIdKey = "device_id";
    public const string PlatformKey = "platform";
    public const string NickNameKey = "nick_name";
    public const string AppUserIdKey = "app_user_id";
    public const string OpenIdListKey = "open_id_list";
    public const string AppUserIdListKey = "app_user_id_list";
    public const string RoleInfoListKey = "role_info_list";
    public const string PhoneKey = "phone";
    public const string SMSCodeKey = "sms_code";
    public const string ReplaceGCKey = "replace_gc";
    public const string AreaCodeKey = "area_code";
    public const string CountryCodeKey = "country";
    public const string ChannelOptTypeKey = "channel_opt_type";
    public const string ChannelFirmTypeKey = "channel_firm_type";
    public const string ChannelDataKey = "channel_data";
    public const string ErrorKey = "error";
    public const string ReturnKey = "code";
    public const int SUCCESS = 0;

    internal const string ServerApiKey = "server_api";
    internal const string MailKey = "mail";

    static YunheEnginePlatform? _platform;

    public static YunheEnginePlatform CurrentPlatform
    {
        get => _platform ??= App.Options.Platform switch
        {
            PlatformKind.Windows or PlatformKind.Editor => YunheEnginePlatform.Desktop,
            PlatformKind.IPhone => YunheEnginePlatform.IOS,
            PlatformKind.Android => YunheEnginePlatform.Android,
            _ => YunheEnginePlatform.Unknown,
        };
        set => _platform = value;
    }
}
