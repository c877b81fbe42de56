namespace VTPublic;

/// <summary>How much <see cref="Log"/> writes.</summary>
public enum LogLevel { Error, Warning, Info }
