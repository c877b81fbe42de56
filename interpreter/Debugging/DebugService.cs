namespace Interpreter;

/// <summary>Tells where script code is.</summary>
public sealed class DebugService
{
    /// <summary>Ends the service when the domain is released. There is no remote debugger to disconnect.</summary>
    public void Stop() => throw new NotImplementedException();

    /// <summary>
    /// The calls under way, innermost first: a line "IL_0051: call ..." with the call that a method waits for, then a line
    /// with the method and, given symbols, its source line. Lines end in CR LF.
    /// </summary>
    public string GetStackTrace(ScriptInterpreter interpreter) => throw new NotImplementedException();
}
