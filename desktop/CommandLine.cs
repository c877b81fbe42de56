/*
 * Turns the program's arguments into one object, with defaults for what isn't given. Read queues
 * the arguments, and Take removes an option and, where it needs one, its value, until the queue is
 * empty. Values are checked or turned into full paths on the way. The first bad one throws a
 * FormatException, which Launch prints together with Usage.
 */
using System.Globalization;
using Engine;

namespace Desktop;

/// <summary>What the program was started with.</summary>
sealed class CommandLine
{
    internal const string Usage = """
        badminton [options]
          --offscreen            draw without a window
          --frames N             end after N frames
          --screenshot FILE.png  store the last frame
          --package DIR          the packaged files
          --data DIR             where settings, updates and logs are kept
          --settings FILE        addresses, keys, device facts and platform of this run
          --scene NAME           open this sample scene in place of the game
          --platform NAME        Windows, Android or IPhone
          --read-log FILE        print a log file, also a packed or encrypted one, and end
        """;

    internal bool Offscreen { get; private set; }
    /// <summary>
    /// Zero means no limit; ToCount refuses a given 0, so it can only come from the default.
    /// </summary>
    internal int Frames { get; private set; }
    internal string Screenshot { get; private set; } = "";
    /// <summary>
    /// This default isn't checked for existence, unlike a folder given with --package.
    /// </summary>
    internal string Package { get; private set; } = Path.Combine(AppContext.BaseDirectory, "packaged");
    internal string Data { get; private set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "badminton");
    /// <summary>
    /// Repeated --settings options add up in the order given, which matters because later files
    /// win. For the other options that take a value, the last one replaces those before it.
    /// </summary>
    internal List<string> Settings { get; } = [];
    internal string Scene { get; private set; } = "";
    /// <summary>
    /// Null means not given, and the settings file then decides.
    /// </summary>
    internal PlatformKind? Platform { get; private set; }
    internal string ReadLog { get; private set; } = "";

    /// <exception cref="FormatException">An option is unknown or its value can't be used.</exception>
    internal static CommandLine Read(string[] args)
    {
        var read = new CommandLine();
        // With "--frames 10 --offscreen", the first Take removes 10 as well, so the loop goes on
        // with --offscreen.
        var rest = new Queue<string>(args);
        while (rest.TryDequeue(out string? option)) read.Take(option, rest);
        return read;
    }

    void Take(string option, Queue<string> rest)
    {
        // The next argument is the value whatever it looks like, even if it starts with dashes;
        // only an empty queue is an error.
        string Value() => rest.TryDequeue(out string? value) ? value : throw new FormatException($"{option} needs a value");

        switch (option)
        {
            case "--offscreen": Offscreen = true; break;
            case "--frames": Frames = ToCount(Value()); break;
            case "--screenshot": Screenshot = Path.GetFullPath(Value()); break;
            case "--package": Package = ToFolder(Value()); break;
            // The folder needn't exist yet, as Launch creates it.
            case "--data": Data = Path.GetFullPath(Value()); break;
            case "--settings": Settings.Add(Path.GetFullPath(Value())); break;
            case "--scene": Scene = Value(); break;
            case "--platform": Platform = ToPlatform(Value()); break;
            case "--read-log": ReadLog = Path.GetFullPath(Value()); break;
            default: throw new FormatException($"Unknown option {option}");
        }
    }

    static string ToFolder(string path) => Directory.Exists(path) ? Path.GetFullPath(path) : throw new FormatException($"There is no folder {path}");

    /// <summary>
    /// NumberStyles.None allows digits alone: "10" passes, while "+10", " 10", "1,000", "0" and
    /// numbers beyond the range of int are refused.
    /// </summary>
    static int ToCount(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int count) && count > 0 ? count : throw new FormatException($"{text} is no number of frames");

    /// <summary>
    /// The names must match in case too, so "android" is refused. RunSettings reads the platform of
    /// the settings file through this method as well.
    /// </summary>
    internal static PlatformKind ToPlatform(string text) => text switch
    {
        "Android" => PlatformKind.Android,
        "IPhone" => PlatformKind.IPhone,
        "Windows" => PlatformKind.Windows,
        _ => throw new FormatException($"There is no platform {text}"),
    };
}
