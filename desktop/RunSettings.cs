using Client;
using Engine;
using Newtonsoft.Json.Linq;
using StandIns;

namespace Desktop;

/// <summary>The settings files of a run: what the client shall use, and the device that it shall see. Later files win.</summary>
sealed class RunSettings
{
    readonly JObject _file = [];

    internal RunSettings(IEnumerable<string> paths)
    {
        foreach (string path in paths) _file.Merge(JObject.Parse(File.ReadAllText(path)));
        BuildSettings.Add(_file);
        if (_file["hosts"] is { } hosts) HttpClient.DefaultProxy = new LocalHosts(hosts.ToObject<Dictionary<string, Uri>>()!, HttpClient.DefaultProxy);
        LogPacking.Key = BuildSettings.Text("keys.logFile");
        Phone.SwitchOn(BuildSettings.Text("addresses.carrier"));
    }

    internal PlatformKind Platform => CommandLine.ToPlatform((string?)_file["platform"] ?? "Windows");

    /// <summary>A phone's facts or those of this PC, with the file's own over them.</summary>
    internal DeviceFacts FactsOf(PlatformKind platform) =>
        new SettingsFacts(_file["device"] as JObject ?? [], platform switch
        {
            PlatformKind.Android => new PhoneFacts(),
            PlatformKind.IPhone => new IPhoneFacts(),
            _ => new DeviceFacts(),
        });
}
