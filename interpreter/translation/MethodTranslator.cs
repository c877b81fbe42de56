/*
 * Translates the IL of one method into new IL, with exception regions and a map of offsets to
 * match. The constructor decodes the code and works out which handlers, variables and calls need
 * more than a copy. Translate then makes one pass over the instructions, in which Write picks a
 * writer by the kind of operand and the writers append to the shared CodeWriter. Exception regions
 * are translated only after that pass, since they need the new offsets. An instance serves one
 * method and one call of Translate, because the writer only appends.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Runtime.ExceptionServices;

namespace Interpreter;

/// <summary>
/// Rewrites the code of one method. Most instructions are copied. What is added: the limit on recursion; border methods in
/// place of host calls that need them; changes of view where host code can read or write too.
/// </summary>
sealed class MethodTranslator
{
    /// <summary>
    /// Inserted code pushes values on top of those already there, such as the size for a stack
    /// check or the copy before localloc, so the old maximum is not enough.
    /// </summary>
    const int AddedStack = 4;

    readonly ModuleTranslator _module;
    readonly MethodBase _method;
    readonly MethodBodyBlock _body;
    readonly byte[] _old;
    readonly CodeWriter _code;
    readonly List<Instruction> _instructions;
    /// <summary>
    /// Runs parallel to _instructions. WriteMove chooses its conversions by these types, and
    /// Disposes reads the type of the object from them.
    /// </summary>
    readonly IReadOnlyList<Type?> _moved;
    readonly HashSet<(bool IsArgument, int Index)> _addressed;
    readonly Type[] _classArguments;
    readonly Type[] _methodArguments;
    readonly bool _isOpenToHost;
    readonly List<ExceptionRegion> _throwingAgain;
    /// <summary>
    /// WriteFilter fills this while the code is written, and Translate for regions reads it
    /// afterwards. The new offset is where the handler's own code starts, behind the generated
    /// filter.
    /// </summary>
    readonly Dictionary<int, int> _filteredHandlers = [];      // from the old offset to the new one
    readonly List<ShieldedFinally> _shielded;
    UnwindingBlock? _block;

    public MethodTranslator(ModuleTranslator module, MethodBase method, MethodBodyBlock body)
    {
        _module = module;
        _method = method;
        _body = body;
        _old = body.GetILBytes()!;
        _code = new CodeWriter(_old.Length);
        _instructions = Instruction.ReadAll(_old);
        _moved = StackChecker.Check(method, body, _instructions);
        // The order of these assignments matters: FindAddressed reads _instructions, and the
        // searches for throwing and shielded handlers below resolve tokens with the type arguments
        // and look into _moved.
        _addressed = FindAddressed();
        _classArguments = method.DeclaringType?.GetGenericArguments() ?? [];
        // Constructors are never generic, and GetGenericArguments throws for them, hence the test.
        _methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        _isOpenToHost = module.Survey.IsOpenToHost(method);
        _throwingAgain = [.. body.ExceptionRegions.Where(ThrowsAgain)];
        _shielded = module.Survey.NeedsGuard(method) ? [.. body.ExceptionRegions.Where(NeedsShield).Select(region => new ShieldedFinally(region))] : [];
    }

    public TranslatedBody Translate()
    {
        // Written before the first Mark, so a branch back to old offset 0 does not run the checks
        // and argument conversions again.
        WriteStart();
        var locals = _body.LocalSignature;
        // The block may replace the signature of the locals through the reference, so the result
        // must use this variable and not the body's own signature.
        if (_module.Survey.NeedsUnwinding(_method)) _block = new UnwindingBlock(_code, _module, _method, ref locals);
        for (int i = 0; i < _instructions.Count; i++)
        {
            // Marking comes before anything is inserted, so a branch to this instruction also runs
            // what is added ahead of it. A prefix writes nothing itself and gets the same new
            // offset as its instruction.
            _code.Mark(_instructions[i].Offset);
            foreach (var region in _throwingAgain) WriteFilter(region, _instructions[i]);
            if (ShieldEndedBy(_instructions[i]) is { } ended) ended.WriteExit(_code);
            else if (!_instructions[i].IsPrefix) Write(i);      // a prefix goes with the next instruction
            foreach (var shield in _shielded)
                if (EndOf(shield.Region) == _instructions[i].Next) shield.WriteEnd(_code, WriteCall);
        }
        // A region may end where the code ends, and its translation looks up that offset too.
        _code.Mark(_old.Length);

        List<TranslatedRegion> regions = [.. _body.ExceptionRegions.SelectMany(WithShield)];
        // The block's end is still code, so it has to be written before Finish. Its region goes
        // last, as the order of regions puts inner ones before outer ones.
        if (_block != null) regions.Add(_block.WriteEnd(WriteCall));
        return new TranslatedBody(_code.Finish(), _body.MaxStack + AddedStack, _body.LocalVariablesInitialized, locals, regions, _code.Offsets, _module.Survey.StaysWhole(_method));
    }

    IEnumerable<TranslatedRegion> WithShield(ExceptionRegion old) =>
        _shielded.Where(shield => shield.Region.Equals(old)).Select(shield => shield.Shield(_code)).Append(Translate(old));     // inner ones come first

    TranslatedRegion Translate(ExceptionRegion old)
    {
        var region = new TranslatedRegion(
            old.Kind,
            _code.Offsets[old.TryOffset], _code.Offsets[old.TryOffset + old.TryLength],
            _code.Offsets[old.HandlerOffset], _code.Offsets[old.HandlerOffset + old.HandlerLength],
            old.Kind == ExceptionRegionKind.Filter ? _code.Offsets[old.FilterOffset] : 0,
            old.CatchType);
        // Mark ran before the filter was generated, so the old handler offset now leads to the
        // filter. If that is 20, isinst, ldnull, cgt.un, call and endfilter take 5 + 1 + 2 + 5 + 2
        // bytes, and the handler starts at 35.
        return _filteredHandlers.TryGetValue(old.HandlerOffset, out int handler)
            ? region with { Kind = ExceptionRegionKind.Filter, Filter = region.Handler, Handler = handler, CatchType = default }
            : region;
    }

    // ---- the limit on recursion, see StackGuard

    static int EndOf(ExceptionRegion region) => region.HandlerOffset + region.HandlerLength;

    static bool IsInHandler(ExceptionRegion region, int offset) => offset >= region.HandlerOffset && offset < EndOf(region);

    bool HandlerHas(ExceptionRegion region, Predicate<Instruction> wanted) => _instructions.Exists(instruction => IsInHandler(region, instruction.Offset) && wanted(instruction));

    bool ThrowsAgain(ExceptionRegion region) => region.Kind is ExceptionRegionKind.Catch or ExceptionRegionKind.Filter && HandlerHas(region, Throws);

    /// <summary>Those that only call the host, as the ends of loops and locks do, keep their speed. A shield needs the block's end for itself.</summary>
    bool NeedsShield(ExceptionRegion region) =>
        region.Kind == ExceptionRegionKind.Finally && HandlerHas(region, instruction => Throws(instruction) || CallsModule(instruction) || Disposes(instruction))
        && !_body.ExceptionRegions.Any(inner => IsInHandler(region, inner.TryOffset) && EndOf(inner) == EndOf(region));

    /// <summary>
    /// The operand type is tested first because Resolve throws for a token that names no method.
    /// Taking a method's address or creating an object counts as well as a call.
    /// </summary>
    bool CallsModule(Instruction instruction) => instruction.Code.OperandType == OperandType.InlineMethod && Resolve<MethodBase>(instruction).Module == _module.Outline;

    /// <summary>The end of a <c>using</c> for an object of the module. The call names only the interface.</summary>
    bool Disposes(Instruction instruction)
    {
        if (instruction.Code != OpCodes.Callvirt || Resolve<MethodBase>(instruction).DeclaringType != typeof(IDisposable)) return false;

        // The instruction before the call is either the constrained prefix, which names the type,
        // or the one that put the object on the stack, whose type is in _moved.
        int before = _instructions.IndexOf(instruction) - 1;
        var type = _instructions[before].Code == OpCodes.Constrained ? Resolve<Type>(_instructions[before]) : _moved[before];
        return type != null && type.Module == _module.Outline;
    }

    ShieldedFinally? ShieldEndedBy(Instruction instruction)
    {
        if (instruction.Code != OpCodes.Endfinally) return null;

        // Inner regions come first in the table, so the first match is the innermost. The
        // endfinally of a nested block therefore doesn't end the shield around it. Without a match
        // the default region equals no shield.
        var innermost = _body.ExceptionRegions.FirstOrDefault(region => IsInHandler(region, instruction.Offset));
        return _shielded.Find(shield => shield.Region.Equals(innermost));
    }

    /// <summary>
    /// Besides throw and rethrow, this counts calls that can only end in an error: module methods
    /// that never return, and ExceptionDispatchInfo.Throw. Array methods are excluded before the
    /// survey is asked, as they have no definition in the module.
    /// </summary>
    bool Throws(Instruction instruction)
    {
        if (instruction.Code != OpCodes.Call && instruction.Code != OpCodes.Callvirt) return instruction.Code.FlowControl == FlowControl.Throw;

        var called = Resolve<MethodBase>(instruction);
        if (called.Module == _module.Outline) return !called.DeclaringType!.IsArray && _module.Survey.NeverReturns(called);
        return called.DeclaringType == typeof(ExceptionDispatchInfo) && called.Name == nameof(ExceptionDispatchInfo.Throw);
    }

    /// <summary>Has the guard decide with a handler's filter. A handler without one gets one that tests the error's type.</summary>
    void WriteFilter(ExceptionRegion region, Instruction next)
    {
        var mayThrowAgain = typeof(StackGuard).GetMethod(nameof(StackGuard.MayThrowAgain))!;
        // This instruction is the endfilter just before the handler. The filter's answer is on the
        // stack, and the guard's call replaces it with the final one.
        if (region.Kind == ExceptionRegionKind.Filter && next.Next == region.HandlerOffset)
        {
            WriteCall(mayThrowAgain);
        }
        else if (region.Kind == ExceptionRegionKind.Catch && next.Offset == region.HandlerOffset)
        {
            // The error is on the stack when a filter starts. Isinst leaves it or null, and the
            // comparison with null turns that into 1 or 0 for the guard.
            _code.Write(OpCodes.Isinst, region.CatchType);
            _code.Write(OpCodes.Ldnull);
            _code.Write(OpCodes.Cgt_Un);
            WriteCall(mayThrowAgain);
            _code.Write(OpCodes.Endfilter);
            _filteredHandlers[next.Offset] = _code.Length;
            // A handler behind a filter gets the error as a plain object, while the old code
            // expects the catch type.
            _code.Write(OpCodes.Unbox_Any, region.CatchType);
        }
    }

    void WriteStart()
    {
        // This comes before the guard, so that a finalizer whose domain has ended returns without
        // reaching any other inserted code.
        if (_method is MethodInfo { Name: ShellWriter.FinalizerName, IsVirtual: true } && _method.GetParameters().Length == 0) WriteEndOfDomain();
        if (_module.Survey.NeedsGuard(_method)) WriteCall(typeof(StackGuard).GetMethod(nameof(StackGuard.Check))!);
        if (!_isOpenToHost) return;

        // Position doesn't count the instance: in an instance method the parameter at position 0
        // is argument 1.
        int first = _method.IsStatic ? 0 : 1;
        foreach (var parameter in _method.GetParameters())
        {
            if (!_module.HostTypes.Crosses(parameter.ParameterType)) continue;

            _code.WriteShort(OpCodes.Ldarg, parameter.Position + first);
            WriteScriptView(parameter.ParameterType);
            _code.WriteShort(OpCodes.Starg, parameter.Position + first);
        }
    }

    /// <summary>A finalizer that runs after its domain has ended could only fail, and would take the process with it.</summary>
    void WriteEndOfDomain()
    {
        _code.Write(OpCodes.Ldarg_0);
        WriteCall(typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Outlives))!);
        int goOn = _code.BranchAhead(OpCodes.Brfalse);
        _code.Write(OpCodes.Ret);
        _code.Land(goOn);
    }

    // ---- instructions

    void Write(int index)
    {
        var instruction = _instructions[index];
        var code = instruction.Code;
        switch (code.OperandType)
        {
            case OperandType.ShortInlineBrTarget or OperandType.InlineBrTarget:
                // The distance can't be copied, since inserted code shifts it. The writer gets the
                // old target and works out the new distance in Finish.
                _code.Branch(code, instruction.Targets[0]);
                break;
            case OperandType.InlineSwitch:
                _code.Switch(instruction.Targets);
                break;
            case OperandType.InlineString:
                _code.Write(code, _module.FindText((int)instruction.Operand) ?? throw new InvalidProgramException($"IL_{instruction.Offset:x4}: the module has no such text."));
                break;
            case OperandType.InlineMethod:
                WriteMethod(index, Resolve<MethodBase>(instruction));
                break;
            case OperandType.InlineField:
                WriteField(index, Resolve<FieldInfo>(instruction));
                break;
            default:
                WriteMove(index);
                break;
        }
    }

    /// <summary>Copies an instruction with its prefixes. A tail call would take its caller out of stack traces.</summary>
    void Copy(int index)
    {
        // Steps back to the first of the prefixes, which the main loop has skipped, so that they
        // are written directly before their instruction and behind any inserted code.
        int first = index;
        while (HasPrefix(first)) first--;
        for (; first <= index; first++)
            if (_instructions[first].Code != OpCodes.Tailcall)
                _code.Copy(_old.AsSpan(_instructions[first].Offset, _instructions[first].Next - _instructions[first].Offset));
    }

    bool HasPrefix(int index) => index > 0 && _instructions[index - 1].IsPrefix;

    void WriteMethod(int index, MethodBase called)
    {
        var code = _instructions[index].Code;
        bool isPointer = code == OpCodes.Ldftn || code == OpCodes.Ldvirtftn;
        if (called.DeclaringType!.IsArray)
        {
            WriteArrayCall(index, called);
            return;
        }

        bool isOwn = called.Module == _module.Outline;
        // The caller checks before the call, with the arguments already on the stack. Taking an
        // address enters no method and needs no check.
        if (isOwn && !isPointer && _module.Survey.Frames.Of(called) is > 0 and var size) WriteCheckFor(size);
        bool isConstrained = HasPrefix(index) && _instructions[index - 1].Code == OpCodes.Constrained;
        bool isValueMember = isPointer && !called.IsStatic && called.DeclaringType.IsValueType;
        // Calls within the module stay direct. A constrained call does too, as its prefix is valid
        // only with callvirt. Where Border has no method for the call, it is copied as well.
        if (isOwn || isConstrained || isValueMember || _module.Border.Find(called, KindOf(code, called)) is not { } border)
        {
            Copy(index);
            // A method open to the host converts its result to the host's view at ret, so callers
            // inside the module have to convert it back.
            if (!isPointer && (isConstrained || isOwn && _module.Survey.IsOpenToHost(called))) WriteScriptView(called is MethodInfo method ? method.ReturnType : typeof(void));
            return;
        }

        // Ldvirtftn takes an object from the stack and ldftn doesn't, so the object has to go
        // first.
        if (code == OpCodes.Ldvirtftn) _code.Write(OpCodes.Pop);
        // Newobj becomes a call too; the border method then has to return the new object.
        _code.Write(isPointer ? OpCodes.Ldftn : OpCodes.Call, border);
    }

    void WriteCheckFor(int bytes)
    {
        _code.Write(OpCodes.Ldc_I4, bytes);
        WriteCall(typeof(StackGuard).GetMethod(nameof(StackGuard.CheckFor))!);
    }

    /// <summary>Arrays of several dimensions have methods in place of instructions.</summary>
    void WriteArrayCall(int index, MethodBase called)
    {
        var element = called.DeclaringType!.GetElementType()!;
        // The value to store is on top of the stack before Set, and the element is on top after
        // Get. Address leaves a pointer, and WriteMove converts what is loaded or stored through
        // it.
        if (called.Name == "Set") WriteHostView(element);
        Copy(index);
        if (called.Name == "Get") WriteScriptView(element);
    }

    static HostCall KindOf(OpCode code, MethodBase called)
    {
        // This test must come first, because newobj names a constructor too. A constructor reached
        // by call runs on an object that already exists.
        if (code == OpCodes.Newobj) return HostCall.NewObject;
        if (called.IsConstructor) return HostCall.Construct;
        return code == OpCodes.Callvirt || code == OpCodes.Ldvirtftn ? HostCall.Virtual : HostCall.Exact;
    }

    void WriteField(int index, FieldInfo field)
    {
        var code = _instructions[index].Code;
        if (field.Module != _module.Outline)
        {
            if ((code == OpCodes.Stfld || code == OpCodes.Stsfld) && _module.Border.Find(field, HostCall.SetField) is { } border)
            {
                _code.Write(OpCodes.Call, border);
                return;
            }
            if (!field.IsStatic && _module.HostTypes.IsSplitBase(field.DeclaringType!)) WriteConversion(nameof(ScriptRuntime.Self), field.DeclaringType!);
        }
        Copy(index);
        // Ldflda gets no conversion, as it leaves an address and not a value. A load through that
        // address is converted in WriteMove.
        if (code == OpCodes.Ldfld || code == OpCodes.Ldsfld) WriteScriptView(field.FieldType);
    }

    // ---- views: what host code can read too has its view of objects, see ScriptRuntime

    void WriteMove(int index)
    {
        var instruction = _instructions[index];
        // Value is a signed short, so two-byte codes are negative: ldarg is -503, and the cast to
        // ushort makes it 65033, or 0xFE09, as in ILOpCode.
        switch ((ILOpCode)(ushort)instruction.Code.Value)
        {
            case ILOpCode.Ldind_ref or ILOpCode.Ldobj or ILOpCode.Ldelem_ref or ILOpCode.Ldelem:
                Copy(index);
                WriteScriptView(_moved[index]!);
                break;
            case >= ILOpCode.Ldarg_0 and <= ILOpCode.Ldloc_3 or ILOpCode.Ldarg_s or ILOpCode.Ldarg or ILOpCode.Ldloc_s or ILOpCode.Ldloc:
                Copy(index);
                // Other variables can't be changed from outside the method, so their loads need no
                // conversion.
                if (_addressed.Contains(VariableOf(instruction))) WriteScriptView(_moved[index]!);
                break;
            case ILOpCode.Stind_ref or ILOpCode.Stobj:
                WriteHostView(_moved[index]!);
                Copy(index);
                break;
            // SetElement takes the array, the index and the value from the stack in place of the
            // instruction. Types that don't cross fall through to the plain copy.
            case ILOpCode.Stelem_ref or ILOpCode.Stelem when _module.HostTypes.Crosses(_moved[index]!):
                WriteConversion(nameof(ScriptRuntime.SetElement), _moved[index]!);
                break;
            case ILOpCode.Ret:
                if (_isOpenToHost && _method is MethodInfo method) WriteHostView(method.ReturnType);
                // Ret is not allowed inside a protected region, so the block writes its own way
                // out. The result has been converted by then.
                if (_block != null)
                {
                    _block.WriteReturn();
                    break;
                }
                _code.Write(OpCodes.Nop);       // or the runtime makes a tail call of the call before it
                Copy(index);
                break;
            case ILOpCode.Localloc:
                // The size is on the stack. The check uses up the copy, and localloc takes the
                // original.
                _code.Write(OpCodes.Dup);
                WriteCall(typeof(StackGuard).GetMethod(nameof(StackGuard.CheckFor))!);
                Copy(index);
                break;
            case ILOpCode.Castclass or ILOpCode.Isinst or ILOpCode.Unbox_any:
                // The conversion comes before the test, so that the cast judges the script's view
                // of the object and not the host's.
                if (NeedsScriptView(Resolve<Type>(instruction))) WriteConversion(nameof(ScriptRuntime.ToScript), typeof(object));
                Copy(index);
                break;
            default:
                Copy(index);
                break;
        }
    }

    /// <summary>Host code may write to variables whose address the method gives away.</summary>
    HashSet<(bool IsArgument, int Index)> FindAddressed() =>
        [.. _instructions.Where(instruction => (ILOpCode)(ushort)instruction.Code.Value is ILOpCode.Ldarga or ILOpCode.Ldarga_s or ILOpCode.Ldloca or ILOpCode.Ldloca_s).Select(VariableOf)];

    /// <summary>
    /// Gives the short and long forms one key: ldloc.2 and ldloc.s 2 both yield (false, 2).
    /// Argument numbers include the instance as 0. The last case takes anything else for a local,
    /// so only instructions that name a variable may be passed in.
    /// </summary>
    static (bool IsArgument, int Index) VariableOf(Instruction instruction) => (ILOpCode)(ushort)instruction.Code.Value switch
    {
        >= ILOpCode.Ldarg_0 and <= ILOpCode.Ldarg_3 and var code => (true, code - ILOpCode.Ldarg_0),
        >= ILOpCode.Ldloc_0 and <= ILOpCode.Ldloc_3 and var code => (false, code - ILOpCode.Ldloc_0),
        ILOpCode.Ldarg or ILOpCode.Ldarg_s or ILOpCode.Ldarga or ILOpCode.Ldarga_s => (true, (int)instruction.Operand),
        _ => (false, (int)instruction.Operand),
    };

    void WriteScriptView(Type type)
    {
        if (_module.HostTypes.Crosses(type)) WriteConversion(nameof(ScriptRuntime.ToScript), type);
    }

    void WriteHostView(Type type)
    {
        if (_module.HostTypes.Crosses(type)) WriteConversion(nameof(ScriptRuntime.Show), type);
    }

    // Lists and arrays of the host hold its own view of objects.
    bool NeedsScriptView(Type type)
    {
        if (!_module.HostTypes.HasViews || type.IsValueType) return false;
        // A type parameter may stand for any type, so it always needs the view once there are
        // views.
        return type.IsGenericParameter || type.Module == _module.Outline && (type.IsInterface || _module.HostTypes.SplitBaseOf(type) != null || type.GetInterfaces().Any(_module.HostTypes.Crosses));
    }

    /// <summary>
    /// Looks the function up by name alone, so those used here must stay public, generic in one
    /// type and without overloads.
    /// </summary>
    void WriteConversion(string function, Type type) => WriteCall(typeof(ScriptRuntime).GetMethod(function)!.MakeGenericMethod(type));

    void WriteCall(MethodInfo method) => _code.Write(OpCodes.Call, _module.Signatures.Find(method));

    /// <summary>
    /// The type arguments let tokens that mention type parameters resolve in this method's context.
    /// A token of the wrong kind gives null from the cast and so an InvalidProgramException.
    /// </summary>
    T Resolve<T>(Instruction instruction) where T : MemberInfo =>
        _module.Outline.ResolveMember((int)instruction.Operand, _classArguments, _methodArguments) as T
            ?? throw new InvalidProgramException($"IL_{instruction.Offset:x4}: {instruction.Code} names no {typeof(T).Name}.");
}
