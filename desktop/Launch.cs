/*
 * Leads from the arguments to a started engine, in an order that matters: settings, data folder,
 * its lock, the phone's package, the engine, then the scene and the LastFrame component. Start
 * returns null when Program may run the engine. Otherwise it returns an exit code: 0 after
 * printing a log, 1 when the game is refused, 2 for unusable arguments or settings. Fail is for
 * errors that come up once the engine runs.
 */
using System.Security.Cryptography;
using Desktop.Samples;
using Engine;
using Newtonsoft.Json;
using StandIns;

namespace Desktop;

/// <summary>The way from a command line to an engine that runs.</summary>
static class Launch
{
    /// <returns>The program's exit code if there is nothing to run, else null.</returns>
    internal static int? Start(string[] args)
    {
        CommandLine given;
        PlatformKind platform;
        try
        {
            given = CommandLine.Read(args);
            // This has to come before the log is read, because the constructor sets the key that
            // LogPacking uses.
            var settings = new RunSettings(given.Settings);
            if (given.ReadLog != "")
            {
                Console.Out.Write(LogPacking.Read(given.ReadLog));
                return 0;
            }
            // The command line wins over the settings file, and without either it is Windows.
            platform = given.Platform ?? settings.Platform;
            Device.Facts = settings.FactsOf(platform);
            // The folder must exist before TryTake puts its lock file there.
            Directory.CreateDirectory(given.Data);
        }
        catch (Exception error) when (error is FormatException or JsonException or IOException or UnauthorizedAccessException or CryptographicException)
        {
            Console.Error.WriteLine(error.Message);
            Console.Error.WriteLine(CommandLine.Usage);
            return 2;
        }

        // DataFolder is the parent of the packaged folder, so /opt/game/packaged gives /opt/game.
        // For Android, Install below replaces both. FirstScene stays empty when a sample scene is
        // asked for, which is opened after the start.
        var options = new AppOptions
        {
            Title = "羽毛球",
            Identifier = "com.vantor.badminton",
            Version = "1.0.0",
            Platform = platform,
            PackagedFolder = given.Package,
            PersistentFolder = given.Data,
            DataFolder = Path.GetDirectoryName(given.Package)!,
            Video = given.Offscreen ? Video.Offscreen : Video.Window,
            FirstScene = given.Scene == "" ? "Boot" : "",
        };
        if (!given.Offscreen && !HasDisplay())
        {
            Console.WriteLine("There is no display, so the picture is drawn offscreen.");
            // The change goes into the options, where Refuse looks, so it won't try to show a
            // message box without a display.
            options.Video = Video.Offscreen;
        }
        // The lock is taken before Install writes into the folder, so two games can't write the
        // same package at once.
        if (!DataFolder.TryTake(given.Data)) return Refuse(options, $"Another game is using the folder {given.Data}; start this one with --data DIR to give it another.");
        try
        {
            // Install changes the folders in the options, so it has to run before App.Start gets
            // them.
            if (platform == PlatformKind.Android) PhonePackage.Install(options);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Refuse(options, $"The phone can't take the game's package: {error.Message}");
        }

        Provided.Register();
        App.Start(options);
        if (given.Scene != "") SampleScene.Open(given.Scene);
        // KeepOverLoads is set so that the object outlasts a change of scene; the frame limit and
        // the screenshot at the end depend on it.
        var last = new SceneObject("LastFrame") { KeepOverLoads = true }.AddComponent<LastFrame>();
        (last.Frames, last.Screenshot) = (given.Frames, given.Screenshot);
        return null;
    }

    /// <summary>
    /// The reason always goes to the console, and to a message box only when a window is in use.
    /// </summary>
    static int Refuse(AppOptions options, string reason)
    {
        Console.Error.WriteLine(reason);
        if (options.Video == Video.Window) Device.ShowMessage(options.Title, reason, ["OK"], _ => { });
        return 1;
    }

    /// <summary>Ends the program with an exit code that says so.</summary>
    internal static void Fail(string reason)
    {
        Console.Error.WriteLine(reason);
        // Program returns Environment.ExitCode after App.Run, so the code still counts when
        // LastFrame calls this while the engine is quitting.
        Environment.ExitCode = 1;
        App.Quit();
    }

    /// <summary>
    /// Systems other than Linux count as having a display. On Linux one non-empty variable is
    /// enough, such as DISPLAY=":0"; one that is set but empty counts as missing.
    /// </summary>
    static bool HasDisplay() => !OperatingSystem.IsLinux()
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")) || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));
}
