/*
 * Lets module code written for iOS notifications compile and run here without doing anything.
 * Methods with a result give a fixed neutral answer, and the others have empty bodies. Nothing is
 * remembered between calls, so a scheduled notification does not show up in the counts afterwards.
 */
namespace VTHFPublic.PushServiceHF;

// The other platform's notifications. One module serves both platforms, so it finds these here too, without effect.

public static class PushServiceIOSWrap
{
    /// <summary>
    /// Stays 0 after ScheduleLocalNotification too, so a loop up to this count does not run.
    /// </summary>
    public static int localNotificationCount => 0;
    public static int scheduledLocalNotificationsLength => 0;

    public static bool IsNotificationEnable() => false;
    /// <summary>
    /// Null and not an empty array, so a caller has to test for it before reading the length.
    /// </summary>
    public static byte[]? GetToken() => null;
    /// <summary>
    /// Makes a fresh object for any index, even though the count is 0; it does not throw or give
    /// null.
    /// </summary>
    public static LocalNotificationWrap GetScheduledLocalNotifications(int i) => new();

    public static void setNotification() { }
    public static void setNotificationByDialog(string title, string message, string cancel, string go) { }
    public static void RegisterForNotifications(bool bUsedSound, bool bRemote) { }
    public static void ClearLocalNotifications() { }
    public static void CancelAllLocalNotifications() { }
    public static void ScheduleLocalNotification(LocalNotificationWrap notification) { }
    public static void PresentLocalNotificationNow(LocalNotificationWrap notification) { }
    public static void CancelLocalNotification(LocalNotificationWrap notification) { }
}

/// <summary>
/// Takes the settings of a notification and keeps none of them, so callers can fill it in the same
/// steps on both platforms.
/// </summary>
public class LocalNotificationWrap
{
    /// <summary>
    /// Empty, so a caller that tests the text for an error finds none.
    /// </summary>
    public string GetErrorMessage() => "";

    public void SetLocalNotification(object? notification) { }
    public void SetFireDate(DateTime date) { }
    public void SetAlertTitle(string title) { }
    public void SetAlertBody(string body) { }
    public void SetApplicationIconBadgeNumber(int number) { }
    public void SetAlertAction(string action) { }
    public void SetHasAction(bool hasAction) { }
    public void SetSoundName(string name) { }
    public void SetRepeatCalendar(CalendarUnitWrap unit) { }
    public void SetRepeatInterval(CalendarIdentifierWrap calendar) { }
}

/// <summary>
/// The values count from 0 in the order written, so a name put in between shifts the numbers of
/// those after it.
/// </summary>
public enum CalendarIdentifierWrap
{
    GregorianCalendar, BuddhistCalendar, ChineseCalendar, HebrewCalendar, IslamicCalendar, IslamicCivilCalendar,
    JapaneseCalendar, RepublicOfChinaCalendar, PersianCalendar, IndianCalendar, ISO8601Calendar,
}
