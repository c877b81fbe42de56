/*
 * Writes the payment code's log lines as engine warnings, tagged with a key that is empty for
 * PubLog. NativeLog passes on plugin lines untagged, while Enabled is set.
 */
using Client;
using Engine;

namespace VTPublic.Purchasing.Public;

public class LogUtil(string key = "")
{
    public string Key = key;

    /// <summary>
    /// The text is an argument, not part of the format, so braces in logged JSON aren't taken for
    /// placeholders.
    /// </summary>
    public void Log(string text) => EngineLog.LogWarningFormat(" ----[{0}] {1}---- ", Key, text);
}

public static class PubLog
{
    static readonly LogUtil Untagged = new();

    public static void Log(string text) => Untagged.Log(text);
}

/// <summary>Takes the log lines of the payment plugins.</summary>
public class NativeLog : Component
{
    public static new bool Enabled = true;

    public static void Establish() => Receiver<NativeLog>.On("Iap_Test");

    public void AndroidCallLog(string text)
    {
        if (Enabled) EngineLog.Log(text);
    }
}
