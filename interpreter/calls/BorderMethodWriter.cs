/*
 * Emits the IL of one static border method that takes the place of a host member. The constructor
 * gives the method its type parameters and signature and fetches the IL generator; after it,
 * either WriteCall or WriteRedirection writes the whole body, so an instance serves a single
 * method. WriteCall converts the arguments, calls the host member and converts the result, while
 * WriteRedirection passes the arguments to a handler over the interpreter's slot stack. Both rely
 * on the Own overloads, which restate host types and members in terms of the border method's type
 * parameters.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Interpreter;

/// <summary>Writes one method of the border.</summary>
sealed class BorderMethodWriter
{
    readonly HostTypes _types;
    readonly ILGenerator _code;
    /// <summary>
    /// The parameter types in the host's terms, index for index with _parameters. Tests such as
    /// MayCross use these; the emitted instructions need the types in _parameters.
    /// </summary>
    readonly IReadOnlyList<Type> _declared;
    readonly Type[] _parameters;
    readonly Type _result;
    readonly Type[] _generic;
    /// <summary>
    /// How many entries of _generic stand for the host class's parameters. They come first, so the
    /// method parameter at position p is _generic[_classParameters + p].
    /// </summary>
    readonly int _classParameters;
    /// <summary>
    /// Converted arrays by parameter index. WriteArgument fills it while it loads the arguments,
    /// and WriteCall reads it after the host call.
    /// </summary>
    readonly Dictionary<int, LocalBuilder> _arrayCopies = [];

    /// <param name="genericParameters">Those of the host class, then those of the method; the border method has as many of its own.</param>
    public BorderMethodWriter(HostTypes types, MethodBuilder method, Type[] genericParameters, IReadOnlyList<Type> parameters, Type result)
    {
        _types = types;
        _declared = parameters;
        _classParameters = genericParameters.Count(parameter => parameter.IsGenericTypeParameter);
        _generic = genericParameters.Length == 0 ? [] : method.DefineGenericParameters([.. genericParameters.Select((_, i) => $"T{i}")]);
        for (int i = 0; i < _generic.Length; i++)
        {
            // Variance is left out because a method's type parameters can't have it, though those
            // of a host interface or delegate may. The class, struct and new() constraints stay,
            // or the host member could not be instantiated with these parameters.
            const GenericParameterAttributes Kept = GenericParameterAttributes.SpecialConstraintMask | GenericParameterAttributes.AllowByRefLike;
            ((GenericTypeParameterBuilder)_generic[i]).SetGenericParameterAttributes(genericParameters[i].GenericParameterAttributes & Kept);
            ((GenericTypeParameterBuilder)_generic[i]).SetInterfaceConstraints([.. genericParameters[i].GetGenericParameterConstraints().Select(Own)]);      // takes classes too
        }

        _parameters = [.. parameters.Select(Own)];
        _result = Own(result);
        method.SetReturnType(_result);
        method.SetParameters(_parameters);
        _code = method.GetILGenerator();
    }

    public void WriteCall(MemberInfo member, HostCall call, FieldBuilder domain, Func<Type, object, FieldBuilder> addConstant)
    {
        // A constructor without arguments on a reference type that exists already: the host
        // constructor isn't called. WriteSelf still runs for its conversion, and the value it
        // leaves must be popped, because the method returns nothing.
        if (call == HostCall.Construct && _parameters.Length == 1 && !_declared[0].IsByRef)
        {
            WriteSelf(member, call, addConstant);      // the adaptor's own constructor has run this one already
            _code.Emit(OpCodes.Pop);
            _code.Emit(OpCodes.Ret);
            return;
        }
        if (member.Name == ShellWriter.FinalizerName && _parameters.Length == 1 && _result == typeof(void))
        {
            _code.Emit(OpCodes.Ret);        // the host part has its own turn
            return;
        }

        // These tests stand before any argument is loaded, so the evaluation stack is empty at the
        // label where the ordinary call begins. The first test that holds ends in a return or a
        // throw.
        if (member is MethodBase generic)
            foreach (var bound in BoundParameter.Find(generic, _types))
                WriteForSplitClass(bound);
        WriteArguments(null);
        switch (member)
        {
            case FieldInfo field: _code.Emit(field.IsStatic ? OpCodes.Stsfld : OpCodes.Stfld, Own(field)); break;
            case ConstructorInfo constructor: _code.Emit(call == HostCall.NewObject ? OpCodes.Newobj : OpCodes.Call, Own(constructor)); break;
            // Callvirt lets an override run. An Exact call must use Call even on a virtual method,
            // or base.Draw() would come back to the override that made it.
            case MethodInfo method: _code.Emit(call == HostCall.Virtual && method.IsVirtual ? OpCodes.Callvirt : OpCodes.Call, Own(method)); break;
        }

        // The host worked on a converted copy of the array, so TakeBack gets the caller's array
        // and that copy. A result of the call stays on the stack beneath these two.
        foreach (var (index, copy) in _arrayCopies)
        {
            _code.Emit(OpCodes.Ldarg, index);
            _code.Emit(OpCodes.Ldloc, copy);
            _code.Emit(OpCodes.Call, typeof(HostSequences).GetMethod(nameof(HostSequences.TakeBack))!.MakeGenericMethod(_parameters[index].GetElementType()!));
        }
        if (call != HostCall.NewObject && MayCross(member is MethodInfo info ? info.ReturnType : typeof(void))) Convert(nameof(ScriptRuntime.ToScript), _result);
        _code.Emit(OpCodes.Ret);

        void WriteArguments(BoundParameter? bound)
        {
            // Must agree with the way the caller built the parameter list: index 0 is the object
            // itself unless the member is static or the call makes a new object.
            bool hasSelf = call != HostCall.NewObject && !(member is FieldInfo field ? field.IsStatic : ((MethodBase)member).IsStatic);
            for (int i = 0; i < _parameters.Length; i++)
            {
                if (i == 0 && hasSelf) WriteSelf(member, call, addConstant);
                else if (_declared[i] == bound?.Parameter) WriteAsBase(i, bound);
                else WriteArgument(i, domain);
            }
        }

        // The same call with the host base for the type argument, or an error where that can't be.
        void WriteForSplitClass(BoundParameter bound)
        {
            var ordinary = _code.DefineLabel();
            // The type argument is known when the border method runs, not while it is written, so
            // the test is emitted as a call. For Copy<T>(T original) where T : Item, a split class
            // as T leads to Copy<Item>, whose result is recast to T.
            Convert(nameof(ScriptRuntime.IsSplit), Own(bound.Parameter));
            _code.Emit(OpCodes.Brfalse, ordinary);
            if (bound.IsExchangeable && member is MethodInfo method)
            {
                WriteArguments(bound);
                _code.Emit(call == HostCall.Virtual && method.IsVirtual ? OpCodes.Callvirt : OpCodes.Call, Own(method, bound));
                if (method.ReturnType == bound.Parameter) Convert(nameof(ScriptRuntime.Recast), _result);
                else if (MayCross(method.ReturnType)) Convert(nameof(ScriptRuntime.ToScript), _result);
                _code.Emit(OpCodes.Ret);
            }
            else
            {
                // The member can't be called with the host base in place of the argument, so
                // RefuseShell gets its name and supplies the exception to throw.
                _code.Emit(OpCodes.Ldstr, $"{member.DeclaringType!.Name}.{member.Name}");
                Convert(nameof(ScriptRuntime.RefuseShell), Own(bound.Parameter));
                _code.Emit(OpCodes.Throw);
            }
            _code.MarkLabel(ordinary);
        }
    }

    void WriteAsBase(int index, BoundParameter bound)
    {
        _code.Emit(OpCodes.Ldarg, index);
        // IL treats a value of type T as unrelated to T's base until it is boxed. For a reference
        // type boxing leaves the same reference, which can then be passed on as the host base.
        _code.Emit(OpCodes.Box, _parameters[index]);
        Convert(nameof(ScriptRuntime.ToHost), bound.HostBase);
    }

    // In generic code any type may turn out to cross.
    bool MayCross(Type declared) => declared.IsGenericParameter || _types.Crosses(declared);

    void WriteSelf(MemberInfo member, HostCall call, Func<Type, object, FieldBuilder> addConstant)
    {
        _code.Emit(OpCodes.Ldarg_0);
        // Leaves the object as it is for owners that are not split. Members of object itself take
        // the conversion too, although object need not be a split base.
        if (member.DeclaringType != typeof(object) && !_types.IsSplitBase(member.DeclaringType!)) return;

        if (call == HostCall.Construct)
        {
            Convert(nameof(ScriptRuntime.Construct), _parameters[0]);
        }
        else if (call == HostCall.Virtual && member is MethodInfo { IsVirtual: true } method)
        {
            // The MethodInfo can't be written into IL as a value, so it becomes a static field of
            // the border that is filled once the assembly is loaded.
            _code.Emit(OpCodes.Ldsfld, addConstant(typeof(MethodInfo), method));
            Convert(nameof(ScriptRuntime.VirtualSelf), _parameters[0]);
        }
        else
        {
            Convert(nameof(ScriptRuntime.Self), _parameters[0]);
        }
    }

    void WriteArgument(int index, FieldBuilder domain)
    {
        _code.Emit(OpCodes.Ldarg, index);
        // The order of cases matters: a declared delegate is handled as a callback with the domain
        // at hand, before the general conversion is considered. A plain type parameter goes to
        // ToHost, even if its argument turns out to be a delegate.
        if (_declared[index].IsSubclassOf(typeof(MulticastDelegate)))
        {
            _code.Emit(OpCodes.Ldsfld, domain);
            Convert(nameof(ScriptRuntime.ToHostCallback), _parameters[index]);
        }
        else if (MayCross(_declared[index]))
        {
            Convert(nameof(ScriptRuntime.ToHost), _parameters[index]);
        }
        else if (_declared[index].IsByRef && MayCross(_declared[index].GetElementType()!))
        {
            // ShowPlace uses up one copy of the address; the other remains as the argument of the
            // call.
            _code.Emit(OpCodes.Dup);
            Convert(nameof(ScriptRuntime.ShowPlace), _parameters[index].GetElementType()!);
        }
        else if (HostSequences.FindConversion(_parameters[index], MayCross) is { } conversion)
        {
            _code.Emit(OpCodes.Call, conversion);
            // Other sequences are passed on as converted. For an array the copy is also kept in a
            // local, so that what the host writes into it can be carried back.
            if (!_declared[index].IsArray) return;

            _code.Emit(OpCodes.Dup);
            _code.Emit(OpCodes.Stloc, _arrayCopies[index] = _code.DeclareLocal(_parameters[index]));
        }
    }

    /// <summary>
    /// Looks the function up by name alone, so it must be public in ScriptRuntime, have no
    /// overloads and take exactly one type parameter.
    /// </summary>
    void Convert(string function, Type type) => _code.Emit(OpCodes.Call, typeof(ScriptRuntime).GetMethod(function)!.MakeGenericMethod(type));

    /// <summary>
    /// Lays the arguments on the slot stack, runs the handler and takes the result. What an argument refers to gets a slot
    /// of its own below the arguments and is copied back afterwards.
    /// </summary>
    public void WriteRedirection(MethodBase method, HostCall call, FieldBuilder domain, FieldBuilder callInfo, Func<Type, FieldBuilder?> findBinder)
    {
        var interpreter = _code.DeclareLocal(typeof(ScriptInterpreter));
        var mark = _code.DeclareLocal(typeof(SlotMark));
        var result = _result == typeof(void) ? null : _code.DeclareLocal(_result);
        var targets = new LocalBuilder?[_parameters.Length];

        _code.Emit(OpCodes.Ldsfld, domain);
        Call(nameof(ScriptInterpreter.For));
        _code.Emit(OpCodes.Stloc, interpreter);
        // The mark is taken before the first push and outside the try block, so the finally block
        // has a valid one to reset to.
        _code.Emit(OpCodes.Ldloc, interpreter);
        Call(nameof(ScriptInterpreter.Mark));
        _code.Emit(OpCodes.Stloc, mark);

        _code.BeginExceptionBlock();
        // First pass: the values behind references. For (int a, ref int b) the pushes are b's
        // value, then a, then a reference to b's slot. Push returns the slot's address, which
        // targets[i] keeps for the second pass and for copying back.
        for (int i = 0; i < _parameters.Length; i++)
        {
            if (!_parameters[i].IsByRef) continue;

            var type = _parameters[i].GetElementType()!;
            targets[i] = _code.DeclareLocal(typeof(StackSlot*));
            _code.Emit(OpCodes.Ldloc, interpreter);
            _code.Emit(OpCodes.Ldarg, i);
            _code.Emit(OpCodes.Ldobj, type);
            if (MayCross(_declared[i].GetElementType()!)) Convert(nameof(ScriptRuntime.ToHost), type);
            Push(type, findBinder);
            _code.Emit(OpCodes.Stloc, targets[i]!);
        }
        for (int i = 0; i < _parameters.Length; i++)
        {
            _code.Emit(OpCodes.Ldloc, interpreter);
            if (targets[i] != null)
            {
                _code.Emit(OpCodes.Ldloc, targets[i]!);
                Call(nameof(ScriptInterpreter.PushReference));
                continue;
            }
            WriteArgument(i, domain);
            Push(_parameters[i], findBinder);
            // Push leaves the slot's address here as well, but nothing refers to this slot later.
            _code.Emit(OpCodes.Pop);
        }

        _code.Emit(OpCodes.Ldloc, interpreter);
        _code.Emit(OpCodes.Ldsfld, callInfo);
        // The shared CallInfo is made without type arguments, so those of a generic method are
        // added at each call, before the flag that tells Redirect whether an object is to be made.
        if (method is MethodInfo { IsGenericMethod: true }) WriteGenericArguments();
        _code.Emit(call == HostCall.NewObject ? OpCodes.Ldc_I4_1 : OpCodes.Ldc_I4_0);
        Call(nameof(ScriptInterpreter.Redirect));

        // The result has to go into a local: leaving a try block empties the evaluation stack, and
        // the slot must be read before Reset.
        if (result != null)
        {
            _code.Emit(OpCodes.Ldloc, interpreter);
            Read(_result, nameof(ScriptInterpreter.Pop), findBinder);
            _code.Emit(OpCodes.Stloc, result);
        }
        // Stobj wants the address below the value, hence the argument is loaded first. If the
        // handler throws, this part is skipped and no slot is copied back.
        for (int i = 0; i < _parameters.Length; i++)
        {
            if (targets[i] == null) continue;

            _code.Emit(OpCodes.Ldarg, i);
            _code.Emit(OpCodes.Ldloc, interpreter);
            _code.Emit(OpCodes.Ldloc, targets[i]!);
            Read(_parameters[i].GetElementType()!, nameof(ScriptInterpreter.Read), findBinder);
            _code.Emit(OpCodes.Stobj, _parameters[i].GetElementType()!);
        }
        // Takes the slot stack back to the mark whether the handler returned or threw.
        _code.BeginFinallyBlock();
        _code.Emit(OpCodes.Ldloc, interpreter);
        _code.Emit(OpCodes.Ldloc, mark);
        Call(nameof(ScriptInterpreter.Reset));
        _code.EndExceptionBlock();

        if (result != null) _code.Emit(OpCodes.Ldloc, result);
        _code.Emit(OpCodes.Ret);
    }

    void WriteGenericArguments()
    {
        // Skips the class's parameters: with one on the class and two on the method, it writes
        // indexes 1 and 2. Each round takes the CallInfo on the stack and leaves one for the next.
        foreach (var argument in _generic[_classParameters..])
        {
            _code.Emit(OpCodes.Ldtoken, argument);
            _code.Emit(OpCodes.Call, typeof(Type).GetMethod(nameof(Type.GetTypeFromHandle))!);
            _code.Emit(OpCodes.Call, typeof(CallInfo).GetMethod(nameof(CallInfo.With), Hidden)!);
        }
    }

    void Push(Type type, Func<Type, FieldBuilder?> findBinder)
    {
        // Expects the interpreter and the value on the stack. A binder comes on top as a last
        // argument, and both branches leave the slot's address.
        if (findBinder(type) is { } binder)
        {
            _code.Emit(OpCodes.Ldsfld, binder);
            Call(nameof(ScriptInterpreter.PushValue), type);
        }
        else
        {
            Call(nameof(ScriptInterpreter.Push), type);
        }
    }

    void Read(Type type, string function, Func<Type, FieldBuilder?> findBinder)
    {
        if (findBinder(type) is { } binder)
        {
            _code.Emit(OpCodes.Ldsfld, binder);
            // The interpreter, and for Read the slot's address, are on the stack already. With a
            // binder, Pop becomes PopValue and Read becomes TakeValue.
            Call(function == nameof(ScriptInterpreter.Pop) ? nameof(ScriptInterpreter.PopValue) : nameof(ScriptInterpreter.TakeValue), type);
        }
        else
        {
            Call(function, type);
        }
    }

    /// <summary>
    /// Without the Public flag, a method made public would no longer be found. Static is needed for
    /// ScriptInterpreter.For, Instance for the methods called on an interpreter.
    /// </summary>
    const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    void Call(string function, Type? type = null)
    {
        var method = typeof(ScriptInterpreter).GetMethod(function, Hidden)!;
        _code.Emit(OpCodes.Call, type == null ? method : method.MakeGenericMethod(type));
    }

    // ---- the host's generic types in terms of the border method's own parameters

    Type Own(Type type)
    {
        // Replaces type parameters at any depth: with one class parameter, Dictionary<T, U[]> for
        // a class's T and a method's U becomes Dictionary<T0, T1[]>. Types without parameters come
        // back unchanged.
        if (type.IsGenericTypeParameter) return _generic[type.GenericParameterPosition];
        if (type.IsGenericMethodParameter) return _generic[_classParameters + type.GenericParameterPosition];
        if (type.IsByRef) return Own(type.GetElementType()!).MakeByRefType();
        if (type.IsPointer) return Own(type.GetElementType()!).MakePointerType();
        // Kept apart from the next case because MakeArrayType(1) makes a general array of rank
        // one, which is a different type from T[].
        if (type.IsSZArray) return Own(type.GetElementType()!).MakeArrayType();
        if (type.IsArray) return Own(type.GetElementType()!).MakeArrayType(type.GetArrayRank());
        if (type.IsGenericType && type.ContainsGenericParameters) return type.GetGenericTypeDefinition().MakeGenericType([.. type.GetGenericArguments().Select(Own)]);
        return type;
    }

    MethodInfo Own(MethodInfo method, BoundParameter? exchanged = null)
    {
        // A type built over the border method's parameters can't be searched for members, so
        // TypeBuilder.GetMethod maps the definition's method onto it. The method must therefore
        // come from the generic type definition.
        var own = method.DeclaringType!.IsGenericType ? TypeBuilder.GetMethod(Own(method.DeclaringType), method) : method;
        if (!method.IsGenericMethod) return own;

        Type[] arguments = [.. _generic.Skip(_classParameters)];
        // Only method parameters are exchangeable, so the position counts within the method's own
        // arguments.
        if (exchanged != null) arguments[exchanged.Parameter.GenericParameterPosition] = exchanged.HostBase;
        return own.MakeGenericMethod(arguments);
    }

    /// <summary>
    /// A constructor has no type parameters of its own, so mapping its owner is enough.
    /// </summary>
    ConstructorInfo Own(ConstructorInfo constructor) =>
        constructor.DeclaringType!.IsGenericType ? TypeBuilder.GetConstructor(Own(constructor.DeclaringType), constructor) : constructor;

    FieldInfo Own(FieldInfo field) => field.DeclaringType!.IsGenericType ? TypeBuilder.GetField(Own(field.DeclaringType), field) : field;
}
