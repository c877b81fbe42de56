using Interpreter;

namespace ScriptHost;

/// <summary>Stands for one member of an adaptor's object, and keeps the script method that answers it.</summary>
public struct ILAdaptorMethod(string name, int paramCount, string? fullName = null)
{
    public readonly string Name = name;

    /// <summary>The name under which a class may implement the member explicitly.</summary>
    public readonly string? FullName = fullName;

    public readonly int ParamCount = paramCount;
    public bool IsInvoking;
    public ScriptMethod? Method;
}
