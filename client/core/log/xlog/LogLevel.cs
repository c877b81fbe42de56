namespace VTPublic.XLog;

/// <summary>The levels of the native log library.</summary>
public enum LogLevel { LevelAll, LevelDebug, LevelInfo, LevelWarn, LevelError, LevelFatal, LevelNone }
