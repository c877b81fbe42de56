using Client;
using Engine;

namespace VTPublic.SystemUtil;

/// <summary>The phone's system-utility plugin. Memory and storage are counted in units of 1024 bytes.</summary>
public static class Native
{
    static Java? UtilClass;

    static Java Plugin
    {
        get
        {
            Install();
            return UtilClass!;
        }
    }

    public static void Install()
    {
        if (UtilClass != null) return;

        UtilClass = Java.Class("com.vantor.systemutil.Util");
        UtilClass.Call("init", AndroidActivity.Current);
    }

    public static void Uninstall()
    {
        UtilClass?.Call("release");
        UtilClass = null;
    }

    public static string GetCurrentLanguage() => Plugin.Call<string>("getCurrentLanguage");

    public static bool IsTablet() => Plugin.Call<bool>("isTablet");

    public static long GetAvailMemory() => Plugin.Call<long>("getAvailMemory");

    public static long GetTotalMemory() => Plugin.Call<long>("getTotalMemory");

    public static long GetUsedMemory() => Plugin.Call<long>("getUsedMemory");

    public static long GetAvailableInternalMemorySize() => Plugin.Call<long>("getAvailableInternalMemorySize");

    public static long GetTotalInternalMemorySize() => Plugin.Call<long>("getTotalInternalMemorySize");

    public static long GetAvailableExternalMemorySize() => Plugin.Call<long>("getAvailableExternalMemorySize");

    public static long GetTotalExternalMemorySize() => Plugin.Call<long>("getTotalExternalMemorySize");

    public static bool IsEnableInternet() => Plugin.Call<bool>("isEnableInternet");

    public static bool IsEnableWIFI() => Plugin.Call<bool>("isEnableWIFI");

    public static string GetWifiIPAddress() => Plugin.Call<string>("getWifiIPAddress");

    public static void IntentUrl(string url) => Plugin.Call("IntentURL", url);

    public static bool CheckIsAppInstalled(string packageName) => Plugin.Call<bool>("checkIsAppInstalled", packageName);

    public static void JumpToApp(string packName, string extraData) => Plugin.Call("jumpToApp", packName, extraData);

    public static void OpenApk(string path) => InstallApk(path);

    /// <summary>Stores don't let an app install packages.</summary>
    public static void InstallApk(string path) => EngineLog.Log("由于应用上架的限制，此安装apk的接口不再提供");
}
