/*
 * Answers each device fact from the settings where they have an entry, and else from the facts
 * chosen for the platform. The id and the hardware address fall back to PhoneState instead.
 * Nothing is kept, so each reading looks the entry up again.
 */
using Engine;
using Newtonsoft.Json.Linq;
using StandIns;

namespace Desktop;

/// <summary>Device facts out of the settings file; those that it leaves out are the device's own, and each data folder is a device.</summary>
sealed class SettingsFacts(JObject given, DeviceFacts device) : DeviceFacts
{
    public override string Model => Find("model", device.Model);
    public override string Name => Find("name", device.Name);
    public override string UniqueId => (string?)given["uniqueId"] ?? PhoneState.Current.Id;
    /// <summary>
    /// Without an entry, "02" is followed by the id's last ten characters in capitals: an id ending
    /// in 0a1b2c3d4e gives 020A1B2C3D4E. An id shorter than ten would throw.
    /// </summary>
    public override string HardwareAddress => (string?)given["hardwareAddress"] ?? "02" + PhoneState.Current.Id[^10..].ToUpperInvariant();
    public override string Brand => Find("brand", device.Brand);
    public override string Locale => Find("locale", device.Locale);
    public override string System => Find("system", device.System);
    public override string Language => Find("language", device.Language);
    public override string Processor => Find("processor", device.Processor);
    public override string Graphics => Find("graphics", device.Graphics);
    public override int ProcessorCount => Find("processorCount", device.ProcessorCount);
    public override int ProcessorMHz => Find("processorMHz", device.ProcessorMHz);
    public override int MemoryMB => Find("memoryMB", device.MemoryMB);
    public override float BatteryLevel => Find("batteryLevel", device.BatteryLevel);
    public override BatteryState BatteryState => Find("batteryState", device.BatteryState);
    public override Reachability Reachability => Find("reachability", device.Reachability);

    /// <summary>
    /// The fallback is an argument, so the device is asked even when the entry wins.
    /// </summary>
    T Find<T>(string name, T otherwise) => given[name] is { } value ? value.ToObject<T>()! : otherwise;
}
