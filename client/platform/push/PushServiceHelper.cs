/*
 * Splits the plugin's message texts and converts between DateTime and seconds.
 */
using Engine;
using VTPublic.GamePlatform;

namespace VTPublic.PushService;

public static class PushServiceHelper
{
    /// <summary>
    /// "a_+_b" gives "a" and "b". PushService accepts exactly four pieces, so a title that contains
    /// the separator makes the message unreadable.
    /// </summary>
    public static string[] AnalysisMessage(string message) => message.Split("_+_");

    /// <summary>Whole seconds from now.</summary>
    public static int GetOffsetSecond(DateTime dateTime) =>
        (int)Math.Clamp((dateTime.ToUniversalTime() - Clock.Wall.GetUtcNow().UtcDateTime).TotalSeconds, int.MinValue, int.MaxValue);

    /// <summary>Unix seconds as local time.</summary>
    public static DateTime GetDateTime(long stamp) => PlatformUtil.TimeFromGreenwich(stamp);

    /// <summary>
    /// Drops fractions of a second; times before 1970 come out negative.
    /// </summary>
    public static long GetStamp(DateTime dateTime) => (long)(dateTime.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;
}
