using System.Globalization;
using Client;
using Engine;

namespace VTPublic.YhSdk;

public interface IYunheLogger
{
    void Log(string msg);
    void Info(string msg);
    void Warn(string msg);
    void Error(string msg);
}

/// <summary>The SDK's log. Players upload it, so it gets no password, code, token, key or reply text.</summary>
public static class YunheLogger
{
    public static IYunheLogger Instance { get; set; } = new DebugLogger();

    /// <summary>For development builds only.</summary>
    public static void Log(string msg) => Instance.Log(msg);
    public static void Info(string msg) => Instance.Info(msg);
    public static void Warn(string msg) => Instance.Warn(msg);
    public static void Error(string msg) => Instance.Error(msg);

    public static void Log(string format, params string?[] args) => Log(Fill(format, args));
    public static void Info(string format, params string?[] args) => Info(Fill(format, args));
    public static void Warn(string format, params string?[] args) => Warn(Fill(format, args));
    public static void Error(string format, params string?[] args) => Error(Fill(format, args));

    static string Fill(string format, string?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    public class DebugLogger : IYunheLogger
    {
        public void Log(string msg)
        {
            if (BuildSettings.Flag("developmentBuild")) EngineLog.Log(msg);
        }

        public void Info(string msg) => EngineLog.Log(msg);
        public void Warn(string msg) => EngineLog.LogWarning(msg);
        public void Error(string msg) => EngineLog.LogError(msg);
    }
}
