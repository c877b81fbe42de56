using Engine;
using Interpreter;

namespace ScriptHost;

// A class or method that the module lacks answers null; a call that expects a value then fails.
public static partial class ScriptHostManager
{
    public static void InvokeStaticMethod(string clsName, string methodName)
    {
        if (!isLoadFinished) return;

        EngineLog.Log($"IL Invoke Static Method: {clsName}::{methodName}");
        appdomain?.Invoke(clsName, methodName, null, emptyParams);
    }

    public static void InvokeStaticMethod(string clsName, string methodName, object?[] args)
    {
        if (isLoadFinished) appdomain?.Invoke(clsName, methodName, null, args);
    }

    public static T? InvokeStaticMethod<T>(string clsName, string methodName, object?[] args) =>
        isLoadFinished && appdomain != null ? (T?)appdomain.Invoke(clsName, methodName, null, args) : default;

    public static object? GetModuleInstance(string clsName, object?[] args) =>
        isLoadFinished ? appdomain?.Instantiate(clsName, args) : null;

    public static void InvokeModuleInstanceMethod(string clsName, string methodName, object instance, object?[] args)
    {
        if (isLoadFinished) appdomain?.Invoke(clsName, methodName, instance, args);
    }

    public static T? InvokeModuleInstanceMethod<T>(string clsName, string methodName, object instance, object?[] args) where T : class =>
        isLoadFinished ? (T?)appdomain?.Invoke(clsName, methodName, instance, args) : null;

    /// <summary>Logs the calls of all script code that is running. Script code that calls this gets its own as text.</summary>
    public static string? GetStack()
    {
        if (appdomain == null) return null;

        foreach (ScriptInterpreter interpreter in appdomain.Interpreters.Values)
            if (interpreter.FrameCount > 0) EngineLog.LogWarning(appdomain.DebugService.GetStackTrace(interpreter));
        return null;
    }
}
