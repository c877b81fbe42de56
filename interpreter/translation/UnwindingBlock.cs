using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;

namespace Interpreter;

/// <summary>
/// Lies around the code of a method that calls the host. Handlers there that throw again can't be passed by, so once they have
/// piled up, the method lets go of all that lies above it and throws from its own place:
/// <c>try { … } catch when (StackGuard.IsPilingUp()) { goto fail; } fail: StackGuard.Throw();</c>.
/// </summary>
sealed class UnwindingBlock
{
    readonly CodeWriter _code;
    readonly int _start;
    readonly int _result = -1;      // the variable that keeps it until the block is left
    readonly List<int> _exits = [];

    UnwindingBlock(CodeWriter code) => (_code, _start) = (code, code.Length);

    /// <param name="locals">The method's variables, to which the result is added.</param>
    public UnwindingBlock(CodeWriter code, ModuleTranslator module, MethodBase method, ref StandaloneSignatureHandle locals) : this(code)
    {
        if (method is not MethodInfo { ReturnType: var type } || type == typeof(void)) return;

        var old = locals.IsNil ? default : module.Metadata.GetBlobReader(module.Metadata.GetStandaloneSignature(locals).Signature);
        if (!locals.IsNil) old.ReadSignatureHeader();
        _result = locals.IsNil ? 0 : old.ReadCompressedInteger();

        var signature = new BlobBuilder();
        signature.WriteByte((byte)SignatureKind.LocalVariables);
        signature.WriteCompressedInteger(_result + 1);
        if (!locals.IsNil) signature.WriteBytes(old.ReadBytes(old.RemainingBytes));
        signature.WriteBytes(module.Signatures.Encode(type));
        locals = module.AddLocals(signature.ToArray());
    }

    /// <summary>In place of a return.</summary>
    public void WriteReturn()
    {
        if (_result >= 0) _code.WriteShort(OpCodes.Stloc, _result);
        _exits.Add(_code.BranchAhead(OpCodes.Leave));
    }

    public TranslatedRegion WriteEnd(Action<MethodInfo> writeCall)
    {
        int filter = _code.Length;
        _code.Write(OpCodes.Pop);
        writeCall(typeof(StackGuard).GetMethod(nameof(StackGuard.IsPilingUp))!);
        _code.Write(OpCodes.Endfilter);

        int handler = _code.Length;
        _code.Write(OpCodes.Pop);
        int fail = _code.BranchAhead(OpCodes.Leave);

        int end = _code.Length;
        _code.Land(fail);
        writeCall(typeof(StackGuard).GetMethod(nameof(StackGuard.Throw))!);
        _code.Write(OpCodes.Nop);       // or the runtime makes a tail call of it
        _exits.ForEach(_code.Land);
        if (_result >= 0) _code.WriteShort(OpCodes.Ldloc, _result);
        _code.Write(OpCodes.Ret);
        return new TranslatedRegion(ExceptionRegionKind.Filter, _start, filter, handler, end, filter, default);
    }
}
