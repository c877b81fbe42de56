using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// Rewrites the code of one method. Most instructions are copied. What is added: a frame for stack traces, with the place of
/// each call; border methods in place of host calls that need them; changes of view where a value comes from the host.
/// </summary>
sealed class MethodTranslator
{
    const int AddedStack = 4;

    readonly ModuleTranslator _module;
    readonly MethodBase _method;
    readonly int _number;
    readonly MethodBodyBlock _body;
    readonly byte[] _old;
    readonly CodeWriter _code;
    readonly List<Instruction> _instructions;
    readonly Type[] _classArguments;
    readonly Type[] _methodArguments;
    readonly bool _hasFrame;
    readonly int _frame;

    public MethodTranslator(ModuleTranslator module, MethodBase method, int number, MethodBodyBlock body)
    {
        _module = module;
        _method = method;
        _number = number;
        _body = body;
        _old = body.GetILBytes()!;
        _code = new CodeWriter(_old.Length);
        _instructions = Instruction.ReadAll(_old);
        StackChecker.Check(method, body, _instructions);
        _classArguments = method.DeclaringType?.GetGenericArguments() ?? [];
        _methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        _hasFrame = _instructions.Any(MakesCall);
        _frame = body.LocalSignature.IsNil ? 0 : LocalCount(module.Metadata.GetBlobReader(module.Metadata.GetStandaloneSignature(body.LocalSignature).Signature));
    }

    public TranslatedBody Translate()
    {
        WriteStart();
        for (int i = 0; i < _instructions.Count; i++)
        {
            _code.Mark(_instructions[i].Offset);
            if (_hasFrame) WriteFrameChange(_instructions[i]);
            NoteCall(i);
            Write(_instructions[i], isConstrained: i > 0 && _instructions[i - 1].Code == OpCodes.Constrained);
        }
        _code.Mark(_old.Length);

        var locals = _hasFrame ? _module.AddLocals(AddFrameLocal()) : _body.LocalSignature;
        return new TranslatedBody(_code.Finish(), _body.MaxStack + AddedStack, _body.LocalVariablesInitialized, locals, [.. _body.ExceptionRegions.Select(Translate)], _code.Offsets, _hasFrame);
    }

    TranslatedRegion Translate(ExceptionRegion region) => new(
        region.Kind,
        _code.Offsets[region.TryOffset], _code.Offsets[region.TryOffset + region.TryLength],
        _code.Offsets[region.HandlerOffset], _code.Offsets[region.HandlerOffset + region.HandlerLength],
        region.Kind == ExceptionRegionKind.Filter ? _code.Offsets[region.FilterOffset] : 0,
        region.CatchType);

    // ---- frames

    // Methods that call nothing are left out: they can be inlined, and a trace never ends in them.
    bool MakesCall(Instruction instruction)
    {
        if (instruction.Code.FlowControl != FlowControl.Call) return false;
        return instruction.Code != OpCodes.Call || Resolve<MethodBase>(instruction).DeclaringType != typeof(object);
    }

    void WriteStart()
    {
        if (_hasFrame)
        {
            _code.Write(OpCodes.Ldc_I4, _number);
            WriteCall(typeof(FrameList).GetMethod(nameof(FrameList.Enter))!);
            _code.WriteShort(OpCodes.Stloc, _frame);
        }

        // Host code may have called, with its own view of objects.
        int first = _method.IsStatic ? 0 : 1;
        foreach (var parameter in _method.GetParameters())
        {
            if (!_module.HostTypes.Crosses(parameter.ParameterType)) continue;

            _code.WriteShort(OpCodes.Ldarg, parameter.Position + first);
            WriteConversion(nameof(ScriptRuntime.ToScript), parameter.ParameterType);
            _code.WriteShort(OpCodes.Starg, parameter.Position + first);
        }
    }

    void WriteFrameChange(Instruction instruction)
    {
        bool returns = instruction.Code == OpCodes.Ret;
        if (!returns && !_body.ExceptionRegions.Any(region => region.Kind == ExceptionRegionKind.Catch && region.HandlerOffset == instruction.Offset)) return;

        _code.WriteShort(OpCodes.Ldloc, _frame);
        WriteCall(typeof(FrameList).GetMethod(returns ? nameof(FrameList.Leave) : nameof(FrameList.Catch))!);
    }

    void NoteCall(int index)
    {
        if (!_hasFrame || index > 0 && _instructions[index - 1].IsPrefix) return;

        int call = index;
        while (_instructions[call].IsPrefix && call + 1 < _instructions.Count) call++;
        if (_instructions[call].Code.FlowControl != FlowControl.Call) return;

        _code.WriteShort(OpCodes.Ldloc, _frame);
        _code.Write(OpCodes.Ldc_I4, _instructions[call].Offset);
        _code.Write(OpCodes.Stind_I4);      // Frame.Offset comes first
    }

    static int LocalCount(BlobReader signature)
    {
        signature.ReadSignatureHeader();
        return signature.ReadCompressedInteger();
    }

