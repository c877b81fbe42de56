using Client;
using Engine;

namespace VTPublic.SystemUtil;

/// <summary>The phone's system-utility plugin.</summary>
public static class Native
{
    static Java? UtilClass;

    static Java Plugin
    {
        get
        {
            if (UtilClass == null)
            {
                UtilClass = Java.Class("com.vantor.systemutil.Util");
                UtilClass.Call("init", AndroidActivity.Current);
            }
            return UtilClass;
        }
    }

    /// <summary>In units of 1024 bytes.</summary>
    public static long GetAvailableInternalMemorySize() => Plugin.Call<long>("getAvailableInternalMemorySize");

    /// <summary>Stores don't let an app install packages.</summary>
    public static void InstallApk(string path) => EngineLog.Log("由于应用上架的限制，此安装apk的接口不再提供");
}
