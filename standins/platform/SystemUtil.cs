using Engine;

namespace StandIns;

/// <summary>com.vantor.systemutil.Util: what the phone has to spare, in units of 1024 bytes, and the way to its other apps.</summary>
public sealed class SystemUtil
{
    public static void init(Activity activity) { }

    public static void release() { }

    public static string getCurrentLanguage() => Device.Facts.Language;

    /// <summary>Phones are longer than 16 to 10.</summary>
    public static bool isTablet() => Math.Max(Device.Width, Device.Height) < 1.65f * Math.Min(Device.Width, Device.Height);

    public static long getTotalMemory() => Device.Facts.MemoryMB * 1024L;

    public static long getUsedMemory() => Math.Min(Environment.WorkingSet / 1024, getTotalMemory());

    public static long getAvailMemory() => getTotalMemory() - getUsedMemory();

    // The shared storage lies on the same drive, as on most phones.
    static DriveInfo Drive => new(App.Options.PersistentFolder);

    public static long getAvailableInternalMemorySize() => Drive.AvailableFreeSpace / 1024;

    public static long getTotalInternalMemorySize() => Drive.TotalSize / 1024;

    public static long getAvailableExternalMemorySize() => getAvailableInternalMemorySize();

    public static long getTotalExternalMemorySize() => getTotalInternalMemorySize();

    public static bool isEnableInternet() => Device.Facts.Reachability != Reachability.None;

    public static bool isEnableWIFI() => Device.Facts.Reachability == Reachability.Local;

    public static string getWifiIPAddress() => isEnableWIFI() ? NativeHelpPlugin.GetIp() : "";

    public static bool checkIsAppInstalled(string packageName) => PhoneApps.Has(packageName);

    public static void jumpToApp(string packName, string extraData) => PhoneApps.Open(packName, extraData);

    /// <summary>Only web addresses are opened: any other could start a program of this PC.</summary>
    public static void IntentURL(string url)
    {
        if (WebPage.IsWeb(url)) PhoneApps.Browse(url);
        else Banner.Show("系统", "没有应用可以打开 " + url);
    }
}
