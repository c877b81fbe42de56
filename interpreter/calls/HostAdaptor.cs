namespace Interpreter;

/// <summary>Lets script classes extend a host class or implement host interfaces.</summary>
public abstract class HostAdaptor
{
    /// <summary>For foreign code in tests: the script object itself serves as the host object.</summary>
    public static HostAdaptor Direct { get; } = new DirectAdaptor();

    /// <summary>The host type that script classes may extend or implement, or null if <see cref="HostTypes"/> lists several.</summary>
    public abstract Type? HostType { get; }

    public virtual IReadOnlyList<Type> HostTypes => HostType == null ? [] : [HostType];

    /// <summary>The class of the objects that <see cref="CreateInstance"/> makes.</summary>
    public abstract Type InstanceType { get; }

    /// <summary>Makes the host object that stands for a new script object. Runs before the script constructor.</summary>
    public abstract object CreateInstance(ScriptDomain domain, IScriptObject instance);

    sealed class DirectAdaptor : HostAdaptor
    {
        public override Type? HostType => null;

        public override Type InstanceType => typeof(IScriptObject);

        public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => instance;
    }
}
