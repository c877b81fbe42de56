using Engine;

namespace StandIns;

/// <param name="Repeat">The plugin's number for the time between two; 0 for none.</param>
public sealed record ScheduledNotification(int Tag, DateTimeOffset Due, int Repeat, string Title, string Text, bool Sound);

/// <summary>
/// com.vantor.localnotification.VTNotificationManager. The phone keeps the schedule and shows what is due, whatever the game does,
/// so it needs no word of the game's comings and goings.
/// </summary>
public static class LocalNotifications
{
    public static void Init() { }

    public static void SetMainEngineActivityName(string name) { }

    public static void onResume() { }

    public static void onPause() { }

    public static void onDestroy() { }

    /// <param name="soundPath">This phone has one sound only.</param>
    public static void addLocalNotification(int seconds, int repeatType, string title, string message, bool useSound, string? soundPath, int tag) =>
        Replace(tag, new ScheduledNotification(tag, Clock.Wall.GetUtcNow().AddSeconds(seconds), repeatType, title, message, useSound));

    public static void removeLocalNotification(int tag) => Replace(tag, null);

    public static void removeAllLocalNotifications() => PhoneState.Change(state => state.Scheduled = []);

    public static string loadAllSavedTags() => string.Join('_', PhoneState.Current.Scheduled.Select(each => each.Tag).Order());

    static void Replace(int tag, ScheduledNotification? by) => PhoneState.Change(state =>
        state.Scheduled = [.. state.Scheduled.Where(each => each.Tag != tag).Append(by).OfType<ScheduledNotification>().OrderBy(each => each.Due)]);

    /// <summary>One at a time, as there is room for one banner.</summary>
    internal static void ShowDue()
    {
        if (PhoneState.Current.Scheduled is not [var next, ..] || Banner.IsShown) return;

        DateTimeOffset now = Clock.Wall.GetUtcNow();
        if (next.Due > now) return;

        if (PhoneState.Current.Notifications) Banner.Show($"{App.Options.Title} · {next.Title}", next.Text, sound: next.Sound);
        DateTimeOffset? again = next.Due;
        while (again <= now) again = Later(again.Value, next.Repeat);
        Replace(next.Tag, again is { } due ? next with { Due = due } : null);
    }

    static DateTimeOffset? Later(DateTimeOffset time, int repeat) => repeat switch
    {
        128 => time.AddSeconds(1),
        64 => time.AddMinutes(1),
        32 => time.AddHours(1),
        16 => time.AddDays(1),
        256 or 512 => time.AddDays(7),
        8 or 1024 => time.AddMonths(1),
        2048 => time.AddMonths(3),
        4 => time.AddYears(1),
        _ => null,
    };
}
