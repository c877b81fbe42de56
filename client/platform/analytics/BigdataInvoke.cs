namespace VTPublic.GamePlatform;

/// <summary>The module's analytics, and the device's facts for them.</summary>
public static class BigdataInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.BigdataHFInvoke");

    public static void SendBigData(string body) => HotFixClass.Tell([body]);
    public static void SendBigData(List<string> bodys) => HotFixClass.Tell([bodys]);
    public static void StartGameLog(string title, string download_channel) => HotFixClass.Tell([title, download_channel]);
    public static void UploadStartGameLogs() => HotFixClass.Tell([]);
    public static void WeekFirstLoginLog(string title, string download_channel) => HotFixClass.Tell([title, download_channel]);

    public static void CustomizeLog(string event_type, string envent_id, string event_label, string context, string stats_col) =>
        HotFixClass.Tell([event_type, envent_id, event_label, context, stats_col]);

    public static void CommonLog(string title, string info_version, string count_dimension, string count_value, string logName) =>
        HotFixClass.Tell([title, info_version, count_dimension, count_value, logName]);

    public static void AdvLog(string action, string secretKey, string downloadChannal, int minutesIn) => HotFixClass.Tell([action, secretKey, downloadChannal, minutesIn]);

    public static string GetNetType() => NativeHelp.GetNetType();

    public static string GetIp() => NativeHelp.GetIp();

    public static string GetAppsTimeInfo() => NativeHelp.GetAppsTimeInfo();

    public static string GetImei() => BigDataBase.GetImei();

    public static string GetAndroidID() => BigDataBase.GetAndroidID();

    public static string? GetBuildVersion() => NativeHelp.GetBuildVersion();

    public static string GetLC() => BigDataBase.GetLocale();

    public static string GetSystemModel() => NativeHelp.GetSystemModel();

    public static bool IsStreamingAssetsExists(string path) => NativeHelp.IsStreamingAssetsExists(path);

    public static byte[]? LoadStreamingAssetsFile(string path) => NativeHelp.LoadStreamingAssetsFile(path);

    // Only other platforms have these.

    public static string AdvertisingTrackingEnabled() => "";

    public static string VendorIdentifier() => "";

    public static string AdvertisingIdentifier() => "";

    public static string SystemVersion() => "";

    public static ulong GetDiskID() => 0;
}
