using Engine;
using VTPublic;

namespace Utility;

public enum DeviceLevel { None = 0, Low = 1, Mid = 2, High = 3 }

/// <summary>How much the device can show. Effects and the logic's quality settings follow it.</summary>
public static class DeviceLevelTool
{
    /// <summary>None until somebody asks; set to None, it is found out again.</summary>
    public static DeviceLevel curDeviceLevel;

    public static DeviceLevel GetDeviceLevel()
    {
        if (curDeviceLevel == DeviceLevel.None) curDeviceLevel = FindLevel();
        return curDeviceLevel;
    }

    public static void SetDeviceLevel(DeviceLevel level) => curDeviceLevel = level;

    public static void ForceSetDeviceLevel(DeviceLevel level) => curDeviceLevel = level;

    static DeviceLevel FindLevel()
    {
        DeviceFacts device = Device.Facts;
        if (!device.Processor.Contains("ARM", StringComparison.OrdinalIgnoreCase)) return DeviceLevel.High;    // a PC

        int listed = RenderQuality.GetQuality();
        return listed is >= 1 and <= 3 ? (DeviceLevel)listed : LevelByHardware(device.ProcessorCount, device.ProcessorMHz, device.MemoryMB);
    }

    static DeviceLevel LevelByHardware(int processors, int mhz, int memoryMB)
    {
        if (processors <= 2 || memoryMB < 4096 || mhz < 1536) return DeviceLevel.Low;
        return mhz >= 2560 && memoryMB >= 6144 ? DeviceLevel.High : DeviceLevel.Mid;
    }
}
