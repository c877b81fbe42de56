using VTPublic;

namespace VTHFPublic;

/// <summary>Gets the game server's time from its notice. Times are Unix seconds.</summary>
public static class SyncTimeInvoke
{
    public static void Sync(long time) => SyncTime.Sync(time);
    public static long GetServerTime() => SyncTime.GetServerTime();
    public static DateTime StampToDateTime(long timeStamp) => SyncTime.StampToDateTime(timeStamp);
    public static long DateTimeToStamp(DateTime now) => SyncTime.DateTimeToStamp(now);
}
