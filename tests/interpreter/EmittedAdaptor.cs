/*
 * Emits, at run time, a class that stands in for a script object towards the host. For collects
 * the host base and interface of a script type, and the constructor has Emit build the class. Emit
 * writes the constructor and the ILInstance getter, and Forward adds a method for a host virtual
 * that the script overrides. Such a method boxes its arguments into an array and goes through the
 * static Call into the domain. It finds its target in a static array that Emit fills once the type
 * exists.
 */
using System.Reflection;
using System.Reflection.Emit;
using Interpreter;

namespace InterpreterTests;

/// <summary>
/// Makes an adaptor for any script class: a host class with the same host bases, whose members call the script methods
/// that override them. Foreign code needs it, since nobody wrote adaptors for its host types.
/// </summary>
public sealed class EmittedAdaptor : HostAdaptor
{
    const BindingFlags Members = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    readonly List<Type> _hostTypes;

    EmittedAdaptor(ScriptType type, List<Type> hostTypes)
    {
        // Emit reads this field, so it has to be set before the next line.
        _hostTypes = hostTypes;
        InstanceType = Emit(type);
    }

    public static HostAdaptor For(ScriptType type)
    {
        // The base goes in front of the interface; a type with neither gives an empty list, and
        // its class then derives from object.
        List<Type> hostTypes = type.FirstHostInterface == null ? [] : [type.FirstHostInterface];
        if (type.FirstHostBase != null) hostTypes.Insert(0, type.FirstHostBase);
        return new EmittedAdaptor(type, hostTypes);
    }

    public override Type? HostType => null;
    public override IReadOnlyList<Type> HostTypes => _hostTypes;
    public override Type InstanceType { get; }
    public override object CreateInstance(ScriptDomain domain, ScriptObject instance) => Activator.CreateInstance(InstanceType, instance)!;

    Type Emit(ScriptType type)
    {
        ModuleBuilder module = AssemblyBuilder.DefineDynamicAssembly(new AssemblyName("adaptors"), AssemblyBuilderAccess.RunAndCollect).DefineDynamicModule("adaptors");
        Type parent = type.FirstHostBase ?? typeof(object);
        // A host base is already the parent, so the filter keeps it out of the interface list,
        // where a class would be invalid.
        TypeBuilder builder = module.DefineType("Adaptor of " + type.FullName, TypeAttributes.Public, parent, [typeof(IScriptBacked), .. _hostTypes.Where(t => t.IsInterface)]);
        FieldBuilder script = builder.DefineField("script", typeof(ScriptObject), FieldAttributes.Public);

        ILGenerator constructor = builder.DefineConstructor(MethodAttributes.Public, CallingConventions.Standard, [typeof(ScriptObject)]).GetILGenerator();
        constructor.Emit(OpCodes.Ldarg_0);
        constructor.Emit(OpCodes.Ldarg_1);
        constructor.Emit(OpCodes.Stfld, script);
        constructor.Emit(OpCodes.Ret);

        MethodInfo backed = typeof(IScriptBacked).GetProperty(nameof(IScriptBacked.ILInstance))!.GetMethod!;
        MethodBuilder getter = builder.DefineMethod(backed.Name, MethodAttributes.Public | MethodAttributes.Virtual, backed.ReturnType, []);
        // GetILGenerator hands back the same generator for one method, so these three calls append
        // to a single body.
        getter.GetILGenerator().Emit(OpCodes.Ldarg_0);
        getter.GetILGenerator().Emit(OpCodes.Ldfld, script);
        getter.GetILGenerator().Emit(OpCodes.Ret);

        var forwarded = new List<ScriptMethod>();
        FieldBuilder methods = builder.DefineField("methods", typeof(ScriptMethod[]), FieldAttributes.Public | FieldAttributes.Static);
        // NonPublic brings in protected virtuals. Final methods cannot be overridden, and Finalize
        // is left out so that the garbage collector does not enter the script through a forwarder.
        foreach (MethodInfo method in _hostTypes.SelectMany(t => t.GetMethods(Members)).Where(m => m is { IsVirtual: true, IsFinal: false, IsGenericMethod: false } && m.Name != "Finalize").Distinct())
        {
            if (type.GetOverride(method) is not { } target) continue;
            // The count before the Add is the index of this target. Methods without an override
            // are skipped first, so the array has no gaps.
            Forward(builder, method, script, methods, forwarded.Count);
            forwarded.Add(target);
        }

        Type made = builder.CreateType();
        // A static field has a value only on the finished type. It must be set before a forwarder
        // runs, since that reads its target from here.
        made.GetField("methods")!.SetValue(null, forwarded.ToArray());
        return made;
    }

    static void Forward(TypeBuilder builder, MethodInfo method, FieldInfo script, FieldInfo methods, int index)
    {
        Type[] parameters = [.. method.GetParameters().Select(p => p.ParameterType)];
        // The declaring type in the name keeps equal methods of two host types apart;
        // DefineMethodOverride at the end ties the body to its slot, not the name.
        MethodBuilder body = builder.DefineMethod($"{method.DeclaringType}.{method.Name}", MethodAttributes.Private | MethodAttributes.Virtual | MethodAttributes.NewSlot | MethodAttributes.Final, method.ReturnType, parameters);
        ILGenerator il = body.GetILGenerator();
        LocalBuilder arguments = il.DeclareLocal(typeof(object[]));
        il.Emit(OpCodes.Ldc_I4, parameters.Length);
        il.Emit(OpCodes.Newarr, typeof(object));
        il.Emit(OpCodes.Stloc, arguments);
        for (int i = 0; i < parameters.Length; i++)
        {
            // For a ref int this is int: Ldobj reads the value behind the reference, because a
            // reference itself cannot be boxed. Argument 0 is the instance, hence i + 1 below.
            Type value = parameters[i].IsByRef ? parameters[i].GetElementType()! : parameters[i];
            il.Emit(OpCodes.Ldloc, arguments);
            il.Emit(OpCodes.Ldc_I4, i);
            il.Emit(OpCodes.Ldarg, i + 1);
            if (parameters[i].IsByRef) il.Emit(OpCodes.Ldobj, value);
            il.Emit(OpCodes.Box, value);
            il.Emit(OpCodes.Stelem_Ref);
        }

        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldfld, script);
        il.Emit(OpCodes.Ldsfld, methods);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Ldelem_Ref);
        il.Emit(OpCodes.Ldloc, arguments);
        il.Emit(OpCodes.Call, typeof(EmittedAdaptor).GetMethod(nameof(Call))!);
        // Call leaves an object in either case. Unbox_Any unboxes a value type and casts a
        // reference type.
        if (method.ReturnType == typeof(void)) il.Emit(OpCodes.Pop);
        else il.Emit(OpCodes.Unbox_Any, method.ReturnType);
        il.Emit(OpCodes.Ret);
        builder.DefineMethodOverride(body, method);
    }

    /// <summary>
    /// Public, since the emitted code calls it from another assembly. Its parameters stand in the
    /// order in which Forward pushes them.
    /// </summary>
    public static object? Call(ScriptObject script, ScriptMethod method, object?[] arguments) => script.Type.Domain.Invoke(method, script, arguments);
}
