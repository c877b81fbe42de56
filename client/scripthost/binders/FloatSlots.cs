using Interpreter;

namespace ScriptHost;

/// <summary>The fields of an unboxed value, counted from 1. They lie below its base.</summary>
readonly unsafe struct FloatSlots(StackSlot* valueBase)
{
    public float this[int field]
    {
        get => BitConverter.Int32BitsToSingle(valueBase[-field].Value);
        set => valueBase[-field].Value = BitConverter.SingleToInt32Bits(value);
    }
}
