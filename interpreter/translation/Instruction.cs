/*
 * Decodes the raw IL of a method into a list of instructions with absolute branch targets. The
 * type initializer fills two opcode tables by reflection, and ReadAll walks the bytes, where the
 * end of one instruction is the start of the next. Code that can't be decoded ends in an
 * InvalidProgramException.
 */
using System.Reflection.Emit;

namespace Interpreter;

/// <summary>One instruction of a method. <paramref name="Operand"/> is the number, the token or the index that follows it.</summary>
/// <param name="Targets">Where a branch or switch may go.</param>
readonly record struct Instruction(int Offset, int Next, OpCode Code, long Operand, int[] Targets)
{
    static readonly OpCode?[] _short = new OpCode?[256];
    static readonly OpCode?[] _long = new OpCode?[256];

    static Instruction()
    {
        // The low byte is the index: ceq, 0xFE01, goes to _long[1]. The internal codes are left
        // out, so a lone 0xFE at the end of the code finds null in _short and is refused.
        foreach (var field in typeof(OpCodes).GetFields())
            if (field.GetValue(null) is OpCode code && code.OpCodeType != OpCodeType.Nternal)
                (code.Size == 1 ? _short : _long)[code.Value & 0xFF] = code;
    }

    public bool IsPrefix => Code.OpCodeType == OpCodeType.Prefix;

    public static List<Instruction> ReadAll(ReadOnlySpan<byte> code)
    {
        var instructions = new List<Instruction>();
        for (int offset = 0; offset < code.Length; offset = instructions[^1].Next) instructions.Add(Read(code, offset));
        return instructions;
    }

    static Instruction Read(ReadOnlySpan<byte> code, int offset)
    {
        const byte LongCode = 0xFE;
        bool isLong = code[offset] == LongCode && offset + 1 < code.Length;
        var opcode = isLong ? _long[code[offset + 1]] : _short[code[offset]];
        if (opcode is not { } known) throw new InvalidProgramException($"IL_{offset:x4}: {code[offset]:x2} is no instruction.");

        int start = offset + known.Size;
        int size = SizeOf(known.OperandType);
        if (start + size > code.Length) throw new InvalidProgramException($"IL_{offset:x4}: {known} runs past the end of the method.");

        var operand = code.Slice(start, size);
        // Only variable indexes are unsigned, so ldloc.s reaches 255, while br.s and ldc.i4.s can
        // be negative. Floating-point operands stay raw bits.
        long value = size switch
        {
            1 => known.OperandType == OperandType.ShortInlineVar ? operand[0] : (sbyte)operand[0],
            2 => BitConverter.ToUInt16(operand),
            4 => BitConverter.ToInt32(operand),
            8 => BitConverter.ToInt64(operand),
            _ => 0,
        };

        int next = start + size;
        switch (known.OperandType)
        {
            case OperandType.ShortInlineBrTarget or OperandType.InlineBrTarget:
                // Distances count from the next instruction: br.s at 10 with operand 5 has next 12
                // and target 17.
                return new Instruction(offset, next, known, value, [next + (int)value]);
            case OperandType.InlineSwitch:
                // Dividing the room left, instead of multiplying the count, keeps a huge count
                // from overflowing.
                if (value < 0 || value > (code.Length - next) / 4) throw new InvalidProgramException($"IL_{offset:x4}: the switch runs past the end of the method.");
                int end = next + 4 * (int)value;
                int[] targets = new int[value];
                // Switch distances count from the end of the table: with two targets at offset 0,
                // next is 5 and end is 13.
                for (int i = 0; i < targets.Length; i++) targets[i] = end + BitConverter.ToInt32(code[(next + 4 * i)..]);
                return new Instruction(offset, end, known, value, targets);
            default:
                return new Instruction(offset, next, known, value, []);
        }
    }

    static int SizeOf(OperandType operand) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        _ => 4,
    };
}
