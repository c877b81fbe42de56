using System.Reflection;
using System.Reflection.Emit;

namespace Interpreter;

/// <summary>Calls a script method with boxed arguments.</summary>
delegate object? BoxedCall(object? instance, object?[] arguments);

/// <summary>Calls a script method with the arguments in slots, from <paramref name="first"/> up; the result takes the first slot.</summary>
unsafe delegate void SlotCall(ScriptInterpreter interpreter, StackSlot* first);

/// <summary>Makes the ways in for host code.</summary>
static unsafe class EntryPoints
{
    public static BoxedCall CreateBoxedCall(MethodBase method)
    {
        var entry = Define(method, typeof(object), typeof(object), typeof(object[]));
        var code = entry.GetILGenerator();

        if (!method.IsStatic)
        {
            code.Emit(OpCodes.Ldarg_0);
            EmitInstance(code, method.DeclaringType!);
        }
        var parameters = method.GetParameters();
        var references = new LocalBuilder?[parameters.Length];
        for (int i = 0; i < parameters.Length; i++)
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Ldc_I4, i);
            code.Emit(OpCodes.Ldelem_Ref);
            references[i] = EmitArgument(code, parameters[i].ParameterType);
        }
        EmitCall(code, method);

        var result = ResultOf(method);
        if (result == typeof(void)) code.Emit(OpCodes.Ldnull);
        else if (result.IsValueType) code.Emit(OpCodes.Box, result);
        for (int i = 0; i < references.Length; i++)
            if (references[i] is { } variable)
                EmitWriteBack(code, i, variable);
        code.Emit(OpCodes.Ret);
        return entry.CreateDelegate<BoxedCall>();
    }

    static void EmitWriteBack(ILGenerator code, int index, LocalBuilder variable)
    {
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Ldc_I4, index);
        code.Emit(OpCodes.Ldloc, variable);
        code.Emit(OpCodes.Call, _show.MakeGenericMethod(variable.LocalType));
        code.Emit(OpCodes.Box, variable.LocalType);
        code.Emit(OpCodes.Stelem_Ref);
    }

    public static SlotCall CreateSlotCall(MethodBase method)
    {
        var entry = Define(method, typeof(void), typeof(ScriptInterpreter), typeof(StackSlot*));
        var code = entry.GetILGenerator();
        var result = ResultOf(method);
        if (result != typeof(void))
        {
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldarg_1);
        }

        int slot = 0;
        if (!method.IsStatic)
        {
            EmitRead(code, slot++, typeof(object));
            EmitInstance(code, method.DeclaringType!);
        }
        foreach (var parameter in method.GetParameters())
        {
            var type = parameter.ParameterType;
            EmitRead(code, slot++, type.IsValueType ? type : typeof(object));
            if (!type.IsValueType) EmitArgument(code, type);
        }
        EmitCall(code, method);

        if (result != typeof(void)) code.Emit(OpCodes.Call, _write.MakeGenericMethod(result));
        code.Emit(OpCodes.Ret);
        return entry.CreateDelegate<SlotCall>();
    }

    static DynamicMethod Define(MethodBase method, Type result, params Type[] parameters) =>
        new($"call {method.Name}", result, parameters, typeof(EntryPoints).Module, skipVisibility: true);

    static void EmitRead(ILGenerator code, int slot, Type type)
    {
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Ldc_I4, slot * sizeof(StackSlot));
        code.Emit(OpCodes.Add);
        code.Emit(OpCodes.Call, _read.MakeGenericMethod(type));
    }

    // The method works on the boxed struct itself, so changes stay.
    static void EmitInstance(ILGenerator code, Type type)
    {
        if (type.IsValueType) code.Emit(OpCodes.Unbox, type);
        else code.Emit(OpCodes.Call, _argument.MakeGenericMethod(type));
    }

    /// <returns>The variable whose address the method gets, if it takes one.</returns>
    static LocalBuilder? EmitArgument(ILGenerator code, Type type)
    {
        if (type.IsByRef)
        {
            var variable = code.DeclareLocal(type.GetElementType()!);
            if (variable.LocalType.IsPointer || variable.LocalType.IsByRefLike) throw NoArgument(type);

            code.Emit(OpCodes.Call, _referred.MakeGenericMethod(variable.LocalType));
            code.Emit(OpCodes.Stloc, variable);
            code.Emit(OpCodes.Ldloca, variable);
            return variable;
        }
        if (type.IsPointer || type.IsByRefLike) throw NoArgument(type);

        code.Emit(OpCodes.Call, _argument.MakeGenericMethod(type));
        return null;
    }

    static NotSupportedException NoArgument(Type type) => new($"The host can't pass an argument of type {type}.");

    static void EmitCall(ILGenerator code, MethodBase method)
    {
        if (method is ConstructorInfo constructor) code.Emit(OpCodes.Call, constructor);
        else code.Emit(method.IsVirtual && !method.DeclaringType!.IsValueType ? OpCodes.Callvirt : OpCodes.Call, (MethodInfo)method);

        var result = ResultOf(method);
        if (result.IsByRef || result.IsPointer || result.IsByRefLike) throw new NotSupportedException($"The host can't take a result of type {result}.");
        if (result != typeof(void) && !result.IsValueType) code.Emit(OpCodes.Call, _toHost.MakeGenericMethod(result));
    }

    static Type ResultOf(MethodBase method) => method is MethodInfo info ? info.ReturnType : typeof(void);

    static readonly MethodInfo _argument = typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Argument))!;
    static readonly MethodInfo _referred = typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Referred))!;
    static readonly MethodInfo _toHost = typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.ToHost))!;
    static readonly MethodInfo _show = typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Show))!;
    static readonly MethodInfo _read = typeof(ScriptInterpreter).GetMethod(nameof(ScriptInterpreter.Read), BindingFlags.Instance | BindingFlags.NonPublic)!;
    static readonly MethodInfo _write = typeof(ScriptInterpreter).GetMethod(nameof(ScriptInterpreter.Write), BindingFlags.Instance | BindingFlags.NonPublic)!;
}
