using System.Runtime.InteropServices;

namespace Interpreter;

public enum SlotKind
{
    Empty,
    /// <summary>All integers up to 32 bits, characters and flags.</summary>
    Integer,
    Long,
    Float,
    Double,
    /// <summary>The address of another slot: an argument passed by reference.</summary>
    SlotReference,
    /// <summary>The address of an unboxed value of a type that has a binder.</summary>
    ValueReference,
    /// <summary>An index into the interpreter's list of objects.</summary>
    Object,
}

/// <summary>One place of the stack on which redirected calls and kept handles pass their values.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct StackSlot
{
    public SlotKind Kind;
    /// <summary>The value, or its lower half.</summary>
    public int Value;
    public int High;
}
