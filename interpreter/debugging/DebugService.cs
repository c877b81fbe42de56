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
    /// with the method and, given symbols, its source line. Lines end in CR LF.
    /// </summary>
    public string GetStackTrace(ScriptInterpreter interpreter)
    {
        var text = new StringBuilder();
        foreach (var frame in interpreter.Frames)
        {
            int row = _domain.Module.Methods.RowOf(frame.Method);
            if (row > 0) Describe(text, row, frame.Offset);
        }
        return text.ToString();
    }

    void Describe(StringBuilder text, int row, int offset)
    {
        var module = _domain.Module;
        var method = module.GetMethod(row);
        text.Append(CultureInfo.InvariantCulture, $"IL_{offset:x4}: {module.DescribeCall(method, offset)}\r\n  at {Describe(method)}");
        if (module.Symbols != null) DescribePlace(text, module.Symbols.GetPoints(method.MetadataToken), offset);
        text.Append("\r\n");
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
