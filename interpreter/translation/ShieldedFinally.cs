using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;

namespace Interpreter;

/// <summary>
/// A finally block whose own error is dropped near the end of the stack, so that the one on its way goes on:
/// <c>finally { try { … } catch when (StackGuard.IsPilingUp()) { } }</c>.
/// </summary>
sealed class ShieldedFinally(ExceptionRegion region)
{
    readonly List<int> _exits = [];
    int _filter, _handler, _end;

    public ExceptionRegion Region => region;

    /// <summary>In place of each end of the old block.</summary>
    public void WriteExit(CodeWriter code) => _exits.Add(code.BranchAhead(OpCodes.Leave));

    /// <summary>Behind its last instruction.</summary>
    public void WriteEnd(CodeWriter code, Action<MethodInfo> writeCall)
    {
        _filter = code.Length;
        code.Write(OpCodes.Pop);
        writeCall(typeof(StackGuard).GetMethod(nameof(StackGuard.IsPilingUp))!);
        code.Write(OpCodes.Endfilter);

        _handler = code.Length;
        code.Write(OpCodes.Pop);
        WriteExit(code);

        _end = code.Length;
        _exits.ForEach(code.Land);
        code.Write(OpCodes.Endfinally);
    }

    public TranslatedRegion Shield(CodeWriter code) => new(ExceptionRegionKind.Filter, code.Offsets[region.HandlerOffset], _filter, _handler, _end, _filter, default);
}
