/*
 * Restores the stored quality and volume at Init and adds three rows to the general page, each
 * with a getter and a setter. Quality is stored as soon as it is chosen; volume is heard at once
 * but stored only when SettingsDialog is disabled.
 */
using Q7B3.UI;
using Utility;
using VTPublic.Audio;

namespace Q7B3;

/// <summary>Language, picture quality and volume. The device keeps them.</summary>
public class GeneralSettings : Feature
{
    const string QualityKey = "B3Quality", VolumeKey = "B3Volume";
    /// <summary>
    /// Same order as the captions in Init, since the row knows only places: place 1 sets
    /// "TraditionalChinese".
    /// </summary>
    static readonly string[] Languages = ["SimplifiedChinese", "TraditionalChinese"];

    static GameSettingIni Stored => GameSettingIni.Instance;

    public override void Init()
    {
        // A stored number outside Low to High is ignored, and the present level stays.
        if (Stored.GetInt(QualityKey) is >= (int)DeviceLevel.Low and <= (int)DeviceLevel.High) DeviceLevelTool.SetDeviceLevel((DeviceLevel)Stored.GetInt(QualityKey));
        // An empty entry gives 100, while a stored 0 stays 0; 130 would be cut to 100.
        _storedVolume = Stored.GetString(VolumeKey) == "" ? 100 : Math.Clamp(Stored.GetInt(VolumeKey), 0, 100);
        SetVolume(_storedVolume);

        Settings.Add(SettingsPage.General, new ChoiceSetting("Settings_Language", ["简体中文", "繁體中文"],
            () => Array.IndexOf(Languages, LanguageManager.Instance.GetLanguage()), SetLanguage));
        Settings.Add(SettingsPage.General, new ChoiceSetting("Settings_Quality", ["Settings_Low", "Settings_Mid", "Settings_High"],
            () => (int)DeviceLevelTool.GetDeviceLevel() - (int)DeviceLevel.Low, SetQuality));
        Settings.Add(SettingsPage.General, new SlideSetting("Settings_Volume", () => _volume, SetVolume));
    }

    static void SetLanguage(int place)
    {
        LanguageManager.Instance.SetGameAllLanguage(Languages[place]);
        // The rows look their texts up again in the new language.
        Settings.Refresh();
    }

    static void SetQuality(int place)
    {
        int level = (int)DeviceLevel.Low + place;
        DeviceLevelTool.SetDeviceLevel((DeviceLevel)level);
        Stored.SetInt(QualityKey, level);
    }

    static int _volume, _storedVolume;

    static void SetVolume(int percent)
    {
        _volume = percent;
        // 50 percent gives 2500 / 10000 = 0.25. The float divisor keeps the fraction.
        SoundBankManager.Instance.SetVolume(0, percent * percent / 10_000f);       // so that the ear hears even steps
    }

    /// <summary>When the settings close, not with each move of the slider: it writes a file.</summary>
    internal static void StoreVolume()
    {
        // The assignment inside the call brings both fields level, so closing again without a
        // change writes nothing.
        if (_volume != _storedVolume) Stored.SetInt(VolumeKey, _storedVolume = _volume);
    }
}
