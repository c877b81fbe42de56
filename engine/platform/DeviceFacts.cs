using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SDL;
using Silk.NET.OpenGL;

namespace Engine;

public enum Reachability { None, Carrier, Local }

public enum BatteryState { Unknown, Charging, Discharging, NotCharging, Full }

/// <summary>What is true of this PC. A phone profile or a test overrides what it wants to differ.</summary>
public class DeviceFacts
{
    public virtual string Model => ReadLine("/sys/class/dmi/id/product_name") ?? "PC";

    public virtual string Brand => ReadLine("/sys/class/dmi/id/sys_vendor") ?? "PC";

    /// <summary>Of the first network interface that has a real one, in upper-case hex; else empty.</summary>
    public virtual string HardwareAddress =>
        NetworkInterface.GetAllNetworkInterfaces().Select(network => network.GetPhysicalAddress().ToString()).FirstOrDefault(address => address.Trim('0') != "", "");

    public virtual string Locale => CultureInfo.InstalledUICulture.Name;

    public virtual string Name => Environment.MachineName;

    /// <summary>The same on each start, and of no use to find out the system's own id.</summary>
    public virtual string UniqueId => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes("badminton" + (ReadLine("/etc/machine-id") ?? Name))));

    public virtual string System => RuntimeInformation.OSDescription;

    /// <summary>The system's language in English, the Chinese ones with their script: "Korean", "ChineseSimplified".</summary>
    public virtual string Language
    {
        get
        {
            CultureInfo culture = CultureInfo.InstalledUICulture;
            if (culture.TwoLetterISOLanguageName == "zh") return culture.Name is "zh-TW" or "zh-HK" or "zh-MO" || culture.Name.Contains("Hant") ? "ChineseTraditional" : "ChineseSimplified";

            while (!culture.IsNeutralCulture && culture.Name != "") culture = culture.Parent;
            return culture.Name == "" ? "Unknown" : culture.EnglishName;
        }
    }

    public virtual string Processor => ReadValue("/proc/cpuinfo", "model name") ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>The name that the graphics driver gives, "None" without one.</summary>
    public virtual string Graphics => Window.Draws ? Gpu.Gl.GetStringS(StringName.Renderer) : "None";

    public virtual int ProcessorCount => Environment.ProcessorCount;

    public virtual int ProcessorMHz => float.TryParse(ReadValue("/proc/cpuinfo", "cpu MHz"), CultureInfo.InvariantCulture, out float mhz) ? (int)mhz : 0;

    public virtual int MemoryMB => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>From 0 to 1; -1 without a battery.</summary>
    public virtual float BatteryLevel => ReadBattery().Percent is >= 0 and int percent ? percent / 100f : -1;

    public virtual BatteryState BatteryState => ReadBattery().State switch
    {
        SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryState.Discharging,
        SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryState.Charging,
        SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryState.Full,
        _ => BatteryState.Unknown,
    };

    /// <summary>Cheap enough for every frame.</summary>
    public virtual Reachability Reachability => NetworkWatch.Current;

    /// <summary>What a notch and rounded corners cover of the screen, in pixels: left, bottom, right, top.</summary>
    public virtual Vector4 Covered => Vector4.zero;

    static unsafe (SDL_PowerState State, int Percent) ReadBattery()
    {
        int percent;
        SDL_PowerState state = SDL3.SDL_GetPowerInfo(null, &percent);
        return (state, percent);
    }

    static string? ReadLine(string file) => File.Exists(file) ? File.ReadLines(file).FirstOrDefault(line => line != "") : null;

    static string? ReadValue(string file, string key) =>
        File.Exists(file) ? File.ReadLines(file).FirstOrDefault(line => line.StartsWith(key, StringComparison.Ordinal))?.Split(':', 2)[^1].Trim() : null;
}
