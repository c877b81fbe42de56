using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>Which of the module's methods a call may lead to.</summary>
enum Reach
{
    /// <summary>The one that it names, or none.</summary>
    Known,
    /// <summary>Virtual methods and callbacks.</summary>
    Open,
    /// <summary>All, by name or by reflection.</summary>
    Any,
}

/// <summary>What the code of one method uses.</summary>
sealed class MethodUses
{
    readonly Module _module;
    readonly Registrations _registrations;

    public MethodUses(Module module, ModuleImage image, Registrations registrations, MethodDefinitionHandle handle)
    {
        _module = module;
        _registrations = registrations;
        var code = image.TryReadCode(image.Metadata.GetMethodDefinition(handle));
        if (code.Count == 0 || TryResolve(MetadataTokens.GetToken(handle), [], []) is not MethodBase method) return;

        Method = method;
        var ofClass = method.DeclaringType?.GetGenericArguments() ?? [];
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        foreach (var instruction in code)
        {
            Returns |= instruction.Code == OpCodes.Ret;
            int token = (int)instruction.Operand;
            switch (instruction.Code.OperandType)
            {
                case OperandType.InlineMethod when TryResolve(token, ofClass, ofMethod) is MethodBase { DeclaringType: not null } used:
                    Add(instruction.Code, used);
                    break;
                case OperandType.InlineSig:
                    Reach = Reach.Any;
                    break;
                case OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok when (HandleKind)(token >>> 24) is HandleKind.MemberReference or HandleKind.TypeSpecification:
                    var member = TryResolve(token, ofClass, ofMethod);
                    if ((member as Type ?? member?.DeclaringType) is { } type) AddArguments(type, module, TypeArguments);
                    break;
            }
        }
    }

    /// <summary>Null if it has no code, or can't be read.</summary>
    public MethodBase? Method { get; }

    /// <summary>The tokens of the module's methods whose address it takes.</summary>
    public List<int> Callbacks { get; } = [];

    /// <summary>The module's methods that it calls, by <see cref="IndexOf"/>.</summary>
    public List<int> Called { get; } = [];

    public List<TypeArgument> TypeArguments { get; } = [];

    /// <summary>The widest reach of its calls.</summary>
    public Reach Reach { get; private set; }

    /// <summary>It has a way to end other than an error.</summary>
    public bool Returns { get; }

    public bool CallsHandler { get; private set; }

    /// <summary>It calls host code that may come back, and may catch errors on the way.</summary>
    public bool EntersHost { get; private set; }

    /// <summary>It fills in type parameters by reflection, with types that nobody knows yet.</summary>
    public bool MakesGenerics { get; private set; }

    /// <summary>A static method may answer one of an interface.</summary>
    public bool MayBeOverride => Method is { IsStatic: true, DeclaringType: not null } && Array.Exists(Method.DeclaringType.GetInterfaces(), type => type.Module == _module);

    public static int IndexOf(MethodBase method) => MetadataTokens.GetRowNumber(MetadataTokens.EntityHandle(method.MetadataToken)) - 1;

    void Add(OpCode code, MethodBase used)
    {
        var owner = used.DeclaringType!;
        AddArguments(owner, _module, TypeArguments);
        if (owner.IsArray) return;      // its methods have no rows, though they count as those of the element's module

        bool isOwn = used.Module == _module;
        if (used is MethodInfo { IsGenericMethod: true } generic)
            AddArguments(isOwn ? generic.GetGenericMethodDefinition().GetGenericArguments() : null, generic.GetGenericArguments(), _module, TypeArguments);
        if (!isOwn)
        {
            CallsHandler |= _registrations.FindDetour(used) != null;
            MakesGenerics |= used.Name is nameof(Type.MakeGenericType) or nameof(MethodInfo.MakeGenericMethod);
        }

        if (code.FlowControl != FlowControl.Call)
        {
            if (isOwn) Callbacks.Add(used.MetadataToken);
            return;
        }
        if (isOwn) Called.Add(IndexOf(used));
        var reach = ReachOf(code, used);
        if (reach > Reach) Reach = reach;
        EntersHost |= !isOwn && MayCatch(used, reach);
    }

    Reach ReachOf(OpCode code, MethodBase called)
    {
        var owner = called.DeclaringType!;
        if (owner.IsSubclassOf(typeof(Delegate))) return code == OpCodes.Newobj ? Reach.Known : Reach.Any;
        if (called is { IsStatic: true, IsVirtual: true }) return Reach.Any;
        if (called.Module == _module) return code == OpCodes.Callvirt && called.IsVirtual && !called.IsFinal ? Reach.Open : Reach.Known;
        if (owner == typeof(Math) || owner == typeof(MathF) || owner == typeof(object) && called.IsConstructor) return Reach.Known;

        bool isPlain = owner.IsValueType || owner == typeof(object) || owner == typeof(string) || owner.Namespace is "System.Collections.Generic" or "System.Collections";
        return isPlain ? Reach.Open : Reach.Any;
    }

    static bool MayCatch(MethodBase called, Reach reach)
    {
        if (reach != Reach.Any) return called.Name is nameof(List<>.Sort) or nameof(List<>.BinarySearch);

        var owner = called.DeclaringType!;
        if (owner.IsSubclassOf(typeof(Delegate)) || owner.IsInterface && !HostTypes.NeedsAdaptor(owner)) return false;
        return owner != typeof(Activator) || !called.IsGenericMethod;       // new T() is in the way of pools; the constructor sees to it
    }

    /// <summary>Notes the arguments of the module's generic types that occur in a type.</summary>
    public static void AddArguments(Type type, Module module, ICollection<TypeArgument> found)
    {
        if (type.HasElementType) AddArguments(type.GetElementType()!, module, found);
        else if (type.IsConstructedGenericType) AddArguments(type.Module == module ? type.GetGenericTypeDefinition().GetGenericArguments() : null, type.GetGenericArguments(), module, found);
    }

    /// <param name="parameters">Null for those of the host.</param>
    static void AddArguments(Type[]? parameters, Type[] arguments, Module module, ICollection<TypeArgument> found)
    {
        for (int i = 0; i < arguments.Length; i++)
        {
            if (parameters != null) found.Add(new TypeArgument(parameters[i], arguments[i]));
            AddArguments(arguments[i], module, found);
        }
    }

    MemberInfo? TryResolve(int token, Type[] ofClass, Type[] ofMethod)
    {
        try
        {
            return _module.ResolveMember(token, ofClass, ofMethod);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return null;        // the translation tells what is wrong
        }
    }
}
