using System.Net.NetworkInformation;
using System.Text;
using System.Text.RegularExpressions;
using Client;
using Engine;
using Newtonsoft.Json;

namespace VTPublic;

// What the device, its system and its plugins tell.
public partial class PubCore
{
    const string AssetPackage = "com.vantor.baselogic";
    const string AndroidInfo = "com.vantor.androidinfo.MainActivity";
    const string ScreenShots = "com.vantor.androidpubcore.ScreenShotActivity";

    public string GetNetType() => NativeHelp.GetNetType();

    public string GetNetTypeEnumStr() => GetNetType().ToLowerInvariant() switch
    {
        "wifi" => "1",
        "2g" => "2",
        "3g" => "3",
        "4g" => "4",
        "5g" => "5",
        _ => "0",
    };

    /// <summary>The address of "en0", else of the first interface that has none, else of the last one.</summary>
    public string GetMAC()
    {
        if (!canGetPrivateInformation) return "";

        string address = "";
        foreach (NetworkInterface network in NetworkInterface.GetAllNetworkInterfaces())
        {
            address = network.GetPhysicalAddress().ToString();
            if (network.Description == "en0" || address == "") break;
        }
        return address is "000000000000" or "020000000000" ? "" : address.ToLowerInvariant();    // many devices share these
    }

    public string GetIPLocal()
    {
        if (!canGetPrivateInformation) return "";

        try
        {
            return NativeHelp.GetIp();
        }
        catch (Exception error)
        {
            m_Logger.Error("GetIP failed" + error.Message);
            return "";
        }
    }

    public string GetAndroidID() => NativeHelp.GetAndroidID();

    public string GetAppsTimeInfo() => NativeHelp.GetAppsTimeInfo();

    public string GetImei() => "";

    public string? GetBuild()
    {
        string? version = NativeHelp.GetBuildVersion();
        return string.IsNullOrEmpty(version) ? version : "Build/" + version;
    }

    public string GetLocale() => NativeHelp.GetLC();

    public string GetDeviceType() => NativeHelp.GetSystemModel();

    public string GetNativeSysVersion() => GetSystemInfo(() => Device.Facts.System);

    /// <summary>System and version in one form for all platforms, such as "Android:10.0.0".</summary>
    public string GetSysVersion()
    {
        if (!canGetPrivateInformation) return "";

        string system = GetNativeSysVersion();
        string dense = system.Replace(" ", "");
        switch (App.Options.Platform)
        {
            case PlatformKind.Android:
                const string Name = "androidos";
                dense = dense.ToLowerInvariant();
                int name = dense.IndexOf(Name, StringComparison.Ordinal), slash = dense.IndexOf('/');
                return name >= 0 && slash >= name + Name.Length ? "Android:" + FillVerNum(dense[(name + Name.Length)..slash]) : dense;
            case PlatformKind.IPhone:
                return "iOS:" + FillVerNum(dense);
            case PlatformKind.Windows or PlatformKind.Editor:
                int open = dense.IndexOf('('), close = dense.IndexOf(')');
                return open >= 0 && close > open ? dense[..open] + ":" + FillVerNum(dense[(open + 1)..close]) : dense;
            default:
                return system;
        }
    }

    static string FillVerNum(string strIn)
    {
        for (int parts = strIn.Split('.').Length; parts < 3; parts++) strIn += ".0";
        return strIn;
    }

    [GeneratedRegex(@"(?<sys>[Ww]indows\s\w+)\s")]
    static partial Regex WindowsName { get; }

    public string GetWindowsVersion()
    {
        if (!canGetPrivateInformation) return "";

        string name = WindowsName.Match(GetNativeSysVersion()).Groups["sys"].Value;
        return name != "" ? name : GetSysVersion();
    }

    public float GetBatteryLevel() => GetSystemInfo(() => Device.Facts.BatteryLevel);

    public int GetBatteryStatus() => GetSystemInfo(() => Device.Facts.BatteryState) switch
    {
        BatteryState.Unknown => 0,
        BatteryState.Charging => 1,
        BatteryState.Discharging => 2,
        BatteryState.NotCharging => 3,
        BatteryState.Full => 4,
        _ => -1,
    };

    public ulong GetDiskID() => 0;

    public string GetIDFA() => "";

    /// <summary>The channel that this package was made for, from a file inside it.</summary>
    public string GetChanelID()
    {
        string path = App.Options.PackagedFolder + "/copy_res/ini/tg.id";
        byte[]? id = NativeHelp.IsStreamingAssetsExists(path) ? NativeHelp.LoadStreamingAssetsFile(path) : null;
        return id == null ? "" : Encoding.UTF8.GetString(id);
    }

    public string GetSystemLanguage() => Device.Facts.Language;

    public string GetEngineVersion() => App.EngineVersion;

    public string GetBundleIdentifier() => App.Options.Identifier;

    public string GetAppWorkPath() => App.Options.PersistentFolder;

