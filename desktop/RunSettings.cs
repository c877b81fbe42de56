using Client;
using Engine;
using Newtonsoft.Json.Linq;
using StandIns;

namespace Desktop;

/// <summary>The settings file of a run: what the client shall use, and the device that it shall see.</summary>
sealed class RunSettings
{
    readonly JObject _file = [];

    internal RunSettings(string path)
    {
        if (path != "")
        {
            BuildSettings.Load(path);
            _file = JObject.Parse(File.ReadAllText(path));
        }
        LogPacking.Key = BuildSettings.Text("keys.logFile");
    }

    internal PlatformKind Platform => CommandLine.ToPlatform((string?)_file["platform"] ?? "Windows");

    /// <summary>A phone's facts or those of this PC, with the file's own over them.</summary>
    internal DeviceFacts FactsOf(PlatformKind platform) =>
        new SettingsFacts(_file["device"] as JObject ?? [], platform == PlatformKind.Android ? new PhoneFacts() : new DeviceFacts());
}
