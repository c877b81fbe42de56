namespace VTPublic;

/// <summary>How much a <see cref="PubLog"/> writes.</summary>
public enum LoggerLevel { Error, Warn, Info, Debug }
