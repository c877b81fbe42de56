/*
 * Defines the callbacks, settings and records that the push classes pass among themselves and to
 * the plugins. PushParam goes into binding, and LocalMessage describes a notification that the
 * game schedules itself. Scheduling answers with one int: tags count up from 1 and the ErrorType
 * values are negative, so the sign tells them apart.
 */
using Engine;

namespace VTPublic.PushService;

public delegate void OnBindSuccess(string deviceId);
public delegate void OnPushServerBindSuccess(string token);
public delegate void OnReceiveCustomMessage(Java pushMessage);
public delegate void OnReceiveCommonMessage(string title, string message, long date, bool silent);
public delegate void OnClickCommonMessage(string title, string message, long date, bool silent);

public enum PushServiceState { Off = 0, On = 1 }

/// <summary>What comes in place of a notification's tag.</summary>
public enum ErrorType { TimeError = -1, ServiceOff = -2, NotInit = -3 }

/// <summary>
/// Cast to int on its way to the plugin, so the numbers matter and not just the names.
/// </summary>
public enum LocalRepeatType
{
    Once = 0, Era = 2, Year = 4, Month = 8, Day = 16, Hour = 32, Minute = 64, Second = 128,
    Week = 256, Weekday = 512, WeekdayOrdinal = 1024, Quarter = 2048,
}

/// <summary>Which of the phone makers' channels to use, and the game's keys for them.</summary>
public class PushParam
{
    public bool bEnableFcm, bEnableVivo, bEnableHuawei;
    public string? xiaomiAppId, xiaomiAppKey, meizuAppId, meizuAppKey, oppoAppKey, oppoAppSecret;
    public bool bEnablePushMix = true;
    public bool bEnableDebug, bEnableHMS;

    /// <summary>
    /// Gives the keys empty texts and leaves the mix channel on by its initializer.
    /// </summary>
    public PushParam() => xiaomiAppId = xiaomiAppKey = meizuAppId = meizuAppKey = oppoAppKey = oppoAppSecret = "";

    /// <summary>
    /// Does not run the other constructor, so the keys stay null and reach the plugin's Init as
    /// null unless they are set afterwards.
    /// </summary>
    public PushParam(bool bFcm, bool bMix, bool bDebug) => (bEnableFcm, bEnablePushMix, bEnableDebug) = (bFcm, bMix, bDebug);
}

public class LocalMessage
{
    public int tag;
    public string title = "", message = "";
    /// <summary>
    /// Turned into whole seconds from now when it is registered. Left at its default it lies far in
    /// the past, and registering then answers TimeError while notifications are on.
    /// </summary>
    public DateTime dateTime;
    public LocalRepeatType repeatType = LocalRepeatType.Day;
    public bool bUseSound;
    public string soundPath = "";
    public int iconNumber;
}

/// <summary>A pushed message as the plugin describes it.</summary>
public class PushMessage
{
    public int type;
    public string? packageName;
    public long data;
    public int style, action;
    public string? targetId;
    public bool isGroup;
    public byte[]? payload;
    public string? iv;
    public CommonContentMessage? commonContentMessage;
}

public class CommonContentMessage
{
    public string? intent, url;
    public bool silent;
    public string? intentExtras, notificationTitle, notificationText;
}
