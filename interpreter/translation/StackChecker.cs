/*
 * Simulates a method's code with types in place of values. Check marks the branch targets, notes
 * the stacks at the entry and at the handlers, and then works off a list of places whose stack is
 * new or has changed. Run follows the code from such a place, Step applies the pops and pushes of
 * one instruction, and Reach merges the result into the stack noted at the next place. The work
 * ends when no merge changes a stack any more. The first mismatch throws through Fault; otherwise
 * the caller gets the types that Move noted on the way.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// Follows the evaluation stack through a method and refuses code whose types don't fit: the runtime would run it and
/// corrupt memory. Pointers are trusted, as C# trusts them in unsafe code.
/// </summary>
sealed class StackChecker
{
    readonly Module _module;
    readonly Type[]? _classParameters;
    readonly Type[]? _methodParameters;
    readonly Type _result;
    /// <summary>
    /// On an instance method the object comes first, so that index 0 is the instance, as in the
    /// code's own numbering.
    /// </summary>
    readonly Type[] _arguments;
    readonly Type[] _locals;
    readonly int _size;

    readonly IReadOnlyList<Instruction> _instructions;
    /// <summary>
    /// From an offset in the code to the index of the instruction that starts there, or -1. An
    /// ldc.i4 at offset 0 takes five bytes, so offsets 1 to 4 hold -1.
    /// </summary>
    readonly int[] _byOffset;
    readonly bool[] _isTarget;
    readonly StackItem[]?[] _before;      // the stack with which each target is reached
    /// <summary>
    /// Indices of instructions from which the code has to be followed, for the first time or again.
    /// </summary>
    readonly Stack<int> _changed = [];

    /// <summary>
    /// By instruction index. An entry stays null if the instruction moves no value or the checker
    /// doesn't get to it.
    /// </summary>
    readonly Type?[] _moved;

    /// <summary>
    /// The stack at the current instruction, with the top at the end of the list.
    /// </summary>
    readonly List<StackItem> _stack = [];
    Instruction _at;
    /// <summary>
    /// Set by the prefix constrained and used up by the call behind it; null otherwise.
    /// </summary>
    Type? _constraint;

    /// <summary>
    /// Needs a method with a body and at least one instruction, because the last one gives the
    /// length of the code.
    /// </summary>
    StackChecker(MethodBase method, MethodBodyBlock body, IReadOnlyList<Instruction> instructions)
    {
        Type? owner = method.DeclaringType;      // module initialisers have none
        _module = method.Module;
        // On a generic definition these are its own type parameters, so tokens resolve to the same
        // parameters that the signature uses.
        _classParameters = owner is { IsGenericType: true } ? owner.GetGenericArguments() : null;
        _methodParameters = method.IsGenericMethod ? method.GetGenericArguments() : null;
        _result = method is MethodInfo function ? function.ReturnType : typeof(void);
        Type[] arguments = [.. method.GetParameters().Select(parameter => parameter.ParameterType)];
        // A method of a value type gets the address of its instance, not a copy. Only an instance
        // method reads the owner here, so a module initialiser, which is static, gets by without
        // one.
        _arguments = method.IsStatic ? arguments : [owner!.IsValueType ? owner.MakeByRefType() : owner, .. arguments];
        _locals = [.. method.GetMethodBody()!.LocalVariables.Select(local => local.LocalType)];
        _size = body.MaxStack;

        _instructions = instructions;
        _before = new StackItem[]?[instructions.Count];
        _isTarget = new bool[instructions.Count];
        _moved = new Type?[instructions.Count];
        _byOffset = new int[instructions[^1].Next];
        Array.Fill(_byOffset, -1);
        for (int i = 0; i < instructions.Count; i++) _byOffset[instructions[i].Offset] = i;
    }

    /// <returns>For each instruction that reads a variable, or reads or writes an element or what an address leads to: the type of the value.</returns>
    /// <exception cref="InvalidProgramException">The code is unsound; the message says where and why.</exception>
    public static IReadOnlyList<Type?> Check(MethodBase method, MethodBodyBlock body, IReadOnlyList<Instruction> instructions)
    {
        var checker = new StackChecker(method, body, instructions);
        // All targets must be known before the first Run, which stops at them.
        foreach (var branch in instructions)
            foreach (int target in branch.Targets)
                checker._isTarget[checker.Find(target)] = true;

        // A method starts with an empty stack.
        checker.Reach(0, []);
        // Handlers count as reachable from the start, since no branch leads to them and their
        // first stack depends only on their kind.
        foreach (var region in body.ExceptionRegions) checker.Enter(region);
        while (checker._changed.TryPop(out int index)) checker.Run(index);
        return checker._moved;
    }

    /// <summary>
    /// Refuses offsets outside the code and those in the middle of an instruction, so a branch
    /// can't lead into an operand.
    /// </summary>
    int Find(int offset)
    {
        if (offset < 0 || offset >= _byOffset.Length || _byOffset[offset] < 0) throw Fault($"no instruction starts at IL_{offset:x4}");
        return _byOffset[offset];
    }

    void Enter(ExceptionRegion region)
    {
        Find(region.TryOffset);
        // An end is the offset behind the block. At the end of the code no instruction starts
        // there, so that one value is let through.
        foreach (int end in new[] { region.TryOffset + region.TryLength, region.HandlerOffset + region.HandlerLength })
            if (end != _byOffset.Length)
                Find(end);

        // What the runtime puts on the stack for the handler: the caught type, a plain object
        // behind a filter, and nothing for finally and fault blocks.
        var error = region.Kind switch
        {
            ExceptionRegionKind.Catch => Resolve<Type>(MetadataTokens.GetToken(region.CatchType)),
            ExceptionRegionKind.Filter => typeof(object),
            _ => null,
        };
        // The filter's code and its handler each start with the exception, so both places are
        // noted.
        if (region.Kind == ExceptionRegionKind.Filter) Reach(region.FilterOffset, [new StackItem(error!)]);
        Reach(region.HandlerOffset, error == null ? [] : [new StackItem(error)]);
    }

    /// <summary>Notes with which stack an instruction is reached. Ways that meet there must agree.</summary>
    void Reach(int offset, IReadOnlyList<StackItem> stack)
    {
        int index = Find(offset);
        if (_before[index] is not { } known)
        {
            // A copy, because the caller's list is the running stack, which goes on changing.
            _before[index] = [.. stack];
            _changed.Push(index);
            return;
        }

        if (known.Length != stack.Count) throw Fault($"IL_{offset:x4} is reached with {known.Length} and with {stack.Count} values on the stack");

        bool changed = false;
        for (int i = 0; i < known.Length; i++)
        {
            // Merge gives null if no type covers both values. Otherwise the merged type replaces
            // the noted one, and the code behind has to work with it.
            StackItem merged = StackItem.Merge(known[i], stack[i]) ?? throw Fault($"IL_{offset:x4} is reached with {known[i]} and with {stack[i]} on the stack");
            changed |= merged != known[i];
            known[i] = merged;
        }
        // Follows the code again only if something changed; a loop that leads back with the same
        // stack would otherwise never end.
        if (changed) _changed.Push(index);
    }

    /// <summary>Follows the code from an instruction until it goes elsewhere or comes to a place that others reach too.</summary>
    void Run(int index)
    {
        // Works on a copy of the noted stack, so that Step can't alter what Reach compares with
        // later.
        _stack.Clear();
        _stack.AddRange(_before[index]!);
        do
        {
            _at = _instructions[index];
            Step((ILOpCode)(ushort)_at.Code.Value);
            // Comes after Step, so that targets get the stack without the operands of the branch,
            // such as the condition of brtrue.
            foreach (int target in _at.Targets) Reach(target, _stack);
            // Nothing falls through behind these, so the next instruction is checked only if
            // something else leads to it.
            if (_at.Code.FlowControl is FlowControl.Branch or FlowControl.Return or FlowControl.Throw) return;
            if (++index == _instructions.Count) throw Fault("the method runs off its end");
        }
        while (!_isTarget[index]);
        // The code ran into a branch target. Its stack is merged there like that of a jump, and
        // the target is followed from the list if that is needed.
        Reach(_instructions[index].Offset, _stack);
    }

    /// <summary>
    /// Pops run from the top down, so the operand pushed last is checked first. The targets of
    /// branches are left to Run.
    /// </summary>
    void Step(ILOpCode code)
    {
        int operand = (int)_at.Operand;
        switch (code)
        {
            // These leave the stack as it is. Of the prefixes, only constrained changes how the
            // next instruction is checked.
            case ILOpCode.Nop or ILOpCode.Break or ILOpCode.Volatile or ILOpCode.Unaligned or ILOpCode.Tail or ILOpCode.Readonly or ILOpCode.Br or ILOpCode.Br_s or ILOpCode.Endfinally or ILOpCode.Rethrow: break;
            case ILOpCode.Constrained: _constraint = Resolve<Type>(operand); break;

            case >= ILOpCode.Ldarg_0 and <= ILOpCode.Ldarg_3: Push(Move(Argument(code - ILOpCode.Ldarg_0))); break;
            case ILOpCode.Ldarg or ILOpCode.Ldarg_s: Push(Move(Argument(operand))); break;
            case ILOpCode.Ldarga or ILOpCode.Ldarga_s: PushAddress(Argument(operand)); break;
            case ILOpCode.Starg or ILOpCode.Starg_s: Pop(Argument(operand)); break;
            case >= ILOpCode.Ldloc_0 and <= ILOpCode.Ldloc_3: Push(Move(Local(code - ILOpCode.Ldloc_0))); break;
            case ILOpCode.Ldloc or ILOpCode.Ldloc_s: Push(Move(Local(operand))); break;
            case ILOpCode.Ldloca or ILOpCode.Ldloca_s: PushAddress(Local(operand)); break;
            case >= ILOpCode.Stloc_0 and <= ILOpCode.Stloc_3: Pop(Local(code - ILOpCode.Stloc_0)); break;
            case ILOpCode.Stloc or ILOpCode.Stloc_s: Pop(Local(operand)); break;

            case >= ILOpCode.Ldc_i4_m1 and <= ILOpCode.Ldc_i4: Push(StackItem.Int); break;
            case ILOpCode.Ldc_i8: Push(StackItem.Long); break;
            case ILOpCode.Ldc_r4 or ILOpCode.Ldc_r8: Push(StackItem.Real); break;
            case ILOpCode.Ldnull: Push(StackItem.Null); break;
            case ILOpCode.Ldstr: Push(typeof(string)); break;
            case ILOpCode.Ldtoken: LoadToken(operand); break;
            case ILOpCode.Sizeof: Resolve<Type>(operand); Push(StackItem.Int); break;
            case ILOpCode.Pop: Pop(); break;
            // Goes through Pop first, so that an empty stack is reported before its top is read.
            case ILOpCode.Dup: Push(Pop()); Push(_stack[^1]); break;

            case ILOpCode.Brfalse or ILOpCode.Brfalse_s or ILOpCode.Brtrue or ILOpCode.Brtrue_s: PopCondition(); break;
            case ILOpCode.Switch: Pop(typeof(int)); break;
            case >= ILOpCode.Beq_s and <= ILOpCode.Blt_un_s or >= ILOpCode.Beq and <= ILOpCode.Blt_un: PopPair(); break;
            case >= ILOpCode.Ceq and <= ILOpCode.Clt_un: PopPair(); Push(StackItem.Int); break;
            // The runtime empties the stack on leaving a block, so the target is reached with no
            // values.
            case ILOpCode.Leave or ILOpCode.Leave_s: _stack.Clear(); break;
            case ILOpCode.Endfilter: Pop(typeof(int)); break;
            case ILOpCode.Throw: PopObject(); break;
            case ILOpCode.Ret: Return(); break;

            case ILOpCode.Add or ILOpCode.Sub or ILOpCode.Add_ovf or ILOpCode.Add_ovf_un or ILOpCode.Sub_ovf or ILOpCode.Sub_ovf_un: AddOrSubtract(isSubtraction: code is ILOpCode.Sub or ILOpCode.Sub_ovf or ILOpCode.Sub_ovf_un); break;
            case ILOpCode.Mul or ILOpCode.Div or ILOpCode.Div_un or ILOpCode.Rem or ILOpCode.Rem_un or ILOpCode.And or ILOpCode.Or or ILOpCode.Xor or ILOpCode.Mul_ovf or ILOpCode.Mul_ovf_un: Calculate(); break;
            // The count lies on top. The result has the type of the shifted value, whatever the
            // type of the count.
            case ILOpCode.Shl or ILOpCode.Shr or ILOpCode.Shr_un: PopNative(); Push(PopNumber()); break;
            case ILOpCode.Neg or ILOpCode.Not or ILOpCode.Ckfinite: Push(PopNumber()); break;
            case ILOpCode.Conv_i8 or ILOpCode.Conv_u8 or ILOpCode.Conv_ovf_i8 or ILOpCode.Conv_ovf_u8 or ILOpCode.Conv_ovf_i8_un or ILOpCode.Conv_ovf_u8_un: PopConvertible(); Push(StackItem.Long); break;
            case ILOpCode.Conv_r4 or ILOpCode.Conv_r8 or ILOpCode.Conv_r_un: PopConvertible(); Push(StackItem.Real); break;
            case ILOpCode.Conv_i or ILOpCode.Conv_u or ILOpCode.Conv_ovf_i or ILOpCode.Conv_ovf_u or ILOpCode.Conv_ovf_i_un or ILOpCode.Conv_ovf_u_un: PopConvertible(); Push(StackItem.Native); break;
            case ILOpCode.Conv_i1 or ILOpCode.Conv_i2 or ILOpCode.Conv_i4 or ILOpCode.Conv_u1 or ILOpCode.Conv_u2 or ILOpCode.Conv_u4
                or ILOpCode.Conv_ovf_i1 or ILOpCode.Conv_ovf_i2 or ILOpCode.Conv_ovf_i4 or ILOpCode.Conv_ovf_u1 or ILOpCode.Conv_ovf_u2 or ILOpCode.Conv_ovf_u4
                or ILOpCode.Conv_ovf_i1_un or ILOpCode.Conv_ovf_i2_un or ILOpCode.Conv_ovf_i4_un or ILOpCode.Conv_ovf_u1_un or ILOpCode.Conv_ovf_u2_un or ILOpCode.Conv_ovf_u4_un:
                PopConvertible(); Push(StackItem.Int); break;

            case >= ILOpCode.Ldind_i1 and <= ILOpCode.Ldind_r8: Push(PopAddress(Indirect[code])); break;
            // The value lies above the address, so it goes first.
            case >= ILOpCode.Stind_i1 and <= ILOpCode.Stind_r8 or ILOpCode.Stind_i: Pop(Indirect[code]); PopAddress(Indirect[code]); break;
            case ILOpCode.Ldind_ref: Push(Move(PopAddressOfObject())); break;
            // The value is popped first but can be judged only when the address below it has told
            // the type wanted.
            case ILOpCode.Stind_ref: { StackItem value = Pop(); Require(value, Move(PopAddressOfObject()).Type); break; }
            case ILOpCode.Ldobj: { Type type = Resolve<Type>(operand); PopAddress(type); Push(Move(type)); break; }
            // Move notes the type here although nothing is pushed, since writes are part of the
            // result too.
            case ILOpCode.Stobj: { Type type = Resolve<Type>(operand); Pop(type); PopAddress(Move(type)); break; }
            case ILOpCode.Cpobj: { Type type = Resolve<Type>(operand); PopAddress(type); PopAddress(type); break; }
            case ILOpCode.Initobj: PopAddress(Resolve<Type>(operand)); break;
            case ILOpCode.Cpblk or ILOpCode.Initblk: Pop(typeof(int)); Pop(code == ILOpCode.Cpblk ? typeof(nint) : typeof(int)); Pop(typeof(nint)); break;
            case ILOpCode.Localloc: PopNative(); Push(StackItem.Native); break;

            case ILOpCode.Ldfld or ILOpCode.Ldflda or ILOpCode.Stfld: AccessField(code, Resolve<FieldInfo>(operand)); break;
            case ILOpCode.Ldsfld or ILOpCode.Ldsflda or ILOpCode.Stsfld: AccessStaticField(code, Resolve<FieldInfo>(operand)); break;

            case ILOpCode.Newarr: { Type type = Resolve<Type>(operand); PopNative(); Push(type.MakeArrayType()); break; }
            case ILOpCode.Ldlen: PopArray(null); Push(StackItem.Native); break;
            case ILOpCode.Ldelema: PopNative(); PopArray(Resolve<Type>(operand)); PushAddress(Resolve<Type>(operand)); break;
            case ILOpCode.Ldelem: PopNative(); PopArray(Resolve<Type>(operand)); Push(Move(Resolve<Type>(operand))); break;
            // From the top: the value, the index, the array.
            case ILOpCode.Stelem: Pop(Resolve<Type>(operand)); PopNative(); PopArray(Move(Resolve<Type>(operand))); break;
            case ILOpCode.Ldelem_ref: PopNative(); Push(Move(PopArrayOfObjects())); break;
            case ILOpCode.Stelem_ref: PopObject(); PopNative(); Move(PopArrayOfObjects()); break;     // the runtime checks the object's type
            case >= ILOpCode.Ldelem_i1 and <= ILOpCode.Ldelem_r8: PopNative(); PopArray(Indirect[code]); Push(Indirect[code]); break;
            case >= ILOpCode.Stelem_i and <= ILOpCode.Stelem_r8: Pop(Indirect[code]); PopNative(); PopArray(Indirect[code]); break;

            // A boxed value keeps its own type and is marked: boxing an int gives an int with
            // IsBoxed, which is not a plain int. A reference type passes through box unchanged.
            case ILOpCode.Box: { Type type = Resolve<Type>(operand); Pop(type); Push(StackItem.Of(type).IsReference ? new StackItem(type) : new StackItem(type, IsBoxed: true)); break; }
            case ILOpCode.Unbox: PopObject(); PushAddress(Resolve<Type>(operand)); break;
            case ILOpCode.Unbox_any: PopObject(); Push(Resolve<Type>(operand)); break;
            // The result has the type asked for. For a value type it is still an object, so it is
            // marked as boxed.
            case ILOpCode.Castclass or ILOpCode.Isinst: { Type type = Resolve<Type>(operand); PopObject(); Push(StackItem.Of(type).IsReference ? new StackItem(type) : new StackItem(type, IsBoxed: true)); break; }

            case ILOpCode.Call or ILOpCode.Callvirt: Call(Resolve<MethodBase>(operand)); break;
            case ILOpCode.Newobj: Create(Resolve<MethodBase>(operand)); break;
            // Remembers which method the pointer stands for, so that Create and CallPointer can
            // check against its signature.
            case ILOpCode.Ldftn: Push(new StackItem(typeof(nint), Function: Resolve<MethodBase>(operand))); break;
            case ILOpCode.Ldvirtftn: PopObject(); Push(new StackItem(typeof(nint), Function: Resolve<MethodBase>(operand))); break;
            case ILOpCode.Calli: CallPointer(); break;

            // Catches all that isn't listed above, jmp and arglist for example.
            default: throw Fault("scripts may not use this instruction");
        }
    }

    /// <summary>
    /// Null has no type of its own to note, so object is noted for it; the item itself goes on
    /// unchanged.
    /// </summary>
    StackItem Move(StackItem item)
    {
        Move(item == StackItem.Null ? typeof(object) : item.Type);
        return item;
    }

    /// <summary>
    /// Files the type under the current instruction. If a merge has the code followed again, the
    /// later pass overwrites it with the type that then applies.
    /// </summary>
    Type Move(Type type) => _moved[_byOffset[_at.Offset]] = type;

    void Call(MethodBase method)
    {
        Type owner = method.DeclaringType!;
        // The arguments lie above the instance, so they have to go first.
        PopArguments(method);
        if (!method.IsStatic)
        {
            // With the prefix, the instance is the address of a value of the named type, whichever
            // type declares the method.
            if (_constraint != null) PopAddress(_constraint);
            else if (owner.IsValueType) PopAddress(owner);
            else Pop(owner);
        }
        // Cleared even for a static method, or the constraint would change the check of a later
        // call.
        _constraint = null;
        // A constructor that is called, as one of a base class is, is no MethodInfo and leaves
        // nothing on the stack.
        if (method is MethodInfo { ReturnType: var result } && result != typeof(void)) Push(result);
    }

    void Create(MethodBase constructor)
    {
        Type type = constructor.DeclaringType!;
        if (typeof(Delegate).IsAssignableFrom(type))
        {
            // Code that makes a delegate pushes the target and then the function. Only ldftn and
            // ldvirtftn say which method a pointer stands for; one of any other origin is refused,
            // as its signature can't be compared.
            MethodBase function = Pop().Function ?? throw Fault("a callback is made of an unknown function");
            StackItem target = PopObject();
            MethodInfo invoke = type.GetMethod("Invoke", BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance)!;
            if (!IsCallback(invoke, function, target)) throw Fault($"{type} is made of {function.DeclaringType}.{function}, which has another signature");
        }
        else PopArguments(constructor);
        Push(type);
    }

    /// <summary>A method serves as a callback if it takes all that the callback is given. The target may be its first argument.</summary>
    static bool IsCallback(MethodInfo callback, MethodBase function, StackItem target)
    {
        // For an Action<string> made of an instance method of C that takes an object, given is
        // [string] and taken is [C, object]. One more is taken than given, so the target must fit
        // C, and then string must fit object.
        Type[] given = TypesOf(callback), taken = TypesOf(function);
        if (!function.IsStatic) taken = [function.DeclaringType!, .. taken];
        // If the counts are equal, the target is not among the arguments: the function is static,
        // or its instance is the first argument of the callback.
        if (taken.Length == given.Length + 1)
        {
            if (!IsTarget(target, taken[0])) return false;
            taken = taken[1..];
        }
        return Fit(given, taken) && Answers(function is MethodInfo { ReturnType: var result } ? result : typeof(void), callback.ReturnType);
    }

    static Type[] TypesOf(MethodBase method) => [.. method.GetParameters().Select(parameter => parameter.ParameterType)];

    /// <summary>A method of a value type works on the boxed value.</summary>
    static bool IsTarget(StackItem target, Type wanted) => target.Fits(wanted) || target.IsBoxed && target.Type == wanted;

    /// <summary>
    /// The direction matters: what the callback is given has to fit what the function takes, not
    /// the reverse.
    /// </summary>
    static bool Fit(Type[] given, Type[] taken)
    {
        if (given.Length != taken.Length) return false;

        for (int i = 0; i < given.Length; i++)
            if (!StackItem.Of(given[i]).Fits(taken[i]))
                return false;
        return true;
    }

    /// <summary>
    /// Runs the other way than the arguments: the function's result has to fit what the callback
    /// promises. Void goes only with void, or the caller would find a value too many or too few.
    /// </summary>
    static bool Answers(Type result, Type wanted)
    {
        if (result == wanted) return true;
        if (result == typeof(void) || wanted == typeof(void)) return false;
        return StackItem.Of(result).Fits(wanted);
    }

    void CallPointer()
    {
        StackItem function = Pop();
        // A pointer made by ldftn in this method is checked like a direct call. Otherwise its type
        // has to be a function pointer that gives the signature.
        if (function.Function is { } method) { Call(method); return; }
        if (!function.Type.IsFunctionPointer) throw Fault($"{function} is no function");

        foreach (Type parameter in function.Type.GetFunctionPointerParameterTypes().Reverse()) Pop(parameter);
        Type result = function.Type.GetFunctionPointerReturnType();
        if (result != typeof(void)) Push(result);
    }

    /// <summary>
    /// The last argument was pushed last, so it is on top.
    /// </summary>
    void PopArguments(MethodBase method)
    {
        ParameterInfo[] parameters = method.GetParameters();
        for (int i = parameters.Length - 1; i >= 0; i--) Pop(parameters[i].ParameterType);
    }

    void Return()
    {
        if (_result != typeof(void)) Pop(_result);
        // Only the result may be there, and it is gone by now.
        if (_stack.Count > 0) throw Fault("the method returns with more on the stack");
    }

    void AccessField(ILOpCode code, FieldInfo field)
    {
        if (field.IsStatic) throw Fault($"{field} is static");

        // The value to store lies above the instance.
        if (code == ILOpCode.Stfld) Pop(field.FieldType);
        Type owner = field.DeclaringType!;
        StackItem instance = Pop();
        if (!(owner.IsValueType ? HasFieldsOf(owner, instance, code) : instance.Fits(owner))) throw Fault($"{owner} has the field {field.Name}, not {instance}");

        if (code == ILOpCode.Ldfld) Push(field.FieldType);
        if (code == ILOpCode.Ldflda) PushAddress(field.FieldType);
    }

    /// <summary>A value gives its fields through its address. Reading one also works on the value itself.</summary>
    static bool HasFieldsOf(Type owner, StackItem instance, ILOpCode code)
    {
        // A raw pointer has no type to compare, so any field is allowed through it.
        if (instance.IsNative) return true;
        if (instance.IsAddress) return instance.Type.GetElementType() == owner;
        // The value must be of just this type. Writing a field or taking its address needs an
        // address to work on.
        return code == ILOpCode.Ldfld && instance == new StackItem(owner);
    }

    void AccessStaticField(ILOpCode code, FieldInfo field)
    {
        if (!field.IsStatic) throw Fault($"{field} is not static");

        if (code == ILOpCode.Stsfld) Pop(field.FieldType);
        if (code == ILOpCode.Ldsfld) Push(field.FieldType);
        if (code == ILOpCode.Ldsflda) PushAddress(field.FieldType);
    }

    void LoadToken(int token) => Push(Resolve<MemberInfo>(token) switch
    {
        MethodBase => typeof(RuntimeMethodHandle),
        FieldInfo => typeof(RuntimeFieldHandle),
        _ => typeof(RuntimeTypeHandle),
    });

    void AddOrSubtract(bool isSubtraction)
    {
        // Only looks at the two values, since their kinds decide how they are popped. With too
        // few, the default has no type and the case falls to Calculate, which reports the empty
        // stack.
        StackItem b = _stack.Count > 0 ? _stack[^1] : default, a = _stack.Count > 1 ? _stack[^2] : default;
        bool movesPointer = a.Type != null && (a.IsAddress || a.IsNative) && (b == StackItem.Int || b.IsNative);
        // An address moved by a number keeps its type: int& plus an int stays int&. The number may
        // come first in an addition, but not in a subtraction.
        if (movesPointer || !isSubtraction && b.Type is { IsByRef: true } && (a == StackItem.Int || a.IsNative))
        {
            Pop();
            Pop();
            Push(movesPointer ? a : b);
        }
        else if (isSubtraction && a.Type is { IsByRef: true } && b.IsAddress)
        {
            Pop();
            Pop();
            // The distance between two addresses is a plain number and no longer leads anywhere.
            Push(StackItem.Native);
        }
        else Calculate();
    }

    void Calculate()
    {
        StackItem b = PopNumber(), a = PopNumber();
        // Both must merge into one kind of number, which is also the kind of the result.
        Push(StackItem.Merge(a, b) ?? throw Fault($"{a} and {b} don't go together"));
    }

    void PopPair()
    {
        StackItem b = Pop(), a = Pop();
        if (!AreComparable(a, b)) throw Fault($"{a} is compared with {b}");
    }

    static bool AreComparable(StackItem a, StackItem b)
    {
        if (a.IsReference && b.IsReference) return true;
        // An address may be compared with another or with a native number, but not with an object
        // or a number of another kind.
        if (a.IsAddress || b.IsAddress) return (a.IsAddress || a.IsNative) && (b.IsAddress || b.IsNative);
        return a.IsNumber && b.IsNumber && StackItem.Merge(a, b) != null;
    }

    void PopCondition()
    {
        StackItem item = Pop();
        // Objects and addresses are tested for null, numbers for zero. Floating-point numbers are
        // refused.
        if (!item.IsReference && !item.IsAddress && (!item.IsNumber || item == StackItem.Real)) throw Fault($"{item} is no condition");
    }

    StackItem PopNumber() => Pop() is { IsNumber: true } number ? number : throw Fault("a number is missing");

    void PopNative() => Pop(typeof(nint));

    void PopConvertible()
    {
        StackItem item = Pop();
        if (!item.IsNumber && !item.IsAddress && !item.IsReference) throw Fault($"{item} can't become a number");
    }

    StackItem PopObject() => Pop() is { IsReference: true } item ? item : throw Fault("an object is missing");

    /// <summary>Takes the address of a value, to read or write one of this type there.</summary>
    StackItem PopAddress(Type type)
    {
        // Gives back the item that a value of this type becomes on the stack, so that a load can
        // push it directly.
        Pop(type.MakeByRefType());
        return StackItem.Of(type);
    }

    StackItem PopAddressOfObject()
    {
        StackItem address = Pop();
        // For a typed address or pointer, what it leads to must not be a number; otherwise a
        // number could be read as a reference.
        if (address.Type.HasElementType && !address.Type.IsArray) return StackItem.Of(address.Type.GetElementType()!) is { IsNumber: false } item ? item : throw Fault($"{address} leads to no object");
        // A native number without a type of its own is taken to lead to some object.
        return address.IsNative ? new StackItem(typeof(object)) : throw Fault($"{address} is no address");
    }

    StackItem PopArray(Type? element)
    {
        StackItem array = Pop();
        // Null passes for an array of any type: the access then fails when it runs, and no element
        // is touched.
        if (array == StackItem.Null) return array;
        // Only arrays of one dimension that start at zero work with these instructions; others are
        // used through methods.
        if (!array.Type.IsSZArray || array.IsBoxed) throw Fault($"{array} is no array");
        if (element != null && !Holds(array, element)) throw Fault($"{array} holds no {element}");
        return array;
    }

    /// <summary>The elements are of this type, or numbers of its size, or of a class that passes for it.</summary>
    static bool Holds(StackItem array, Type element)
    {
        Type held = array.Type.GetElementType()!;
        // The first test compares the elements as addresses do. The second lets a string[] pass
        // where object is wanted, since object is assignable from string.
        return StackItem.Of(held.MakeByRefType()).Fits(element.MakeByRefType()) || element.IsAssignableFrom(held);
    }

    StackItem PopArrayOfObjects()
    {
        StackItem array = PopArray(null);
        // The null item stands for the unknown element too, and Move notes object for it.
        if (array == StackItem.Null) return array;
        return StackItem.Of(array.Type.GetElementType()!) is { IsNumber: false } item ? item : throw Fault($"{array} holds no objects");
    }

    StackItem Pop()
    {
        // Each removal comes through here, so code that takes more than it pushed ends with a
        // fault.
        if (_stack.Count == 0) throw Fault("the stack is empty");

        StackItem top = _stack[^1];
        _stack.RemoveAt(_stack.Count - 1);
        return top;
    }

    void Pop(Type wanted) => Require(Pop(), wanted);

    void Require(StackItem item, Type wanted)
    {
        if (!item.Fits(wanted)) throw Fault($"{item} stands where {wanted} belongs");
    }

    void Push(StackItem item)
    {
        // The limit is the one the method declares: with a maximum of 2, a third value is refused.
        if (_stack.Count == _size) throw Fault("the stack is full");
        _stack.Add(item);
    }

    void Push(Type type) => Push(StackItem.Of(type));
    void PushAddress(Type type) => Push(new StackItem(type.MakeByRefType()));

    /// <summary>
    /// As an unsigned number a negative index becomes huge, -1 for example 4294967295, so one
    /// comparison covers both ends.
    /// </summary>
    Type Argument(int index) => (uint)index < _arguments.Length ? _arguments[index] : throw Fault($"there is no argument {index}");
    Type Local(int index) => (uint)index < _locals.Length ? _locals[index] : throw Fault($"there is no local variable {index}");

    T Resolve<T>(int token) where T : MemberInfo
    {
        try
        {
            // The type parameters give meaning to tokens that refer to them. A token of the wrong
            // kind, such as a field where a type is wanted, fails the test and ends in the fault
            // below.
            if (_module.ResolveMember(token, _classParameters, _methodParameters) is T member) return member;
        }
        catch (ArgumentException) { }       // no row has this token
        throw Fault($"{token:x8} stands where a {typeof(T).Name} belongs");
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression. The place is in hexadecimal: offset 26 reads IL_001a.
    /// </summary>
    InvalidProgramException Fault(string what) => new($"IL_{_at.Offset:x4}: {what}.");

    /// <summary>What the short instructions for addresses and arrays read and write.</summary>
    static readonly Dictionary<ILOpCode, Type> Indirect = new()
    {
        [ILOpCode.Ldind_i1] = typeof(sbyte),
        [ILOpCode.Ldind_u1] = typeof(byte),
        [ILOpCode.Ldind_i2] = typeof(short),
        [ILOpCode.Ldind_u2] = typeof(ushort),
        [ILOpCode.Ldind_i4] = typeof(int),
        [ILOpCode.Ldind_u4] = typeof(uint),
        [ILOpCode.Ldind_i8] = typeof(long),
        [ILOpCode.Ldind_i] = typeof(nint),
        [ILOpCode.Ldind_r4] = typeof(float),
        [ILOpCode.Ldind_r8] = typeof(double),
        [ILOpCode.Stind_i1] = typeof(sbyte),
        [ILOpCode.Stind_i2] = typeof(short),
        [ILOpCode.Stind_i4] = typeof(int),
        [ILOpCode.Stind_i8] = typeof(long),
        [ILOpCode.Stind_i] = typeof(nint),
        [ILOpCode.Stind_r4] = typeof(float),
        [ILOpCode.Stind_r8] = typeof(double),
        [ILOpCode.Ldelem_i1] = typeof(sbyte),
        [ILOpCode.Ldelem_u1] = typeof(byte),
        [ILOpCode.Ldelem_i2] = typeof(short),
        [ILOpCode.Ldelem_u2] = typeof(ushort),
        [ILOpCode.Ldelem_i4] = typeof(int),
        [ILOpCode.Ldelem_u4] = typeof(uint),
        [ILOpCode.Ldelem_i8] = typeof(long),
        [ILOpCode.Ldelem_i] = typeof(nint),
        [ILOpCode.Ldelem_r4] = typeof(float),
        [ILOpCode.Ldelem_r8] = typeof(double),
        [ILOpCode.Stelem_i1] = typeof(sbyte),
        [ILOpCode.Stelem_i2] = typeof(short),
        [ILOpCode.Stelem_i4] = typeof(int),
        [ILOpCode.Stelem_i8] = typeof(long),
        [ILOpCode.Stelem_i] = typeof(nint),
        [ILOpCode.Stelem_r4] = typeof(float),
        [ILOpCode.Stelem_r8] = typeof(double),
    };
}
