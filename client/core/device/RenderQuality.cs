using System.Globalization;
using System.Text.RegularExpressions;
using Client;
using Engine;

namespace VTPublic;

/// <summary>How capable the device is, from tables of devices, chips and memory sizes; higher levels are better.</summary>
public static class RenderQuality
{
    public static int MaxQualityLevel = 3;
    public static string packageName = "com.vantor.renderquality";

    // Each table line: the level, then what it is for; a line that was cut short does not count.
    const int FullLine = 4;

    public static int GetQuality()
    {
        int level = GetAndroidQuality();
        PubABManager.UnloadAB(packageName);
        return level;
    }

    public static int GetAndroidQuality()
    {
        int level = GetQualityLevelFromDeviceName();
        if (level > 0) return level;

        level = GetQualityLevelFromSoc();
        return level != 0 ? level : GetQualityLevelFromMemory();
    }

    public static int GetIOSQuality()
    {
        int level = GetQualityLevelFromDeviceName();
        return level > 0 ? level : MaxQualityLevel;
    }

    public static int GetQualityLevelFromDeviceName()
    {
        string name = SimplifyString(Device.Facts.Model);
        return FindLevel("Device.txt", "RenderQuality GetQualityLevelFromDeviceName is: ", columns =>
        {
            string brand = SimplifyString(columns[1]);
            return SimplifyString(columns[2]).Split('|').Any(model => name == model || name == brand + model);
        });
    }

    public static int GetQualityLevelFromSoc()
    {
        string cpu = GetCPUInfo(), gpu = SimplifyString(Device.Facts.Graphics);
        return FindLevel("Soc.txt", "RenderQuality GetQualityLevelFromSoc is: ", columns => Fits(columns[1], cpu) || Fits(columns[2], gpu));
    }

    /// <summary>Patterns are regular expressions in which a blank stands for anything.</summary>
    static bool Fits(string pattern, string text) => pattern != "" && Regex.IsMatch(text, pattern.ToLowerInvariant().Replace(" ", "(.*)"), RegexOptions.IgnoreCase);

    static int FindLevel(string table, string message, Func<string[], bool> isMeant)
    {
        foreach (string line in PubABManager.LoadTxtAllLines(packageName, table).Skip(1))
        {
            string[] columns = line.Split('\t');
            if (columns.Length < FullLine || !isMeant(columns)) continue;

            EngineLog.Log(message + columns[0]);
            return int.Parse(columns[0], CultureInfo.InvariantCulture);
        }
        return 0;
    }

    public static int GetQualityLevelFromMemory()
    {
        string[] lines = PubABManager.LoadTxtAllLines(packageName, "Memory.txt");
        if (lines.Length <= 1) return 1;

        foreach (string line in lines) EngineLog.Log("read lin == " + line);

        string[] levels = lines[0].Split('\t'), thresholds = lines[1].Split('\t');
        float memory = Device.Facts.MemoryMB / 1000f;
        for (int i = 0; i < levels.Length; i++)
        {
            EngineLog.Log($"level = {levels[i]}  memory = {thresholds[i]}");
            if (memory > float.Parse(thresholds[i], CultureInfo.InvariantCulture)) continue;

            EngineLog.Log("RenderQuality CheckMemoryLevel is: " + levels[i]);
            return int.Parse(levels[i], CultureInfo.InvariantCulture);
        }
        return 1;
    }

    /// <summary>How far the picture must stay away from the notch of this device.</summary>
    public static float GetNotchOffset(bool bCareDefaultOpen)
    {
        string name = SimplifyString(Device.Facts.Model);
        string[] lines = PubABManager.LoadTxtAllLines(packageName, "Notch.txt");
        if (lines.Length <= 1) return 0;

        string[]? device = lines.Select(line => line.Split('\t')).FirstOrDefault(columns => name.Contains(SimplifyString(columns[0]), StringComparison.Ordinal));
        if (device == null || device.Length < 3) return 0;

        bool open = !bCareDefaultOpen || int.Parse(device[2], CultureInfo.InvariantCulture) > 0;
        return open ? float.Parse(device[1], CultureInfo.InvariantCulture) : 0;
    }

    public static string GetCPUInfo()
    {
        try
        {
            return Java.Class("com.vantor.getcpuname.CallMain").Call<string>("GetCPU", AndroidActivity.Current).ToLowerInvariant();
        }
        catch (Exception error)
        {
            EngineLog.LogError("RenderQuality GetCPUInfo is error exption = " + error);
            return "";
        }
    }

    public static string SimplifyString(string strIn) => string.IsNullOrEmpty(strIn) ? strIn : strIn.ToLowerInvariant().Replace(" ", "");
}
