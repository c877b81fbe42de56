using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// A small assembler. It keeps the old instruction offsets as labels and makes all branches long, so inserted code can't
/// push a target out of reach.
/// </summary>
sealed class CodeWriter(int oldLength)
{
    readonly BlobBuilder _code = new();
    readonly List<(int Place, int Next, int OldTarget)> _branches = [];
    readonly List<(int Next, int Target)> _landings = [];

    /// <summary>From old instruction offsets to new ones; -1 where no instruction starts. The end of the code counts too.</summary>
    public int[] Offsets { get; } = Enumerable.Repeat(-1, oldLength + 1).ToArray();

    public int Length => _code.Count;

    public void Mark(int oldOffset) => Offsets[oldOffset] = _code.Count;

    public void Write(OpCode code)
    {
        if (code.Size == 2) _code.WriteByte(0xFE);
        _code.WriteByte((byte)code.Value);
    }

    public void Write(OpCode code, int operand)
    {
        Write(code);
        _code.WriteInt32(operand);
    }

    public void Write(OpCode code, EntityHandle token) => Write(code, MetadataTokens.GetToken(token));

    public void WriteShort(OpCode code, int operand)
    {
        Write(code);
        _code.WriteUInt16((ushort)operand);
    }

    public void Copy(ReadOnlySpan<byte> code) => _code.WriteBytes(code.ToArray());

    public void Branch(OpCode code, int oldTarget)
    {
        Write(Long(code));
        _branches.Add((_code.Count, _code.Count + 4, oldTarget));
        _code.WriteInt32(0);
    }

    /// <summary>A long branch to a place that the old code lacks. <see cref="Land"/> takes the answer.</summary>
    public int BranchAhead(OpCode code)
    {
        Write(code, 0);
        return _code.Count;
    }

    /// <summary>That branch leads here.</summary>
    public void Land(int branch) => _landings.Add((branch, _code.Count));

    public void Switch(int[] oldTargets)
    {
        Write(OpCodes.Switch, oldTargets.Length);
        int next = _code.Count + 4 * oldTargets.Length;
        foreach (int target in oldTargets)
        {
            _branches.Add((_code.Count, next, target));
            _code.WriteInt32(0);
        }
    }

    public byte[] Finish()
    {
        byte[] code = _code.ToArray();
        foreach (var (place, next, target) in _branches) BitConverter.TryWriteBytes(code.AsSpan(place), Offsets[target] - next);
        foreach (var (next, target) in _landings) BitConverter.TryWriteBytes(code.AsSpan(next - 4), target - next);
        return code;
    }

    // The long forms follow the short ones in the same order.
    static OpCode Long(OpCode code)
    {
        if (code.OperandType != OperandType.ShortInlineBrTarget) return code;
        if (code == OpCodes.Leave_S) return OpCodes.Leave;
        return _long[code.Value - OpCodes.Br_S.Value];
    }

    static readonly OpCode[] _long =
    [
        OpCodes.Br, OpCodes.Brfalse, OpCodes.Brtrue, OpCodes.Beq, OpCodes.Bge, OpCodes.Bgt, OpCodes.Ble, OpCodes.Blt,
        OpCodes.Bne_Un, OpCodes.Bge_Un, OpCodes.Bgt_Un, OpCodes.Ble_Un, OpCodes.Blt_Un,
    ];
}
