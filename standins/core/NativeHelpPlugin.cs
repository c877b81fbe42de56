using System.Diagnostics;
using System.Globalization;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Engine;

namespace StandIns;

/// <summary>com.vantor.nativehelp.NativeHelp: what this PC can tell in a phone's place.</summary>
public static class NativeHelpPlugin
{
    public static string GetAndroidID() => string.Concat(Device.Facts.UniqueId.Take(16));

    /// <summary>A phone's description of its system ends in it: "... / API-29 (QKQ1.190910.002)".</summary>
    public static string GetBuildVersion() => Device.Facts.System.Split('(', ')') is [_, var build, ""] ? build : Environment.OSVersion.Version.ToString();

    public static string GetLC() => Device.Facts.Locale;

    public static string GetSystemModel() => Device.Facts.Model;

    public static string GetDeviceBrand() => Device.Facts.Brand;

    public static string GetNetType() => Device.Facts.Reachability switch
    {
        Reachability.Local => "wifi",
        Reachability.Carrier => "4g",
        _ => "",
    };

    static NetworkInterface? Connected => NetworkInterface.GetAllNetworkInterfaces()
        .FirstOrDefault(network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback);

    public static string GetIp() => Connected?.GetIPProperties().UnicastAddresses
        .FirstOrDefault(unicast => unicast.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString() ?? "";

    public static string GetMac() => Device.Facts.HardwareAddress;

    /// <summary>Seconds that the game has been running.</summary>
    public static string GetAppsTimeInfo() =>
        (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds.ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>A PC asks nobody.</summary>
    public static bool HasPermission(string permission) => PermissionManager.CheckPermission(permission);

    public static bool IsAssetsFile(string path) => PackagedFiles.HasFile(path);

    public static byte[]? LoadAssetsFile(string path)
    {
        if (!PackagedFiles.HasFile(path)) return null;

        using Stream file = PackagedFiles.OpenRead(path);
        var bytes = new MemoryStream();
        file.CopyTo(bytes);
        return bytes.ToArray();
    }

    public static void CopyAssets(string path, string target, bool replace)
    {
        if (!replace && File.Exists(target)) return;

        using Stream from = PackagedFiles.OpenRead(path);
        using FileStream to = File.Create(target);
        from.CopyTo(to);
    }

    /// <summary>The system looks it up and answers later, by a message.</summary>
    public static void GetOAID() => ThreadPool.QueueUserWorkItem(_ => App.Send("NativeHelp", "GetOAIDCallBack", Device.Facts.UniqueId));
}
