/*
 * Turns the loosely typed map of an announcement into an object with typed fields. Parse reads
 * nine keys and gives null when one is missing or of another type, and the time methods convert
 * the stored seconds.
 */
using Engine;

namespace VTPublic.Notice;

/// <summary>One announcement.</summary>
public class NoticeModel
{
    public int MailID;
    public bool IsRead;
    public int Level;
    public List<int> ServerIds = [];
    public int Platform;
    public string ImageUrl = "", Summary = "", Content = "", Title = "";

    /// <summary>Unix seconds; 0 or less is no bound.</summary>
    public long StartTime, EndTime;

    /// <returns>Null if the map is no announcement.</returns>
    public static NoticeModel? Parse(Dictionary<string, object> data)
    {
        try
        {
            // Unboxing needs the exact type: a start time boxed as int fails the cast to long,
            // though its value would fit. A null number fails as well, while a null text or list
            // is accepted.
            return new NoticeModel
            {
                Level = (int)data["level"],
                ServerIds = (List<int>)data["serverIds"],
                Platform = (int)data["platform"],
                ImageUrl = (string)data["imgurl"],
                Summary = (string)data["summary"],
                Content = (string)data["content"],
                Title = (string)data["title"],
                StartTime = (long)data["startTime"],
                EndTime = (long)data["endTime"],
            };
        }
        catch (Exception error) when (error is KeyNotFoundException or InvalidCastException or NullReferenceException)
        {
            EngineLog.LogError("解析NoticeModel失败");
            EngineLog.LogError(error.StackTrace);
            return null;
        }
    }

    /// <summary>
    /// A bound of 0 converts to the Unix epoch, so test the field before using the date.
    /// </summary>
    public DateTime GetStartTime() => GetDateTime(StartTime);
    public DateTime GetEndTime() => GetDateTime(EndTime);

    /// <summary>In local time.</summary>
    public static DateTime GetDateTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds).ToLocalTime();
}
