/*
 * Compares the severity of each call with the shared logLevel, and only if it passes lets LogText
 * build the text and EngineLog write it. Arguments are evaluated by the caller even when the line
 * is dropped.
 */
using Engine;

namespace VTPublic;

/// <summary>Log lines without time and name. New code takes a <see cref="PubLog"/>.</summary>
public static class Log
{
    /// <summary>
    /// Compared by number: Error 0, Warning 1, Info 2. At Warning, 1 &gt;= 2 fails, so Info is
    /// dropped.
    /// </summary>
    public static LogLevel logLevel = LogLevel.Info;

    public static void Info(object? msg, params object?[] args)
    {
        if (logLevel >= LogLevel.Info) EngineLog.Log(LogText.Of(msg, args));
    }

    public static void InfoEx(object? msg, EngineObject? context)
    {
        if (logLevel >= LogLevel.Info) EngineLog.Log(LogText.Of(msg, []), context);
    }

    public static void Warning(object? msg, params object?[] args)
    {
        if (logLevel >= LogLevel.Warning) EngineLog.LogWarning(LogText.Of(msg, args));
    }

    public static void Error(object? msg, params object?[] args)
    {
        if (logLevel >= LogLevel.Error) EngineLog.LogError(LogText.Of(msg, args));
    }

    public static void Exception(Exception ex)
    {
        if (logLevel >= LogLevel.Error) EngineLog.LogException(ex);
    }

    /// <summary>
    /// Without a text a failure also breaks into an attached debugger; with one it is just logged.
    /// </summary>
    public static void Assert(bool condition) => Assert(condition, "", true);

    public static void Assert(bool condition, string assertString) => Assert(condition, assertString, false);

    public static void Assert(bool condition, string assertString, bool pauseOnFail)
    {
        if (!condition && logLevel >= LogLevel.Error) LogText.AssertFailed(assertString, pauseOnFail);
    }
}