    byte[] AddFrameLocal()
    {
        var signature = new BlobBuilder();
        signature.WriteByte((byte)SignatureKind.LocalVariables);
        signature.WriteCompressedInteger(_frame + 1);
        if (!_body.LocalSignature.IsNil)
        {
            var old = _module.Metadata.GetBlobReader(_module.Metadata.GetStandaloneSignature(_body.LocalSignature).Signature);
            old.ReadSignatureHeader();
            old.ReadCompressedInteger();
            signature.WriteBytes(old.ReadBytes(old.RemainingBytes));
        }
        signature.WriteByte((byte)SignatureTypeCode.IntPtr);
        return signature.ToArray();
    }

    // ---- instructions

    void Write(Instruction instruction, bool isConstrained)
    {
        var code = instruction.Code;
        switch (code.OperandType)
        {
            case OperandType.ShortInlineBrTarget or OperandType.InlineBrTarget:
                _code.Branch(code, instruction.Targets[0]);
                break;
            case OperandType.InlineSwitch:
                _code.Switch(instruction.Targets);
                break;
            case OperandType.InlineString:
                _code.Write(code, _module.FindText((int)instruction.Operand) ?? throw new InvalidProgramException($"IL_{instruction.Offset:x4}: the module has no such text."));
                break;
            case OperandType.InlineMethod when !isConstrained:
                WriteMethod(instruction, Resolve<MethodBase>(instruction));
                break;
            case OperandType.InlineField:
                WriteField(instruction, Resolve<FieldInfo>(instruction));
                break;
            case OperandType.InlineType when code == OpCodes.Castclass || code == OpCodes.Isinst || code == OpCodes.Unbox_Any:
                if (NeedsScriptView(Resolve<Type>(instruction))) WriteConversion(nameof(ScriptRuntime.ToScript), typeof(object));
                Copy(instruction);
                break;
            default:
                if (code != OpCodes.Tailcall) Copy(instruction);
                break;
        }
    }

    void Copy(Instruction instruction) => _code.Copy(_old.AsSpan(instruction.Offset, instruction.Next - instruction.Offset));

    void WriteMethod(Instruction instruction, MethodBase called)
    {
        var code = instruction.Code;
        bool isPointer = code == OpCodes.Ldftn || code == OpCodes.Ldvirtftn;
        bool isValueMember = isPointer && !called.IsStatic && called.DeclaringType!.IsValueType;
        if (called.Module == _module.Outline || isValueMember || _module.Border.Find(called, KindOf(code, called)) is not { } border)
        {
            Copy(instruction);
            return;
        }

        if (code == OpCodes.Ldvirtftn) _code.Write(OpCodes.Pop);
        _code.Write(isPointer ? OpCodes.Ldftn : OpCodes.Call, border);
    }

    static HostCall KindOf(OpCode code, MethodBase called)
    {
        if (code == OpCodes.Newobj) return HostCall.NewObject;
        if (called.IsConstructor) return HostCall.Construct;
        return code == OpCodes.Callvirt || code == OpCodes.Ldvirtftn ? HostCall.Virtual : HostCall.Exact;
    }

    void WriteField(Instruction instruction, FieldInfo field)
    {
        var code = instruction.Code;
        if (field.Module == _module.Outline)
        {
            Copy(instruction);
        }
        else if (code == OpCodes.Stfld || code == OpCodes.Stsfld)
        {
            if (_module.Border.Find(field, HostCall.SetField) is { } border) _code.Write(OpCodes.Call, border);
            else Copy(instruction);
        }
        else
        {
            if (!field.IsStatic && _module.HostTypes.IsSplitBase(field.DeclaringType!)) WriteConversion(nameof(ScriptRuntime.Self), field.DeclaringType!);
            Copy(instruction);
            if ((code == OpCodes.Ldfld || code == OpCodes.Ldsfld) && _module.HostTypes.Crosses(field.FieldType)) WriteConversion(nameof(ScriptRuntime.ToScript), field.FieldType);
        }
    }

    // Lists and arrays of the host hold its own view of objects.
    bool NeedsScriptView(Type type)
    {
        if (!_module.HostTypes.HasViews || type.IsValueType) return false;
        return type.IsGenericParameter || type.Module == _module.Outline && (type.IsInterface || _module.HostTypes.SplitBaseOf(type) != null || type.GetInterfaces().Any(_module.HostTypes.Crosses));
    }

    void WriteConversion(string function, Type type) => WriteCall(typeof(ScriptRuntime).GetMethod(function)!.MakeGenericMethod(type));

    void WriteCall(MethodInfo method) => _code.Write(OpCodes.Call, _module.Signatures.Find(method));

    T Resolve<T>(Instruction instruction) where T : MemberInfo =>
        _module.Outline.ResolveMember((int)instruction.Operand, _classArguments, _methodArguments) as T
            ?? throw new InvalidProgramException($"IL_{instruction.Offset:x4}: {instruction.Code} names no {typeof(T).Name}.");
}
