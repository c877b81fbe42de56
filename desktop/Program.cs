using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Client;
using Desktop;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using StandIns;

CommandLine given;
PlatformKind platform;
try
{
    given = CommandLine.Read(args);
    JObject settings = [];
    if (given.Settings != "")
    {
        BuildSettings.Load(given.Settings);
        settings = JObject.Parse(File.ReadAllText(given.Settings));
    }
    LogPacking.Key = BuildSettings.Text("keys.logFile");
    if (given.ReadLog != "")
    {
        Console.Out.Write(LogPacking.Read(given.ReadLog));
        return 0;
    }
    platform = given.Platform ?? CommandLine.ToPlatform((string?)settings["platform"] ?? "Windows");
    Device.Facts = new SettingsFacts(settings["device"] as JObject ?? [], platform == PlatformKind.Android ? new PhoneFacts() : new DeviceFacts());
}
catch (Exception error) when (error is FormatException or JsonException or IOException or CryptographicException)
{
    Console.Error.WriteLine(error.Message);
    Console.Error.WriteLine(CommandLine.Usage);
    return 2;
}

var options = new AppOptions
{
    Title = "羽毛球",
    Identifier = "com.vantor.badminton",
    Version = "1.0.0",
    Platform = platform,
    PackagedFolder = given.Package,
    DataFolder = Path.GetDirectoryName(given.Package) ?? "",
    PersistentFolder = given.Data,
    FirstScene = given.Scene,
    Video = given.Offscreen ? Video.Offscreen : Video.Window,
};
if (options.Video == Video.Window && !HasDisplay())
{
    Console.WriteLine("There is no display, so the picture is drawn offscreen.");
    options.Video = Video.Offscreen;
}
if (platform == PlatformKind.Android)
{
    options.DataFolder = Path.Combine(given.Data, "base.apk");
    PhonePackage.Build(given.Package, options.DataFolder);
    options.PackagedFolder = $"jar:file://{options.DataFolder}!/assets";
}

Provided.Register();
App.Start(options);
var last = new SceneObject("LastFrame") { KeepOverLoads = true }.AddComponent<LastFrame>();
(last.Frames, last.Screenshot) = (given.Frames, given.Screenshot);
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
return App.Run();

// As if the window were closed, so that settings are stored.
static void Quit(PosixSignalContext signal)
{
    signal.Cancel = true;
    App.Quit();
}

static bool HasDisplay() => !OperatingSystem.IsLinux()
    || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")) || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));
