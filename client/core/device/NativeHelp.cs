using Client;
using Engine;

namespace VTPublic;

/// <summary>The platform plugin: device facts, a permission test and the files inside the application package.</summary>
public class NativeHelp : Component
{
    static Java? jc;

    static Java Plugin => jc ??= Java.Class("com.vantor.nativehelp.NativeHelp");

    /// <summary>Only the advertising identifier needs the component: its answer comes as a message to an object of this name.</summary>
    public static NativeHelp Instance => Receiver<NativeHelp>.On("NativeHelp");

    public static string GetAndroidID() => Plugin.Call<string>("GetAndroidID");

    public static string? GetBuildVersion() => Plugin.Call<string?>("GetBuildVersion");

    public static string GetLC() => Plugin.Call<string>("GetLC");

    public static string GetSystemModel() => Plugin.Call<string>("GetSystemModel");

    public static string GetDeviceBrand() => Plugin.Call<string>("GetDeviceBrand");

    public static string GetNetType() => Plugin.Call<string>("GetNetType");

    public static string GetIp() => Plugin.Call<string>("GetIp");

    public static string GetMac() => Plugin.Call<string>("GetMac");

    public static string GetAppsTimeInfo() => Plugin.Call<string>("GetAppsTimeInfo");

    public static string GetImei() => "";

    public static bool HasPermission(string strPermission) => Plugin.Call<bool>("HasPermission", strPermission);

    public static bool IsStreamingAssetsExists(string path) => Plugin.Call<bool>("IsAssetsFile", ParsePath(path));

    public static byte[]? LoadStreamingAssetsFile(string path) => Plugin.Call<byte[]?>("LoadAssetsFile", ParsePath(path));

    public static void CopyStreamingAssetsTo(string path, string targetPath, bool bReplace) => Plugin.Call("CopyAssets", ParsePath(path), targetPath, bReplace);

    /// <summary>Cuts a path that leads into the application package down to the name inside it.</summary>
    public static string ParsePath(string strPath)
    {
        foreach (string marker in (string[])["!assets/", "!/assets/"])
        {
            int at = strPath.IndexOf(marker, StringComparison.Ordinal);
            if (at >= 0) return strPath[(at + marker.Length)..];
        }
        return strPath;
    }

    Action<string>? GetOaidCallback;

    /// <summary>Asks for the advertising identifier. A later request takes the answer of an earlier one.</summary>
    public void GetOAID(Action<string> callback)
    {
        GetOaidCallback = callback;
        Plugin.Call("GetOAID");
    }

    /// <summary>The plugin's answer, sent to this object by name.</summary>
    public void GetOAIDCallBack(string oaid) => GetOaidCallback?.Invoke(oaid);
}
