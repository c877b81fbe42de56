using Engine;

namespace VTPublic.XLog;

/// <summary>
/// The log file of the game. It takes the entries of the engine's log, and lines of its own, which raise
/// <see cref="logMessageReceived"/> on the thread that wrote them. Once released it stays so until the next start.
/// </summary>
public static class Logger
{
    public delegate void LogCallback(string log, string? stackTrace, LogLevel level);

    public static event LogCallback? logMessageReceived;

    static bool _initialized;
    static bool _listenEngineDebug;

    /// <param name="isCrypt">Encrypts the file, and compresses it, too.</param>
    /// <param name="savePath">Null: logfile in the persistent data folder.</param>
    /// <param name="onCreateXlog">Gets the name of each new log file, on the main thread.</param>
    public static void Initialize(bool isCrypt, string namePrefix, string? savePath, bool asyncMode, Action<string>? onCreateXlog)
    {
        if (_initialized) return;

        _initialized = true;
        savePath ??= App.Options.PersistentFolder + "/logfile/";
        Mono.Initialize();
        Mono.RegisterCreateXlogCallback(onCreateXlog);
        ListenEngineDebug(true);
        if (asyncMode) XLogDll.XLog_initialization(savePath, namePrefix, isCrypt, isCrypt);
        else XLogDll.XLog_initialization_sync(savePath, namePrefix, isCrypt, isCrypt);
    }

    static void ListenEngineDebug(bool listen)
    {
        if (_listenEngineDebug == listen) return;

        _listenEngineDebug = listen;
        if (listen) EngineLog.Received += OnEngineLog;
        else EngineLog.Received -= OnEngineLog;
    }

    static void OnEngineLog(string text, string stackTrace, LogKind kind)
    {
        LogLevel level = kind switch
        {
            LogKind.Log => LogLevel.LevelInfo,
            LogKind.Warning => LogLevel.LevelWarn,
            _ => LogLevel.LevelError,
        };
        XLogDll.XLog_Write((int)level, string.IsNullOrEmpty(stackTrace) ? $"{text}\n" : $"{text}\n{stackTrace}\n");
    }

    public static void Log(LogLevel level, object? msg)
    {
        if (!_initialized) return;

        string text = msg?.ToString() ?? "Null";
        XLogDll.XLog_Write((int)level, text + "\n");
        logMessageReceived?.Invoke(text, null, level);
    }

    public static void LogD(object? msg) => Log(LogLevel.LevelInfo, msg);
    public static void LogI(object? msg) => Log(LogLevel.LevelInfo, msg);
    public static void LogW(object? msg) => Log(LogLevel.LevelWarn, msg);
    public static void LogE(object? msg) => Log(LogLevel.LevelError, msg);

    /// <summary>Returns when all is on disk.</summary>
    public static void Flush()
    {
        if (_initialized) XLogDll.XLog_appender_flush_sync();
    }

    public static void Release()
    {
        ListenEngineDebug(false);
        XLogDll.XLog_release();
    }
}
