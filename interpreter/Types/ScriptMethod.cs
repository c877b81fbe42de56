namespace Interpreter;

/// <summary>A method of the module, ready to be called through <see cref="ScriptDomain"/>.</summary>
public sealed class ScriptMethod
{
    public string Name => throw new NotImplementedException();

    public ScriptType DeclaringType => throw new NotImplementedException();

    public int ParameterCount => throw new NotImplementedException();

    public bool IsStatic => throw new NotImplementedException();
}
