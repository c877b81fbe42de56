using System.Globalization;

namespace StandIns;

/// <summary>com.vantor.androidinfo.MainActivity: sound, heat and screen. Where a PC has no such thing it answers what changes nothing.</summary>
public sealed class AndroidInfo
{
    const int FullVolume = 15;
    const string FirstSensor = "/sys/class/thermal/thermal_zone0/temp";

    static float _refreshRate = 60;

    public static void Init(Activity activity) { }

    public static int GetCallVoiceCurrentValue() => FullVolume;

    public static int GetSystemVoiceCurrentValue() => FullVolume;

    public static int GetRingVoiceCurrentValue() => FullVolume;

    public static int GetMusicVoiceCurrentValue() => FullVolume;

    /// <summary>Degrees Celsius; 0 without a sensor.</summary>
    public static float getThermalInfo() => File.Exists(FirstSensor) ? int.Parse(File.ReadAllText(FirstSensor), CultureInfo.InvariantCulture) / 1000f : 0;

    public static float GetRefreshRate(Activity activity) => _refreshRate;

    public static string GetSupportedModes(Activity activity) => "60";

    public static void SetRefreshRate(Activity activity, int mode) => _refreshRate = mode;

    public static string NewGetInstallerChannel() => "";

    public static string[] GetBluetoothName() => [];
}

/// <summary>com.vantor.androidpubcore.ScreenShotActivity: a PC can't forbid pictures of its screen, so only the wish is kept.</summary>
public sealed class ScreenShotActivity
{
    static bool _allowed = true;

    public static void Init(Activity activity) { }

    public string SetScreenShot(bool allowed)
    {
        _allowed = allowed;
        return "";
    }

    public bool GetScreenShotStatus() => _allowed;
}

/// <summary>com.vantor.getcpuname.CallMain</summary>
public static class ProcessorName
{
    public static string GetCPU(Activity activity) => Engine.Device.Facts.Processor;
}
