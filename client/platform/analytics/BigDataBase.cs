using System.Globalization;
using Engine;

namespace VTPublic.GamePlatform;

/// <summary>The facts of the device, in the forms that the collector knows.</summary>
public static class BigDataBase
{
    static readonly TimeSpan CollectorsZone = TimeSpan.FromHours(8);

    static readonly Dictionary<string, string> model2Type = new()
    {
        ["iPhone5,1"] = "iPhone5",
        ["iPhone5,2"] = "iPhone5",
        ["iPhone5,3"] = "iPhone5c",
        ["iPhone5,4"] = "iPhone5c",
        ["iPhone6,1"] = "iPhone5s",
        ["iPhone6,2"] = "iPhone5s",
        ["iPhone7,1"] = "iPhone6Plus",
        ["iPhone7,2"] = "iPhone6",
        ["iPhone8,1"] = "iPhone6s",
        ["iPhone8,2"] = "iPhone6sPlus",
        ["iPhone8,3"] = "iPhoneSE",
        ["iPhone8,4"] = "iPhoneSE",
        ["iPhone9,1"] = "iPhone7",
        ["iPhone9,2"] = "iPhone7Plus",
        ["iPhone10,1"] = "iPhone8",
        ["iPhone10,4"] = "iPhone8",
        ["iPhone10,2"] = "iPhone8Plus",
        ["iPhone10,5"] = "iPhone8Plus",
        ["iPhone10,3"] = "iPhoneX",
        ["iPhone10,6"] = "iPhoneX",
        ["iPad4,4"] = "iPadmini2",
        ["iPad4,5"] = "iPadmini2",
        ["iPad4,6"] = "iPadmini2",
        ["iPad4,7"] = "iPadmini3",
        ["iPad4,8"] = "iPadmini3",
        ["iPad4,9"] = "iPadmini3",
        ["iPad5,1"] = "iPadmini4",
        ["iPad5,2"] = "iPadmini4",
    };

    static string sGAId = "";
    static bool sGAIdGetted;

    /// <summary>The advertising identifier.</summary>
    public static string GoogleAdvId { get => sGAId; set => sGAId = value; }

    public static bool IsGoogleAdvIdGetted { get => sGAIdGetted; set => sGAIdGetted = value; }

    /// <summary>The server's time.</summary>
    public static string GetCurTime() => DateTimeOffset.FromUnixTimeSeconds(PubInterfaceMgr.Instance.GetPubInterface()?.GetServerTime() ?? 0)
        .ToOffset(CollectorsZone).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    public static string GetNetType() => NativeHelp.GetNetType();

    public static string GetNetTypeEnumStr() => PubCore.Instance.GetNetTypeEnumStr();

    /// <summary>In upper case; empty until the player has consented.</summary>
    public static string GetMAC() => PubCore.Instance.GetSystemInfo(() => Device.Facts.HardwareAddress).ToUpperInvariant();

    /// <summary>The collector puts in where the record came from.</summary>
    public static string GetIP() => "${remoteIp}";

    public static string GetIPLocal() => PubCore.Instance.GetIPLocal();

    public static string GetAppsTimeInfo() => NativeHelp.GetAppsTimeInfo();

    public static string GetImei() => NativeHelp.GetImei() ?? "";

    public static string GetAndroidID() => NativeHelp.GetAndroidID() ?? "";

    public static string GetLocale() => NativeHelp.GetLC() ?? "";

    public static string? GetBuild() => PubCore.Instance.GetBuild();

    public static string GetSysVersion() => PubCore.Instance.GetSysVersion();

    public static string GetDeviceType() => NativeHelp.GetSystemModel().Replace(" ", "");

    public static string GetDeviceRawType()
    {
        string model = PubCore.Instance.GetSystemInfo(() => Device.Facts.Model);
        return model2Type.GetValueOrDefault(model, model);
    }

    public static string GetBrand() => NativeHelp.GetDeviceBrand();

    public static string GetPlatformEnum() => "2";

    public static string GetPlatform() => "android";

    // Only other platforms have these.

    public static string GetAdvertisingTrackingEnabled() => "";

    public static string GetIdentifierForVendor() => "";

    public static string GetIdentifierForAdvertising() => "";

    public static ulong GetDiskID() => 0;
}
