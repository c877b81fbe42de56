using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>How a call to the host is made.</summary>
enum HostCall
{
    /// <summary>Exactly this method, as in <c>base.Draw()</c>.</summary>
    Exact,
    Virtual,
    NewObject,
    /// <summary>The constructor of a host base or of a value that has its place already.</summary>
    Construct,
    SetField,
}

/// <summary>
/// Writes the border: an assembly with a static method for each host member that the module must not call directly. It has
/// the same stack form, so the translation only exchanges the call. In it arguments and results change their view,
/// callbacks are checked, and redirected calls go over the slot stack.
/// </summary>
sealed class BorderBuilder
{
    const string TypeName = "Border";

    readonly ScriptDomain _domain;
    readonly SignatureWriter _signatures;
    readonly AddedRows _rows;
    readonly PersistedAssemblyBuilder _assembly;
    readonly ModuleBuilder _module;
    readonly TypeBuilder _type;
    readonly FieldBuilder _domainField;
    readonly ConcurrentDictionary<(MemberInfo, HostCall), EntityHandle?> _found = [];
    readonly Dictionary<(MemberInfo, HostCall, bool), BorderMethod> _methods = [];
    readonly Dictionary<string, object> _constants = [];
    readonly Dictionary<Type, EntityHandle> _shells = [];
    readonly HashSet<string> _opened = [];

    sealed record BorderMethod(MemberReferenceHandle Token);

    public BorderBuilder(ScriptDomain domain, SignatureWriter signatures, AddedRows rows)
    {
        _domain = domain;
        _signatures = signatures;
        _rows = rows;
        _assembly = new PersistedAssemblyBuilder(Name, typeof(object).Assembly);
        _module = _assembly.DefineDynamicModule(TypeName);
        _type = _module.DefineType(TypeName, TypeAttributes.Public | TypeAttributes.Abstract | TypeAttributes.Sealed);
        _domainField = AddConstant(typeof(ScriptDomain), domain);
        Open(typeof(ScriptDomain).Assembly);
    }

    public static AssemblyName Name { get; } = new("ScriptBorder");

    /// <summary>The border method that stands for this host member, or null if the module may use the member itself.</summary>
    public EntityHandle? Find(MemberInfo member, HostCall call) => _found.GetOrAdd((member, call), key => Create(key.Item1, key.Item2));

    /// <summary>The class that split classes extend in place of this host base.</summary>
    public EntityHandle FindShell(Type hostBase)
    {
        if (_shells.TryGetValue(hostBase, out var shell)) return shell;

        string space = $"Shell{_shells.Count}";
        ShellWriter.Write(_module, $"{space}.{hostBase.Name}", hostBase);
        return _shells[hostBase] = _rows.Type(_rows.Assembly(Name), space, hostBase.Name);
    }

    public byte[] Write()
    {
        _type.CreateType();
        var stream = new MemoryStream();
        _assembly.Save(stream);
        return stream.ToArray();
    }

    /// <summary>Gives the loaded border the objects that it works with.</summary>
    public void Connect(Assembly border)
    {
        var type = border.GetType(TypeName)!;
        foreach (var (name, value) in _constants) type.GetField(name)!.SetValue(null, value);
    }

    EntityHandle? Create(MemberInfo member, HostCall call)
    {
        var owner = member.DeclaringType!;
        if (call == HostCall.NewObject && typeof(Delegate).IsAssignableFrom(owner)) return null;      // its method belongs to the target as it is

        var definition = member.Module.ResolveMember(member.MetadataToken)!;
        var method = member as MethodBase;
        var handler = method == null ? null : _domain.Registrations.FindDetour(method) ?? _domain.Registrations.FindDetour((MethodBase)definition);
        if (handler == null && FindSubstitute(member, call) is { } substitute) return _signatures.Find(substitute);
        if (handler == null && !NeedsBorder(member, definition, call)) return null;

        BorderMethod? found;
        lock (_methods)
        {
            if (!_methods.TryGetValue((definition, call, handler != null), out found))
                _methods[(definition, call, handler != null)] = found = Define(definition, call, handler);
        }
        Type[] arguments = [.. owner.GetGenericArguments(), .. method is MethodInfo { IsGenericMethod: true } ? method.GetGenericArguments() : []];
        return arguments.Length == 0 ? found.Token : _rows.MethodInstance(found.Token, _signatures.EncodeArguments(arguments));
    }

