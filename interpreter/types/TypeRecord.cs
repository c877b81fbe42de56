namespace Interpreter;

/// <summary>A type as the domain sees it: one of the host, or as <see cref="ScriptType"/> one of the module.</summary>
public class TypeRecord
{
    readonly Type? _type;

    internal TypeRecord(ScriptDomain domain, Type? type)
    {
        Domain = domain;
        _type = type;
    }

    public ScriptDomain Domain { get; }

    public virtual string FullName => HostType.FullName ?? HostType.Name;

    /// <summary>The module defines the type.</summary>
    public virtual bool IsScriptType => false;

    public virtual bool IsDelegate => typeof(Delegate).IsAssignableFrom(HostType);

    public virtual bool HasOpenParameters => HostType.ContainsGenericParameters;

    /// <summary>The type that the runtime knows. Reflection works on types of the module as on any other.</summary>
    public virtual Type HostType => _type!;

    /// <summary>The binder registered for a host value type, or null.</summary>
    public ValueTypeBinder? Binder { get; internal set; }

    public override string ToString() => FullName;
}
