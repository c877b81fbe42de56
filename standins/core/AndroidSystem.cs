using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace StandIns;

/// <summary>android.provider.Settings$System</summary>
public static class SystemSettings
{
    /// <summary>A PC's screen has no brightness that a program could ask for: it counts as full.</summary>
    public static int getInt(ContentResolver resolver, string name) => name == "screen_brightness" ? 255 : throw new ArgumentException("There is no setting " + name);
}

/// <summary>android.os.Build$VERSION</summary>
public static partial class BuildVersion
{
    const int Newest = 35;

    [GeneratedRegex(@"API-(\d+)")]
    static partial Regex Level { get; }

    /// <summary>What the system's description says, as in "Android OS 10 / API-29 (...)".</summary>
    public static int SDK_INT => Level.Match(Device.Facts.System) is { Success: true } match ? int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture) : Newest;
}
