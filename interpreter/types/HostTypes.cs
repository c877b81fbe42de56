using System.Reflection;

namespace Interpreter;

/// <summary>
/// Knows which host types need care where values pass between module and host. Three kinds of classes extend the host:
/// those of the standard library, errors and attributes are plain subclasses; all others are split in two objects, the
/// script object and the one that the adaptor makes; foreign code in tests may be let through directly.
/// </summary>
sealed class HostTypes
{
    readonly Registrations _registrations;
    readonly HashSet<Type> _splitBases = [];
    readonly HashSet<int> _splitClasses = [];
    readonly HashSet<Type> _interfaces = [];
    readonly List<Type> _splitRoots = [];
    readonly HashSet<Type> _crossingParameters = [];

    public HostTypes(Registrations registrations) => _registrations = registrations;

    /// <summary>Learns from the module's types which host types they extend and implement.</summary>
    public void Read(IEnumerable<Type> moduleTypes)
    {
        foreach (var type in moduleTypes)
        {
            if (type.IsInterface) continue;

            AddInterfaces(type);
            if (SplitBaseOf(type) == null || ScriptType.Of(type).Adaptor == HostAdaptor.Direct) continue;

            _splitClasses.Add(type.MetadataToken);
            if (!NamesModule(type.BaseType!)) _splitRoots.Add(type);
            for (var host = SplitBaseOf(type); host != null && host != typeof(object); host = host.BaseType) _splitBases.Add(Definition(host));
        }
    }

    /// <summary>Learns which of the module's type parameters ever stand for a type that crosses.</summary>
    public void Read(IReadOnlyCollection<TypeArgument> arguments)
    {
        int known;
        do
        {
            known = _crossingParameters.Count;
            foreach (var (parameter, argument) in arguments)
                if (Crosses(argument))
                    _crossingParameters.Add(parameter);
        }
        while (_crossingParameters.Count > known);
    }

    /// <summary>Objects may look different to the two sides.</summary>
    public bool HasViews => _registrations.HasAdaptors || _splitBases.Count > 0;

    /// <summary>The split classes that extend their host base directly.</summary>
    public IReadOnlyList<Type> SplitRoots => _splitRoots;

    /// <summary>Objects of the module's class with this token have a host part of their own.</summary>
    public bool IsSplitClass(int token) => _splitClasses.Contains(token);

    public bool MayBeSplit(Type type) => type.IsGenericParameter || !type.HasElementType && ModuleContext.Of(type) != null && IsSplitClass(type.MetadataToken);

    public bool IsSplitBase(Type hostClass) => _splitBases.Contains(Definition(hostClass));

    const GenericParameterAttributes OnlyValues = GenericParameterAttributes.NotNullableValueTypeConstraint | GenericParameterAttributes.AllowByRefLike;

    /// <summary>Values of this type may have to change their view at the border. For a type parameter that depends on the type in its place.</summary>
    public bool Crosses(Type type)
    {
        if (type.IsValueType || type.IsPointer || type.IsByRef || type.IsArray || !HasViews) return false;
        if (type.IsGenericParameter) return (type.GenericParameterAttributes & OnlyValues) == 0 && _crossingParameters.Contains(type);
        if (type == typeof(object)) return true;
        return type.IsInterface ? _interfaces.Contains(Definition(type)) : IsSplitBase(type);
    }

    /// <summary>The host class that this module class or one of its script bases extends; null for object and the bases of values and callbacks.</summary>
    public static Type? HostBaseOf(Type type)
    {
        var parent = type;
        while (parent != null && ModuleContext.Of(parent) != null) parent = parent.BaseType;
        return parent == typeof(object) || parent == typeof(ValueType) || parent == typeof(Enum) || parent == typeof(MulticastDelegate) ? null : parent;
    }

    /// <summary>The type is one that <see cref="ShellWriter"/> has put between a module class and its host base.</summary>
    public static bool IsShell(Type type) => typeof(IShell).IsAssignableFrom(type) && ModuleContext.Of(type.BaseType!) == null;

    public static IEnumerable<Type> HostInterfacesOf(Type type) =>
        type.GetInterfaces().Where(implemented => implemented.Module != type.Module && implemented.Assembly != typeof(IScriptObject).Assembly);

    /// <summary>The host base of a class whose host part is an object of its own, or null.</summary>
    public Type? SplitBaseOf(Type type) => HostBaseOf(type) is { } parent && !IsWhole(parent) && (NeedsAdaptor(parent) || FindAdaptor(parent) != null) ? parent : null;

    // The runtime itself throws and catches errors and makes attributes, so they have to be single objects.
    static bool IsWhole(Type hostClass) => typeof(Exception).IsAssignableFrom(hostClass) || typeof(Attribute).IsAssignableFrom(hostClass);

    public HostAdaptor? FindAdaptor(Type hostType) =>
        _registrations.FindAdaptor(hostType) ?? (hostType.IsGenericType ? _registrations.FindAdaptor(Definition(hostType)) : null);

    /// <summary>
    /// Types of the standard library need no adaptor, and an interface that names a type of the module can have none: there
    /// the script object serves itself.
    /// </summary>
    public static bool NeedsAdaptor(Type hostType)
    {
        if (hostType.IsInterface && (NamesModule(hostType) || hostType.Assembly == typeof(IScriptObject).Assembly)) return false;

        string name = hostType.Assembly.GetName().Name!;
        return !(name is "System" or "mscorlib" or "netstandard" or "Microsoft.CSharp" or "Microsoft.Win32.Primitives" || name.StartsWith("System.", StringComparison.Ordinal));
    }

    void AddInterfaces(Type type)
    {
        foreach (var implemented in HostInterfacesOf(type))
            if (NeedsAdaptor(implemented))
                _interfaces.Add(Definition(implemented));
    }

    public static bool NamesModule(Type type) => ModuleContext.Of(type) != null || type.IsConstructedGenericType && type.GetGenericArguments().Any(NamesModule);

    static Type Definition(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : type;
}
