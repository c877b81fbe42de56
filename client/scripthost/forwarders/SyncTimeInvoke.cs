namespace VTPublic;

/// <summary>The module's clock of the game server.</summary>
public static class SyncTimeInvoke
{
    const string HotFixClass = "VTHFPublic.SyncTimeInvoke";

    /// <param name="time">Unix seconds.</param>
    public static void Sync(long time) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "Sync", [time]);

    public static long GetServerTime() => PubScriptHostManager.InvokeStaticMethod<long>(HotFixClass, "GetServerTime", []);

    public static DateTime StampToDateTime(long timeStamp) => PubScriptHostManager.InvokeStaticMethod<DateTime>(HotFixClass, "StampToDateTime", [timeStamp]);

    public static long DateTimeToStamp(DateTime now) => PubScriptHostManager.InvokeStaticMethod<long>(HotFixClass, "DateTimeToStamp", [now]);
}
