using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Interpreter;

/// <summary>Tells where script code is.</summary>
public sealed class DebugService
{
    readonly ScriptDomain _domain;

    internal DebugService(ScriptDomain domain) => _domain = domain;

    /// <summary>Ends the service when the domain is released. There is no remote debugger to disconnect.</summary>
    public void Stop() { }

    /// <summary>
    /// The calls under way, innermost first: a line "IL_0051: call ..." with the call that a method waits for, then a line
    /// with the method and, given symbols, its source line. Lines end in CR LF. As in native code, a small method may have
    /// become part of its caller. Of another thread only the method is known that the host has called last.
    /// </summary>
    public string GetStackTrace(ScriptInterpreter interpreter)
    {
        var module = _domain.Module;
        if (!interpreter.IsOwn) return interpreter.Entered is not 0 and var token ? $"  at {Describe(module.GetMethod(token))}\r\n" : "";

        var text = new StringBuilder();
        foreach (var (token, translatedOffset, callee) in ReadFrames())
        {
            var method = module.GetMethod(token);
            int offset = module.FindOldOffset(token, translatedOffset);
            text.Append(CultureInfo.InvariantCulture, $"{module.DescribeCall(method, offset, callee)}\r\n  at {Describe(method)}");
            if (module.Symbols != null) DescribePlace(text, module.Symbols.GetPoints(token), offset);
            text.Append("\r\n");
        }
        return text.ToString();
    }

    /// <summary>The module's methods on this thread's stack, each with the name of the method above it.</summary>
    internal List<(int Token, int Offset, string Callee)> ReadFrames()
    {
        var frames = new List<(int, int, string)>();
        string callee = "";
        foreach (var frame in new StackTrace().GetFrames())
        {
            if (frame.GetMethod() is not { DeclaringType: { } owner } method) continue;

            if (_domain.Module.Owns(owner)) frames.Add((method.MetadataToken, frame.GetILOffset(), callee));
            callee = method.Name;
        }
        return frames;
    }

    static void DescribePlace(StringBuilder text, IEnumerable<SourcePoint> points, int offset)
    {
        var last = points.TakeWhile(point => point.Offset <= offset).LastOrDefault(point => point.Line > 0);
        if (last.Line > 0) text.Append(CultureInfo.InvariantCulture, $" in {Path.GetFileName(last.File)}:{last.Line}");
    }

    /// <summary>"System.String Space.Type::Name(System.Int32)"</summary>
    internal static string Describe(MethodBase method)
    {
        var result = method is MethodInfo info ? info.ReturnType : typeof(void);
        return $"{result} {method.DeclaringType}::{method.Name}({string.Join(", ", method.GetParameters().Select(parameter => parameter.ParameterType))})";
    }
}