    MethodInfo? FindSubstitute(MemberInfo member, HostCall call) =>
        _domain.Module.HostTypes.HasViews && member is MethodInfo method && (call == HostCall.Virtual || !method.IsVirtual || method.IsFinal) ? Substitutes.Find(method) : null;

    bool NeedsBorder(MemberInfo member, MemberInfo definition, HostCall call)
    {
        var types = _domain.Module.HostTypes;
        var owner = member.DeclaringType!;
        if (member is FieldInfo field) return types.IsSplitBase(owner) || types.Crosses(field.FieldType);

        var method = (MethodBase)member;
        if (call == HostCall.Construct && !owner.IsValueType) return types.IsSplitBase(owner);
        if (!method.IsStatic && call != HostCall.NewObject && types.IsSplitBase(owner)) return true;
        if (BoundParameter.Find((MethodBase)definition, types).Any(bound => types.MayBeSplit(bound.ArgumentIn(method)))) return true;
        if (method is MethodInfo info && types.Crosses(info.ReturnType)) return true;

        var declared = ((MethodBase)definition).GetParameters();
        var parameters = method.GetParameters();
        for (int i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            if (types.Crosses(type.IsByRef ? type.GetElementType()! : type) || IsCallback(declared[i].ParameterType) || HostSequences.FindConversion(type, types.Crosses) != null) return true;
        }
        return false;
    }

    // A type parameter that happens to be a callback type doesn't count: script events pass through such methods.
    static bool IsCallback(Type declared) => declared.IsSubclassOf(typeof(MulticastDelegate));

    BorderMethod Define(MemberInfo member, HostCall call, SlotHandler? handler)
    {
        var owner = member.DeclaringType!;
        var method = member as MethodBase;
        var classParameters = owner.GetGenericArguments();
        Type[] genericParameters = [.. classParameters, .. method is MethodInfo { IsGenericMethod: true } ? method.GetGenericArguments() : []];

        var parameters = new List<Type>();
        if (call != HostCall.NewObject && !(method?.IsStatic ?? ((FieldInfo)member).IsStatic)) parameters.Add(owner.IsValueType ? owner.MakeByRefType() : owner);
        if (method != null) parameters.AddRange(method.GetParameters().Select(parameter => parameter.ParameterType));
        else parameters.Add(((FieldInfo)member).FieldType);
        var result = call == HostCall.NewObject ? owner : method is MethodInfo info ? info.ReturnType : typeof(void);

        Open(owner.Assembly);
        var builder = _type.DefineMethod($"{owner.Name}.{member.Name} {_methods.Count}", MethodAttributes.Public | MethodAttributes.Static);
        var body = new BorderMethodWriter(_domain.Module.HostTypes, builder, genericParameters, parameters, result);
        if (handler == null) body.WriteCall(member, call, _domainField, AddConstant);
        else body.WriteRedirection(method!, call, _domainField, AddConstant(typeof(CallInfo), new CallInfo(_domain, method!, handler, [])), FindBinder);

        byte[] signature = _signatures.EncodeStatic(result, parameters, genericParameters.Length, classParameters.Length);
        var type = _rows.Type(_rows.Assembly(Name), "", TypeName);
        return new BorderMethod((MemberReferenceHandle)_rows.Member(type, builder.Name, signature));
    }

    FieldBuilder? FindBinder(Type type)
    {
        if (!type.IsValueType || _domain.Registrations.FindBinder(type) is not { } binder) return null;

        // With the exact class of a sealed binder the runtime inlines its methods.
        Open(binder.GetType().Assembly);
        return AddConstant(binder.GetType(), binder);
    }

    FieldBuilder AddConstant(Type type, object value)
    {
        string name = $"constant{_constants.Count}";
        _constants.Add(name, value);
        return _type.DefineField(name, type, FieldAttributes.Public | FieldAttributes.Static);
    }

    /// <summary>Lets the border use members that only subclasses may use: it acts for them.</summary>
    void Open(Assembly assembly)
    {
        string name = assembly.GetName().Name!;
        if (_opened.Add(name)) _assembly.SetCustomAttribute(new CustomAttributeBuilder(typeof(IgnoresAccessChecksToAttribute).GetConstructors()[0], [name]));
    }
}
