namespace VTPublic;

/// <summary>The module's clock of the game server.</summary>
public static class SyncTimeInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.SyncTimeInvoke");

    /// <param name="time">Unix seconds.</param>
    public static void Sync(long time) => HotFixClass.Tell([time]);

    public static long GetServerTime() => HotFixClass.Ask<long>([]);
    public static DateTime StampToDateTime(long timeStamp) => HotFixClass.Ask<DateTime>([timeStamp]);
    public static long DateTimeToStamp(DateTime now) => HotFixClass.Ask<long>([now]);
}
