using System.Diagnostics;
using System.Globalization;

namespace Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

public interface ILogHandler
{
    void Write(LogKind kind, EngineObject? context, string text);
    void WriteException(Exception error, EngineObject? context);
}

/// <summary>For any thread.</summary>
public static class EngineLog
{
    static readonly StandardHandler Standard = new();

    /// <summary>Gets the entries. The standard one prints and raises <see cref="Received"/>; one put in its place gets them instead.</summary>
    public static ILogHandler Handler { get; set; } = Standard;

    /// <summary>Lets kinds up to this number pass, and exceptions always.</summary>
    public static LogKind Filter { get; set; } = LogKind.Log;

    /// <summary>Text, stack and kind, on the thread that logged.</summary>
    public static event Action<string, string, LogKind>? Received;

    /// <summary>The same for all but exceptions, without a stack, whichever handler has got them.</summary>
    public static event Action<string, string, LogKind>? Written;

    public static void Log(object? message) => Write(LogKind.Log, null, message);
    public static void LogWarning(object? message) => Write(LogKind.Warning, null, message);
    public static void LogError(object? message) => Write(LogKind.Error, null, message);
    public static void LogException(Exception error) => Handler.WriteException(error, null);

    public static void LogFormat(string format, params object?[] args) => Write(LogKind.Log, null, format, args);
    public static void LogWarningFormat(string format, params object?[] args) => Write(LogKind.Warning, null, format, args);
    public static void LogErrorFormat(string format, params object?[] args) => Write(LogKind.Error, null, format, args);

    // the same with the object that the entry is about
    public static void Log(object? message, EngineObject? context) => Write(LogKind.Log, context, message);
    public static void LogWarning(object? message, EngineObject? context) => Write(LogKind.Warning, context, message);
    public static void LogError(object? message, EngineObject? context) => Write(LogKind.Error, context, message);
    public static void LogFormat(EngineObject? context, string format, params object?[] args) => Write(LogKind.Log, context, format, args);
    public static void LogWarningFormat(EngineObject? context, string format, params object?[] args) => Write(LogKind.Warning, context, format, args);
    public static void LogErrorFormat(EngineObject? context, string format, params object?[] args) => Write(LogKind.Error, context, format, args);

    static void Write(LogKind kind, EngineObject? context, object? message)
    {
        if (kind <= Filter) Hand(kind, context, message?.ToString() ?? "null");
    }

    static void Write(LogKind kind, EngineObject? context, string format, object?[] args)
    {
        if (kind <= Filter) Hand(kind, context, Format(format, args));
    }

    static void Hand(LogKind kind, EngineObject? context, string text)
    {
        Handler.Write(kind, context, text);
        Written?.Invoke(text, "", kind);
    }

    /// <summary>A pattern that its arguments don't fit stays as it is: better a raw line than none.</summary>
    static string Format(string format, object?[] args)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, args);
        }
        catch (Exception error) when (error is FormatException or ArgumentNullException)
        {
            return format;
        }
    }

    /// <summary>For exceptions that the engine caught itself. They reach <see cref="Received"/> past any other handler.</summary>
    internal static void LogCaught(Exception error, EngineObject? context) => Standard.WriteException(error, context);

    internal static void Reset() => (Handler, Filter) = (Standard, LogKind.Log);

    sealed class StandardHandler : ILogHandler
    {
        public void Write(LogKind kind, EngineObject? context, string text)
        {
            Console.WriteLine(kind == LogKind.Log ? text : $"{kind}: {text}");
            // a stack takes longer than all the rest of the line, so only faults get one
            string stack = kind <= LogKind.Assert ? new StackTrace(3, fNeedFileInfo: false).ToString() : "";
            Tell(text, stack, kind);
        }

        public void WriteException(Exception error, EngineObject? context)
        {
            Console.WriteLine(context == null ? error.ToString() : $"{context}: {error}");
            Tell($"{error.GetType().Name}: {error.Message}", error.StackTrace ?? "", LogKind.Exception);
        }

        /// <summary>A listener that throws must end neither the frame nor whoever logs.</summary>
        static void Tell(string text, string stack, LogKind kind)
        {
            try
            {
                Received?.Invoke(text, stack, kind);
            }
            catch (Exception error)
            {
                Console.WriteLine(error);
            }
        }
    }
}
