/*
 * Each instance carries a module name and its own level, so one module can be made more talkative
 * without touching the others. A call first checks the level, then Line puts time and name before
 * the message, the colour overloads wrap that whole line in a tag, and EngineLog receives the
 * result. InfoEx, Exception and the asserts pass the level check too, but write without time and
 * name. Formatting of the message and the handling of failed asserts are shared with Log through
 * LogText.
 */
using System.Diagnostics;
using System.Globalization;
using Engine;

namespace VTPublic;

/// <summary>
/// The logger of one module: "[14:05:09:37][baselogic]message" in the engine's log. Any thread may use it. What the
/// level shuts out is not even formatted.
/// </summary>
public class PubLog
{
    /// <summary>
    /// Compared by number, from Error 0 to Debug 3; a higher value writes more. With the default
    /// Info, Debug lines are dropped.
    /// </summary>
    public LoggerLevel LoggerLevel = LoggerLevel.Info;
    readonly string m_sLogger;

    public PubLog(string sLogName) => m_sLogger = sLogName;

    public void Debug(object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Debug) EngineLog.Log(Line(msg, args));
    }

    public void Debug(Color color, object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Debug) EngineLog.Log(SetLogColor(Line(msg, args), color));
    }

    public void Info(object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Info) EngineLog.Log(Line(msg, args));
    }

    public void Info(Color color, object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Info) EngineLog.Log(SetLogColor(Line(msg, args), color));
    }

    /// <summary>The message alone, tied to an object.</summary>
    public void InfoEx(object? msg, EngineObject? context)
    {
        if (LoggerLevel >= LoggerLevel.Info) EngineLog.Log(LogText.Of(msg, []), context);
    }

    public void Warning(object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Warn) EngineLog.LogWarning(Line(msg, args));
    }

    public void Warning(Color color, object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Warn) EngineLog.LogWarning(SetLogColor(Line(msg, args), color));
    }

    public void Error(object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Error) EngineLog.LogError(Line(msg, args));
    }

    public void Error(Color color, object? msg, params object?[] args)
    {
        if (LoggerLevel >= LoggerLevel.Error) EngineLog.LogError(SetLogColor(Line(msg, args), color));
    }

    public void Exception(Exception ex)
    {
        if (LoggerLevel >= LoggerLevel.Error) EngineLog.LogException(ex);
    }

    public void Assert(bool condition) => Assert(condition, "", true);

    public void Assert(bool condition, string assertString) => Assert(condition, assertString, false);

    public void Assert(bool condition, string assertString, bool pauseOnFail)
    {
        if (!condition && LoggerLevel >= LoggerLevel.Error) LogText.AssertFailed(assertString, pauseOnFail);
    }

    /// <summary>
    /// The invariant culture keeps the colons and digits of the time the same on every device. The
    /// last part, ff, is hundredths of a second.
    /// </summary>
    string Line(object? msg, object?[] args) =>
        string.Create(CultureInfo.InvariantCulture, $"[{NowDateTime:HH:mm:ss:ff}][{m_sLogger}]{LogText.Of(msg, args)}");

    /// <summary>
    /// Alpha is ignored. Red 1, green 0.5, blue 0 gives the tag color=#FF8000.
    /// </summary>
    public string SetLogColor(object? message, Color color) =>
        string.Format("<color=#{0}>", $"{Byte(color.r):X2}{Byte(color.g):X2}{Byte(color.b):X2}") + message + "</color>";

    /// <summary>
    /// Clamped first, since a part above 1 would need more than two hex digits and spoil the tag.
    /// 0.5 * 255 = 127.5 is rounded to 128.
    /// </summary>
    static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);

    /// <summary>Local time; midnight of the first day if the clock fails.</summary>
    public static DateTime NowDateTime
    {
        get
        {
            try
            {
                return Clock.Wall.GetLocalNow().DateTime;
            }
            catch (Exception)
            {
                // Line asks for the time on every message, so an exception here would lose the
                // message and reach the code that logs.
                return default;
            }
        }
    }

    /// <summary>
    /// Skips one frame, this method itself, so the trace begins at the caller; true asks for file
    /// names and lines.
    /// </summary>
    public static string PrintStackTrace() => new StackTrace(1, true).ToString();
}
