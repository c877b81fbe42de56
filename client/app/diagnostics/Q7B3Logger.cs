using System.Globalization;
using Engine;
using VTPublic.XLog;

namespace Utility;

/// <summary>Takes the engine's log entries into the log file. Tags and the objects that entries are about are left out.</summary>
public class Q7B3Logger : ILogHandler
{
    /// <summary>The one before; it gets no entries.</summary>
    public ILogHandler logHandler { get; set; } = EngineLog.Handler;
    public bool logEnabled { get; set; } = true;
    public LogKind filterLogType { get; set; } = LogKind.Log;

    public bool IsLogTypeAllowed(LogKind logType) =>
        logEnabled && (logType == LogKind.Exception || (filterLogType != LogKind.Exception && logType <= filterLogType));

    void ILogHandler.Write(LogKind kind, EngineObject? context, string text) => Log(kind, text);

    void ILogHandler.WriteException(Exception error, EngineObject? context) => LogException(error);

    /// <summary>Exceptions come through <see cref="LogException"/>.</summary>
    public void Log(LogKind logType, object? message)
    {
        if (!IsLogTypeAllowed(logType) || logType == LogKind.Exception) return;

        Logger.Log(logType switch
        {
            LogKind.Log => LogLevel.LevelInfo,
            LogKind.Warning => LogLevel.LevelWarn,
            _ => LogLevel.LevelError,
        }, message);
    }

    public void LogFormat(LogKind logType, string format, params object?[] args)
    {
        if (IsLogTypeAllowed(logType)) Log(logType, string.Format(CultureInfo.InvariantCulture, format, args));
    }

    // These are never filtered

    public void Log(object? message) => Logger.Log(LogLevel.LevelInfo, message);

    public void LogWarning(string tag, object? message, EngineObject? context = null) => Logger.Log(LogLevel.LevelWarn, message);

    public void LogError(string tag, object? message, EngineObject? context = null) => Logger.Log(LogLevel.LevelError, message);

    public void LogException(Exception exception, EngineObject? context = null) => Logger.Log(LogLevel.LevelError, exception);

    // The same with a tag, or with the object that the entry is about
    public void Log(LogKind logType, object? message, EngineObject? context) => Log(logType, message);
    public void Log(LogKind logType, string tag, object? message, EngineObject? context = null) => Log(logType, message);
    public void LogFormat(LogKind logType, EngineObject? context, string format, params object?[] args) => LogFormat(logType, format, args);
    public void Log(string tag, object? message, EngineObject? context = null) => Log(message);
}
