using Engine;

namespace VTPublic;

/// <summary>The game server's clock, told by its distance from the device's own.</summary>
public static class SyncTime
{
    static long m_ServerTime;
    static long m_ClientTime;

    /// <param name="time">The server's Unix time in seconds.</param>
    public static void Sync(long time)
    {
        m_ServerTime = time;
        m_ClientTime = Clock.Wall.GetUtcNow().ToUnixTimeSeconds();
    }

    public static long GetServerTime() => Clock.Wall.GetUtcNow().ToUnixTimeSeconds() + m_ServerTime - m_ClientTime;

    /// <summary>Unix seconds of a local date.</summary>
    public static long DateTimeToStamp(DateTime now)
    {
        var local = DateTime.SpecifyKind(now, DateTimeKind.Unspecified);
        return (local - Clock.Wall.LocalTimeZone.GetUtcOffset(local) - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
    }

    /// <summary>The local date of a Unix time in seconds.</summary>
    public static DateTime StampToDateTime(long timeStamp) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timeStamp), Clock.Wall.LocalTimeZone).DateTime;
}
