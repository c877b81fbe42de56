namespace Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

public interface ILogHandler
{
    void Write(LogKind kind, EngineObject? context, string text);
    void WriteException(Exception error, EngineObject? context);
}

public static class EngineLog
{
    public static ILogHandler Handler { get; set; } = default!;
    // lets kinds up to this number pass, exceptions always
    public static LogKind Filter { get; set; } = default!;
    // text, stack, kind; on the thread that logged
    public static event Action<string, string, LogKind>? Received;
    public static void Log(object? message) => throw new NotImplementedException();
    public static void LogWarning(object? message) => throw new NotImplementedException();
    public static void LogError(object? message) => throw new NotImplementedException();
    public static void LogException(Exception error) => throw new NotImplementedException();
    public static void LogFormat(string format, params object?[] args) => throw new NotImplementedException();
    public static void LogWarningFormat(string format, params object?[] args) => throw new NotImplementedException();
    public static void LogErrorFormat(string format, params object?[] args) => throw new NotImplementedException();
    // the same with the object that the entry is about
    public static void Log(object? message, EngineObject? context) => throw new NotImplementedException();
    public static void LogWarning(object? message, EngineObject? context) => throw new NotImplementedException();
    public static void LogError(object? message, EngineObject? context) => throw new NotImplementedException();
    public static void LogFormat(EngineObject? context, string format, params object?[] args) => throw new NotImplementedException();
    public static void LogWarningFormat(EngineObject? context, string format, params object?[] args) => throw new NotImplementedException();
    public static void LogErrorFormat(EngineObject? context, string format, params object?[] args) => throw new NotImplementedException();
}
