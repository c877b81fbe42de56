using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>A type of the module. Generic types have a record for each set of arguments.</summary>
public sealed class ScriptType : TypeRecord
{
    internal const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static readonly ConditionalWeakTable<Type, ScriptType> _records = [];

    readonly ConcurrentDictionary<(string, int), ScriptMethod?> _methods = [];
    readonly ConcurrentDictionary<MethodInfo, bool> _overrides = [];
    readonly Lazy<HostAdaptor?> _adaptor;
    Type _type;

    ScriptType(ScriptDomain domain, Type type) : base(domain, null)
    {
        _type = type;
        _adaptor = new Lazy<HostAdaptor?>(ChooseAdaptor);
    }

    internal static ScriptType Of(IScriptObject script) => Of(script.GetType());

    internal static ScriptType Of(Type type) =>
        _records.TryGetValue(type, out var record) ? record : _records.GetValue(type, static type => new ScriptType(ModuleContext.Of(type)!.Domain, type));

    /// <summary>The module runs now; the record stands for the running type from here on.</summary>
    internal void Bind(Module running)
    {
        _type = running.ResolveType(_type.MetadataToken);
        _records.AddOrUpdate(_type, this);
    }

    public override string FullName => _type.FullName ?? _type.Name;

    public override bool IsScriptType => true;

    public override bool IsDelegate => typeof(Delegate).IsAssignableFrom(_type);

    public override bool HasOpenParameters => _type.ContainsGenericParameters;

    public override Type HostType => _type = Domain.Module.Run(_type);

    /// <summary>The first host class up the line that is not object, or null.</summary>
    public Type? FirstHostBase => HostTypes.HostBaseOf(_type);

    /// <summary>The first host interface that the class or a script base of it names, or null.</summary>
    public Type? FirstHostInterface => HostTypes.HostInterfacesOf(_type).FirstOrDefault();

    /// <summary>The adaptor that makes host objects for this class: that of its host base, else the first one registered for an interface that needs one.</summary>
    internal HostAdaptor? Adaptor => _adaptor.Value;

    /// <summary>
    /// The method of this name and number of parameters: own ones in the order of declaration, then those of script bases.
    /// The search ends at the host base. Constructors are named ".ctor".
    /// </summary>
    public ScriptMethod? GetMethod(string name, int parameterCount) =>
        _methods.GetOrAdd((name, parameterCount), static (key, type) => type.GetMethods(key.Item1, key.Item2).FirstOrDefault(), this);

    /// <summary>All methods of this name and number of parameters, in the order of <see cref="GetMethod"/>.</summary>
    internal IEnumerable<ScriptMethod> GetMethods(string name, int parameterCount)
    {
        for (var type = _type; type != null && type.Module == _type.Module; type = type.BaseType)
        {
            foreach (var method in type.GetMembers(Declared).OfType<MethodBase>().OrderBy(method => method.MetadataToken))
                if (method.Name == name && method.GetParameters().Length == parameterCount && !method.IsGenericMethod)
                    yield return new ScriptMethod(Domain, method);
            if (name == ConstructorInfo.ConstructorName) yield break;
        }
    }

    /// <summary>The script method that answers a virtual host method such as <c>object.ToString</c>, or null.</summary>
    public ScriptMethod? GetOverride(MethodInfo hostMethod)
    {
        var answer = FindAnswer(_type, hostMethod);
        return answer != null && answer.Module == _type.Module ? new ScriptMethod(Domain, answer) : null;
    }

    static MethodInfo? FindAnswer(Type type, MethodInfo wanted)
    {
        if (wanted.DeclaringType!.IsInterface)
        {
            if (!wanted.DeclaringType.IsAssignableFrom(type)) return null;

            var map = type.GetInterfaceMap(wanted.DeclaringType);
            return map.TargetMethods[Array.IndexOf(map.InterfaceMethods, wanted)];
        }

        var root = wanted.GetBaseDefinition();
        for (var parent = type; parent != null; parent = parent.BaseType)
            foreach (var method in parent.GetMethods(Declared))
                if (method.IsVirtual && method.Name == wanted.Name && method.GetBaseDefinition().HasSameMetadataDefinitionAs(root))
                    return method;
        return null;
    }

    internal bool Overrides(MethodInfo hostMethod) => _overrides.GetOrAdd(hostMethod, static (method, type) => type.GetOverride(method) != null, this);

    /// <summary>What host code gets for an object of this class as an argument of type <typeparamref name="T"/>.</summary>
    internal static T FormIn<T>(IScriptObject script)
    {
        if (!HasOtherForm<T>(script)) return (T)script;
        if (HostLink.TryGet<T>(script, out var host)) return host;
        if (Of(script).Adaptor == HostAdaptor.Direct) return (T)script;

        throw new NotRegisteredException($"{Of(script).FullName} reaches the host as {typeof(T)}, for which no adaptor is registered.");
    }

    /// <summary>What host code gets to see of an object in a place of type <typeparamref name="T"/> that it may read itself.</summary>
    internal static T FormAt<T>(IScriptObject script) => HasOtherForm<T>(script) && HostLink.TryGet<T>(script, out var host) ? host : (T)script;

    static bool HasOtherForm<T>(IScriptObject script) => Place<T>.IsInterface ? Place<T>.NeedsAdaptor : script is ISplitObject && !Place<T>.IsOfModule;

    static class Place<T>
    {
        public static readonly bool IsOfModule = ModuleContext.Of(typeof(T)) != null;
        public static readonly bool IsInterface = typeof(T).IsInterface;
        public static readonly bool NeedsAdaptor = HostTypes.NeedsAdaptor(typeof(T));
    }

    /// <summary>The adaptor that makes a host object with this interface for the class.</summary>
    internal HostAdaptor? FindAdaptor(Type hostInterface) =>
        HostTypes.HostInterfacesOf(_type).Where(hostInterface.IsAssignableFrom).Select(Domain.Module.HostTypes.FindAdaptor).FirstOrDefault(adaptor => adaptor != null);

    HostAdaptor? ChooseAdaptor()
    {
        var types = Domain.Module.HostTypes;
        if (types.SplitBaseOf(_type) is { } parent) return types.FindAdaptor(parent) ?? Domain.FallbackAdaptor?.Invoke(this);

        var interfaces = HostTypes.HostInterfacesOf(_type).ToList();
        var needing = interfaces.FindAll(HostTypes.NeedsAdaptor);
        if (needing.Count > 0) return Domain.Registrations.FindAdaptor(needing) ?? Domain.FallbackAdaptor?.Invoke(this);
        return Domain.Registrations.FindAdaptor(interfaces.Select(Domain.Callbacks.Erase));
    }

    /// <summary>An object on which no constructor has run.</summary>
    internal object Allocate() => RuntimeHelpers.GetUninitializedObject(HostType);
}
