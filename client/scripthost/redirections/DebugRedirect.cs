/*
 * Answers the log calls of script code with handlers that read the arguments straight from the
 * interpreter's stack. RegisterScriptHostRedirection ties the EngineLog methods to them; they pass
 * on to DebugNormal for a plain message or to DebugFormat for a pattern with arguments, while
 * Stack answers ScriptHostManager.GetStack. A handler gets top pointing just past the last
 * argument and returns the new top, with the arguments taken off and a result, if there is one,
 * put on.
 */
using Engine;
using Interpreter;

namespace ScriptHost;

/// <summary>Gives the log lines of script code the script's own stack. The engine's would tell nothing of it.</summary>
public static unsafe class DebugRedirect
{
    /// <summary>All lines get the stack, not only errors.</summary>
    public static bool forceAddStackInfo;

    public static void RegisterScriptHostRedirection(ScriptDomain domain)
    {
        Redirect(nameof(EngineLog.Log), Log, LogFormat);
        Redirect(nameof(EngineLog.LogWarning), LogWarning, LogWarningFormat);
        Redirect(nameof(EngineLog.LogError), LogError, LogErrorFormat);
        domain.Redirect(typeof(ScriptHostManager).GetMethod(nameof(ScriptHostManager.GetStack)), Stack);

        // One name covers two methods: "Log" gives Log(object) and LogFormat(string, object[]).
        // The parameter types pick the overload, and they must agree with the one or two slots
        // that the handler takes off.
        void Redirect(string name, SlotHandler message, SlotHandler format)
        {
            domain.Redirect(typeof(EngineLog).GetMethod(name, [typeof(object)]), message);
            domain.Redirect(typeof(EngineLog).GetMethod(name + "Format", [typeof(string), typeof(object[])]), format);
        }
    }

    static StackSlot* Log(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugNormal(interpreter, top, EngineLog.Log, forceAddStackInfo);

    static StackSlot* LogWarning(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugNormal(interpreter, top, EngineLog.LogWarning, forceAddStackInfo);

    /// <summary>
    /// A plain error carries the script's stack whatever forceAddStackInfo says.
    /// </summary>
    static StackSlot* LogError(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugNormal(interpreter, top, EngineLog.LogError, addStack: true);

    static StackSlot* DebugNormal(ScriptInterpreter interpreter, StackSlot* top, Action<object?> log, bool addStack)
    {
        // A null message, or one whose ToString gives null, is logged as the word NULL.
        string text = Take(interpreter, top - 1)?.ToString() ?? "NULL";
        log(addStack ? $"{text}\n{StackOf(interpreter)}" : text);
        return top - 1;
    }

    static StackSlot* LogFormat(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugFormat(interpreter, top, EngineLog.LogFormat);

    static StackSlot* LogWarningFormat(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugFormat(interpreter, top, EngineLog.LogWarningFormat);

    static StackSlot* LogErrorFormat(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject) =>
        DebugFormat(interpreter, top, EngineLog.LogErrorFormat);

    static StackSlot* DebugFormat(ScriptInterpreter interpreter, StackSlot* top, Action<string, object?[]> log)
    {
        // The last argument lies uppermost, so the array is at top - 1 and the pattern below it.
        object?[]? arguments = (object?[]?)Take(interpreter, top - 1);
        string format = (string?)Take(interpreter, top - 2) ?? "";
        // The stack becomes part of the pattern, where a single brace would begin an argument.
        if (forceAddStackInfo) format += "\n" + StackOf(interpreter).Replace("{", "{{").Replace("}", "}}");
        log(format, arguments ?? []);
        // Both slots are gone: if top was 5, the pattern lay at 3 and the array at 4, so 3 is the
        // new top.
        return top - 2;
    }

    static StackSlot* Stack(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        // Replace looks for exactly this text, line end included; a trace without it is stored
        // whole.
        const string OwnCall = "IL_0051: call System.String ScriptHost.ScriptHostManager::GetStack()\r\n";
        interpreter.StoreObject(top, StackOf(interpreter).Replace(OwnCall, ""));
        return top + 1;
    }

    static string StackOf(ScriptInterpreter interpreter) => interpreter.Domain.DebugService.GetStackTrace(interpreter);

    static object? Take(ScriptInterpreter interpreter, StackSlot* slot)
    {
        // The value must be read before Release gives up the slot.
        object? value = interpreter.ToObject(slot);
        interpreter.Release(slot);
        return value;
    }
}
