using System.Diagnostics;
using Engine;

namespace VTPublic;

/// <summary>What the two loggers have in common.</summary>
static class LogText
{
    /// <summary>A text is a pattern only if there are arguments for it.</summary>
    public static string Of(object? msg, object?[] args) =>
        args.Length > 0 && msg is string { Length: > 0 } pattern ? string.Format(pattern, args) : msg?.ToString() ?? "";

    public static void AssertFailed(string assertString, bool pauseOnFail)
    {
        EngineLog.LogError("assert failed! " + assertString);
        if (pauseOnFail && Debugger.IsAttached) Debugger.Break();
    }
}