    public string GetExecutablePath() => App.Options.DataFolder;

    public string GetActiveScenePath() => Scene.Active;

    /// <summary>In millions of bytes, or as a part of the system's memory.</summary>
    public float GetAppUsedMemory(bool isPercent)
    {
        float used = Environment.WorkingSet / 1000000f;     // the managed heap is in it
        return isPercent ? MathF.Round(used / Device.Facts.MemoryMB, 4) : used;
    }

    public string GetCPUInfo()
    {
        try
        {
            return Java.Class("com.vantor.getcpuname.CallMain").Call<string>("GetCPU", AndroidActivity.Current).ToLowerInvariant();
        }
        catch (Exception error)
        {
            m_Logger.Error("RenderQuality GetCPUInfo is error exption = " + error);
            return "";
        }
    }

    /// <summary>The name that the processor is sold under, if the tables know it.</summary>
    public string GetCPUName()
    {
        string info = GetCPUInfo();
        if (info == "")
        {
            m_Logger.Info("GetCPUInfo null");
            return "";
        }

        string[] words = info.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        string code = words.Length > 0 ? words[^1] : info;
        if (code.Contains("mt", StringComparison.Ordinal)) return MarketingName("MTKSoC", code.ToUpperInvariant()) ?? code;
        if (!info.Contains("qualcomm", StringComparison.Ordinal)) return code;

        if (code == "pro" && words.Length > 1) code = words[^2] + " pro";
        string? name = MarketingName("QualcommSoC", code.ToUpperInvariant().Replace("-", ""));
        return name != null ? "骁龙 " + name : code;
    }

    static string? MarketingName(string table, string code)
    {
        TextAsset? names = PubABManager.Load<TextAsset>(AssetPackage, table, "txt");
        return names != null ? JsonConvert.DeserializeObject<Dictionary<string, string>>(names.Text)!.GetValueOrDefault(code) : null;
    }

    public string GetPlatform() => App.Options.Platform switch
    {
        PlatformKind.Windows => "PC",
        PlatformKind.Editor => "WindowsEditor",
        PlatformKind.IPhone => "IOS",
        PlatformKind.Android => "Android",
        PlatformKind.Switch => "Switch",
        _ => "获取当前平台信息失败",
    };

    public bool IsAndroid() => App.Options.Platform == PlatformKind.Android;

    public bool IsPC() => App.Options.Platform == PlatformKind.Windows;

    public bool IsIOS() => App.Options.Platform == PlatformKind.IPhone;

    public bool IsSwitch() => App.Options.Platform == PlatformKind.Switch;

    /// <param name="iVoiceNum">0 calls, 1 system, 2 ringing, 3 music.</param>
    public int GetVoiceValue(int iVoiceNum)
    {
        Java plugin = Started(AndroidInfo);
        return iVoiceNum switch
        {
            0 => plugin.Call<int>("GetCallVoiceCurrentValue"),
            1 => plugin.Call<int>("GetSystemVoiceCurrentValue"),
            2 => plugin.Call<int>("GetRingVoiceCurrentValue"),
            3 => plugin.Call<int>("GetMusicVoiceCurrentValue"),
            _ => -1,
        };
    }

    public float GetScreenBrightess()
    {
        Java resolver = AndroidActivity.Current.Call<Java>("getContentResolver");
        return Java.Class("android.provider.Settings$System").Call<int>("getInt", resolver, "screen_brightness") / 256f;
    }

    public string SetScreenShot(bool isCanScreenShot) => Started(ScreenShots).Call<string>("SetScreenShot", isCanScreenShot);

    public bool GetScreenShotStatus() => Started(ScreenShots).Call<bool>("GetScreenShotStatus");

    public float GetCPUTemperature()
    {
        float temperature = Java.Class(AndroidInfo).New().Call<float>("getThermalInfo");
        m_Logger.Info("-----CPU----- " + temperature);
        return temperature;
    }

    public float GetRefreshRate() => Java.Class(AndroidInfo).New().Call<float>("GetRefreshRate", AndroidActivity.Current);

    public string GetSupportedModes() => Java.Class(AndroidInfo).New().Call<string>("GetSupportedModes", AndroidActivity.Current);

    public void SetRefreshRate(int mode) => Java.Class(AndroidInfo).New().Call("SetRefreshRate", AndroidActivity.Current, mode);

    public string NewGetInstallerChannel()
    {
        string channel = Java.Class(AndroidInfo).New().Call<string>("NewGetInstallerChannel");
        m_Logger.Info("渠道编号：" + channel);
        return channel;
    }

    public List<string> GetConnectedBluetoothName()
    {
        string[]? names = Java.Class(AndroidInfo).New().Call<string[]?>("GetBluetoothName");
        return names == null ? [] : [.. names.Where(name => !string.IsNullOrEmpty(name))];
    }

    static Java Started(string plugin)
    {
        Java started = Java.Class(plugin).New();
        started.Call("Init", AndroidActivity.Current);
        return started;
    }
}
