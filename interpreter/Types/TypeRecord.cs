namespace Interpreter;

/// <summary>A type as the domain sees it: one of the module or one of the host.</summary>
public abstract class TypeRecord
{
    public ScriptDomain Domain => throw new NotImplementedException();

    public string FullName => throw new NotImplementedException();

    /// <summary>The module defines the type.</summary>
    public bool IsScriptType => throw new NotImplementedException();

    public bool IsDelegate => throw new NotImplementedException();

    public bool HasOpenParameters => throw new NotImplementedException();

    /// <summary>The type that host code sees: for a script class <see cref="IScriptObject"/>, for a host type itself.</summary>
    public Type HostType => throw new NotImplementedException();

    /// <summary>The binder registered for a host value type, or null.</summary>
    public ValueTypeBinder? Binder => throw new NotImplementedException();
}
